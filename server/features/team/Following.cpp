// Members stay with their leader from map to map. On one map their clients walk them behind him.

#include "config/activities/ActivityConf.h"
#include "core/constants/Activities.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/guild/Guilds.h"
#include "server/features/guild/war/League.h"
#include "server/features/team/Roster.h"

namespace vuro::server {

namespace {

bool isBeside(const Player& player, const Player& leader) { return mapIndexOf(player.role) == mapIndexOf(leader.role); }

// Where a guild's members fight as a team, which comes and goes as one.
bool isGuildsBattlefield(int mapId) { return mapId == kGuildWarMap || mapId == kGauntletMap; }

int levelForBattlefield(int mapId) {
    return ActivityConf::getDataById(mapId == kGuildWarMap ? kGuildWarActivity : Activities::kGuildGauntlet)->level;
}

// Why the player can't be taken to his leader now; empty when he can.
std::string objectionToFollowing(const Team& team, const Player& player) {
    const Player& leader = team.leader();
    const int mapId = leader.role.place.mapId;
    if (mapId == kHouseMap) return "队长在自己的房屋里，暂时无法跟随";
    const Guild* guild = guildOf(player.server, player.role);
    if (mapId == kGuildMap && !guild) return "队长在帮派领地，加入帮派后才能跟随";
    if (isGuildsBattlefield(mapId)) {
        if (!guild || guild != guildOf(leader.server, leader.role)) return "队长正在为帮派出战，暂时无法跟随";
        const int level = levelForBattlefield(mapId);
        if (player.role.level < level) return valueToString("队长正在为帮派出战，", level, "级才能跟随");
        return isBeside(player, leader) ? "" : "队长正在为帮派出战，到了那里才能回归队伍";
    }
    if (instanceInfoOf(mapId)["type"] == kQuizPlay)
        return isBeside(player, leader) ? "" : "队长正在问道书院，暂时无法跟随";
    if (isInstance(mapId)) return "队长正在单人副本中，暂时无法跟随";
    const int ownMapId = player.role.place.mapId;
    if (ownMapId == kHouseMap) return "离开房屋后才能回归队伍";
    return isInstance(ownMapId) && !isGuildsBattlefield(ownMapId) ? "离开副本后才能回归队伍" : "";
}

void onLeave(Player& player, const Value& request) {
    Team* team = teamOf(player);
    if (!team) return player.notice("你还没有队伍");
    if (&team->leader() == &player) return player.notice("队长不能暂离");
    Team::Member& member = *team->memberOf(player);
    const bool leaves = request["flag"].toInt() == 1;  // also in a fight: a quick leader leaves no time between two
    if (!leaves && refuseWhileFighting(player)) return;
    if (leaves) {
        member.leftOn = 0;
        if (member.away) return;
        setAway(*team, player, true);
        announce(*team, player, "暂时离开了队伍");
    } else if (member.away) {
        follow(*team, player);
        if (!member.away) announce(*team, player, "回到了队伍");
    }
}

void catchUp(Player& player) {
    Team* const team = teamOf(player);
    if (!team || &team->leader() == &player) return;
    const Team::Member& member = *team->memberOf(player);
    const bool waits = member.leftOn == player.role.place.mapId;
    if (member.away ? waits && objectionToFollowing(*team, player).empty() : !isBeside(player, team->leader()))
        follow(*team, player);
}

// Who has travelled by himself has stepped away. One who still fights, or whose map still loads, catches up.
void onArrival(Player& player) {
    Team* team = teamOf(player);
    if (!team) return;
    Team::Member& member = *team->memberOf(player);
    const bool wasBrought = std::exchange(member.broughtTo, 0) == player.role.place.mapId;
    if (&player == &team->leader()) return takeAlong(*team);
    if (isInstance(member.leftOn) && !isInstance(player.role.place.mapId)) return follow(*team, player);
    if (const int mapId = player.role.place.mapId; member.leftOn != 0 && member.leftOn != mapId) {
        // Out of an instance of his own he comes back. Who goes anywhere else goes his own way.
        member.leftOn = isInstance(mapId) && !isGuildsBattlefield(mapId) ? mapId : 0;
        if (member.leftOn == 0) player.notice("不再等候队长，可在队伍面板回归队伍");
    }
    if (followsLeader(player) && !isBeside(player, team->leader()))
        wasBrought || isFighting(player) ? whenFree(player, catchUp) : setAway(*team, player, true);
}

}  // namespace

void follow(Team& team, Player& player) {
    Team::Member& member = *team.memberOf(player);
    const bool mustWait = refuse(player, objectionToFollowing(team, player));
    member.leftOn = mustWait ? player.role.place.mapId : 0;
    if (mustWait != member.away)
        setAway(team, player, mustWait);
    else if (!mustWait)
        bringToLeader(team, player);
}

void takeAlong(Team& team) {
    for (Player* mate : team.players()) {
        Team::Member& member = *team.memberOf(*mate);
        if (member.away ? member.leftOn == 0 : isBeside(*mate, team.leader())) continue;
        if (mate->watching || member.away)
            whenFree(*mate, catchUp);
        else
            member.broughtTo = mate->role.place.mapId;
    }
}

void bringToLeader(Team& team, Player& player) {
    if (isFighting(player)) return whenFree(player, catchUp);
    nameUnreadGains(player);
    const Player& leader = team.leader();
    player.leaderOid = leader.role.oid();
    if (!isBeside(player, leader)) team.memberOf(player)->broughtTo = leader.role.place.mapId;
    player.server.world.transfer(player, leader.role.place);
}

bool followsLeader(const Player& player) {
    Team* team = teamOf(player);
    return team && &team->leader() != &player && !team->memberOf(player)->away;
}

bool refuseWhileFollowing(const Player& player) {
    return refuse(player, followsLeader(player) ? "跟随队长时，由队长动手" : "");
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
