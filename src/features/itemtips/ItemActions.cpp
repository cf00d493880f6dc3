#include "features/itemtips/ItemActions.h"

#include "core/constants/Items.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

constexpr int kPetExperience = 1, kChosenGift = 1;  // sub-kinds of consumables and of gift packs
constexpr int kGreatTreasureMap = 5101;

void put(const ItemRecord& record, int place, const Value& page = {}) {
    callUIFunction("BackpackUI", "itemPut", record.pos, place, record.oid, page);
}

bool isWorn(const ItemRecord& record) {
    return record.pos == g_ITEM_POSITION_WILD || record.pos == g_ITEM_POSITION_SHIPIN ||
           record.pos == g_ITEM_POSITION_CLOAK || record.pos == g_ITEM_POSITION_PET_EQUIP;
}

void wear(const ItemRecord& record, const ItemRow& row) {
    switch (row.type) {
        case g_ITEM_TYPE_SHIPIN: return NetSendScript("L_C2S_M_29", Value::table({{"oid", record.oid}, {"code", 1}}));
        case g_ITEM_TYPE_CLOAK:
            return NetSendScript("L_C2S_M_58", Value::table({{"code", 1}, {"cloak_oid", record.oid}}));
        case g_ITEM_TYPE_PET_EQUIP: callUIFunction("BackpackUI", "wieldPetEquip", record.toValue()); return;
        default: return put(record, g_ITEM_POSITION_WILD);
    }
}

void use(const ItemRecord& record, const ItemRow& row) {
    if (!row.useUrl.empty()) {
        FuncKey::goTo(row.useUrl);
    } else if (row.type == g_ITEM_TYPE_XIAO_HAO && row.subType == kPetExperience) {
        callUIFunction("PetAddExp", "Show");
        callUIFunction("PetAddExp", "InitData", record.oid);
    } else if (row.type == g_ITEM_TYPE_LI_BAO && row.subType == kChosenGift) {
        callUIFunction("DXYGiftUI", "showUIByData", record.oid);
    } else if (row.type == g_ITEM_TYPE_TREASUREMAP || row.id == kGreatTreasureMap) {
        callUIFunction("TreasureMap", "useItem", record.oid, record.toValue(), Value::opaque(&row),
                       row.type == g_ITEM_TYPE_TREASUREMAP ? 1 : 3);
    } else {
        NetSend(C2S_ITEM_USE, Value::table({{"oid", record.oid}, {"count", 1}}));
    }
}

void sell(const ItemRecord& record) {
    callUIFunction("SellTips", "setData", record.toValue());
    callUIFunction("SellTips", "Show");
}

void breakDown(const ItemRecord& record, const ItemRow& row) {
    TipsLayer::Instance().showWarning(
        valueToString("分解后无法恢复，确定要分解", row.name, "吗？"),
        [oid = record.oid] { callUIFunction("BackpackUI", "aotoResolveEquip", nullptr, oid); });
}

ItemAction moveAction(const ItemRecord& record) {
    if (record.pos == g_ITEM_POSITION_STORE) return {"btnMove", "取出", [=] { put(record, g_ITEM_POSITION_POCKET); }};
    return {"btnMove", "存入", [=] { put(record, g_ITEM_POSITION_STORE, callUIFunction("StoreUI", "curStorePage")); }};
}

}  // namespace

std::vector<ItemAction> actionsFor(const ItemRecord& record, const ItemRow& row, int tipsType) {
    if (tipsType == g_ITEM_TIPS_STORE_TYPE) return {moveAction(record)};
    if (tipsType != 0) return {};
    if (isWorn(record)) return {{"btnTakeOff", "卸下", [=] { put(record, g_ITEM_POSITION_POCKET); }}};

    std::vector<ItemAction> actions;
    const bool inBag = record.pos == g_ITEM_POSITION_POCKET;
    if (inBag && row.wear == 1) actions.push_back({"btnWear", "装备", [record, &row] { wear(record, row); }});
    if ((inBag || record.pos == g_ITEM_POSITION_TASK) && row.use == 1)
        actions.push_back({"btnUse", "使用", [record, &row] { use(record, row); }});
    if (inBag && row.recovery == 1) actions.push_back({"btnSell", "出售", [record] { sell(record); }});
    if (inBag && row.resolve == 1)
        actions.push_back({"btnResolve", "分解", [record, &row] { breakDown(record, row); }});
    return actions;
}

}  // namespace vuro
