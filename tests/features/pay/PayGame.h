#pragma once

#include "support/OnlineGame.h"
#include "ui/page/UIManager.h"

namespace vuro {

// From the question about the price to the pay screen of the desktop's store.
inline void reachStore(Game& game) {
    game.tap("btn_sure");
    if (!game.waitUntil([&] { return game.seesText("你是否确定要购买"); }))
        throw std::runtime_error("no order was made");
    game.tap("btn_sure");
}

// On to the delivery. A new VIP level is acknowledged.
inline void payInStore(Game& game) {
    reachStore(game);
    game.tap("btnPay");
    game.wait(1.5);
    if (UIManager::isShow("VipUpUI")) game.tap("btnVipOk");
    game.frames(2);
}

}  // namespace vuro
