#include "features/purchase/Purchase.h"

#include <limits>

#include "config/items/PricesConf.h"
#include "core/constants/Items.h"
#include "core/constants/Player.h"
#include "features/home/Home.h"
#include "features/purchase/ItemConsumeTipsUI.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro::Purchase {
namespace {

void offerExchange(int coin, int itemId, int64_t missing, Continuation then) {
    const int64_t gold =
        std::clamp<int64_t>((missing - 1) / PricesConf::perGold(coin) + 1, 1, std::numeric_limits<int>::max());
    ItemConsumeTipsUI::getInstance().offer(
        {.product = {.itemid = itemId, .price = 1}, .count = int(gold), .coin = coin, .callBackFunc = std::move(then)});
}

}  // namespace

void aotoBuyItemById(int itemId, int count, Continuation then) {
    requestProductInfoByItemId(itemId, [count, then = std::move(then)](std::optional<Product> product) {
        if (!product) return tell("便捷购买失败:商城还没有上架这个商品");
        ItemConsumeTipsUI::getInstance().offer(
            {.product = *product, .count = std::max(count, 1), .callBackFunc = then});
    });
}

void autoExchangeMoney(int64_t missing, Continuation then) {
    offerExchange(g_COINS_MONEY, kMoneyItem, missing, std::move(then));
}

void autoExchangeGoldCoin(int64_t missing, Continuation then) {
    offerExchange(g_COINS_GMONEY, kCoinItem, missing, std::move(then));
}

void showStarGeneralBuyById(int itemId, int count) { aotoBuyItemById(itemId, count, nullptr); }

void showStarGeneralBuy(const Product& product, int count) {
    ItemConsumeTipsUI::getInstance().offer({.product = product, .count = std::max(count, 1)});
}

int64_t purseFor(int64_t price) {
    const OwnPlayer& me = OwnPlayer::getInstance();
    return me.mMeInfo.mBindGold >= price ? *me.mMeInfo.mBindGold : me.getSelfGold();
}

void offerRecharge() { TipsLayer::Instance().showWarning("元宝不足，是否前往充值？", Home::recharge); }

}  // namespace vuro::Purchase
