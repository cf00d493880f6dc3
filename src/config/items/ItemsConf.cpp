#include "config/items/ItemsConf.h"

#include <vector>

#include "config/Table.h"
#include "config/items/rows/ItemRows.h"
#include "core/constants/Items.h"

namespace vuro {
namespace {

using namespace itemKinds;

constexpr const ItemRows* kKinds[] = {&kEquipmentLineRows, &kCraftingRows, &kSkillBookRows,   &kStarStoneKindRows,
                                      &kEquipmentRows,     &kPetGoodsRows, &kPetCardsRows,    &kMaterialsRows,
                                      &kStarStonesRows,    &kLooksRows,    &kConsumablesRows, &kValuablesRows,
                                      &kFestivalRows,      &kChildrenRows, &kTaskGoodsRows,   &kPrizeRows};

}  // namespace

bool ItemRow::isEquipment() const { return type == g_ITEM_TYPE_ZHUANG_BEI || type == g_ITEM_TYPE_PET_EQUIP; }

bool ItemRow::usableInFight(std::optional<int> fightType) const {
    return std::ranges::any_of(fight,
                               [&](int mask) { return mask == 1 || (fightType && (*fightType & mask) == mask); });
}

std::span<const ItemRow> ItemsConf::data() {
    static const std::vector<ItemRow> all = [] {
        std::vector<ItemRow> rows;
        for (const ItemRows* kind : kKinds) rows.insert(rows.end(), kind->begin(), kind->end());
        std::ranges::sort(rows, {}, &ItemRow::id);
        return rows;
    }();
    return all;
}

const ItemRow* ItemsConf::getItemsDataByItemId(int itemId) {
    for (const ItemRows* kind : kKinds) {
        if (const ItemRow* row = Table::find(*kind, itemId)) return row;
    }
    return nullptr;
}

}  // namespace vuro
