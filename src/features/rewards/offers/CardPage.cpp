#include "features/rewards/HubPage.h"
#include "features/rewards/parts/Digits.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/rewards/MYCardData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

struct Gift {
    int number;  // in the request and in the names of its widgets
    std::string_view digitNames, takenNotice;
};
constexpr Gift kDaily{1, "mrNumImg_", "您已经领取过了每日礼包，请明天再来吧！"};
constexpr Gift kWeekly{2, "mzNumImg_", "您已经领取过了每周礼包，请下周再来吧！"};

std::string daysText(std::string_view card, int64_t days) { return valueToString(card, "剩余天数：", days, "天"); }

class CardPage final : public HubPage {
public:
    CardPage() : HubPage("MYCardRewardUI") {}

private:
    void AfterCreate() override {
        button("ckdjTxt", [] { RewardHub::onSwitchToSubPage(RewardType::nktqIndex); });
        watch(myCardData().changed, [this] { setMYCardInfo(); });
    }

    void refresh() override { setMYCardInfo(); }

    // Without a card the page shows what a month card would give.
    void setMYCardInfo() const {
        const MYCardData::Card* running = myCardData().runningCard();
        const MYCardData::Card& card = running ? *running : myCardData().month;
        showGift(kDaily, card.daily, running != nullptr, card.dailyTaken);
        showGift(kWeekly, card.weekly, running != nullptr, card.weeklyTaken);

        const MyCardInfo info = myCardData().GetMyCardInfo();
        setText("txtTips1", info.yearFlag == MyCardInfo::Runs    ? daysText("年卡", info.yearDays)
                            : info.monthFlag == MyCardInfo::Runs ? daysText("月卡", info.monthDays)
                                                                 : "");
        setText("txtTips2",
                info.monthFlag == MyCardInfo::Frozen ? daysText("月卡", info.monthDays) + "（冻结中）" : "");
    }

    void showGift(const Gift& gift, const RewardItems& items, bool cardRuns, bool taken) const {
        const auto part = [&](std::string_view stem) -> Widget& { return get(valueToString(stem, gift.number)); };
        showRewardStrip(part("giftItems"), items, StripAlign::Centre);
        showDigits(part("giftCount"), items.empty() ? "" : valueToString(items.front().count), "godui/award/NO/04no_0",
                   gift.digitNames);
        part("wrappedGift").setVisible(items.empty());
        part("txtGet").setText(!cardRuns ? "未开通" : taken ? "已领取" : "可领取");

        Widget& claim = part("btnGet");
        onTap(claim, [&gift, taken] {
            if (taken) return tell(gift.takenNotice);
            NetSendScript("PGB_C2S_award", Value::table({{"p1", gift.number}}));
        });
        claim.setEnabled(cardRuns);
        claim.setBright(!taken);
    }
};

}  // namespace

void addCardPage() { HubPage::add<CardPage>(RewardType::mycardIndex); }

}  // namespace vuro
