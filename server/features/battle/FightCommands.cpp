// What the players tell their fighters.

#include <algorithm>
#include <utility>

#include "config/items/ItemsConf.h"
#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Wire.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/battle/rules/Tactics.h"
#include "server/features/chat/Chat.h"
#include "server/features/team/Teams.h"

namespace vuro::server::battle {

namespace {

using What = Command::What;

constexpr size_t kLongestOrder = 24;  // bytes
constexpr int kOneMonster = 10;       // the kind of an item's target

const Fighter* benched(const Battle& battle, const Fighter& role, Kind kind, std::optional<int64_t> oid = {}) {
    return firstWhere(battle.fighters, [&](const Fighter& one) {
        return one.team == role.index && one.state == State::Benched && one.kind == kind && (!oid || one.oid == oid);
    });
}

bool canUseOn(int itemId, int fightType, const Fighter& user, const Fighter* target) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    const Remedy remedy = remedyOf(itemId);
    if (!item || !target || !item->usableInFight(fightType) || remedy.life + remedy.mana + remedy.damage == 0)
        return false;
    if (item->target.entry(5) == kOneMonster && target->monsterId != item->target.entry(6)) return false;
    return (target->side != user.side) == (remedy.damage > 0);
}

bool strikesByPeerlessSkill(const Fighter& fighter) {
    const Skill* skill = fighter.peerlessSkill();
    return skill && !ruleOf(skill->id).helps();
}

}  // namespace

const AutoFight& Fight::autoOf(int64_t charid) const { return server_.accounts.findRole(charid)->state<AutoFight>(); }

// A fallen role is commanded too: it may be revived before its turn.
std::vector<const Fighter*> Fight::commandedBy(const Viewer& viewer) const {
    std::vector<const Fighter*> own;
    for (const Fighter& fighter : battle_.fighters) {
        if (fighter.team != viewer.team) continue;
        if (fighter.kind == Kind::Role || (fighter.isCompanion() && fighter.stands())) own.push_back(&fighter);
    }
    return own;
}

std::vector<const Fighter*> Fight::peerlessOf(const Viewer& viewer) const {
    std::vector<const Fighter*> own;
    for (const Fighter& fighter : battle_.fighters) {
        if (fighter.team == viewer.team && fighter.stands() && fighter.peerlessSkill()) own.push_back(&fighter);
    }
    return own;
}

int Fight::commandBits(const Fighter& fighter) const {
    int bits = E_FCMD_ATTACK | E_FCMD_DEFENCE | E_FCMD_SPELL | E_FCMD_USEITEM | E_FCMD_AUTO;
    if (setup_.canEscape) bits |= E_FCMD_ESCAPE;
    if (fighter.kind != Kind::Role) return bits;
    const auto isPrey = [&fighter](const Fighter& one) {
        return one.kind == Kind::Monster && one.petId != 0 && one.side != fighter.side && one.stands();
    };
    if (std::ranges::any_of(battle_.fighters, isPrey)) bits |= E_FCMD_CATCH;
    if (benched(battle_, fighter, Kind::Pet)) bits |= E_FCMD_CALLUP;
    if (benched(battle_, fighter, Kind::Baby)) bits |= E_FCMD_CALLUPBABY;
    return bits;
}

std::optional<Command> Fight::readCommand(const Fighter& fighter, const Value& request) const {
    const int code = request["cmd_code"].toInt(), p1 = request["p1"].toInt(), p2 = request["p2"].toInt();
    if (code < E_ATTACK || code > E_CALLUPBABY || !(commandBits(fighter) & 1 << code)) return std::nullopt;
    switch (code) {
        case E_ATTACK: return Command{What::Cast, p1};
        case E_DEFENCE: return Command{What::Defend};
        case E_CATCH: return Command{What::Catch, p1};
        case E_ESCAPE: return Command{What::Escape};
        case E_SPELL: {
            const Skill* skill = fighter.skill(p1);
            if (!skill || !isCastable(*skill) || skill->readyIn > battle_.round) return std::nullopt;
            return Command{What::Cast, p2, p1};
        }
        case E_USEITEM:
            if (!canUseOn(p2, setup_.type, fighter, battle_.find(p1))) return std::nullopt;
            return Command{What::UseItem, p1, p2};
        default: {
            const Fighter* pet = code == E_CALLUP ? benched(battle_, fighter, Kind::Pet, request["p1"].toInt64())
                                                  : benched(battle_, fighter, Kind::Baby);
            if (!pet) return std::nullopt;
            return Command{What::CallUp, pet->index};
        }
    }
}

