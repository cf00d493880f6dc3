// Changes of a team, each with what its members and the onlookers are told.

#include "server/features/team/Roster.h"

#include <algorithm>

#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

// Saved, so that a client which comes back to a team that is no more can be told.
struct TeamSeat {
    bool taken = false;
    SAVED_AS("teamSeat", taken)
};

Value recordOf(const Team& team, const Team::Member& member) {
    return memberRecord(member.player->role)
        .set("leader", member.player == &team.leader() ? 1 : 0)
        .set("leave", member.away ? 1 : 0);
}

Value recordOf(const Team& team) {
    const Value members = listOf(team.members, [&](const Team::Member& member) { return recordOf(team, member); });
    return Value::table({{"id", team.id},
                         {"type", team.target.type},
                         {"sub_type", team.target.subType},
                         {"op", team.onlyLeaderOrders ? 1 : 0},
                         {"members", members}});
}

void showLeaderMark(const Player& player, bool leads) {
    const Value mark = Value::table({{"oid", player.role.oid()}, {"is_leader", leads ? 1 : 0}});
    player.script("s2c_team_leader_ref", mark);
    for (const Player* other : player.server.world.onlookers(player)) other->script("s2c_team_leader_ref", mark);
}

void sendTeamTo(const Player& player, const Team& team) {
    player.script("s2c_team_info", recordOf(team));
    if (team.autoJoin) player.script("s2c_team_auto_join", Value::table({{"autoJoin", 1}}));
}

void sendAppliers(const Team& team) {
    for (const int64_t applier : team.appliers)
        team.leader().script("s2c_add_team_applier", memberRecord(*team.leader().server.accounts.findRole(applier)));
}

void seat(Team& team, Player& player) {
    stopSeeking(player);
    for (auto& [id, other] : teamsOf(player.server).byId) dropApplier(other, player.role.charid);
    team.members.push_back({&player});
    player.role.state<TeamSeat>().taken = true;
}

}  // namespace

Teams& teamsOf(Server& server) { return server.service<Teams>(); }

Value memberRecord(const Role& role) {
    return Value::table({{"oid", role.oid()},
                         {"char_id", role.charid},
                         {"name", role.name},
                         {"level", role.level},
                         {"job", role.job},
                         {"hd", role.head}});
}

void tellTeam(const Team& team, std::string_view fn, const Value& data) {
    for (const Player* player : team.players()) player->script(fn, data);
}

void announce(const Team& team, const Player& subject, std::string_view deed) {
    for (const Player* player : team.players())
        player->notice(valueToString(player == &subject ? "你" : escapeRichText(subject.role.name), deed));
}

void sendTeam(const Team& team) { tellTeam(team, "s2c_team_info", recordOf(team)); }

void resendTeam(Player& player) {
    const Team* team = teamOf(player);
    const bool hadSeat = std::exchange(player.role.state<TeamSeat>().taken, team != nullptr);
    if (!team && hadSeat) {
        player.script("s2c_del_team_member", Value::table({{"oid", player.role.oid()}}));
        player.notice("你已经不在原来的队伍里了");
    }
    if (teamsOf(player.server).seekers.contains(player.role.charid)) {
        player.script("s2c_quick_join_team", Value::table({{"flag", 1}}));
        whenFree(player, [](Player& seeker) { matchSeekers(seeker.server); });
    }
    if (team) sendTeamTo(player, *team);
    if (!team || &team->leader() != &player) return;
    showLeaderMark(player, true);
    sendAppliers(*team);
}

Team* ledTeam(Player& player) {
    Team* team = teamOf(player);
    if (team && &team->leader() == &player) return team;
    player.notice(team ? "只有队长才能这样做" : "你还没有队伍");
    return nullptr;
}

std::optional<TeamTarget> readTarget(const Player& player, const Value& type, const Value& subType) {
    const TeamTarget asked{type.toInt(), subType.toInt()}, target = asked.row() ? asked : TeamTarget();
    if (target.row()->minLevel <= player.role.level) return target;
    return player.notice(valueToString("该目标需要", target.row()->minLevel, "级")), std::nullopt;
}

