#pragma once

#include "world/object/BaseObject.h"

namespace vuro::viewer {

// A second figure like the avatar, on its spot.
void cloneAvatar(const BaseObject& avatar);

// Destroys it, and shortly after builds it anew from the files, unless a map load has brought another.
void rebuildAvatar(BaseObject& avatar);

}  // namespace vuro::viewer
