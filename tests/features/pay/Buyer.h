/*
 * Gives payment tests a role in the world and short ways to act as a shop channel. Web pages of
 * the server can be replaced by set replies, and the calls that the client makes to the platform
 * are read back from the bridge's record. Settings and bridge are shared by the whole process,
 * which is why those helpers are static.
 */
#pragma once

#include "core/Settings.h"
#include "engine/platform/KMGameInterface.h"
#include "features/pay/PayGame.h"
#include "features/pay/PayOrders.h"
#include "features/rewards/HubGame.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

inline const PayGoods kSmallPack{.itemId = 1, .price = 6, .productId = "goods.1"};

// A role in the world with 100 gold.
class Buyer : public HubGame {
public:
    using HubGame::HubGame;

    static int64_t gold() { return OwnPlayer::getInstance().getSelfGold(); }
    // Counts what reached the server, so an order that the client drops afterwards is still
    // included.
    size_t orders() const { return server.receivedForms("build_order").size(); }
    [[nodiscard]] bool comesToSee(std::string_view text) {
        return waitUntil([&] { return seesText(text); });
    }

    void answerWith(std::string page, server::WebReply reply) {
        server.replacePage(std::move(page), [reply](const auto&) { return reply; });
    }

    // From now on as a build of that channel.
    static void useChannel(std::string channel) {
        settings().g_GameOtherLogin = true;
        settings().g_OtherLoginChannel = std::move(channel);
        // Cleared last, so that sent() reports just the calls made as the new channel.
        bridge().clearRecorded();
    }
    static KMGameInterface& bridge() { return KMGameInterface::getInstance(); }
    static std::vector<std::vector<std::string>> sent(std::string_view command) {
        std::vector<std::vector<std::string>> calls;
        for (const auto& call : bridge().recorded()) {
            if (call.name == command) calls.push_back(call.arguments);
        }
        return calls;
    }
};

}  // namespace vuro
