// The changes of which a round is made, and what follows from a death.

#include <algorithm>
#include <utility>

#include "server/features/battle/rules/Round.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

namespace {

using enum Change::What;

constexpr int kRebornLife = 50, kRageBelow = 50, kRageLife = 20, kRageGrowth = 25;  // per cent
constexpr int kRageHue = 350;

// Decides who lies down at zero life instead of flying off. itemFailure() accepts only a lying
// target for a reviving item, so this also settles who can be brought back that way.
bool staysOnTheField(const Fighter& fighter) {
    return fighter.kind == Kind::Role || fighter.kind == Kind::General || fighter.trait(Trait::Rebirth) > 0;
}

}  // namespace

void Round::begin(Step::Deed deed) { log.steps.push_back({std::move(deed)}); }

// Adds a further entry even when the fighter already has one in this step. note() searches from
// the end, so later changes go to the new entry.
void Round::beginEntry(const Fighter& fighter) { log.steps.back().hurts.push_back({fighter.index}); }

// A step must have been begun before, because back() needs a non-empty log. A fighter without an
// entry in the last step gets one here.
void Round::note(const Fighter& fighter, Change change) {
    std::vector<Hurt>& hurts = log.steps.back().hurts;
    const auto last =
        std::find_if(hurts.rbegin(), hurts.rend(), [&](auto& hurt) { return hurt.fighter == fighter.index; });
    (last != hurts.rend() ? *last : hurts.emplace_back(Hurt{fighter.index})).changes.push_back(std::move(change));
}

// Life stays within 0 and maxLife(), but the note keeps the amount that was asked for. With 30
// life left, an amount of -50 is noted as -50, adds 30 to `taken` and returns -30.
int64_t Round::changeLife(Fighter& fighter, int64_t amount, Change how) {
    const int64_t before = fighter.life();
    fighter.attributes[Attr::HP] = std::clamp<int64_t>(before + amount, 0, fighter.maxLife());
    how.what = Life;
    how.amount = amount;
    how.now = fighter.life();
    how.most = fighter.maxLife();
    note(fighter, std::move(how));
    fighter.taken += std::max<int64_t>(before - fighter.life(), 0);
    if (fighter.life() == 0) {
        fighter.state = staysOnTheField(fighter) ? State::Lying : State::FlownOff;
        note(fighter, {fighter.state == State::Lying ? Falls : FliesOff});
        // The consequences wait for settle(), so the caller can finish writing the current step
        // before a death opens new ones.
        fallen_.push_back(&fighter);
    }
    return fighter.life() - before;
}

void Round::changeMana(Fighter& fighter, int64_t amount, int cause) {
    fighter.attributes[Attr::JN] = std::clamp<int64_t>(fighter.mana() + amount, 0, fighter.maxMana());
    note(fighter, {Mana, amount, fighter.mana(), fighter.maxMana(), Change::Tag::Restored, cause});
}

// At least 1 life is given, since changeLife() would otherwise find zero and let the fighter fall
// again at once.
void Round::revive(Fighter& fighter, int64_t life) {
    fighter.state = State::Standing;
    note(fighter, {Reborn});
    changeLife(fighter, std::max<int64_t>(life, 1));
}

void Round::addStatus(Fighter& fighter, Status status) {
    // A repeated status replaces the old one with one stack more, up to the rule's limit; rounds,
    // amount and giver come from the new one. The stacks must be read before removeStatus() erases
    // what `old` points to.
    if (const Status* old = fighter.status(status.id)) {
        status.stacks = std::min(old->stacks + 1, statusRule(status.id).mostStacks());
        removeStatus(fighter, status.id);
    }
    status.addedIn = battle.round;
    fighter.statuses.push_back(status);
    note(fighter, {.what = Gains, .status = status});
}

