// What a player can ask for with a button, and this server can't give. A feature that serves one takes it off the list.

#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr std::pair<const char*, const char*> kRequests[] = {
    {"sendTreasureDungeonList", "宝藏副本暂未开放"},
    {"sendPurgatoryDungeonList", "炼狱副本暂未开放"},
    {"sendBusinessManItemList", "商人云游未归，暂未开放"},
};

// The client sends these by itself, for features that are placeholders, and waits for no answer.
constexpr const char* kUnanswered[] = {"c2s_lilian_info", "c2s_mountList", "c2s_zhenfa_list", "L_C2S_M_9_1",
                                       "L_C2S_M_13_1",    "L_C2S_M_28",    "setNewbieProcess"};

}  // namespace

void registerUnavailable(Server& server) {
    for (const auto& [request, notice] : kRequests) {
        server.onScript(request, [text = notice](Player& player, const Value&) { player.notice(text); });
    }
    for (const char* request : kUnanswered) server.onScript(request, [](Player&, const Value&) {});
}

}  // namespace vuro::server
