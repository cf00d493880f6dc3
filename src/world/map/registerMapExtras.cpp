/*
 * Ties the map extras to the rest of the program: scene events move the background and pass on new
 * map objects, script names lead to the statue data, and a world reset clears what should not
 * outlast a session. The scene hooks are made when the features start, not at registration.
 */
#include "core/Features.h"
#include "engine/world/SceneManager.h"
#include "world/map/MapDecorations.h"
#include "world/map/MapLook.h"
#include "world/map/MapMusic.h"
#include "world/map/extras/MapAnimations.h"
#include "world/map/extras/MapBackground.h"
#include "world/map/extras/MapLights.h"
#include "world/object/ObjectSurroundings.h"

namespace vuro {

namespace {

using namespace MapManager;

void followTheScene() {
    SceneManager::registerSceneNotify<SceneEvent::MapPosChanged>("MapManager.objectMoveMapBGCheckUpdate",
                                                                 [](const auto&) { mapBGCheckUpdate(); });
    SceneManager::registerSceneNotify<SceneEvent::AfterCreateMapAni>(
        "MapManager.OnAfterMapObjectCreated",
        [](const auto& made) { OnAfterMapObjectCreated(made.object, made.animation); });
    // Figures reach the lights through these hooks. BaseObject raises playerPositionChanged when
    // the player's own figure moves, and that retints the ambient light.
    objectSurroundings().getActivePointLightMask = getActivePointLightMask;
    objectSurroundings().playerPositionChanged.connect(OnPlayerPositionChanged);
}

}  // namespace

// All around the map switch: statues, look, music, background, lights.
void registerMapExtras(Features& features) {
    features.script("S314", SetKuaFuData);
    features.script("L_S2C_M_6_2", SetXingShenMoBaiData);
    features.start(followTheScene);
    features.reset(ResetStage::World, [] {
        oldMapId = 0;  // the login screen plays its own music
        setAllMapSpinePause(false);
    });
}

}  // namespace vuro
