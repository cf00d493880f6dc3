#include "features/itemtips/ItemActions.h"

#include "config/items/ChosenGifts.h"
#include "config/items/ItemPlaces.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "features/bag/Bag.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/EquipLists.h"
#include "model/items/ItemRequests.h"
#include "model/links/Links.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/tips/AbilityChangeTips.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

constexpr int kPetExperience = 1;  // a sub-kind of consumables

void wear(const ItemRecord& record, const ItemRow& row) {
    if (row.type == g_ITEM_TYPE_PET_EQUIP) return Bag::wieldPetEquip(record);
    AbilityChangeTips::getInstance().setAbilityChangeOp();
    ItemRequests::wear(record);
}

void use(const ItemRecord& record, const ItemRow& row) {
    if (!row.useUrl.empty()) {
        FuncKey::goTo(row.useUrl);
    } else if (row.type == g_ITEM_TYPE_XIAO_HAO && row.subType == kPetExperience) {
        callUIFunction("PetAddExp", "Show");
        callUIFunction("PetAddExp", "InitData", record.oid);
    } else if (isChosenGift(row)) {
        callUIFunction("DXYGiftUI", "showUIByData", record.oid);
    } else if (TreasureMap::isMap(row)) {
        TreasureMap::useItem(record.oid);
    } else {
        ItemRequests::use(record.oid);
    }
}

void breakDown(const ItemRecord& record) {
    TipsLayer::Instance().showWarning(
        valueToString("分解后无法恢复，确定要分解", BackpackData::titleOf(record), "吗？"),
        [oid = record.oid] { ItemRequests::aotoResolveEquip({}, oid); });
}

void breakDownAll(const ItemRecord& record) {
    const int lastQuality = std::size(g_ITEM_QUALITY_NAME_DATA) - 1;
    const std::string_view quality = g_ITEM_QUALITY_NAME_DATA[std::clamp(record.quality, 0, lastQuality)];
    TipsLayer::Instance().showWarning(
        valueToString("分解后无法恢复，确定要分解背包里全部", ItemRequests::countResolvableLike(record), "件", quality,
                      record.type == g_ITEM_TYPE_PET_EQUIP ? "召唤兽装备吗？" : "装备吗？"),
        [record] { ItemRequests::aotoResolveEquip(record.quality, record.oid); });
}

ItemAction moveAction(const ItemRecord& record) {
    return {"btnMove", record.pos == g_ITEM_POSITION_STORE ? "取出" : "存入", [=] { Bag::moveAcross(record); }};
}

}  // namespace

std::vector<ItemAction> actionsFor(const ItemRecord& record, const ItemRow& row, int tipsType) {
    if (tipsType == g_ITEM_TIPS_STORE_TYPE) return {moveAction(record)};
    if (tipsType != 0) return {};
    std::vector<ItemAction> actions;
    if (isWorn(record.pos)) {
        actions.push_back({"btnTakeOff", "卸下", [=] { ItemRequests::takeOff(record); }});
        if (row.type == g_ITEM_TYPE_ZHUANG_BEI &&
            EquipShengXingConf::getDataByType(record.id, record.quality, record.esra + 1))
            actions.push_back(
                {"btnRaiseStar", "升星", [oid = record.oid] { callUIFunction("EquipUpStarUI", "showPiece", oid); }});
        return actions;
    }

    const bool inBag = record.pos == g_ITEM_POSITION_POCKET;
    if (inBag && row.wear == 1) actions.push_back({"btnWear", "装备", [record, &row] { wear(record, row); }});
    if ((inBag || record.pos == g_ITEM_POSITION_TASK) && row.use == 1)
        actions.push_back({"btnUse", "使用", [record, &row] { use(record, row); }});
    if (inBag && row.recovery == 1) actions.push_back({"btnSell", "出售", [record] { Bag::offerSale(record); }});
    if (inBag && row.resolve == 1) actions.push_back({"btnResolve", "分解", [record] { breakDown(record); }});
    if (inBag && row.resolve == 1 && record.esra == 0 && ItemRequests::countResolvableLike(record) > 1)
        actions.push_back({"btnResolveAll", "全分解", [record] { breakDownAll(record); }});
    return actions;
}

}  // namespace vuro
