#include "engine/widget/ImageView.h"
#include "features/gifts/daily/FreeGift.h"
#include "features/purchase/Purchase.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/Digits.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/items/BackpackData.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr int kIconBeforeFirst = 2000136;

void buy(const DailyPack& pack) {
    TipsLayer& tips = TipsLayer::Instance();
    if (DailyPacks::remaining(pack) <= 0) return tips.showNoticeMsg("该礼包达到购买上限，无法继续购买！");
    if (BackpackData::getBackEmptyGridNum() < 1) return tips.showNoticeMsg("背后已满，请清空至少一个空格！");
    if (Purchase::purseFor(pack.price) < pack.price) return tips.showWarning("元宝不足，是否前往充值？", openRecharge);
    tips.showWarning("你已选择" + pack.name + "，请确认是否购买！", [index = pack.index] { DailyPacks::order(index); });
}

void fill(Widget& cell, int place, const DailyPack& pack) {
    const int64_t left = std::max<int64_t>(DailyPacks::remaining(pack), 0);
    cell.find<Widget>("titleTxt")->setText(pack.name);
    cell.find<Widget>("leftTxt")->setText(left > 0 ? valueToString("今日可购", left, "次") : "今日已售罄");
    showDigits(*cell.find("priceDigits"), valueToString(pack.price), "godui/award/NO/01no_0", "numImg_");

    ImageView& icon = *cell.find<ImageView>("iconImg");
    icon.load(valueToString("godui/award/", kIconBeforeFirst + place, ".png"));
    icon.onClick([id = pack.itemId] {
        if (id > 0) showItemTip({id});
    });
    showClaimButton(*cell.find<Widget>("gmBtn"), nullptr, left > 0 ? ClaimState::Claimable : ClaimState::Claimed,
                    [pack] { buy(pack); });
}

class MrlbRewardUI final : public HubPage {
public:
    MrlbRewardUI() : HubPage("MrlbRewardUI") {}

private:
    bool hasData() const override { return !DailyPacks::packs().empty(); }

    void refresh() override {
        showFreeGift(*this, DailyPacks::kFreePack);
        setUnitListData();
    }

    void setUnitListData() const {
        Widget& list = get("listPanel");
        list.removeChildren();
        for (int place = 1; const DailyPack& pack : DailyPacks::packs()) {
            Widget& cell = *list.add(get("unitPanel").cloneAs<Widget>());
            cell.setName(valueToString("pack", pack.index));
            cell.setVisible(true);
            cell.setPosition(float(place - 1) * cell.width(), 0);
            fill(cell, place++, pack);
        }
    }
};

}  // namespace

void addDailyPacksPage() { HubPage::add<MrlbRewardUI>(RewardType::mrlbIndex); }

}  // namespace vuro
