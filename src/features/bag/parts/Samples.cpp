#include "features/bag/parts/Samples.h"

#include <map>

#include "config/items/ItemsConf.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnOid.h"

namespace vuro {
namespace {

constexpr int kJob = 1, kLevel = 60;

// The best gear of each kind that a swordsman can wear.
void dress(int64_t oid) {
    std::map<int, const ItemRow*> bySlot;
    for (const ItemRow& row : ItemsConf::data()) {
        if (row.type != g_ITEM_TYPE_ZHUANG_BEI || row.level > kLevel || (row.job != 0 && row.job != kJob)) continue;
        const ItemRow*& best = bySlot[row.subType];
        if (!best || best->level <= row.level) best = &row;
    }
    for (const auto& [slot, row] : bySlot)
        BackpackData::updateItemInfoData(
            {.oid = ++oid, .id = row->id, .count = 1, .type = row->type, .pos = g_ITEM_POSITION_WILD, .quality = 3});
    for (const int accessory : {2194, 2195})
        BackpackData::updateItemInfoData({++oid, accessory, 1, g_ITEM_TYPE_SHIPIN, g_ITEM_POSITION_SHIPIN, 1});
    BackpackData::updateItemInfoData({++oid, 108000, 1, g_ITEM_TYPE_CLOAK, g_ITEM_POSITION_CLOAK, 1});
}

}  // namespace

void Samples::fillBag() {
    if (ownOid != 0 || !BackpackData::getBackPackData().empty()) return;
    int64_t oid = 0;
    for (int pos : {g_ITEM_POSITION_POCKET, g_ITEM_POSITION_STORE, g_ITEM_POSITION_TEMP}) {
        int grid = 0;
        for (int id : {301, 302, 303, 103, 602, 2001, 2194, 4007, g_ITEM_YIN_QIAN_DAI}) {
            const ItemRow& row = *ItemsConf::getItemsDataByItemId(id);
            BackpackData::updateItemInfoData({++oid, id, std::min(row.stackMaxNum, 12), row.type, pos, ++grid});
        }
    }
    dress(oid);
}

}  // namespace vuro
