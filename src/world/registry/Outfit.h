#pragma once

#include "ui/figure/EquipShapes.h"
#include "world/object/BaseObject.h"

// Giving an object what the server's records say of its look and pace.
namespace vuro::Outfit {

// With the glow for the object's mRealBodyId and wq; 0 takes both away.
void holdWeapon(BaseObject& object, int64_t weaponBody);

// Those of a role's body, dyed with the object's hc and cc. Other bodies have none.
void wearHairAndClothes(BaseObject& object, int body, int clothesVariant = 0);

// Not while another body is shown in place of its own, which takes its dyes again when it returns.
void dye(BaseObject& object, int body, int slot, int64_t dyeWord);

void ride(BaseObject& object, int mount);  // 0 dismounts; wings are fitted anew
void setSpeed(BaseObject& object, int percent);
void showLeaderMark(BaseObject& object, bool leads);

// A part id from outside; 0 for one that can be no body.
constexpr int partId(int64_t id) { return id > 0 && id < kEndOfBodies ? static_cast<int>(id) : 0; }

}  // namespace vuro::Outfit
