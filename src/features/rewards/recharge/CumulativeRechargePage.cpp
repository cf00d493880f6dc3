#include <algorithm>

#include "config/items/ItemTipsTypeConf.h"
#include "engine/widget/ImageView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"
#include "features/rewards/recharge/EndTexts.h"

namespace vuro {

namespace {

constexpr int kPetTips = 1;

bool givesWantedPet(const RechargeTier& tier) {
    return std::ranges::any_of(tier.items, [](const RewardItem& item) {
        const ItemTipsTypeRow* row = ItemTipsTypeConf::getDataByItemId(item.id);
        return row && row->tipsType == kPetTips && row->targetId == rechargeActivities().mSelectSummonerId;
    });
}

class CumulativeRechargePage final : public HubPage {
public:
    CumulativeRechargePage() : HubPage("RecordRechargeUI") {}

private:
    const RechargeActivity* activity() const { return rechargeActivities().find(key()); }
    bool hasData() const override { return activity() != nullptr; }

    void AfterCreate() override { list_.attach(get("PanelList"), get("unitPanel")); }

    void refresh() override {
        setRRechargeInfo();
        setRRechargeList();
    }

    void setRRechargeInfo() const {
        if (activity()->title) setText("txtTile", *activity()->title);
        setText("txtTime", endMinuteText(*activity()));
        const bool isLasting = activity()->end == 0;
        get<ImageView>("banner").load(isLasting ? "rewards/banner/lasting.png" : "rewards/banner/cumulative.png");
    }

    void setRRechargeList() {
        std::vector<RewardRow> rows;
        for (const RechargeTier& tier : activity()->tiers) {
            const double missing = double(tier.need) - double(activity()->progress);
            rows.push_back({.title = valueToString("累计充值", tier.need, "元宝"),
                            .note = missing > 0 ? valueToString("还差", missing, "元宝") : "已达成",
                            .items = tier.items,
                            .count = valueToString(std::min(activity()->progress, tier.need), "/", tier.need),
                            .state = CheckRecharge(tier),
                            .claim = [this, index = rows.size()] { activity()->claim(index); }});
        }
        list_.setRows(std::move(rows));
    }

    void afterOpening() override {
        const std::vector<RechargeTier>& tiers = activity()->tiers;
        if (const auto wanted = std::ranges::find_if(tiers, givesWantedPet); wanted != tiers.end())
            list_.scrollToRow(int(wanted - tiers.begin()));
    }

    RewardList list_;
};

}  // namespace

void addCumulativeRechargePage() { HubPage::add<CumulativeRechargePage>(RewardType::lcjlIndex); }

}  // namespace vuro
