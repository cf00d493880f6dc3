#include "features/battle/peerless/PeerlessChoice.h"

#include <algorithm>
#include <set>

#include "base/Find.h"
#include "config/combat/SkillsConf.h"
#include "config/world/BodyIds.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/peerless/PeerlessGauge.h"

namespace vuro {

PeerlessOffer readPeerlessOffer(const Value& message) {
    PeerlessOffer offer;
    for (const auto& [unused, entry] : message["key"].entries()) {
        if (const auto index = entry["index"].maybeInt())
            offer[*index] = {entry["state"].toText(), entry["count"].maybeInt()};
    }
    return offer;
}

namespace Nodouble {

namespace {

template <class Condition>
TFighter* firstFighter(Condition condition) {
    const std::vector<TFighter*> fighters = TFighter::all();
    const auto found = std::ranges::find_if(fighters, [&](const TFighter* fighter) { return condition(*fighter); });
    return found == fighters.end() ? nullptr : *found;
}

// Star generals have no such skill, and would take a corner from their leader's pet.
bool hasCorner(const TFighter& fighter, int64_t teamId) {
    return fighter.nDir == MY_SIDE && fighter.teamId.value_or(0) == teamId && entryOf(&fighter);
}

// Under a formation a team's fighters take their shapes from the front to the back.
int shapeInFormation(int place, int64_t teamId) {
    constexpr int kShapes[] = {1, 6, 4};
    const int rank = TCombatUI::changeZhanPos(place);
    const auto ahead = std::ranges::count_if(TFighter::all(), [&](const TFighter* other) {
        const int otherRank = TCombatUI::changeZhanPos(other->loc);
        return hasCorner(*other, teamId) && otherRank > 0 && otherRank < rank;
    });
    return rank > 0 && ahead < std::ssize(kShapes) ? kShapes[ahead] : 0;
}

// The first nine places have shapes of their own. Who stands elsewhere takes one that his comrades leave free.
int shapeInBlock(int place, int64_t teamId) {
    constexpr int kShapes[] = {1, 6, 1, 6, 1, 6, 4, 4, 4};
    std::set<int> places, free{1, 4, 6};
    for (const TFighter* fighter : TFighter::all()) {
        if (hasCorner(*fighter, teamId)) places.insert(fighter->loc);
    }
    for (const int taken : places) {
        if (free.empty()) return 0;
        int shape = taken >= 1 && taken <= std::ssize(kShapes) ? kShapes[taken - 1] : 0;
        if (!free.contains(shape)) shape = *free.begin();
        if (taken == place) return shape;
        free.erase(shape);
    }
    return 0;
}

}  // namespace

Overlay& overlay() {
    static Overlay state;
    return state;
}

int keyOf(const TFighter& fighter) {
    return combat().begin.mTeam ? TeamIndexChange(fighter.loc, combat().mTeamId) : fighter.loc;
}

int shapeOf(int key) { return combat().begin.mTeam ? key : getPetIndex(key).value_or(key); }

std::optional<int> getPetIndex(int place) {
    const std::vector<int>& places = overlay().PetIconPos;
    const auto order = std::ranges::find(places, place) - places.begin();
    if (order >= std::min(std::ssize(places), std::ssize(kSoloShapes))) return std::nullopt;
    return kSoloShapes[order];
}

int TeamIndexChange(int place, int64_t teamId) {
    if (!firstFighter([&](const TFighter& one) { return one.loc == place && hasCorner(one, teamId); })) return 0;
    if (TCombatUI::commands().ZhenData.contains(MY_SIDE)) return shapeInFormation(place, teamId);
    return shapeInBlock(place, teamId);
}

int GetPosByType(int64_t body) {
    const TFighter* fighter = firstFighter(
        [&](const TFighter& one) { return one.nDir == MY_SIDE && one.body.nType % kBody3DBase == body % kBody3DBase; });
    return fighter ? keyOf(*fighter) : 0;
}

TFighter* getActorById(int key) {
    if (key <= 0) return nullptr;
    return firstFighter([&](const TFighter& one) { return one.nDir == MY_SIDE && entryOf(&one) && keyOf(one) == key; });
}

TFighter* getActorByPos(int side, int place) {
    return firstFighter(
        [&](const TFighter& one) { return one.nDir == side && one.loc == place && !one.life.deaddelete; });
}

const PeerlessEntry* entryOf(const TFighter* fighter) {
    return fighter ? findValue(overlay().offer, fighter->sevindex) : nullptr;
}

int needws(const TFighter& fighter) {
    const PeerlessEntry* entry = entryOf(&fighter);
    if (entry && entry->cost) return *entry->cost;
    return fighter.wushuang > 0 ? SkillsConf::getSkillById(fighter.wushuang).ws : 1;
}

int getChosenWsValue() {
    int sum = 0;
    for (const int key : overlay().Selects) {
        if (const TFighter* fighter = getActorById(key)) sum += needws(*fighter);
    }
    return sum;
}

int getLeftWsValue() { return std::max(TCombatUI::gauge().remevalue - getChosenWsValue(), 0); }

int GetSelectIndex(int key) {
    const std::vector<int>& chosen = overlay().Selects;
    const auto found = std::ranges::find(chosen, key);
    return found == chosen.end() ? 0 : int(found - chosen.begin()) + 1;
}

bool isCanScale(int key) {
    const PeerlessEntry* entry = entryOf(getActorById(key));
    return entry && entry->state == "OK";
}

bool isSelect(int key) { return getActorById(key) && GetSelectIndex(key) > 0; }

bool isEnergyEnough(int key) {
    const TFighter* fighter = getActorById(key);
    return fighter && needws(*fighter) <= getLeftWsValue();
}

bool CanUseWS(int key) { return isCanScale(key) && !isSelect(key) && isEnergyEnough(key); }

}  // namespace Nodouble

}  // namespace vuro
