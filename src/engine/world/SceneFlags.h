#pragma once

namespace vuro {

// Switches of the tile-map scene that the game shares with it.
struct SceneFlags {
    bool inFight = false;          // by SceneManager::SetInFight
    bool dimsOnSeeThrough = true;  // figures on the map's see-through cells
};

inline SceneFlags sceneFlags;

}  // namespace vuro
