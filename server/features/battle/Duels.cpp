// Friendly fights between two players.

#include <algorithm>
#include <functional>

#include "base/Clock.h"
#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

constexpr double kInvitationSeconds = 60, kSecondsAfterRefusal = 30;

struct Invitation {
    double endsAt = 0;
    int flag = 0;
    bool refused = false;  // and no other may be made until it ends
};

struct Duels {
    explicit Duels(Server&) {}
    std::map<std::pair<int64_t, int64_t>, Invitation> invitations;  // by inviter and invited
};

auto& invitationsOf(Server& server) {
    auto& invitations = server.service<Duels>().invitations;
    std::erase_if(invitations, [](const auto& entry) { return entry.second.endsAt <= Clock::monotonic(); });
    return invitations;
}

// Nobody, with a notice, unless the two can fight now.
Player* opponentOf(Player& player, const Value& charid) {
    Player* other = player.server.world.find(charid.toInt64());
    const char* objection = std::ranges::count(player.server.world.inSightOf(player), other) == 0 ? "对方不在附近"
                            : isFighting(player)                                 ? "战斗中无法进行此操作"
                            : isFighting(*other)                                 ? "对方正在战斗中"
                            : teamOf(player) && teamOf(player) == teamOf(*other) ? "不能与队友切磋"
                            : followsLeader(player)                              ? "跟随队长时不能切磋"
                            : followsLeader(*other)                              ? "对方正跟随着队长"
                                                                                 : nullptr;
    if (objection) player.notice(objection);
    return objection ? nullptr : other;
}

void sendRefusal(const Player& inviter, const Player& refuser, int flag, int64_t until) {
    inviter.send(S2C_FIGHTPK_REJECT, Value::table({{"name", refuser.role.name}, {"flag", flag}, {"t", until}}));
}

void sendInvitation(const Player& invited, const Player& inviter, int flag) {
    invited.send(S2C_FIGHTPK_NOTICE, Value::table({{"cid", inviter.role.charid},
                                                   {"flag", flag},
                                                   {"team", followersOf(inviter).empty() ? 0 : 1},
                                                   {"name", inviter.role.name}}));
}

void onInvite(Player& player, const Value& request) {
    const Player* other = opponentOf(player, request["cid"]);
    if (!other) return;
    const int flag = request["flag"].toInt() > 0 ? 1 : 0;
    const double now = Clock::monotonic();
    const auto [entry, isNew] =
        invitationsOf(player.server)
            .try_emplace({player.role.charid, other->role.charid}, Invitation{now + kInvitationSeconds, flag});
    const Invitation& invitation = entry->second;
    if (invitation.refused) {
        return sendRefusal(player, *other, flag, static_cast<int64_t>(Clock::wall() + invitation.endsAt - now));
    }
    player.notice("已发出邀请，等待对方回应");
    if (!isNew) return;
    if (other->started) sendInvitation(*other, player, flag);
}

void repeatInvitations(Player& player) {
    for (const auto& [people, invitation] : invitationsOf(player.server)) {
        const Player* inviter = player.server.world.find(people.first);
        if (inviter && people.second == player.role.charid && !invitation.refused)
            sendInvitation(player, *inviter, invitation.flag);
    }
}

// The losers are told as after any fight.
void congratulate(World& world, const FightOutcome& outcome) {
    for (const Player* player : world.players()) {
        if (outcome.wonBy(player->role.charid)) showVerdict(*player, "切磋胜利", {});
    }
}

void onReply(Player& player, const Value& reply) {
    auto& invitations = invitationsOf(player.server);
    const auto entry = invitations.find({reply["cid"].toInt64(), player.role.charid});
    if (entry == invitations.end() || entry->second.refused) return player.notice("邀请已失效");
    if (reply["reply"].toInt() != 1) {
        entry->second.refused = true;
        entry->second.endsAt = Clock::monotonic() + kSecondsAfterRefusal;
        if (const Player* inviter = player.server.world.find(entry->first.first))
            sendRefusal(*inviter, player, entry->second.flag, 0);
        return;
    }
    invitations.erase(entry);
    if (const Player* inviter = opponentOf(player, reply["cid"])) {
        startFight(player.server, {.sides = {partyOf(*inviter), partyOf(player)},
                                   .type = g_FIGHT_SUBTYPE_QIECHUO,
                                   .ended = std::bind_front(congratulate, std::ref(player.server.world))});
    }
}

}  // namespace

void registerDuels(Server& server) {
    server.onScript("c2s_fight_pk", onInvite);
    server.onFrame(C2S_FIGHTPK_REPLY, onReply);
    server.playerStarted.connect(repeatInvitations);
}

}  // namespace vuro::server
