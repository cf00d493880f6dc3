#pragma once

#include "world/player/ObjectManager.h"

// What a touch on a world object means. All take null.
namespace vuro::ObjectManager {

bool canClickObject(const BaseObject* object);
void checkClickObject(BaseObject* touched);  // several under the finger: offers them in a list
// `direct`: the player has been brought to the NPC already, and talks at once.
void clickObject(BaseObject* object, bool direct = false);
void checkMeFace(const BaseObject* target);
void challenge(int64_t oid);  // a monster

}  // namespace vuro::ObjectManager
