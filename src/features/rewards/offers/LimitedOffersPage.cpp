#include "features/rewards/HubPage.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "features/rewards/parts/Countdown.h"
#include "features/rewards/parts/RewardList.h"

namespace vuro {

namespace {

void createXRechargeListUnit(Widget& unit, const LimitedPack& offer) {
    unit.find("PanelDis")->setVisible(!offer.discount.empty());
    unit.find<Widget>("discountTxt")->setText(offer.discount);

    Widget& time = *unit.find<Widget>("txtTime");
    stopCountdown(time);
    time.setText("");
    unit.find("endedTxt")->setVisible(false);
    if (!offer.end) return;
    runCountdown(time, {.end = *offer.end, .prefix = "消失倒计时:", .format = daysHoursMinutes, .onEnd = [&unit] {
                            unit.find("btnGet")->setVisible(false);
                            unit.find("endedTxt")->setVisible(true);
                        }});
}

class LimitedOffersPage final : public HubPage {
public:
    LimitedOffersPage() : HubPage("XRechargeUI") {}

private:
    void AfterCreate() override {
        list_.attach(get("PanelList"), get("XRechargeUnit"));
        RewardHub::updateAwardTypeRed(key().type, false, dataId());
    }

    void refresh() override { setXRechargeList(); }

    void setXRechargeList() {
        std::vector<RewardRow> rows;
        for (const LimitedPack& offer : LimitedPacks::XRechargeData()) {
            rows.push_back({.title = offer.tip,
                            .items = offer.items,
                            .count = offer.price ? valueToString(*offer.price, "元宝") : "",
                            .state = offer.price ? ClaimState::Claimable : ClaimState::NotReached,
                            .buttonText = "购 买",
                            .claim = [offer] { offer.buy(); },
                            .finish = [offer](Widget& unit) { createXRechargeListUnit(unit, offer); }});
        }
        list_.setRows(std::move(rows));
    }

    RewardList list_;
};

}  // namespace

void addLimitedOffersPage() { HubPage::add<LimitedOffersPage>(RewardType::xsthIndex); }

}  // namespace vuro
