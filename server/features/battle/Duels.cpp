// Friendly fights between two players.

#include <algorithm>
#include <functional>

#include "base/Seconds.h"
#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Invitations.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

// Nobody, with a notice, unless the two can fight now.
Player* opponentOf(Player& player, const Value& charid) {
    Player* other = player.server.world.find(charid.toInt64());
    const bool isNear = std::ranges::count(player.server.world.inSightOf(player), other) > 0;
    const std::string_view objection = !isNear              ? "对方不在附近"
                                       : !other->watching   ? "对方不在线"
                                       : isFighting(player) ? "战斗中不能执行该操作"
                                       : isFighting(*other) ? "对方正在战斗中"
                                       : teamOf(player) && teamOf(player) == teamOf(*other) ? "不能与队友切磋"
                                       : followsLeader(player) ? "跟随队长时不能切磋"
                                       : followsLeader(*other) ? "对方正跟随着队长"
                                                               : "";
    return refuse(player, objection) ? nullptr : other;
}

void sendRefusal(const Player& inviter, const Player& refuser, int flag, int64_t until) {
    inviter.send(S2C_FIGHTPK_REJECT, Value::table({{"name", refuser.role.name}, {"flag", flag}, {"t", until}}));
}

void onInvite(Player& player, const Value& request) {
    const Player* other = opponentOf(player, request["cid"]);
    if (!other) return;
    const int flag = request["flag"].toInt() > 0 ? 1 : 0;
    if (const double seconds = refusedFor(player, *other, Invitation::Duel); seconds > 0)
        return sendRefusal(player, *other, flag, wallSeconds() + begunSeconds(seconds));
    const Value question = Value::table({{"cid", player.role.charid},
                                         {"flag", flag},
                                         {"team", followersOf(player).empty() ? 0 : 1},
                                         {"name", player.role.name}});
    invite(player, *other, Invitation::Duel, flag,
           [question](const Player& invited) { invited.send(S2C_FIGHTPK_NOTICE, question); });
}

// The losers are told as after any fight.
void congratulate(World& world, const FightOutcome& outcome) {
    const bool isDeserted = std::ranges::none_of(outcome.fighters, [&outcome](const battle::Fighter& one) {
        return one.kind == battle::Kind::Role && one.side != outcome.winner && one.state != battle::State::Left;
    });
    for (const Player* player : outcome.winners(world))
        showVerdict(*player, isDeserted ? "对方已离开战斗，切磋胜利" : "切磋胜利", {});
}

void onReply(Player& player, const Value& reply) {
    const int64_t cid = reply["cid"].toInt64();
    const bool accepts = reply["reply"].toInt() == 1;
    const auto flag = answerInvitation(player, cid, Invitation::Duel, accepts);
    if (!flag) return;
    if (!accepts) {
        if (const Player* inviter = player.server.world.find(cid)) sendRefusal(*inviter, player, flag->toInt(), 0);
        return;
    }
    if (const Player* inviter = opponentOf(player, cid)) {
        startFight(player.server, {.sides = {partyOf(*inviter), partyOf(player)},
                                   .type = g_FIGHT_SUBTYPE_QIECHUO,
                                   .ended = std::bind_front(congratulate, std::ref(player.server.world))});
    }
}

}  // namespace

void registerDuels(Server& server) {
    server.onScript("c2s_fight_pk", onInvite);
    server.onFrame(C2S_FIGHTPK_REPLY, onReply);
}

}  // namespace vuro::server
