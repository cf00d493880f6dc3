#include "features/itempicker/ResolveEquipUI.h"

#include <set>

#include "config/items/ItemsConf.h"
#include "model/items/EquipLists.h"
#include "model/items/ItemRequests.h"
#include "model/player/OwnOid.h"
#include "ui/notice/Tell.h"
#include "ui/tips/SummonBeastConfirmUI.h"

namespace vuro {

bool ResolveEquipUI::offers(const ItemRecord& record) const {
    return record.type == g_ITEM_TYPE_ZHUANG_BEI && record.quality == g_ITEM_QUALITY_SHEN_GONG;
}

void ResolveEquipUI::showSample() {
    std::set<int> kinds;
    for (const ItemRow& row : ItemsConf::data()) {
        if (ownOid != 0 || row.type != g_ITEM_TYPE_ZHUANG_BEI || row.level < 40 || !kinds.insert(row.subType).second)
            continue;
        const int cell = int(kinds.size());
        BackpackData::updateItemInfoData(
            {cell, row.id, 1, row.type, g_ITEM_POSITION_POCKET, cell, g_ITEM_QUALITY_SHEN_GONG});
    }
    Show();
}

void ResolveEquipUI::submit() {
    const int64_t oid = selection_.selectItemOid();
    if (oid == 0) return tell("请先选择一件神工装备");
    const ItemRecord* record = BackpackData::getItemDataByOid(oid);
    if (!record) return tell("该装备已经改变，请重新打开界面");

    const std::string question = valueToString(
        "<26|00><color=0x964819FF>分解神工装备</color><26|0", record->quality, ">", BackpackData::titleOf(*record),
        "<color=0x964819FF>后，将会返还一定数量的神工石碎片（绑定），是否继续？</color>");
    SummonBeastConfirmUI::getInstance().showByResolveEquip(question, "resolve", [this, oid] {
        ItemRequests::aotoResolveEquip({}, oid);
        selection_.select(0);
    });
}

}  // namespace vuro
