#include "core/Features.h"
#include "features/bag/BackpackUI.h"
#include "features/bag/FightingPowerUI.h"
#include "features/bag/ItemSellUI.h"
#include "features/bag/SellTips.h"
#include "features/bag/StoreUI.h"
#include "features/bag/TempBackUI.h"
#include "features/bag/parts/BagSide.h"
#include "features/home/Home.h"

namespace vuro {

// Its parts.
void registerItemMessages(Features& features);
void registerEquipMessages(Features& features);

namespace {

void updateTempBackBtnStatus(int pos) {
    if (pos == g_ITEM_POSITION_TEMP) Home::setTempBackBtnStatus(!BackpackData::getTempData().empty());
}

}  // namespace

void registerBag(Features& features) {
    registerItemMessages(features);
    registerEquipMessages(features);
    features.window<BackpackUI>("BackpackUI")
        .opener("showByPetOid", &BackpackUI::showByPetOid)
        .method("selectItemOid", &BackpackUI::selectItemOid);
    features.window<StoreUI>("StoreUI");
    features.window<TempBackUI>("TempBackUI");
    features.window<SellTips>("SellTips");
    features.window<FightingPowerUI>("FightingPowerUI");
    features.window<ItemSellUI>("ItemSellUI").opener("InitData", &ItemSellUI::InitData);
    features.start([] { BackpackData::events().placeChanged.connect(updateTempBackBtnStatus); });
    features.reset(ResetStage::Models, BagSide::Reset);
}

}  // namespace vuro
