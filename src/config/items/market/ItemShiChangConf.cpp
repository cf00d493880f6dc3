/*
 * Files tradable items under the market's three type levels, once, at the first lookup. The
 * treasure listing comes first, along with the higher tiers that go with some of its equipment,
 * and then the pet pieces. All of them pass through file(), which numbers them in filing order
 * while the map sorts them by id.
 */
#include "config/items/market/ItemShiChangConf.h"

#include "config/Table.h"
#include "config/items/market/MarketGoods.h"
#include "config/items/market/TreasureInfoConf.h"

namespace vuro {
namespace {

using namespace MarketGoods;
using Rows = std::map<int, MarketItemRow>;

// The first filing of an id wins: try_emplace leaves an existing row alone, and the repeat uses up
// no index.
void file(Rows& rows, int id, std::string_view name, int first, int second, int third) {
    rows.try_emplace(id, MarketItemRow{id, static_cast<int>(rows.size()) + 1, name, first, second, third});
}

std::string_view marketName(int id) {
    const TreasureRow* listed = Table::search(TreasureInfoConf::getData(), id, &TreasureRow::id);
    return listed ? listed->name : itemName(id);
}

Rows makeRows() {
    Rows rows;
    for (const TreasureRow& listed : TreasureInfoConf::getData()) {
        if (listed.typeA > Rarities) continue;
        file(rows, listed.id, listed.name, listed.typeA, listed.typeB, listed.typeC);
        // The two tiers above the ordinary listing stand with their line.
        if (listed.typeA != Equipment || EquipKind::of(listed.id).tier != kTreasureTier - 1) continue;
        // If one of these ids is also listed later, it keeps this filing; marketName() has already
        // given it its listed name.
        for (int id : {listed.id + 1, listed.id + 2})
            file(rows, id, marketName(id), Equipment, listed.typeB, listed.typeC);
    }
    for (int slot = 1; slot <= EquipLines::kPetSlots; ++slot) {
        for (int tier = 0; tier < EquipLines::kPetTiers; ++tier) {
            const int id = EquipLines::petPieceId(slot, tier);
            file(rows, id, itemName(id), PetGoods, 0, 0);
        }
    }
    return rows;
}

}  // namespace

const Rows& ItemShiChangConf::getTbData() {
    static const Rows rows = makeRows();
    return rows;
}

// The pointer leads into the static map and stays valid; an item that isn't filed gives null.
const MarketItemRow* ItemShiChangConf::getDataByItemId(int itemId) {
    const auto found = getTbData().find(itemId);
    return found == getTbData().end() ? nullptr : &found->second;
}

}  // namespace vuro
