// What players, watchers and the recording are told of a fight.

#include <algorithm>

#include "base/Clock.h"
#include "base/Seconds.h"
#include "core/constants/Battle.h"
#include "core/constants/BattleKeys.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Wire.h"
#include "server/features/battle/rules/Tactics.h"

namespace vuro::server::battle {

namespace {

constexpr int kShownAndOn = 3;

}  // namespace

void Fight::broadcast(MessageCode code, const Payload& payload) {
    for (const auto& [charid, viewer] : viewers_) server_.world.find(charid)->send(code, payload(viewer));
    for (const int side : {0, 1}) record(side, code, payload({.side = side}));
}

void Fight::broadcast(MessageCode code, const Value& payload) {
    broadcast(code, Payload([&](const Viewer&) { return payload; }));
}

bool isCrowded(const Battle& battle) {
    constexpr int kCrowd = 7;
    return std::ranges::count_if(battle.fighters, &Fighter::stands) >= kCrowd;
}

void Fight::tellSide(int side, const std::function<void(Player&)>& tell) {
    for (const auto& [charid, viewer] : viewers_) {
        if (viewer.side == side && viewer.team > 0) tell(*server_.world.find(charid));
    }
}

void Fight::record(int side, MessageCode code, const Value& payload) {
    Value data = payload;
    // A replay has buttons of its own.
    if (code == S2C_FIGHT_BEGIN) data.set(g_BF_VIEW, {}).set(g_BF_FIGHTSPEEDUP, setup_.speedUp);
    videos_[side].append(Value::table({{"fn", findProtocolEntry(code)->handler}, {"data", data}}));
}

Value Fight::beginMessage(const Viewer& viewer) const {
    const auto rolesOn = [&](int side) {
        return std::ranges::count_if(battle_.fighters,
                                     [&](const Fighter& one) { return one.kind == Kind::Role && one.side == side; });
    };
    // Watchers keep up with players who have switched it on.
    const bool startsFast = setup_.speedUp > 0 && (viewer.team < 0 || isCrowded(battle_));
    return Value::table({{g_BF_ID, id_},
                         {g_BF_MONIDX, setup_.talkGroup},
                         {g_BF_TEAM, rolesOn(viewer.side) > 1 ? 1 : 0},
                         {g_BF_MR, battle_.mostRounds},
                         {g_BF_VIEW, viewer.team < 0 ? 1 : 0},
                         {g_BF_FIGHTTYPE, setup_.type},
                         {g_BF_FIGHTEXTTYPE, rolesOn(0) > 0 && rolesOn(1) > 0 ? g_FIGHT_TYPE_PVP : 0},
                         {g_BF_FIGHTSPEEDUP, startsFast ? kShownAndOn : setup_.speedUp}});
}

Value Fight::energyMessage(int side, const Viewer& viewer) const {
    return Value::table({{"side", wireSide(side, viewer.side)}, {"value", battle_.energy[side]}});
}

Value Fight::fighterList(const std::deque<Fighter>& fighters, const Viewer& viewer) const {
    Value formations = Value::list();
    for (const int side : {0, 1}) {
        formations.append(Value::table({{g_ADDFZF_SIDE, wireSide(side, viewer.side)},
                                        {g_ADDFZF_ID, setup_.formations[side]},
                                        {g_ADDFZF_LEVEL, 1}}));
    }
    Value list = Value::list();
    for (const Fighter& fighter : fighters) {
        if (fighter.hasEntered && fighter.state != State::Left) list.append(fighterRecord(fighter, viewer.side));
    }
    return Value::table({{g_ADDF_TEAMID, viewer.team}, {g_ADDF_ZF, formations}, {g_ADDF_LIST, list}});
}

void Fight::sendRound(const Viewer& viewer, const std::function<void(MessageCode, const Value&)>& send) const {
    Value joiners = Value::list();
    for (const Fighter& fighter : log_.joiners) joiners.append(fighterRecord(fighter, viewer.side));
    if (!joiners.empty()) send(S2C_FIGHT_JOIN, Value::table({{g_ADDF_DELAY, 1}, {g_ADDF_LIST, joiners}}));
    send(S2C_FIGHT_RESULT,
         stepTable(log_.steps).set(g_RR_DID, battle_.round).set(g_RR_ROUND, battle_.round).set(g_RR_PINDEX, sequence_));
}

void Fight::sendSlots(Player& player) {
    const Value slots = listOf(commandedBy(viewers_.at(player.role.charid)), [&](const Fighter* fighter) {
        return slotEntry(battle_, *fighter, commandBits(*fighter));
    });
    if (!slots.empty()) player.send(S2C_FIGHT_SLOTS, Value::table({{"key", slots}}));
}

void Fight::sendPrompt(Player& player) {
    Value ready = Value::list();
    for (const auto& [charid, viewer] : viewers_) {
        if (viewer.team > 0 && (isAuto(charid) || battle_.commands.contains(viewer.team))) ready.append(viewer.team);
    }
    const int64_t seconds = begunSeconds(deadline_ - Clock::monotonic());
    sendSlots(player);
    player.send(S2C_FIGHT_WAIT, Value::table({{"t", seconds}, {"auto", ready}}));
    if (viewers_.at(player.role.charid).offered)
        player.send(S2C_WS_STATE, Value::table({{"state", 1}, {"t", seconds}}));
}

void Fight::sendAutoState(Player& player) {
    const AutoFight& wishes = autoOf(player.role.charid);
    Value state = Value::table({{g_AF_FLAG, wishes.on ? 1 : 0}, {g_AF_PETSKILLID, AutoFight::kNobody}});
    // What a round that is shown has used up may be ready for the next.
    Battle next = battle_;
    if (phase_ == Phase::Showing) ++next.round;
    for (const Fighter* fighter : commandedBy(viewers_.at(player.role.charid))) {
        const bool isRole = fighter->kind == Kind::Role;
        int wish = !isRole ? wishes.petSkill : wishes.order.empty() ? wishes.skill : wishes.order.front();
        if (wish == AutoFight::kPlainBlow) {
            wish = 0;
        } else if (wish != AutoFight::kDefend && !fighter->skill(wish)) {
            wish = bestAttack(next, *next.find(fighter->index));
        }
        state.set(isRole ? g_AF_SKILLID : g_AF_PETSKILLID, wish);
    }
    player.send(S2C_FIGHT_AUTO, state);
}

void Fight::sendCalledPets(Player& player) {
    if (!isFoughtBy(player.role.charid)) return;
    Value oids = Value::list();
    for (const Fighter& fighter : battle_.fighters) {
        if (fighter.owner == player.role.charid && fighter.kind == Kind::Pet && fighter.hasEntered)
            oids.append(fighter.oid);
    }
    player.send(S2C_FIGHT_CALLED, Value::table({{"petOids", oids}}));
}

void Fight::sendState(Player& player, const std::deque<Fighter>& fighters) {
    const Viewer& viewer = viewers_.at(player.role.charid);
    player.send(S2C_FIGHT_RF_BEGIN, Value::table({{"bout", battle_.round}}));
    player.send(S2C_FIGHT_FIGHTERS, fighterList(fighters, viewer));
    player.send(S2C_FIGHT_ALLSTATUS, Value::table({{"allstatus", statusList(fighters)}}));
    for (const int side : {0, 1}) player.send(S2C_WS_VALUE, energyMessage(side, viewer));
    sendCalledPets(player);
    if (viewer.team > 0) {
        if (isAuto(player.role.charid)) sendAutoState(player);
        if (battle_.commands.contains(viewer.team))
            player.send(S2C_FIGHT_READY, Value::table({{"index", viewer.team}}));
        if (const int marked = battle_.marked[viewer.side]) player.script("S99", Value::table({{"index", marked}}));
        if (!orders_[viewer.side].empty()) player.script("S100", orders_[viewer.side]);
    }
    player.send(S2C_FIGHT_RF_END);
}

// A round that is being shown is shown again, from the state before it.
void Fight::resync(Player& player) {
    Viewer& viewer = viewers_.at(player.role.charid);
    viewer.confirmed = battle_.round - 1;
    sendState(player, phase_ == Phase::Showing ? before_ : battle_.fighters);
    if (phase_ != Phase::Showing) return sendPrompt(player);
    sendRound(viewer, [&](MessageCode code, const Value& payload) { player.send(code, payload); });
}

void Fight::rejoin(Player& player) {
    player.send(S2C_FIGHT_BEGIN, beginMessage(viewers_.at(player.role.charid)));
    resync(player);
}

}  // namespace vuro::server::battle
