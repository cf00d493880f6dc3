// What a player can ask for with a button, and this server can't give. A feature that serves one takes it off the list.

#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr std::pair<const char*, const char*> kRequests[] = {
    {"sendTreasureDungeonList", "宝藏副本暂未开放"},
    {"sendPurgatoryDungeonList", "炼狱副本暂未开放"},
    {"sendBusinessManItemList", "商人云游未归，暂未开放"},
};

}  // namespace

void registerUnavailable(Server& server) {
    for (const auto& [request, notice] : kRequests) {
        server.onScript(request, [text = notice](Player& player, const Value&) { player.notice(text); });
    }
}

}  // namespace vuro::server
