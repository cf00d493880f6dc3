/*
 * Gathers the rows of the item kinds listed here into one table, reprices the keepsakes among them
 * and serves lookups by id. The table is built at the first call of data() and doesn't change
 * afterwards, so spans and pointers into it stay valid.
 */
#include "config/items/ItemsConf.h"

#include <vector>

#include "config/Table.h"
#include "config/items/ItemUses.h"
#include "config/items/rows/ItemKinds.h"

namespace vuro {
namespace {

using namespace itemKinds;

constexpr const ItemRows* kKinds[] = {&kEquipmentLineRows, &kCraftingRows, &kSkillBookRows,   &kStarStoneKindRows,
                                      &kEquipmentRows,     &kPetGoodsRows, &kPetCardsRows,    &kMaterialsRows,
                                      &kStarStonesRows,    &kLooksRows,    &kConsumablesRows, &kValuablesRows,
                                      &kFestivalRows,      &kChildrenRows, &kTaskGoodsRows,   &kPrizeRows};

// What is good for nothing but its price should be worth the finding. Stages drop theirs every day.
constexpr int kNothingButItsPrice = 10, kLegendary = 4, kLegendPrice = 100'000;

// A price other than the usual one of the quality was set for that item alone and is kept. Rows
// with a chapter drop somewhere and are left out too.
bool isKeepsake(const ItemRow& row) {
    return (row.type == g_ITEM_TYPE_XIAO_HAO || row.type == kPetGoods) && row.chapter.empty() &&
           row.id != kSweepTicket && row.recoveryPrice == usualPrice(row.quality) && !isOfUse(row);
}

}  // namespace

bool ItemRow::isEquipment() const { return type == g_ITEM_TYPE_ZHUANG_BEI || type == g_ITEM_TYPE_PET_EQUIP; }

// Mask 1 fits even without a fight type; another mask needs all its bits there, so 6 fits type 14
// but not 4.
bool ItemRow::usableInFight(std::optional<int> fightType) const {
    return std::ranges::any_of(fight,
                               [&](int mask) { return mask == 1 || (fightType && (*fightType & mask) == mask); });
}

std::span<const ItemRow> ItemsConf::data() {
    static const std::vector<ItemRow> all = [] {
        std::vector<ItemRow> rows;
        for (const ItemRows* kind : kKinds) rows.insert(rows.end(), kind->begin(), kind->end());
        std::ranges::sort(rows, {}, &ItemRow::id);
        for (ItemRow& row : rows) {
            if (!isKeepsake(row)) continue;
            // isKeepsake compares the price with the usual one, so it must run before this change.
            // A price of 300 becomes 3000, but from quality 4 on it is 100000 whatever it was.
            row.recoveryPrice = row.quality >= kLegendary ? kLegendPrice : row.recoveryPrice * kNothingButItsPrice;
            row.offerPrice = row.recoveryPrice;
        }
        return rows;
    }();
    return all;
}

const ItemRow* ItemsConf::getItemsDataByItemId(int itemId) { return Table::find(data(), itemId); }

}  // namespace vuro
