// Observer mode: the client shows a role without steering it. Both ways, the server then sends the world anew.

#include "core/Features.h"
#include "core/state/Observer.h"
#include "engine/world/SceneManager.h"
#include "features/login/LoginFlow.h"
#include "world/registry/ObjectMng.h"
#include "world/registry/ObjectQueue.h"

namespace vuro {

namespace {

void DV_S2C_possess(const Value& data) {
    bGMCamera = data.has("flag") && data["flag"].maybeNumber() != 0;
    ObjectMng::resetCmd();
    resetGame();
    clearOverlays();
    if (bGMCamera) SceneManager::getInstance().m_bTouchMoveObject = false;
    ObjectMng::playerTouchMove = !bGMCamera;
}

}  // namespace

void registerObserver(Features& features) { features.script("DV_S2C_possess", DV_S2C_possess); }

}  // namespace vuro
