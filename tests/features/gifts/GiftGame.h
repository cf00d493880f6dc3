/*
 * Signs a player of the given level in and returns from the constructor only once the weekly entry
 * stands in the hub's list. The helpers either tap like a player or go straight to the network and
 * the server's state, and the acting ones end in a pause so that the replies are in before the
 * next expectation.
 */
#pragma once

#include "base/Json.h"
#include "features/rewards/HubGame.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "network/NetSend.h"
#include "server/features/gifts/Gifts.h"
#include "ui/page/BasePage.h"

namespace vuro {

using namespace RewardType;
using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Not, testing::SizeIs;

inline Value json(std::string_view text) { return parseJson(text).value(); }

class GiftGame : public HubGame {
public:
    explicit GiftGame(int level, Game::Options options = {}) : HubGame(level, std::move(options)) {
        // Thrown because gtest's ASSERT macros cannot be used in a constructor.
        if (!waitUntil([] { return RewardHub::isDataIdInBtnList(mBtnIndexWeekly); }))
            throw std::runtime_error("the gifts' records didn't come");
        wait(0.5);
    }

    int64_t coins(int kind) { return player().role.coins[kind]; }
    static bool isRed(int type) { return RewardHub::findEntry(type)->red; }
    static int shownType() { return RewardHub::shownEntry() ? RewardHub::shownEntry()->type : 0; }

    void doubleTap(std::string_view widget) { OnlineGame::doubleTap(widget), wait(1); }
    // Past the client's own checks.
    void request(std::string_view message, std::string_view data = "{}") {
        NetSendScript(message, json(data));
        wait(0.3);
    }
    void stayOnline(int64_t seconds) {
        server::countOnlineTime(player(), seconds);
        wait(0.5);
    }
    void serveShop(std::string reply) {
        // The handler keeps its own copy of the reply, since it is called after this function has
        // returned.
        server.replacePage("shop_list", [reply](const server::WebRequest&) { return server::WebReply{reply}; });
    }
};

}  // namespace vuro
