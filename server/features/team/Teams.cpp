// What a team and its leader can do once it stands.

#include <algorithm>
#include <set>

#include "base/Clock.h"
#include "core/constants/Chat.h"
#include "core/constants/ObjectKeys.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/chat/Chat.h"
#include "server/features/team/Roster.h"

namespace vuro::server {

namespace {

constexpr double kCallPause = 30;

// Another member of the team; else nobody, with a notice. Nobody is moved while he or the leader fights.
Player* mateOf(const Team& team, const Value& oid) {
    const auto players = team.players();
    const auto found = std::ranges::find(players, oid.toInt64(), [](const Player* one) { return one->role.oid(); });
    const std::string_view objection = found == players.end() || found == players.begin() ? "对方不是你的队员"
                                       : isFighting(team.leader()) || isFighting(**found) ? "战斗中不能执行该操作"
                                                                                          : "";
    return refuse(team.leader(), objection) ? nullptr : *found;
}

void onCreate(Player& player, const Value& request) {
    if (teamOf(player)) return player.notice("你已经在队伍中了");
    if (const auto target = readTarget(player, request["type"], request["sub_type"])) foundTeam(player, *target);
}

void onQuit(Player& player, const Value&) {
    if (!teamOf(player)) return player.notice("你还没有队伍");
    if (refuseWhileFighting(player)) return;
    leaveTeam(player);
}

void onKick(Team& team, const Value& request) {
    if (Player* mate = mateOf(team, request["oid"])) {
        mate->notice("队长把你请离了队伍");
        leaveTeam(*mate);
    }
}

void onHandOver(Team& team, const Value& request) {
    Player* mate = mateOf(team, request["oid"]);
    if (!mate) return;
    if (team.memberOf(*mate)->away || !mate->watching) return team.leader().notice("暂离的队员不能成为队长");
    makeLeader(team, *mate);
}

void onTarget(Team& team, const Value& request) {
    const auto target = readTarget(team.leader(), request["type"], request["sub_type"]);
    if (!target) return;
    team.target = *target;
    sendTeam(team);
    matchSeekers(team.leader().server);
}

void onCommand(Team& team, const Value& request) {
    team.onlyLeaderOrders = request["op"].toInt() == 1;
    sendTeam(team);
}

void onRecruit(Player& player, const Value& request) {
    Team* team = request["type"].toInt() == g_TEAM_YI_JIAN_HAN_HUA ? ledTeam(player) : nullptr;
    if (!team) return;
    if (team->isFull()) return player.notice("队伍已满");
    double& nextAt = teamsOf(player.server).nextCallAt[player.role.charid];
    if (Clock::monotonic() < nextAt) return player.notice("刚刚喊过话了，请稍后再试");
    nextAt = Clock::monotonic() + kCallPause;

    const TeamConf::Row& target = *team->target.row();
    const std::string call =
        valueToString(team->target == TeamTarget() ? "结伴同行" : target.subName, "，现有", team->members.size(),
                      "人，虚位以待！<func='{\"type\":", g_TEAM_YI_JIAN_HAN_HUA, ",\"id\":", team->id,
                      ",\"la\":", target.minLevel, ",\"lb\":", kTopLevel + 1, "}'>[申请入队]</func>");
    sendChat(playersOnServerOf(player), chatLine(ChatChannel::Recruiting, player.role, call));
    player.notice("已在组队频道喊话");
}

std::optional<std::vector<Player*>> audienceOf(Player& speaker, int64_t) {
    if (const Team* team = teamOf(speaker)) return team->players();
    speaker.notice("未加入队伍不能在此频道发言");
    return std::nullopt;
}

// Those who stand still since their leader has lost his link or is frozen, till he is back or replaced.
std::set<int64_t> stuckFollowers(Server& server) {
    std::set<int64_t> stuck;
    for (const auto& [id, team] : teamsOf(server).byId) {
        if (team.leader().answers()) continue;
        for (const Player* mate : team.players()) {
            if (followsLeader(*mate) && !isFighting(*mate)) stuck.insert(mate->role.charid);
        }
    }
    return stuck;
}

void onLeaving(Player& player) {
    Teams& teams = teamsOf(player.server);
    leaveTeam(player);
    teams.seekers.erase(player.role.charid);
    for (auto& [id, team] : teams.byId) dropApplier(team, player.role.charid);
}

}  // namespace

Team::Member* Team::memberOf(const Player& player) { return findEntry(members, &player, &Member::player); }

std::vector<Player*> Team::players() const {
    std::vector<Player*> all;
    for (const Member& member : members) all.push_back(member.player);
    return all;
}

Team* teamOf(const Player& player) {
    for (auto& [id, team] : teamsOf(player.server).byId) {
        if (team.memberOf(player)) return &team;
    }
    return nullptr;
}

bool mayGiveOrders(const Player& player) { return !followsLeader(player) || !teamOf(player)->onlyLeaderOrders; }

void offerQuickTeam(const Player& player, TeamTarget target) {
    player.script(
        "s2c_quick_team_info",
        Value::table({{"is_team", teamOf(player) ? 1 : 0}, {"type", target.type}, {"sub_type", target.subType}}));
}

void registerTeams(Server& server) {
    const auto ofLeader = [](void (*handler)(Team&, const Value&)) {
        return [handler](Player& player, const Value& request) {
            if (Team* team = ledTeam(player)) handler(*team, request);
        };
    };
    server.onScript("c2s_team_create", onCreate);
    server.onScript("c2s_team_quit", onQuit);
    server.onScript("c2s_team_kick", ofLeader(onKick));
    server.onScript("c2s_team_leader", ofLeader(onHandOver));
    server.onScript("c2s_team_target", ofLeader(onTarget));
    server.onScript("c2s_team_command", ofLeader(onCommand));
    chatEvents(server).callWanted.connect(onRecruit);
    setChatAudience(server, ChatChannel::Team, audienceOf);

    server.playerReady.connect(resendTeam);
    server.world.leaving.connect(onLeaving);
    server.ticked.connect([&server, told = std::set<int64_t>()]() mutable {
        const std::set<int64_t> stuck = stuckFollowers(server);
        for (const int64_t charid : stuck) {
            if (!told.contains(charid)) server.world.find(charid)->notice("队长掉线了，可在队伍面板暂时离队，先行一步");
        }
        told = stuck;
    });
    server.levelRose.connect([](Player& player, int) {
        if (const Team* team = teamOf(player)) sendTeam(*team);
    });
    server.describingObject.connect([&server](const Role& role, Value& record) {
        const Player* player = server.world.find(role.charid);
        const Team* team = player ? teamOf(*player) : nullptr;
        if (team && &team->leader() == player) record.set(g_OBJ_TEAMLEADER, 1);
    });
}

}  // namespace vuro::server
