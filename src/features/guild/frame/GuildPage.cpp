/*
 * The common base of the guild's windows, in three layers. GuildWindow handles the close button
 * and the way back, GuildPage lays a page's own layout over the shared frame, and GuildTab adds
 * the tab buttons with their red dots. Creation runs from the tab down to GuildPage::AfterCreate,
 * which sets the title and calls the page's fill() last.
 */
#include "features/guild/frame/GuildPage.h"

#include <algorithm>

#include "engine/widget/Button.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

struct Tab {
    const char *button, *window;
};

// btnFacMember and btnList1 both open FactionMember, one as the tab and the other as its first
// sub-tab.
constexpr Tab kTabs[] = {{"btnFacInfo", "FactionInfo"},    {"btnFacMember", "FactionMember"},
                         {"btnFacAct", "FactionFunction"}, {"btnFacReward", "FactionReward"},
                         {"btnList1", "FactionMember"},    {"btnList2", "FactionApproval"},
                         {"btnList3", "FactionMsg"}};

}  // namespace

void showBackArrow(Node& page) { page.find<Button>("btnClose")->setImage("godui/base/B_btnback.png"); }

GuildWindow::GuildWindow(std::string className) : BasePage(std::move(className)) {
    button("btnClose", [this] { leave(); });
}

void GuildWindow::leadBackTo(std::string window, bool came) {
    const bool reopened = std::ranges::count(vuro::openPages().g_FightOpenUI, GetClassName()) > 0;
    // The way back exists if the caller says so, if that window is open now, or if it existed
    // before and this page is among those reopened after a fight. The last case needs the old
    // flag, because the other window may not be open by then.
    leadsBack_ = came || UIManager::isShow(window) || (leadsBack_ && reopened);
    if (!leadsBack_) return;
    showBackArrow(*bg());
    // Takes the place of the constructor's handler but still goes through leave(), so whatever a
    // page does on leaving also happens here.
    button("btnClose", [this, window = std::move(window)] {
        leave();
        UIManager::showUI(window);
    });
}

GuildPage::GuildPage(std::string className, std::string title) : GuildWindow(className), title_(std::move(title)) {
    setLayout("FactionUI");
    // The layout part has the class's name; the base was given a copy, so the name can be moved
    // here.
    addLayoutPart({.jsn = std::move(className)});
}

void GuildPage::showSample() {
    GuildSamples::join();
    Show();
}

void GuildPage::AfterCreate() {
    setText("windowTitle", title_);
    fill();
}

void GuildPage::switchTo(std::string_view window) {
    UIManager::showUI(window);
    Close();
}

void GuildPage::closeOnLeaving() {
    watch(Guild::events().cleared, [this] { Close(); });
}

GuildTab::GuildTab(std::string className, std::string title, std::string tabButton, std::string subTabButton)
    : GuildPage(std::move(className), std::move(title)),
      _curTab(std::move(tabButton)),
      subTab_(std::move(subTabButton)) {}

void GuildTab::AfterCreate() {
    get("panelFacBtns").setVisible(true);
    get("panelSubTabs").setVisible(!subTab_.empty());
    for (const Tab& tab : kTabs) {
        // A sub-tab page has two current buttons, its tab and its sub-tab. Both are locked, since
        // switchTo on the page's own window would show it and then close it.
        const bool current = tab.button == _curTab || tab.button == subTab_;
        button(tab.button, [this, tab] { switchTo(tab.window); });
        get<Button>(tab.button).setSelected(current);
        get(tab.button).setTouchEnabled(!current);
    }
    closeOnLeaving();
    watch(GuildBadges::changed, [this] { updateRedCircle(); });
    updateRedCircle();
    // Comes last, so that fill() finds the tabs already set up.
    GuildPage::AfterCreate();
}

void GuildTab::updateRedCircle() const {
    Func::SetRedCircle(&get("btnFacMember"), Guild::checkHasApproval());
    Func::SetRedCircle(&get("btnList2"), Guild::checkHasApproval());
    Func::SetRedCircle(&get("btnFacAct"), GuildBadges::hasChallengePrize());
}

}  // namespace vuro
