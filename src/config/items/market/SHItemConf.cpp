/*
 * Builds the trading house's catalogue and works out what its items cost. The rows are made once,
 * partly from fixed id lists and partly by scanning the item table for usable materials, and kept
 * in a map by item id. Prices aren't stored: priceOf checks the catalogue first and then computes
 * from the item's own data.
 */
#include "config/items/market/SHItemConf.h"

#include "config/Table.h"
#include "config/items/ItemUses.h"
#include "config/items/market/MarketGoods.h"
#include "config/items/stones/StarStones.h"
#include "core/constants/Items.h"

namespace vuro {
namespace {

using Rows = std::map<int, SHItemRow>;

constexpr int64_t kMarkUp = 3;  // on what the item is sold back for
constexpr int kLowestValue = 100;
constexpr int kValueOfLevel = 10;  // of a material, which is worth more when it has been worked up

constexpr SHItemTypeRow kTypes[] = {
    {1, "星石", {1, 2, 3, 4}, {"1级星石", "2级星石", "3级星石", "天工符"}},
    {2, "装备卷轴", {1, 2, 3}, {"40级卷轴", "50级卷轴", "60级卷轴"}},
    {3, "生产材料", {1, 2, 3, 4, 5}, {"药草", "矿石", "皮草", "异品", "特殊材料"}},
    {4, "宠物道具", {1, 2, 3}, {"经验材料", "技能材料", "其他"}},
    {5, "其他", {1, 2, 3, 4}, {"阵法书", "强化材料", "星将材料", "其它"}},
};

Rows makeRows() {
    Rows rows;
    const auto list = [&](int type, int subType, std::initializer_list<int> ids) {
        for (int id : ids) {
            // The index is the listing order from 1, not the map's order by id. An id listed twice
            // keeps its first place and uses up no second index.
            rows.try_emplace(
                id, SHItemRow{id, static_cast<int>(rows.size()) + 1, MarketGoods::itemName(id), type, subType});
        }
    };
    for (int kind = 1; kind <= StarStones::kKindCount; ++kind) {
        for (int level = 1; level <= 3; ++level) list(1, level, {StarStones::stoneId(kind, level)});
    }
    list(1, 4, {631});
    for (const ItemRow& item : ItemsConf::data()) {
        if (item.type == g_ITEM_TYPE_CAILIAO_ITEM && isOfUse(item)) list(3, item.subType, {item.id});
    }
    list(4, 1, {106});
    list(4, 2, {105});
    list(4, 3, {103, 104});
    list(5, 1, {900, 901, 902, 903, 904, 905, 906, 907});
    list(5, 2, {600, 601, 602, 603});
    list(5, 3, {107, 130, 133});
    list(5, 4, {301, 302, 5100, 5102, 303});
    return rows;
}

}  // namespace

const Rows& SHItemConf::getTbData() {
    static const Rows rows = makeRows();
    return rows;
}

const SHItemRow* SHItemConf::getDataByItemId(int itemId) {
    const auto found = getTbData().find(itemId);
    return found == getTbData().end() ? nullptr : &found->second;
}

std::optional<int64_t> SHItemConf::priceOf(int itemId) {
    const ItemRow* item = getDataByItemId(itemId) ? ItemsConf::getItemsDataByItemId(itemId) : nullptr;
    // The fixed lists aren't filtered by isOfUse, so a catalogued item can still have no price.
    if (!item || !isOfUse(*item)) return std::nullopt;
    const int worked = item->type == g_ITEM_TYPE_CAILIAO_ITEM ? kValueOfLevel * item->level : 0;
    // A level 30 material with a recoveryPrice of 50 is valued at 300 and costs 900. Nothing costs
    // less than 300.
    return kMarkUp * std::max({kLowestValue, worked, item->recoveryPrice});
}

std::span<const SHItemTypeRow> SHItemTypesConf::getTbData() { return kTypes; }
// Rows are picked by position, so kTypes must keep its itemType numbers rising from 1 without
// gaps.
const SHItemTypeRow* SHItemTypesConf::getDataByItemType(int itemType) { return Table::numbered(kTypes, itemType); }

}  // namespace vuro