void Fight::command(Player& player, const Value& request) {
    Viewer& viewer = viewers_.at(player.role.charid);
    const int code = request["cmd_code"].toInt();
    if (viewer.team < 0) return;
    viewer.idle = false;
    if (code == E_AUTO) return setAuto(player, request);
    if (code > FCMD_HELPER_COMMAND && !mayGiveOrders(player)) return player.notice("只有队长才能指挥");
    const Fighter* aim = battle_.find(request["p1"].toInt());
    if (code == FCMD_HELPER_COMMAND && aim && aim->side == viewer.side) return player.notice("助战只能选择对手");
    if (code >= FCMD_HELPER_COMMAND) return giveOrder(viewer, request);

    const Fighter* fighter = battle_.find(request["fighter_index"].toInt());
    if (phase_ != Phase::Commanding || std::ranges::count(commandedBy(viewer), fighter) == 0) return;
    if (battle_.commands.contains(fighter->index)) return;
    if (const auto command = readCommand(*fighter, request)) return accept(*fighter, *command);
    player.notice("无法使用该操作");
    sendSlots(player);
}

void Fight::accept(const Fighter& fighter, const Command& command) {
    battle_.commands[fighter.index] = command;
    tellSide(fighter.side, [&](Player& player) {
        player.send(S2C_FIGHT_READY, Value::table({{"index", fighter.index}}));
    });
}

void Fight::giveOrder(const Viewer& viewer, const Value& request) {
    const int code = request["cmd_code"].toInt(), index = request["p1"].toInt();
    const std::string text = code == FCMD_FIGHT_COMMAND ? cleaned(request["command"].toText()) : "";
    if (code > FCMD_CLEAR_COMMAND || text.size() > kLongestOrder) return;
    std::string_view fn = "S100";
    Value data = Value::table({{std::to_string(index), text}});
    if (!battle_.find(index)) {
        if (code != FCMD_CLEAR_COMMAND) return;
        fn = "S101", data = {}, orders_[viewer.side] = {};
    } else if (code == FCMD_HELPER_COMMAND) {
        fn = "S99", data = Value::table({{"index", index}}), battle_.marked[viewer.side] = index;
        const bool isHeard = std::ranges::any_of(battle_.standing(viewer.side), [](const Fighter* one) {
            return one->kind == Kind::General || strikesByPeerlessSkill(*one);
        });
        tellSide(viewer.side, [&](Player& player) {
            player.notice(isHeard ? "星将和无双技会优先攻击带星标的对手" : "场上没有星将，助战的号令无人响应");
        });
    } else {
        orders_[viewer.side].set(index, text);
    }
    tellSide(viewer.side, [&](Player& player) { player.script(fn, data); });
}

void Fight::setAuto(Player& player, const Value& request) {
    AutoFight& wishes = player.role.state<AutoFight>();
    wishes.on = request["p1"].toInt() != 0;
    viewers_.at(player.role.charid).byHand = false;
    for (const Fighter* fighter : commandedBy(viewers_.at(player.role.charid))) {
        const bool isRole = fighter->kind == Kind::Role;
        const int wish = request[isRole ? "p2" : "p3"].toInt(AutoFight::kNobody);
        const Skill* skill = fighter->skill(wish);
        // With the choice for one the client repeats what the other was shown to do.
        if (wish == AutoFight::kNobody || fighter->index != request["fighter_index"].toInt()) continue;
        (isRole ? wishes.skill : wishes.petSkill) =
            wish == AutoFight::kDefend || (skill && isCastable(*skill)) ? wish : AutoFight::kPlainBlow;
    }
    if (wishes.on && request["p2"].toInt(AutoFight::kNobody) == AutoFight::kNobody) notBefore_ = 0;
    sendAutoState(player);
}

