#pragma once

#include <string>

namespace vuro::MapManager {

// Without `force`, music that the previous map had too goes on. Nothing starts during a battle.
void playMapBgMusic(bool force = false);
std::string getMapBgMusic();  // its path; empty for a map without

}  // namespace vuro::MapManager
