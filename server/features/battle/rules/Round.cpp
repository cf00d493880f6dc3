/*
 * Plays a round from the players' commands and, where there are none, from the choices of
 * decide(). War cries and peerless skills come first, then one turn for each fighter in order of
 * speed, then the upkeep of statuses. Each action opens a step in the log before it changes
 * anything, because changes are written to the step begun last. Wounds can leave fallen fighters
 * behind, which settle() deals with before the next action. Since any action may kill, remove or
 * hold a fighter, its state is checked again just before it acts.
 */
#include "server/features/battle/rules/Round.h"

#include <algorithm>

#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "config/items/ItemsConf.h"
#include "server/Collections.h"
#include "server/features/battle/rules/Casting.h"
#include "server/features/battle/rules/Tactics.h"

namespace vuro::server::battle {

namespace {

constexpr int kEscapeChance = 75, kLeastCatchChance = 35;  // per cent; the weaker the prey, the better
constexpr int kCatchLevelGap = 5;
constexpr int kSpeedSpread = 5;  // per cent

// What keeps the fighter from using the skill; the normal attack takes its place.
std::optional<Hindrance::Why> hindranceTo(Battle& battle, const Fighter& fighter, const Skill& skill) {
    using enum Hindrance::Why;
    // The normal attack is what cast() falls back on, so neither silence nor costs may stand in
    // its way.
    if (isNormalAttack(skill)) return std::nullopt;
    if (statusWith(fighter, Effect::Silence)) return Sealed;
    if (manaCost(skill, fighter) > fighter.mana()) return NoMana;
    // A skill may not take the last life: at a cost of 100 a fighter needs at least 101.
    if (lifeCost(skill, fighter) >= fighter.life()) return NoLife;
    const int offering = SkillsConf::getSkillById(skill.id).itemId;
    // Asked for last, so that a cast refused for silence, mana or life doesn't use up the
    // offering. Only roles have to bring one.
    if (offering > 0 && fighter.kind == Kind::Role && !battle.takeItem(fighter, offering)) return NoOffering;
    return std::nullopt;
}

Catch::Result judgeCatch(Dice& dice, const Fighter& role, const Fighter& prey) {
    using enum Catch::Result;
    const PetRow* pet = PetsConf::getPetsDataByPetId(prey.petId);
    if (!pet) return Forbidden;
    if (pet->unlockLevel > role.level) return CannotCarry;
    if (prey.level > role.level + kCatchLevelGap) return LevelTooLow;
    if (role.petRoom <= 0) return NoRoom;
    // The chance grows by 0.6 for each per cent of life lost: 35 at full life, 35 + 60 * 0.6 = 71
    // at 40 per cent.
    return dice.chance(kLeastCatchChance + (100 - prey.lifePercent()) * 0.6) ? Caught : BadLuck;
}

std::optional<ItemFails::Why> itemFailure(Battle& battle, const Fighter& user, const Fighter& target, int itemId) {
    using enum ItemFails::Why;
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    const bool revives = remedyOf(itemId).revives;
    if (!item) return Missing;
    if (item->level > user.level) return LevelTooLow;
    if (revives && target.stands()) return TargetLives;
    // A reviving item needs a lying target and any other item a standing one, so those that flew
    // off or left are refused in both cases.
    if (target.state != (revives ? State::Lying : State::Standing)) return TargetDead;
    // The item is taken only after all other checks, so a refused use costs nothing.
    if (!battle.takeItem(user, itemId)) return Missing;
    return std::nullopt;
}

// The order is fixed once, before the first turn, so changes of speed during the round don't move
// anyone. The dead are ranked too, as they may be revived before their turn comes. A pet still
// benched here gets no turn this round, even if it is called up.
std::vector<Fighter*> bySpeed(Battle& battle) {
    std::multimap<double, Fighter*, std::greater<>> ranked;
    for (Fighter& fighter : battle.fighters) {
        if (fighter.state == State::Benched) continue;
        // A spread of 5 per cent lets a speed of 100 (at most 10500) overtake one of 108 (at least
        // 10260). Equal results keep the battle's own order.
        const int luck = battle.dice.between(100 - kSpeedSpread, 100 + kSpeedSpread);
        ranked.emplace(attributeNow(fighter, Attr::LQ) * luck, &fighter);
    }
    std::vector<Fighter*> order;
    for (const auto& [speed, fighter] : ranked) order.push_back(fighter);
    return order;
}

bool showsNothing(const Step& step) { return std::holds_alternative<AtOnce>(step.deed) && step.hurts.empty(); }

}  // namespace

void Round::play() {
    for (Fighter& fighter : battle.fighters) {
        const Command* command = findValue(battle.commands, fighter.index);
        // Settled before anyone acts, so a slow defender is already covered against the first
        // blow. One that is held at this point doesn't defend.
        fighter.defends = command && command->what == Command::What::Defend && !statusWith(fighter, Effect::Hold);
        if (battle.round == 1 && fighter.stands() && !fighter.warCry.empty())
            begin(Talk{fighter.index, fighter.warCry});
    }
    playPeerless();
    for (Fighter* fighter : bySpeed(battle)) {
        if (fighter->stands() && !battle.isOver()) takeTurn(*fighter);
    }
    for (Fighter& fighter : battle.fighters) upkeep(fighter);
    // Some actions begin an AtOnce step before it is known whether anything will be written to it;
    // those left empty are dropped here.
    std::erase_if(log.steps, showsNothing);
}

// They come before all turns and take none. Those chosen earlier join in.
void Round::playPeerless() {
    std::array<std::vector<int>, 2> followers;
    for (const int index : battle.peerless) {
        Fighter& fighter = *battle.find(index);
        if (!fighter.stands() || battle.isOver()) continue;
        if (statusWith(fighter, Effect::Hold)) {
            begin(Hindrance{index, Hindrance::Why::Sealed});
            continue;
        }
        // Fighters listed in `peerless` must have such a skill, as the pointer isn't checked.
        const Skill skill = *fighter.peerlessSkill();
        Fighter* target = markedTarget(battle, fighter, skill);
        if (!target) target = bestTarget(battle, fighter, skill);
        if (target) {
            useSkill(*this, fighter, skill, *target, Attack::Manner::Peerless, followers[fighter.side]);
            // Added after its own use, so a fighter follows only the later ones of its side: the
            // first has no followers, the third has up to two.
            followers[fighter.side].push_back(index);
        }
    }
}

void Round::takeTurn(Fighter& fighter) {
    // Hiding ends when the turn starts, even if the fighter turns out to be held and can do
    // nothing more.
    if (fighter.lurks) {
        fighter.lurks = false;
        begin(Lingering{});
        note(fighter, {Change::What::Appears, fighter.index});
    }
    const Command* given = findValue(battle.commands, fighter.index);
    const Command command = given ? *given : decide(battle, fighter);
    if (statusWith(fighter, Effect::Hold)) {
        // Only a fighter with a command is told that it is held. One whose defence was set at the
        // start of the round and that was held since stays silent.
        if (given && !fighter.defends) begin(Hindrance{fighter.index, Hindrance::Why::Sealed});
        return;
    }
    switch (command.what) {
        case Command::What::Cast: return cast(fighter, command);
        case Command::What::CastBest: return cast(fighter, {.id = bestAttack(battle, fighter)});
        case Command::What::Defend: return;
        case Command::What::Catch: return tryCatch(fighter, command.target);
        case Command::What::UseItem: return useItem(fighter, command);
        case Command::What::CallUp: return callUp(fighter, command.target);
        case Command::What::Escape: return tryEscape(fighter);
    }
}

void Round::cast(Fighter& fighter, const Command& command) {
    const Skill* known = fighter.skill(command.id);
    // A skill that the fighter doesn't know becomes its normal attack. The copy lets the skill be
    // swapped below without touching the fighter's list.
    Skill skill = known ? *known : fighter.normalAttack();
    const bool hasTarget = bestTarget(battle, fighter, skill) != nullptr;
    if (!hasTarget && !bestTarget(battle, fighter, fighter.normalAttack())) return;  // all foes lurk
    // Without a target hindranceTo() isn't asked, so no offering is taken for a skill that can't
    // be used.
    const auto hindrance = hasTarget ? hindranceTo(battle, fighter, skill) : Hindrance::Why::TargetChanged;
    if (hindrance) {
        begin(Hindrance{fighter.index, *hindrance});
        // Silence costs the whole turn; after the other hindrances the fighter still makes its
        // normal attack.
        if (hindrance == Hindrance::Why::Sealed) return;
        skill = fighter.normalAttack();
    }
    Fighter* target = battle.find(command.target);
    Fighter* const marked = fighter.kind == Kind::General ? markedTarget(battle, fighter, skill) : nullptr;
    if (marked) target = marked;
    if (!target || !canAimAt(fighter, skill, *target)) {
        // Going on to the next enemy needs no word.
        if (target && !hindrance && ruleOf(skill.id).helps())
            begin(Hindrance{fighter.index, Hindrance::Why::TargetChanged});
        target = bestTarget(battle, fighter, skill);
    }
    if (!target) return;
    for (Skill& own : fighter.skills) {
        // The cool-down is written to the fighter's own entry, as `skill` is a copy. Cast in round
        // 3 with a `cd` of 2, it is ready in 3 + 1 + 2 = 6 and misses rounds 4 and 5.
        if (own.id == skill.id) own.readyIn = battle.round + 1 + SkillsConf::getSkillById(skill.id).cd;
    }
    useSkill(*this, fighter, skill, *target, isNormalAttack(skill) ? Attack::Manner::Plain : Attack::Manner::Named);
}

void Round::tryCatch(Fighter& fighter, int target) {
    Fighter* prey = battle.find(target);
    if (!prey || !prey->stands() || prey->lurks || prey->side == fighter.side) return cast(fighter, {});
    const Catch::Result result = judgeCatch(battle.dice, fighter, *prey);
    begin(Catch{fighter.index, target, result});
    if (result != Catch::Result::Caught) return;
    // The room shrinks at once, so judgeCatch() counts this pet when the same role tries again.
    --fighter.petRoom;
    prey->state = State::Left;
    prey->caughtBy = fighter.owner;
}

void Round::useItem(Fighter& fighter, const Command& command) {
    Fighter& target = battle.find(command.target) ? *battle.find(command.target) : fighter;
    if (const auto why = itemFailure(battle, fighter, target, command.id)) return begin(ItemFails{fighter.index, *why});
    begin(Attack{.skill = kUseItem, .attacker = fighter.index, .targets = {target.index}, .item = command.id});
    const Remedy remedy = remedyOf(command.id);
    if (remedy.revives) revive(target, remedy.life);
    // A reviving item has already given its life in revive() and must not give it twice. Only life
    // really gained counts as healed, without what goes over the maximum.
    if (remedy.life > 0 && !remedy.revives) fighter.healed += changeLife(target, remedy.life);
    if (remedy.mana > 0) changeMana(target, remedy.mana);
    // changeLife() answers with a negative number, so subtracting adds: 500 damage against 300
    // life raises `dealt` by 300.
    if (remedy.damage > 0) fighter.dealt -= changeLife(target, -remedy.damage);
    settle();
}

void Round::callUp(Fighter& role, int pet) {
    Fighter* called = battle.find(pet);
    if (!called || called->state != State::Benched || called->team != role.index) return;
    CallUp call{.joins = pet};
    for (Fighter& old : battle.fighters) {
        if (old.team != role.index || !old.isCompanion() || !(old.stands() || old.state == State::Lying)) continue;
        // The old companion leaves before place() is asked, and the called one takes over its
        // spot.
        old.state = State::Left;
        call.leaves = old.index;
        called->loc = old.loc;
    }
    if (!battle.place(*called)) {
        begin(AtOnce{});
        return note(role, {Change::What::HasNoRoom});
    }
    begin(call);
    enter(*called);
    // The auras get a step of their own, since note() would otherwise write them to the step of
    // the call.
    begin(AtOnce{});
    spreadAuras(*called);
}

void Round::tryEscape(Fighter& fighter) {
    const bool succeeds = battle.dice.chance(kEscapeChance);
    begin(Escape{fighter.index, succeeds});
    if (!succeeds) return;
    fighter.state = State::Left;
    // A fleeing role takes its whole team along, while others flee alone. Its own state is already
    // Left, so dismiss() doesn't list it among the followers.
    if (fighter.kind == Kind::Role) dismiss(fighter, [&](const Fighter& other) { return other.team == fighter.index; });
}

void Round::upkeep(Fighter& fighter) {
    // Walks a copy, because deaths and run-out statuses change the list meanwhile. The check
    // inside is repeated for each status, as an earlier one may have killed the fighter or ended
    // the battle.
    for (const Status& status : std::vector(fighter.statuses)) {
        if (!fighter.stands() || battle.isOver()) return;
        const auto share = [&](int64_t most) {
            return std::max<int64_t>(most * status.amount * status.stacks / 100, 1);
        };
        const Effect effect = statusRule(status.id).effect;
        if (effect == Effect::Poison || effect == Effect::Burn) {
            effect == Effect::Poison ? begin(Lingering{}) : begin(StatusActs{fighter.index, status.id});
            // A fighter with several lives loses a share of one only: with 4000 life, 4 lives,
            // amount 5 and 2 stacks it loses 10 per cent of 1000, which is 100.
            const int64_t lost = share(fighter.maxLife() / fighter.lives);
            changeLife(fighter, -lost, {.tag = Change::Tag::Lingering, .cause = status.id});
            settle();
            if (!fighter.status(status.id)) return;  // it died and rose again
        } else if (effect == Effect::Mend && fighter.life() < fighter.maxLife()) {
            begin(StatusActs{fighter.index, status.id, status.rounds != kLasting});
            changeLife(fighter, share(fighter.maxLife()), {.tag = Change::Tag::Restored});
        } else if (effect == Effect::Meditate && fighter.mana() < fighter.maxMana()) {
            begin(StatusActs{fighter.index, status.id, false});
            changeMana(fighter, share(fighter.maxMana()));
        }
        // A client lets other statuses run out by itself, but gives a body back only when it is told.
        const auto body = StatusConf::getBodyid(status.id);
        // Removed at the end of the last round in which it counts: added in round 3 for 2 rounds,
        // it ends when round 5 begins, so it goes in the upkeep of round 4.
        if (!body.empty() && body[0] > 0 && status.addedIn + status.rounds == battle.round + 1) {
            begin(Lingering{});
            removeStatus(fighter, status.id);
        }
    }
}

}  // namespace vuro::server::battle
