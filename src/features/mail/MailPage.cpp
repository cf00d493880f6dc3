#include "features/mail/MailPage.h"

#include <algorithm>

#include "base/Clock.h"
#include "core/constants/Items.h"
#include "core/constants/Player.h"
#include "engine/widget/ListView.h"
#include "ui/cells/ItemGrid.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr size_t kMostGifts = 50;
constexpr int64_t kLastTime = 99'999'999'999;

// The item that stands for a kind of coin; 0 for points, which show as the unknown item.
int itemOfCoin(int kind) {
    switch (kind) {
        case g_COINS_MONEY: return kMoneyItem;
        case g_COINS_COIN: return kGoldItem;
        case g_COINS_GMONEY: return kCoinItem;
        case g_COINS_BIND_COIN: return 10075;
        default: return 0;
    }
}

}  // namespace

std::string mailTimeText(int64_t time) {
    return Clock::formatLocalTime("%Y-%m-%d %H:%M", static_cast<double>(std::clamp<int64_t>(time, 0, kLastTime)));
}

MailPage::MailPage(std::string className) : BasePage(std::move(className)) { setStackPage(); }

void MailPage::setMailDetail(const MailBody& body) {
    body_ = body;
    Show();
}

void MailPage::showSample() {
    setMailDetail({.title = "比武奖励",
                   .sender = "系统",
                   .time = 1'790'000'000,
                   .content = "少侠在本周的比武中技压群雄，位列第一。\n特备薄礼，聊表敬意。",
                   .attachCoin = {{g_COINS_MONEY, 20000}, {g_COINS_COIN, 50}},
                   .attachItem = {{301, 5}}});
}

void MailPage::AfterCreate() {
    setText("txtTitle", body_.title);
    setText("txtSender", body_.sender + "  " + mailTimeText(body_.time));
    SetScrollViewRichText(&get<ScrollView>("content"), body_.content);
}

MailInfoUI::MailInfoUI() : MailPage("MailInfoUI") {
    button("btnClaim", [this] { MailData::sendGetMailAttachment(body_.index); });
}

void MailInfoUI::AfterCreate() {
    MailPage::AfterCreate();
    std::vector<MailBody::Gift> gifts;
    for (const MailBody::Gift& coin : body_.attachCoin) gifts.push_back({itemOfCoin(coin.id), coin.count});
    gifts.insert(gifts.end(), body_.attachItem.begin(), body_.attachItem.end());
    gifts.resize(std::min(gifts.size(), kMostGifts));
    for (const MailBody::Gift& gift : gifts)
        get<ListView>("gifts").append(Func::createItemGridByItemidAndCount(gift.id, gift.count))->showTips();
}

}  // namespace vuro
