// The ways into a team: applying, being invited, and being matched.

#include <algorithm>

#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Invitations.h"
#include "server/features/guild/Guilds.h"
#include "server/features/team/Roster.h"

namespace vuro::server {

namespace {

constexpr size_t kMostAppliers = 20, kMostListed = 50;

bool isOpenTo(const Team& team, const Player& player) {
    return !team.isFull() && team.leader().role.serverid == player.role.serverid;
}

bool suits(TeamTarget target, TeamTarget wanted) { return wanted == TeamTarget() || target == wanted; }

void onList(Player& player, const Value& request) {
    const auto target = readTarget(player, request["type"], request["sub_type"]);
    if (!target) return;
    Value rows = Value::list();
    for (const auto& [id, team] : teamsOf(player.server).byId) {
        if (!isOpenTo(team, player) || !suits(team.target, *target) || rows.length() >= kMostListed) continue;
        const Role& leader = team.leader().role;
        rows.append(Value::table({{"1", id},
                                  {"2", team.target.type},
                                  {"3", team.target.subType},
                                  {"4", team.members.size()},
                                  {"5", leader.charid},
                                  {"6", leader.name},
                                  {"7", leader.job},
                                  {"8", leader.level},
                                  {"9", std::ranges::count(team.appliers, player.role.charid)}}));
    }
    player.script("s2c_team_list", rows);
}

void apply(Player& player, Team& team) {
    const int least = team.target.row()->minLevel;
    if (teamOf(player)) return player.notice("你已经在队伍中了");
    if (!isOpenTo(team, player)) return player.notice("队伍已满");
    if (player.role.level < least) return player.notice(valueToString("该队伍需要", least, "级"));
    if (std::ranges::count(team.appliers, player.role.charid) == 0) {
        if (team.appliers.size() >= kMostAppliers) return player.notice("申请该队伍的人太多了");
        team.appliers.push_back(player.role.charid);
        team.leader().script("s2c_add_team_applier", memberRecord(player.role));
        team.leader().notice(escapeRichText(player.role.name) + "申请加入队伍");
    }
    player.script("L_S2C_M_4_1", Value::table({{"1", team.id}}));
    player.notice("已申请入队，等待队长回应");
}

void onApply(Player& player, const Value& request) {
    Team* team = findValue(teamsOf(player.server).byId, request["id"].toInt64());
    if (!team || team->leader().role.serverid != player.role.serverid) return player.notice("该队伍已经解散");
    apply(player, *team);
}

void onReply(Player& player, const Value& reply) {
    Team* team = ledTeam(player);
    if (!team) return;
    const bool taken = reply["ok"].toInt() == 1;
    if (!taken && !reply.has("oid")) return clearAppliers(*team);
    for (const int64_t charid : team->appliers) {
        Player* applier = player.server.world.find(charid);
        if (!applier || applier->role.oid() != reply["oid"].toInt64()) continue;
        if (taken) return team->isFull() ? player.notice("队伍已满") : joinTeam(*team, *applier);
        applier->notice(escapeRichText(player.role.name) + "婉拒了你的入队申请");
        return dropApplier(*team, charid);
    }
    player.notice("申请已失效");
}

// Who invites without a team founds one when the other accepts; if the other has one, he applies to it instead.
void onInvite(Player& player, const Value& request) {
    const int64_t charid = request["char_id"].toInt64();
    const Player* other = player.server.world.find(charid);
    if (!other && charid >= GuildMember::kFirstStandIn) return player.notice("对方正忙于帮务，无暇组队");
    if (!other || !other->connection || other->role.serverid != player.role.serverid)
        return player.notice("对方不在线");
    if (other == &player) return player.notice("不能邀请自己");
    const Team* own = teamOf(player);
    if (Team* theirs = teamOf(*other)) return own ? player.notice("对方已经在队伍中了") : apply(player, *theirs);
    if (own && !ledTeam(player)) return;
    if (own && own->isFull()) return player.notice("队伍已满");
    const auto target = own ? own->target : readTarget(player, request["type"], request["subtype"]);
    if (!target) return;

    const Value question = memberRecord(player.role).set("type", target->type).set("subtype", target->subType);
    invite(player, *other, Invitation::Team, question,
           [question](const Player& invited) { invited.script("s2c_invite_join_team", question); });
}

void onInviteReply(Player& player, const Value& reply) {
    const bool accepts = reply["ok"].toInt() == 1;
    const auto question = answerInvitation(player, reply["char_id"].toInt64(), Invitation::Team, accepts);
    if (!question) return;
    Player* inviter = player.server.world.find(reply["char_id"].toInt64());
    if (!accepts) {
        if (inviter) inviter->notice(escapeRichText(player.role.name) + "婉拒了你的组队邀请");
        return;
    }
    Team* team = inviter ? teamOf(*inviter) : nullptr;
    if (!inviter || (team && &team->leader() != inviter)) return player.notice("邀请已失效");
    if (teamOf(player)) return player.notice("你已经在队伍中了");
    if (team && team->isFull()) return player.notice("队伍已满");
    joinTeam(team ? *team : foundTeam(*inviter, {(*question)["type"].toInt(), (*question)["subtype"].toInt()}), player);
}

void onMatch(Player& player, const Value& request) {
    const bool wanted = request["flag"].toInt() == 1;
    if (teamOf(player)) {
        Team* team = ledTeam(player);
        if (!team) return;
        if (wanted && team->isFull()) return player.notice("队伍已满");
        setAutoJoin(*team, wanted);
    } else if (!wanted) {
        stopSeeking(player);
    } else if (const auto target = readTarget(player, request["type"], request["sub_type"])) {
        teamsOf(player.server).seekers[player.role.charid] = *target;
        player.script("s2c_quick_join_team", Value::table({{"flag", 1}}));
    }
    matchSeekers(player.server);
}

// One that looks for members, or that another seeker founds now; it goes on looking.
Team* findTeamFor(const Player& seeker, TeamTarget wanted) {
    Teams& teams = teamsOf(seeker.server);
    const auto isFor = [&](TeamTarget target) {
        return suits(target, wanted) && target.row()->minLevel <= seeker.role.level;
    };
    for (auto& [id, team] : teams.byId) {
        if (team.autoJoin && isOpenTo(team, seeker) && isFor(team.target)) return &team;
    }
    for (const auto& [charid, target] : teams.seekers) {
        Player* other = seeker.server.world.find(charid);
        if (!other || other == &seeker || !other->connection) continue;
        if (other->role.serverid == seeker.role.serverid && isFor(target)) {
            Team& team = foundTeam(*other, target);
            setAutoJoin(team, true);
            return &team;
        }
    }
    return nullptr;
}

}  // namespace

void matchSeekers(Server& server) {
    Teams& teams = teamsOf(server);
    for (const auto& [charid, wanted] : std::map(teams.seekers)) {
        Player* seeker = teams.seekers.contains(charid) ? server.world.find(charid) : nullptr;
        Team* team = seeker && seeker->connection ? findTeamFor(*seeker, wanted) : nullptr;
        if (team) joinTeam(*team, *seeker);
    }
}

void registerTeamJoining(Server& server) {
    server.onScript("c2s_team_list", onList);
    server.onScript("c2s_apply_team", onApply);
    server.onScript("c2s_team_reply", onReply);
    server.onScript("c2s_invite_join_team", onInvite);
    server.onScript("c2s_team_invite_reply", onInviteReply);
    server.onScript("c2s_team_match", onMatch);
}

}  // namespace vuro::server