Team& foundTeam(Player& leader, TeamTarget target) {
    Teams& teams = teamsOf(leader.server);
    const int64_t id = ++teams.lastId;
    Team& team = teams.byId[id] = {.id = id, .target = target};
    seat(team, leader);
    sendTeam(team);
    showLeaderMark(leader, true);
    return team;
}

void joinTeam(Team& team, Player& player) {
    const std::vector<Player*> before = team.players();
    seat(team, player);
    for (const Player* other : before) other->script("s2c_team_member_info", recordOf(team, team.members.back()));
    sendTeamTo(player, team);
    announce(team, player, "加入了队伍");
    follow(team, player);
    if (team.isFull() && team.autoJoin) setAutoJoin(team, false);
    teamsOf(player.server).changed();
}

void leaveTeam(Player& player) {
    Team* team = teamOf(player);
    if (!team) return;
    if (&team->leader() == &player && team->members.size() > 1) {
        const auto heir = std::ranges::find(team->members.begin() + 1, team->members.end(), false, &Team::Member::away);
        makeLeader(*team, *(heir == team->members.end() ? team->members[1] : *heir).player);
    } else if (&team->leader() == &player) {
        showLeaderMark(player, false);
    }
    announce(*team, player, "离开了队伍");
    std::erase_if(team->members, [&](const Team::Member& member) { return member.player == &player; });
    player.leaderOid = 0;
    player.role.state<TeamSeat>().taken = player.departs || !player.connection;
    if (!player.departs) player.script("s2c_del_team");
    tellTeam(*team, "s2c_del_team_member", Value::table({{"oid", player.role.oid()}}));

    Teams& teams = teamsOf(player.server);
    takeAlong(*team);
    if (team->members.empty()) {
        for (const int64_t charid : team->appliers) {
            if (const Player* applier = player.server.world.find(charid)) applier->notice("你申请的队伍已经解散");
        }
        teams.byId.erase(int64_t{team->id});
    }
    teams.changed();
}

void makeLeader(Team& team, Player& player) {
    team.leader().script("s2c_clear_team_applier");
    showLeaderMark(team.leader(), false);
    std::swap(team.members.front(), *team.memberOf(player));
    team.members.front().away = false;
    team.members.front().leftOn = 0;
    team.toldUnpaid.clear();
    for (const Team::Member& member : team.members)
        member.player->leaderOid = member.away || member.player == &player ? 0 : player.role.oid();
    sendTeam(team);
    showLeaderMark(player, true);
    sendAppliers(team);
    announce(team, player, "成为了队长");
    teamsOf(player.server).changed();
}

void setAway(Team& team, Player& player, bool away) {
    Team::Member& member = *team.memberOf(player);
    member.away = away;
    player.leaderOid = 0;
    tellTeam(team, "s2c_team_member_info", recordOf(team, member));
    if (!away) bringToLeader(team, player);
    teamsOf(player.server).changed();
}

void setAutoJoin(Team& team, bool on) {
    team.autoJoin = on;
    tellTeam(team, "s2c_team_auto_join", Value::table({{"autoJoin", on ? 1 : 0}}));
}

void dropApplier(Team& team, int64_t charid) {
    const Role* role = std::erase(team.appliers, charid) ? team.leader().server.accounts.findRole(charid) : nullptr;
    if (role) team.leader().script("s2c_del_team_applier", Value::table({{"oid", role->oid()}}));
}

void clearAppliers(Team& team) {
    team.appliers.clear();
    team.leader().script("s2c_clear_team_applier");
}

void stopSeeking(Player& player) {
    if (teamsOf(player.server).seekers.erase(player.role.charid))
        player.script("s2c_quick_join_team", Value::table({{"flag", 0}}));
}

}  // namespace vuro::server
