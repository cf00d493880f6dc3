#include "features/bag/parts/Samples.h"

#include "config/items/ItemsConf.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnOid.h"

namespace vuro {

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
}

}  // namespace vuro
