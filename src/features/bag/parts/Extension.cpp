#include "features/bag/parts/Extension.h"

#include "base/Log.h"
#include "config/items/PricesConf.h"
#include "core/constants/Player.h"
#include "features/purchase/Purchase.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro::Extension {
namespace {

void offer(PricesConf::Price price, std::string_view goods, std::function<void()> buy) {
    const OwnPlayer& me = OwnPlayer::getInstance();
    const bool inGold = price.coin == g_COINS_COIN;
    const int64_t missing = price.amount - (inGold ? me.getSelfGold() : me.getSelfMoney());
    if (missing > 0) return inGold ? Purchase::offerRecharge() : Purchase::autoExchangeMoney(missing, std::move(buy));
    TipsLayer::Instance().showWarning(valueToString("是否花费", price.amount, inGold ? "元宝" : "银两", goods),
                                      std::move(buy));
}

}  // namespace

void offerBagCells() {
    const int open = BackpackData::openBackNum();
    const auto price = PricesConf::ofBagCells(open);
    if (!price) return;
    offer(*price, "扩展5个背包格？", [open] {
        cclog("开启背包格子");
        ItemRequests::extendKnapsack(g_ITEM_POSITION_POCKET, open);
    });
}

void offerStorePage() {
    const int open = BackpackData::openStoreNum();
    const auto price = PricesConf::ofStorePage(open);
    if (!price) return tell("仓库已经是最大容量，无法继续扩容");
    offer(*price, "扩展一个仓库？", [open] { ItemRequests::extendKnapsack(g_ITEM_POSITION_STORE, open); });
}

}  // namespace vuro::Extension
