#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/world/SceneFlags.h"
#include "world/map/extras/DelayedLoads.h"

// What the extension sections of a map file add to it: background, sky, lights, particles and skeletons.
namespace vuro::MapManager {

inline bool m_mapInSky = false;
inline bool& mIsGridTrans = sceneFlags.dimsOnSeeThrough;

void releaseMapInfo();                                          // before the scene loads a map
void loadMapInfo(std::string_view path, int cellX, int cellY);  // after it
void resetCacheInfo();                                          // restarts the effects on all 3D parts

// They run each time a map has become valid. The same key replaces.
bool registerAfterLoadMapCall(std::string key, std::function<void()> call);
bool unregisterAfterLoadMapCall(std::string_view key);
void afterLoadMapCall();

}  // namespace vuro::MapManager
