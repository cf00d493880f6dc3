#pragma once

#include <string>
#include <string_view>

// The colours of the ground, the light around the player, and the particle budget.
namespace vuro::MapManager {

inline bool mbLightMask = true;  // false: no colour mode has a light
inline std::string mMapColorType;
inline int mMapColorInfo = 0;

void updateMapRenderer(std::string_view colorType, int colorInfo);

void initPlayerLight();  // starts the tick, unless it runs
void tick();
void restartFrameWindow(double delay);  // the frame rate is measured from `delay` seconds on

}  // namespace vuro::MapManager
