#include <utility>

#include "base/Log.h"
#include "core/constants/Objects.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"

namespace vuro::TCombat {

namespace {

void noteOwnFighter(const FighterRecord& record) {
    CombatState& state = combat();
    if (record.side != MY_SIDE || record.teamId != state.mTeamId) return;
    // After a resynchronisation the list also holds the pets that fought before the present one.
    const bool isGone = record.stat == E_FSTATUS_ESCAPE || (record.stat == E_FSTATUS_DEAD && state.PetIndex);
    if (record.type == g_OBJECT_PET && !isGone) state.PetIndex = record.index;
    if (record.type != g_OBJECT_HUMAN) return;
    state.MeIndex = record.index;
    state.MePos = record.slot();
}

void applyStateOnArrival(TFighter& fighter, int stat) {
    if (stat == E_FSTATUS_ESCAPE || stat == E_FSTATUS_DEAD) fighter.life.SetDeadInfo();
    if (stat != E_FSTATUS_DEAD + E_FSTATUS_ANTIFLY) return;
    fighter.life.deadcheck = true;
    fighter.life.SetDeadAntifly();
}

}  // namespace

void AddFighterLayer(const FighterRecord& record, bool initial) {
    if (!combat().Layer)
        return cclog("------------TCombat.Layer == nil,AddFighterLayer will be return-----------------");
    TFighter& fighter = Actor::New<TFighter>(record.index);
    combat().Layer->add(fighter.Sprite);
    fighter.Create(record, initial && record.entranceEffect);
    noteOwnFighter(record);
    applyStateOnArrival(fighter, record.stat);
}

bool summon(std::span<const int> indexes) {
    bool placed = false;
    for (const int index : indexes) {
        const auto waiting = combat().newFighter.extract(index);
        if (!waiting) continue;
        AddFighterLayer(waiting.mapped());
        placed = true;
    }
    return placed;
}

void RemoveFighter(int index) {
    cclogex("RemoveFighter ", index);
    TFighter* fighter = TFighter::Get(index);
    if (!fighter) return;
    fighter->ledger.settle();
    fighter->life.SetDeadInfo();
    if (index == combat().PetIndex) combat().PetIndex.reset();
}

void RemoveFighterCB(const Node& node) {
    TFighter* fighter = TFighter::Get(static_cast<int>(node.tag()));
    if (!fighter) return;
    fighter->Sprite->setVisible(false);
    combat().removeObjs.push_back(fighter->sevindex);
}

void clearDeadFighters() {
    for (const int index : std::exchange(combat().removeObjs, {})) Actor::Remove(index);
}

TFighter* getActorByCharid(int64_t charId) {
    for (TFighter* fighter : TFighter::all()) {
        if (charId > 0 && fighter->charid == charId) return fighter;
    }
    return nullptr;
}

}  // namespace vuro::TCombat
