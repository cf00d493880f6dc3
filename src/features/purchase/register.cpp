#include "core/Features.h"
#include "features/purchase/ItemConsumeTipsUI.h"
#include "features/purchase/MallGoods.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

void registerPurchase(Features& features) {
    features.window<ItemConsumeTipsUI>("ItemConsumeTipsUI");
    features.alias("ConsumeTipsUI", "ItemConsumeTipsUI");
    features.script("s2c_sc_all_goods", MallGoods::setGoodsData);
    features.script("s2c_sc_update_goods", MallGoods::updateGoodsData);
    features.start([] { OwnPlayer::getInstance().enteredWorld.connect(MallGoods::forget); });
    features.reset(ResetStage::Models, MallGoods::forget);
}

}  // namespace vuro
