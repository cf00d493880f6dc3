#pragma once

#include <string_view>

// The colours of the ground, the light around the player, and the particle budget.
namespace vuro::MapManager {

void updateMapRenderer(std::string_view colorType, int colorInfo);

void initPlayerLight();  // starts the tick, unless it runs
void tick();
void restartFrameWindow(double delay);  // the frame rate is measured from `delay` seconds on

}  // namespace vuro::MapManager
