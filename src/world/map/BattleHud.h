#pragma once

#include <optional>

namespace vuro::MapManager {

// False when a battle starts, true when the map returns: the home screen and the windows of the play type follow.
void EnterFighting(bool onMap);

bool CheckMapIsJYFB();  // the present map is one of the houses

// The home screen for a play type: its layout; its panels, event windows and instance button.
void showLayoutOfType(std::optional<int> type);
void showPanelsOfType(std::optional<int> type);

}  // namespace vuro::MapManager
