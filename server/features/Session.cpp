// From the certification through the staged start to the farewell.

#include "server/features/Session.h"

#include <utility>

#include "config/guide/GuideConf.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

constexpr int kNoSuchRole = 2;
constexpr int kFiftyObjectsShown = 2;
constexpr int kLastStage = 7;
constexpr int kStartOver = 100;
constexpr int kAcrossTheScreen = 1;
constexpr double kSecondsBetweenReminders = 30;

void refuse(Connection& connection, MessageCode code, const Value& reason) {
    connection.send(code, reason);
    connection.dismiss();
}

// An account plays one role at a time, on one connection.
void pushOutOthers(World& world, const Role& role) {
    for (Player* other : world.players()) {
        if (other->role.username != role.username) continue;
        other->send(S2C_RELOGIN);
        if (&other->role != &role) world.remove(*other);
    }
}

void certify(Server& server, Connection& connection, const Value& request) {
    Role* role = server.accounts.findRole(request["charid"].toInt64());
    if (!role || role->username != request["username"].toText() ||
        !server.accounts.takeSession(request["sess"].toText(), role->charid)) {
        return refuse(connection, S2C_LOGON_ERROR, Value::table({{"1", kNoSuchRole}}));
    }
    if (const auto& ban = server.accounts.find(role->username)->ban) {
        return refuse(connection, S2C_FORBID_LOGIN, Value::table({{"msg", ban}}));
    }

    const bool stillInWorld = server.world.find(role->charid) != nullptr;
    pushOutOthers(server.world, *role);
    Player& player = server.world.attach(*role, connection);
    player.script("S18", Value::table({{"type", stillInWorld ? 1 : 0}}));
    player.send(S2C_CLIENT_CONFIG, Value::table({{"1", server.options.heartbeatSeconds},
                                                 {"2", 1},
                                                 {"5", kTopLevel},
                                                 {"6", kFiftyObjectsShown},
                                                 {"7", kLastStage}}));
    server.world.sendMap(player);
    player.send(S2C_PLAYER_LOGIN, player.loginRecord());
}

void sendLine(const Player& player, std::string_view text) {
    player.send(S2C_SYSTEM_MSG, Value::table({{"type", kAcrossTheScreen}, {"data", text}}));
}

void warnOfLoss(Player& player) {
    inform(player, "服务器暂时无法保存进度，恢复后会通知大家。在此之前请不要退出游戏，也不要进行重要操作。");
}

// Whoever quits while nothing can be saved loses what he has won since.
void remindOfLoss(Server& server, double& nextAt) {
    const double now = Clock::monotonic();
    if (server.isKept() || now < nextAt) return;
    nextAt = now + kSecondsBetweenReminders;
    for (const Player* player : server.world.players()) sendLine(*player, "服务器仍无法保存进度，请先不要退出游戏。");
}

void onStage(Server& server, Player& player, const Value& report) {
    const int stage = report["type"].toInt();
    if (stage < 1 || stage > kStartOver) return;
    if (stage == 1 && !std::exchange(player.started, true)) {
        player.send(S2C_ADDOBJECT, player.objectRecord());
        server.world.arrive(player);
        whenFree(player, &Player::repeatReports);
        server.playerStarted(player);
    }
    player.send(S2C_CLIENT_STAT, Value::table({{"type", stage}}));
}

}  // namespace

void registerSession(Server& server) {
    server.onCertification(std::bind_front(certify, std::ref(server)));
    server.onFrame(C2S_CLIENT_STAT, std::bind_front(onStage, std::ref(server)));
    server.onFrame(C2S_HEARBEAT, [](Player& player, const Value&) {
        player.send(S2C_HEARTBEAT, Value::table({{"1", wallSeconds()}}));
    });
    server.onFrame(C2S_QUIT, [&server](Player& player, const Value&) { server.world.remove(player); });

    // Among the first requests after the login record, and so the sign that the client has its own object.
    server.onScript("c2s_guidelevel_get", [&server](Player& player, const Value&) {
        player.script("S8", toSaved(player.role.state<Unlocks>().finishedGuides));
        server.playerReady(player);
        if (!server.isKept()) warnOfLoss(player);
    });
    server.onScript("c2s_guidelevel_add", [](Player& player, const Value& request) {
        if (const GuideRow* row = GuideConf::getGuideInfo(request["id"].toInt()))
            player.role.state<Unlocks>().finishedGuides.insert(row->guideid);
    });
    server.savingChanged.connect([&server] {
        for (Player* player : server.world.players())
            server.isKept() ? sendLine(*player, "服务器已恢复保存，大家的进度都已存好。") : warnOfLoss(*player);
    });
    server.ticked.connect([&server, nextAt = 0.0]() mutable { remindOfLoss(server, nextAt); });
}

}  // namespace vuro::server
