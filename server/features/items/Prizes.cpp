/*
 * Checks a choice of prizes by throwing at the first id that has no item row, or whose row is
 * neither of use nor a currency.
 */
#include "server/features/items/Prizes.h"

#include <stdexcept>

#include "base/Value.h"
#include "config/items/ItemUses.h"

namespace vuro::server {

void mustBeOfUse(std::span<const ItemAmount> prizes) {
    for (const ItemAmount& prize : prizes) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(prize.id);
        const bool isCurrency = row && row->recovery == 0;
        if (!row || !(isOfUse(*row) || isCurrency))
            throw std::invalid_argument(valueToString("item ", prize.id, " is no prize: nobody can use it"));
    }
}

}  // namespace vuro::server
