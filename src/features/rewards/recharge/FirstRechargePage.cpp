#include <algorithm>

#include "config/combat/generals/StarGeneralConf.h"
#include "config/items/ItemsConf.h"
#include "config/shop/FirstRechargePosConf.h"
#include "engine/widget/ImageView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/RewardCells.h"
#include "features/rewards/recharge/EndTexts.h"
#include "model/player/OwnPlayer.h"
#include "ui/effects/KMEffect.h"
#include "ui/kit/baseFunc.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kStarGeneral = 10022, kStarGeneralLevel = 16;
constexpr int kPetItem = 11086, kPet = 1018, kAtlasTab = 4;
constexpr int kGlowEffect = 10042, kPermanentItem = -1;
constexpr float kGlowSize = 90;

void showItemDetails(int itemId, Vec2 windowPoint) {
    const bool isGeneral = itemId == kFirstRechargeStar;
    if (isGeneral && OwnPlayer::getInstance().getSelfLevel() < kStarGeneralLevel)
        return tell("主角达到16级开放助战功能");
    if (isGeneral && StarGeneralConf::getInfoByIndex(kStarGeneral)) {
        openBy("StarGeneralInfoUI", "showById", kStarGeneral);
    } else if (itemId == kPetItem) {
        callUIFunction("SummonBeastUI", "showTab", kAtlasTab);
        callUIFunction("SummonBeastUI", "setSelectStarGeneralByPetId", kPet);
    } else if (!baseFunc::showSpecialItemTips(itemId) && ItemsConf::getItemsDataByItemId(itemId)) {
        SourceTip{.itemId = itemId, .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE, .place = windowPoint}.show();
    }
}

void adorn(ItemGrid& cell, int itemId, const FirstRechargePosConf::Grid* look) {
    if (look) cell.setSpecialBox(look->frame);
    if (look && look->glow) {
        Node* glow = cell.add(KMEffect::create(kGlowEffect), 1);
        glow->setPosition(cell.size().center());
        glow->setScale(cell.width() / kGlowSize);
    }
    if (const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId); row && row->subType == kPermanentItem)
        cell.resetGuiZhongIcon("newui/itemGrid/icon_yongjiu.png");
    cell.onTouch([itemId](Widget& touched, TouchPhase phase) {
        if (phase == TouchPhase::Ended) showItemDetails(itemId, touched.touchEndPoint());
    });
}

class FirstRechargePage final : public HubPage {
public:
    FirstRechargePage() : HubPage("FirstRechargeUI") {}

private:
    const RechargeActivity* activity() const { return rechargeActivities().find(key()); }
    bool hasData() const override { return activity() != nullptr; }

    // The first that isn't claimed, or else the very first.
    size_t currentTier() const {
        const std::vector<RechargeTier>& tiers = activity()->tiers;
        const auto open = std::ranges::find(tiers, false, &RechargeTier::taken);
        return open == tiers.end() ? 0 : open - tiers.begin();
    }

    bool isClaimable() const {
        return !activity()->tiers.empty() && CheckRecharge(activity()->tiers[currentTier()]) == ClaimState::Claimable;
    }

    void AfterCreate() override {
        button("btnConfirm", [this] { btnFRechargeClick(); });
    }

    void refresh() override {
        setFRechargeInfo();
        setFRechargeList();
    }

    void setFRechargeInfo() const {
        if (activity()->title) setText("txtTile", *activity()->title);
        setText("txtTime", endHourText(*activity()));
        setText("txtOpt", isClaimable() ? "领 取" : "充点小钱");
        setText("txtNeed", neededText());
    }

    std::string neededText() const {
        const std::vector<RechargeTier>& tiers = activity()->tiers;
        if (std::ranges::all_of(tiers, &RechargeTier::taken)) return "";
        const int64_t need = tiers[currentTier()].need;
        return need > 1 ? valueToString("累计充值", need, "元宝，即可领取") : "充值任意金额，即可领取";
    }

    void setFRechargeList() const {
        const size_t tier = currentTier();
        get<ImageView>("shouChongImg").load(valueToString("godui/award/shouChong/bg_shouchong_", tier + 1, ".png"));
        const RewardItems items = activity()->tiers.empty() ? RewardItems() : activity()->tiers[tier].items;
        const FirstRechargePosConf::Row* looks = FirstRechargePosConf::getInfo(int(tier) + 1);
        for (size_t index = 0; ItemGrid * cell : showRewardStrip(get("itemListSv"), items, StripAlign::Centre)) {
            adorn(*cell, items[index].id, looks && index < looks->posData.size() ? &looks->posData[index] : nullptr);
            ++index;
        }
    }

    void btnFRechargeClick() const { isClaimable() ? activity()->claim(currentTier()) : openRecharge(); }
};

}  // namespace

void addFirstRechargePage() { HubPage::add<FirstRechargePage>(RewardType::sclbIndex); }

}  // namespace vuro
