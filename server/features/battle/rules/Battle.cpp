#include "server/features/battle/rules/Battle.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "config/combat/SkillsConf.h"
#include "server/features/battle/rules/Round.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

namespace {

constexpr int kFirstEnergy = 1, kEnergyARound = 1;
constexpr int kPeerlessRest = 3;  // rounds

// The middle line from its centre; then so that nobody hides another as long as there is room.
constexpr int kPlacesByFavour[kPlaces] = {1, 3, 5, 7, 4, 10, 6, 12, 8, 14, 0, 11, 9, 2, 13, 15};

int placeInFrontOf(int loc) { return loc == 1 ? 7 : loc == 3 ? 6 : loc == 5 ? 8 : -1; }

}  // namespace

Battle::Battle(Sides sides, uint64_t seed, int rounds) : dice(seed), mostRounds(std::clamp(rounds, 1, kLasting - 1)) {
    for (const int side : {0, 1}) {
        for (Fighter& fighter : sides[side]) enlist(std::move(fighter), side);
        if (!hasStanding(side)) throw std::invalid_argument("a side of the fight is empty");
        gatherEnergy(side, kFirstEnergy);
    }
    for (const bool hasWish : {true, false}) {
        for (Fighter& fighter : fighters) {
            if (fighter.hasEntered || fighter.state == State::Benched || (hasWish && fighter.loc < 0)) continue;
            if (!place(fighter)) throw std::invalid_argument("a side of the fight has too many fighters");
        }
    }
    // One stays in sight, or there would be nobody to aim at.
    for (Fighter& fighter : fighters) {
        fighter.lurks = fighter.kind == Kind::Monster && fighter.trait(Trait::Hidden) > 0 && fighter.stands() &&
                        standing(fighter.side).front() != &fighter;
    }
}

Fighter& Battle::enlist(Fighter given, int side) {
    Fighter& fighter = fighters.emplace_back(std::move(given));
    fighter.index = static_cast<int>(fighters.size());
    fighter.side = side;
    fighter.hasEntered = false;
    for (const Fighter& role : fighters) {
        if (role.kind == Kind::Role && role.owner != 0 && role.owner == fighter.owner) fighter.team = role.index;
    }
    std::erase_if(fighter.skills, [](const Skill& skill) { return !SkillsConf::find(skill.id); });
    fighter.traits = traitsOf(fighter);
    Attributes& attributes = fighter.attributes;
    attributes[Attr::MHP] = std::max<int64_t>(fighter.maxLife(), 1);
    attributes[Attr::HP] = fighter.isDead() ? 0 : std::clamp<int64_t>(fighter.life(), 1, fighter.maxLife());
    return fighter;
}

bool Battle::place(Fighter& fighter) {
    const auto isFree = [&](int loc) {
        return loc >= 0 && loc < kPlaces && std::ranges::none_of(fighters, [&](const Fighter& other) {
                   return other.hasEntered && other.side == fighter.side && other.loc == loc &&
                          (other.stands() || other.state == State::Lying);
               });
    };
    const Fighter* owner = fighter.isCompanion() ? find(fighter.team) : nullptr;
    std::vector<int> wishes{fighter.loc, owner ? placeInFrontOf(owner->loc) : -1};
    wishes.insert(wishes.end(), std::begin(kPlacesByFavour), std::end(kPlacesByFavour));
    const auto found = std::ranges::find_if(wishes, isFree);
    if (found == wishes.end()) return false;
    fighter.loc = *found;
    return fighter.hasEntered = true;
}

const Fighter* Battle::find(int index) const {
    return index >= 1 && index <= std::ssize(fighters) ? &fighters[index - 1] : nullptr;
}

Fighter* Battle::find(int index) { return const_cast<Fighter*>(std::as_const(*this).find(index)); }

std::vector<Fighter*> Battle::standing(int side) {
    std::vector<Fighter*> all;
    for (Fighter& fighter : fighters) {
        if (fighter.side == side && fighter.stands()) all.push_back(&fighter);
    }
    return all;
}

bool Battle::hasStanding(int side) const {
    return std::ranges::any_of(fighters, [&](const Fighter& one) { return one.side == side && one.stands(); });
}

bool Battle::isOver() const { return !hasStanding(0) || !hasStanding(1) || played_ >= mostRounds; }

int Battle::winner() const { return won_.value_or(hasStanding(0) && !hasStanding(1) ? 0 : 1); }

std::vector<Hurt> Battle::open() {
    Round opening(*this);
    opening.begin(AtOnce{});
    for (Fighter& fighter : fighters) {
        if (fighter.stands()) opening.spreadAuras(fighter);
    }
    return opening.log.steps.front().hurts;
}

void Battle::beginRound() {
    ++round;
    commands.clear();
    peerless.clear();
    for (const int side : {0, 1}) gatherEnergy(side, kEnergyARound);
    for (Fighter& fighter : fighters) {
        std::erase_if(fighter.statuses, [&](const Status& status) { return round >= status.addedIn + status.rounds; });
    }
}

RoundLog Battle::playRound() {
    Round current(*this);
    current.play();
    played_ = round;
    if (isOver()) won_ = winner();
    return std::move(current.log);
}

// A side that can't use any stays without, so that its gauge promises nothing.
void Battle::gatherEnergy(int side, int points) {
    const auto usesIt = [&](const Fighter& one) { return one.side == side && one.peerlessSkill(); };
    if (std::ranges::any_of(fighters, usesIt)) energy[side] = std::min(energy[side] + points, kMostEnergy);
}

Readiness Battle::peerlessReadiness(const Fighter& fighter) const {
    const Skill* skill = fighter.peerlessSkill();
    if (!skill || !fighter.stands() || fighter.lurks || statusWith(fighter, Effect::Hold)) return Readiness::Sealed;
    if (skill->readyIn > round) return Readiness::Cooling;
    return peerlessCost(*skill) > energy[fighter.side] ? Readiness::Lacking : Readiness::Ready;
}

bool Battle::choosePeerless(int index) {
    Fighter* fighter = find(index);
    if (!fighter || peerlessReadiness(*fighter) != Readiness::Ready) return false;
    Skill& skill = *std::ranges::find_if(fighter->skills, isPeerless);
    skill.readyIn = round + kPeerlessRest;
    energy[fighter->side] -= peerlessCost(skill);
    peerless.push_back(index);
    return true;
}

bool Battle::withdraw(int64_t owner) {
    const std::optional<int> wonBefore = isOver() ? std::optional(winner()) : std::nullopt;
    std::optional<int> side;
    for (Fighter& fighter : fighters) {
        if (fighter.owner == owner) fighter.state = State::Left, side = fighter.side;
    }
    const auto isComrade = [&](const Fighter& one) {
        return one.kind == Kind::Role && one.side == side && one.state != State::Left;
    };
    if (side && side == won_ && std::ranges::none_of(fighters, isComrade)) won_ = 1 - *side;
    return isOver() && wonBefore != winner();
}

}  // namespace vuro::server::battle
