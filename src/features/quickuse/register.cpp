#include "features/quickuse/register.h"

#include "core/Features.h"
#include "features/quickuse/EquipGuide.h"
#include "features/quickuse/Offers.h"
#include "features/quickuse/QuickUse.h"
#include "features/quickuse/QuickUseTipsUI.h"
#include "features/quickuse/QuickUseUI.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/BackpackData.h"

namespace vuro {

void registerQuickUse(Features& features) {
    features.window<QuickUseUI>("QuickUseUI").opener("checkItem", QuickUse::checkItem);
    features.window<QuickUseTipsUI>("QuickUseTipsUI").opener("addData", &QuickUseTipsUI::addData);
    features.module("EquipGuide").opener("ShowByOid", EquipGuide::ShowByOid);
    features.script("s2cWBnext", [](const Value&) { TreasureMap::nextTreasureMap(); });
    features.script("S2", TreasureMap::traceTask);
    features.script("s2c_WB_exchange", TreasureMap::exchangeTreasureMap);
    features.script("s2cWBjiguan", TreasureMap::TreasureMapTrap);
    features.start(
        [] { BackpackData::events().itemGained.connect([](const NewItem& item) { QuickUse::checkItem(item.oid); }); });
    features.reset(ResetStage::Models, [] {
        offers() = {};
        QuickUse::setRechargeGameItemId(0);
    });
}

}  // namespace vuro
