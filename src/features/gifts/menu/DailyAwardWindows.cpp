#include "features/gifts/menu/DailyAwardWindows.h"

#include <algorithm>

#include "config/items/ItemsConf.h"
#include "config/shop/PayShopConf.h"
#include "config/shop/VipConf.h"
#include "core/func/Times.h"
#include "engine/widget/ImageView.h"
#include "features/gifts/menu/AwardMenu.h"
#include "features/rewards/parts/ClaimButton.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kRenewDays = 3;
constexpr int kClearMask = 1;

void showReward(const PageParts& page, int itemId, int count) {
    const ItemRow& item = *ItemsConf::getItemsDataByItemId(itemId);
    page.get<ImageView>("Image_12").load(valueToString("itemsIcon/", item.icon, ".png"));
    page.setText("nameTxt", item.name);
    page.setText("Label_13", valueToString("x ", count));
}

void showGetButton(const PageParts& page, bool due, const char* request) {
    page.setText("getBtnLabel", due ? "领  取" : "已领取");
    showClaimButton(page.get("getBtn"), nullptr, due ? ClaimState::Claimable : ClaimState::Claimed,
                    [request] { NetSendScript(request); });
}

}  // namespace

MonthCardAwardUI::MonthCardAwardUI() : Page("MonthCardAwardUI") {
    button("xfBtn", [] {
        if (AwardMenu::daily().leftDay() > kRenewDays) return tell("不足3天才能续费");
        openRecharge();
    });
}

void MonthCardAwardUI::showSample() {
    AwardMenu::s2c_pay_month_daily(Value::table({{"status", 1}, {"expire", Func::getCurServerTime() + 1'000'000}}));
    Show();
}

void MonthCardAwardUI::AfterCreate() {
    showReward(*this, kGoldItem, PayShopConf::kMonthCardGold);
    watch(AwardMenu::dailyChanged, [this] { redraw(); });
    redraw();
}

void MonthCardAwardUI::redraw() const {
    const int64_t days = AwardMenu::daily().leftDay();
    setText("Label_6", days > 0 ? valueToString("月卡生效中，剩余", days, "天") : "月卡未开通，开通后每日可领");
    setText("xfBtn", days > 0 ? "续  费" : "开  通");
    showGetButton(*this, AwardMenu::daily().monthCardDue, "pay_monthDaily");
    if (days == 0 && !AwardMenu::daily().monthCardDue) setText("getBtnLabel", "未开通");
}

void VipAwardUI::showSample() {
    AwardMenu::s2c_vip_daily_rwd(Value::table({{"status", 1}}));
    Show();
}

void VipAwardUI::AfterCreate() {
    AddMask(false, kClearMask);
    const int level = std::clamp(OwnPlayer::getInstance().mMeInfo.mVip, 0, 99);
    const auto showDigit = [this](const char* name, int digit) {
        get<ImageView>(name).load(valueToString("newui/base/digits/number1/", digit, ".png"));
    };
    showDigit("num_1", level >= 10 ? level / 10 : level);
    showDigit("num_2", level % 10);
    get("num_2").setVisible(level >= 10);
    showReward(*this, kSweepTicket, VipConf::getReel(level));
    watch(AwardMenu::dailyChanged, [this] { setBtnLabel(); });
    setBtnLabel();
}

void VipAwardUI::setBtnLabel() const {
    showGetButton(*this, AwardMenu::daily().vipDue, "vipGetDailyRwd");
    if (OwnPlayer::getInstance().mMeInfo.mVip == 0) setText("getBtnLabel", "未开通");
}

}  // namespace vuro