// The note comes before the erasure because it reads the stacks of the old status. The erasure
// shifts the vector, so callers that walk the statuses do so on a copy.
void Round::removeStatus(Fighter& fighter, int statusId) {
    const Status* old = fighter.status(statusId);
    note(fighter, {.what = Loses, .status = {.id = statusId, .stacks = old ? old->stacks : 1}});
    std::erase_if(fighter.statuses, [&](const Status& status) { return status.id == statusId; });
}

void Round::spreadAuras(Fighter& fighter) {
    for (const Aura& aura : aurasOf(fighter)) {
        note(fighter, {.what = ShowsSkill, .id = aura.skill});
        for (Fighter* ally : battle.standing(fighter.side)) {
            // An ally that already has the status is passed over, so a second giver of the same
            // aura adds no stack.
            if ((ally != &fighter && !aura.forAll) || ally->status(aura.status)) continue;
            addStatus(*ally, {.id = aura.status, .rounds = kLasting, .amount = aura.amount, .giver = fighter.index});
        }
    }
}

void Round::enter(Fighter& fighter) {
    fighter.state = State::Standing;
    log.joiners.push_back(fighter);
}

void Round::dismiss(const Fighter& leader, const std::function<bool(const Fighter&)>& follows) {
    Change change{Dismisses};
    for (Fighter& other : battle.fighters) {
        if (!follows(other)) continue;
        // Only those still to be seen on the field are reported; benched and flown-off followers
        // leave without a word. The old state has to be checked before the next line overwrites
        // it.
        if (other.stands() || other.state == State::Lying) change.fighters.push_back(other.index);
        other.state = State::Left;
    }
    if (change.fighters.empty()) return;
    begin(AtOnce{});
    note(leader, std::move(change));
}

void Round::settle() {
    // The list is emptied before the mourning starts, so a fighter that rises and falls again
    // later is mourned again.
    for (Fighter* fighter : std::exchange(fallen_, {})) mourn(*fighter);
    for (Fighter& fighter : battle.fighters) {
        if (fighter.boss && fighter.stands() && !fighter.furious && fighter.lifePercent() < kRageBelow) rage(fighter);
    }
}

// Statuses with a limited time go first, whether or not the fighter rises; upkeep() relies on this
// to notice a death. Summoned fighters are dismissed only when the rebirth fails.
void Round::mourn(Fighter& fighter) {
    begin(AtOnce{});
    for (const Status& status : std::vector(fighter.statuses)) {
        if (status.rounds != kLasting) removeStatus(fighter, status.id);
    }
    if (battle.dice.chance(fighter.trait(Trait::Rebirth))) {
        // Each rebirth halves the chance for the next in whole numbers: 60, 30, 15, 7, 3, 1, 0.
        fighter.traits[Trait::Rebirth] /= 2;
        begin(Lingering{});
        return revive(fighter, fighter.maxLife() * kRebornLife / 100);
    }
    dismiss(fighter, [&](const Fighter& other) { return other.summoner == fighter.index; });
}

void Round::rage(Fighter& fighter) {
    fighter.furious = true;
    fighter.name = "狂暴的" + fighter.name;
    fighter.scale += kRageGrowth;
    fighter.hue = fighter.trueBody ? 0 : kRageHue;
    if (fighter.trueBody) fighter.body = fighter.trueBody;
    // The gain is worked out from the old maximum and added to both maximum and life: 400 of 1000
    // becomes 600 of 1200. The maximum rises first, so the note of the life change carries the new
    // one.
    const int64_t more = fighter.maxLife() * kRageLife / 100;
    fighter.attributes[Attr::MHP] += more;

    begin(Lingering{});
    note(fighter, {.what = Says, .text = "好本事！看我动真格的！"});
    note(fighter,
         {.what = Transforms, .id = fighter.body, .scale = fighter.scale, .hue = fighter.hue, .text = fighter.name});
    note(fighter, {.what = MaxLife, .most = fighter.maxLife()});
    changeLife(fighter, more, {.tag = Change::Tag::Restored});
}

}  // namespace vuro::server::battle