void Fight::switchAutoOn(Player& player) {
    if (isFoughtBy(player.role.charid)) setAuto(player, Value::table({{"p1", 1}}));
}

void Fight::showAuto(Player& player) {
    if (isFoughtBy(player.role.charid) && isAuto(player.role.charid)) sendAutoState(player);
}

Command Fight::autoCommand(const Fighter& fighter, const AutoFight& wishes) {
    const bool isRole = fighter.kind == Kind::Role;
    const int wish = isRole ? wishes.skill : wishes.petSkill;
    std::vector<int> order = isRole && !wishes.order.empty() ? wishes.order : std::vector{wish};
    if (order.front() == AutoFight::kDefend) return {What::Defend};
    if (order.front() == AutoFight::kPlainBlow) return {};
    std::erase_if(order, [&](int id) { return !fighter.skill(id); });
    if (order.empty()) return {What::CastBest};
    int& last = lastAuto_[fighter.index];
    if (const auto used = std::ranges::find(order, last); used != order.end())
        std::rotate(order.begin(), used + 1, order.end());
    const auto helps = [&](int id) {
        const Skill& skill = *fighter.skill(id);
        return canUseNow(battle_, fighter, skill) && isWorthUsing(battle_, fighter, skill);
    };
    const auto first = std::ranges::find_if(order, helps);
    if (first != order.end()) last = *first;
    return {.id = first == order.end() ? 0 : *first};
}

// Who has let the time run out attacks, or does what he once wished for 自动. Peerless skills are chosen for all whom
// no player leads by hand.
void Fight::fillInCommands() {
    std::set<int> ledByHand;
    for (auto& [charid, viewer] : viewers_) {
        if (viewer.team < 0) continue;
        for (const Fighter* fighter : commandedBy(viewer)) {
            if (battle_.commands.contains(fighter->index)) continue;
            if (std::exchange(viewer.byHand, false)) showAuto(*server_.world.find(charid));
            accept(*fighter, isAuto(charid) ? autoCommand(*fighter, autoOf(charid)) : Command());
        }
        if (!isAuto(charid)) ledByHand.insert(viewer.team);
        if (viewer.offered) choosePeerless(*server_.world.find(charid), {});
    }
    for (const Fighter& fighter : battle_.fighters) {
        if (ledByHand.contains(fighter.team) || battle_.peerlessReadiness(fighter) != Readiness::Ready) continue;
        if (isWorthUsing(battle_, fighter, *fighter.peerlessSkill())) spendEnergy(fighter.side, {fighter.index});
    }
}

void Fight::offerPeerless(Player& player) {
    const Viewer& viewer = viewers_.at(player.role.charid);
    if (!viewer.offered) return;
    Value entries = Value::list();
    for (const Fighter* fighter : peerlessOf(viewer)) entries.append(offerEntry(battle_, *fighter));
    player.send(S2C_WS_OFFER, Value::table({{"key", entries}}));
}

void Fight::choosePeerless(Player& player, const Value& indexes) {
    Viewer& viewer = viewers_.at(player.role.charid);
    if (!std::exchange(viewer.offered, false)) return;
    std::vector<int> wanted, chosen;
    for (const Value& index : indexes.items()) {
        if (std::ranges::count(peerlessOf(viewer), battle_.find(index.toInt())) > 0) wanted.push_back(index.toInt());
    }
    spendEnergy(viewer.side, wanted);
    for (const int index : battle_.peerless) {
        if (battle_.find(index)->team == viewer.team) chosen.push_back(index);
    }
    if (chosen.size() < wanted.size()) player.notice("无双不足，无法使用");  // a comrade was quicker
    player.send(S2C_WS_SKILLS, Value::table({{"index", toSaved(chosen)}}));
}

void Fight::spendEnergy(int side, const std::vector<int>& fighters) {
    const int before = battle_.energy[side];
    for (const int index : fighters) battle_.choosePeerless(index);
    if (const int change = battle_.energy[side] - before) {
        broadcast(S2C_WS_CHANGE,
                  [&](const Viewer& viewer) { return energyMessage(side, viewer).set("delta", change); });
    }
}

}  // namespace vuro::server::battle
