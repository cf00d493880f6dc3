#pragma once

namespace vuro::MapManager {

// False when a battle starts, true when the map returns: the home screen and the windows of the play type follow.
void EnterFighting(bool onMap);

}  // namespace vuro::MapManager
