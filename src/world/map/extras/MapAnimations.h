#pragma once

#include "engine/io/KMIniConfig.h"

namespace vuro {
class KMBaseObject;
struct MapAnimation;
}  // namespace vuro

// The skeletons of a map, and the depth of its frame animations.
namespace vuro::MapManager {

void loadMapBoneSprite(const KMIniConfig& reader);  // after the background
void releaseMapBoneSprite();
void setAllMapSpinePause(bool paused);

void OnAfterMapObjectCreated(KMBaseObject& object, const MapAnimation& animation);
void updateMapAnimationCamera(const KMIniConfig& reader);
void forgetMapAnimations();

}  // namespace vuro::MapManager
