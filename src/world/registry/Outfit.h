#pragma once

#include "ui/figure/EquipShapes.h"
#include "world/object/BaseObject.h"

// Putting weapon, hair and clothes on an object.
namespace vuro::Outfit {

// With the glow for the object's mRealBodyId and wq; 0 takes both away.
void holdWeapon(BaseObject& object, int64_t weaponBody);

// Those of a role's body, dyed with the object's hc and cc. Other bodies have none.
void wearHairAndClothes(BaseObject& object, int body, int clothesVariant = 0);

// A part id from outside; 0 for one that can be no body.
constexpr int partId(int64_t id) { return id > 0 && id < kEndOfBodies ? static_cast<int>(id) : 0; }

}  // namespace vuro::Outfit
