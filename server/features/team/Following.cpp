// Members stay with their leader from map to map. On one map their clients walk them behind him.

#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/guild/Guilds.h"
#include "server/features/team/Roster.h"

namespace vuro::server {

namespace {

bool isBeside(const Player& player, const Player& leader) { return mapIndexOf(player.role) == mapIndexOf(leader.role); }

// Where a guild fights, its members can do so as a team.
bool fightsForHisGuild(const Player& player, const Player& leader) {
    const int mapId = leader.role.place.mapId;
    const Guild* guild = mapId == kGuildWarMap || mapId == kGauntletMap ? guildOf(player.server, player.role) : nullptr;
    return guild && guild == guildOf(player.server, leader.role);
}

void onLeave(Player& player, const Value& request) {
    Team* team = teamOf(player);
    if (!team) return player.notice("你还没有队伍");
    if (&team->leader() == &player) return player.notice("队长不能暂离");
    if (refuseWhileFighting(player)) return;
    const bool away = request["flag"].toInt() == 1;
    team->memberOf(player)->leftBehind = false;
    if (away == team->memberOf(player)->away) return;
    if (!away && refuse(player, objectionToFollowing(*team, player))) return;
    setAway(*team, player, away);
}

void catchUp(Player& player) {
    Team* const team = teamOf(player);
    if (!followsLeader(player) || isBeside(player, team->leader())) return;
    if (!refuse(player, objectionToFollowing(*team, player))) return bringToLeader(*team, player);
    team->memberOf(player)->leftBehind = isInstance(team->leader().role.place.mapId);
    setAway(*team, player, true);
}

// The leader has come out of his instance.
void takeUp(Team& team) {
    if (isInstance(team.leader().role.place.mapId)) return;
    for (Player* mate : team.players()) {
        if (!std::exchange(team.memberOf(*mate)->leftBehind, false) || !team.memberOf(*mate)->away) continue;
        isFree(*mate) && isBeside(*mate, team.leader()) ? setAway(team, *mate, false)
                                                        : mate->notice("队长已离开副本，可在队伍中点击“回归队伍”");
    }
}

// Who has travelled by himself has stepped away. One who still fights, or whose map still loads, catches up.
void onArrival(Player& player) {
    Team* team = teamOf(player);
    if (!team) return;
    const Player& leader = team->leader();
    const bool wasBrought = std::exchange(team->memberOf(player)->broughtTo, 0) == player.role.place.mapId;
    if (&player == &leader) {
        for (Player* mate : team->players()) {
            if (!followsLeader(*mate) || isBeside(*mate, leader)) continue;
            if (mate->watching)
                whenFree(*mate, catchUp);
            else
                team->memberOf(*mate)->broughtTo = mate->role.place.mapId;
        }
        takeUp(*team);
    } else if (followsLeader(player) && !isBeside(player, leader)) {
        wasBrought || isFighting(player) ? whenFree(player, catchUp) : setAway(*team, player, true);
    }
}

}  // namespace

std::string_view objectionToFollowing(const Team& team, const Player& player) {
    const Player& leader = team.leader();
    if (fightsForHisGuild(player, leader))
        return isBeside(player, leader) ? "" : "队长正在为帮派出战，到了那里才能归队";
    if (isInstance(leader.role.place.mapId)) return "队长正在单人副本中，暂时无法跟随";
    return isInstance(player.role.place.mapId) ? "离开副本后才能归队" : "";
}

void bringToLeader(Team& team, Player& player) {
    if (isFighting(player)) return whenFree(player, catchUp);
    const Player& leader = team.leader();
    player.leaderOid = leader.role.oid();
    if (!isBeside(player, leader)) team.memberOf(player)->broughtTo = leader.role.place.mapId;
    player.server.world.transfer(player, leader.role.place);
}

bool followsLeader(const Player& player) {
    Team* team = teamOf(player);
    return team && &team->leader() != &player && !team->memberOf(player)->away;
}

std::vector<Player*> followersOf(const Player& player) {
    const Team* team = teamOf(player);
    if (!team || &team->leader() != &player) return {};
    std::vector<Player*> followers = team->players();
    std::erase_if(followers, [&](const Player* mate) {
        return !followsLeader(*mate) || !mate->watching || !isBeside(*mate, player) || isFighting(*mate);
    });
    return followers;
}

void registerTeamFollowing(Server& server) {
    server.onScript("c2s_team_leave", onLeave);
    server.world.arrived.connect(onArrival);
}

}  // namespace vuro::server
