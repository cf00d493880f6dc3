#include "features/friends/SocialTabs.h"

#include <algorithm>

#include "engine/widget/Button.h"
#include "model/social/FriendData.h"
#include "model/social/MailData.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/BasePage.h"
#include "ui/page/OnTap.h"
#include "ui/page/uisys.h"

namespace vuro::SocialTabs {

namespace {

struct Tab {
    std::string_view button, page;
    bool (*hasNews)();
};

const FriendData& friends() { return FriendData::getInstance(); }

bool aFriendHasWritten() {
    return std::ranges::any_of(friends().privateTipsData, [](int64_t id) { return friends().checkIsFriend(id); });
}

constexpr Tab kTabs[] = {
    {"lbBtn", "FriendsList", aFriendHasWritten},
    {"btnContact", "FriendsContact", [] { return !friends().privateTipsData.empty(); }},
    {"btnAdd", "FriendsAdd", [] { return !friends().msgData.empty(); }},
    {"btnMail", "FriendsMail", [] { return MailData::getInstance().newMailFlag; }},
};

void checkRedCircle(const BasePage& page) {
    for (const Tab& tab : kTabs) Func::SetRedCircle(page.GetChild(tab.button), tab.hasNews());
}

}  // namespace

void attach(BasePage& page) {
    for (const Tab& tab : kTabs) {
        auto& button = page.get<Button>(tab.button);
        button.setSelected(tab.page == page.GetClassName());
        if (tab.page == page.GetClassName()) {
            FriendData::getInstance().curTab = tab.button;
            continue;
        }
        onTap(button, [&tab] { setTabView(tab.button); });
        uisys::winUI::forget(tab.page);  // closing never leads back to another tab
    }
    const auto redraw = [&page] { checkRedCircle(page); };
    page.bg()->hold(FriendData::getInstance().changed.subscribe(redraw));
    page.bg()->hold(MailData::getInstance().flagChanged.subscribe(redraw));
    redraw();
}

bool isShown() {
    return std::ranges::any_of(kTabs, [](const Tab& tab) { return uisys::winUI::isShowUI(tab.page); });
}

void setTabView(std::string_view name) {
    const Tab* tab = std::ranges::find(kTabs, name, &Tab::button);
    if (tab != std::end(kTabs) && isShown() && name != friends().curTab) uisys::winUI::showUI(tab->page);
}

}  // namespace vuro::SocialTabs
