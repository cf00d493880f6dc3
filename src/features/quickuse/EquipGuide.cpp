#include "features/quickuse/EquipGuide.h"

#include "features/quickuse/Offers.h"
#include "features/quickuse/QuickUseUI.h"
#include "model/items/ItemRequests.h"

namespace vuro {

void EquipGuide::ShowByOid(int64_t oid) {
    if (const auto piece = BagItem::of(oid)) {
        ItemRequests::wear(piece->record);
        offers().dropOutdone(*piece);
    }
    QuickUseUI::getInstance().reOpen();
}

}  // namespace vuro
