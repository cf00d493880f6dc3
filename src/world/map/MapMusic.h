#pragma once

#include <string>

namespace vuro::MapManager {

inline int oldMapId = 0;  // whose music was last considered

// Without `force`, music that the previous map had too goes on. Nothing starts during a battle.
void playMapBgMusic(bool force = false);
std::string getMapBgMusic();  // its path; empty for a map without

}  // namespace vuro::MapManager
