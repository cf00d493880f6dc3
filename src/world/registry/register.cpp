/*
 * Ties the object registry to the program's start and to the reset of the world. start gives the
 * socket its hooks, sets up the listeners and supplies the window figures; forgetRole clears what
 * belongs to the current role.
 */
#include "core/Features.h"
#include "network/TGameSocket.h"
#include "world/fly/FlyManager.h"
#include "world/registry/AutoRelease.h"
#include "world/registry/ClientObjects.h"
#include "world/registry/ObjectFrames.h"
#include "world/registry/ObjectQueue.h"
#include "world/registry/ServerObjects.h"
#include "world/registry/WorldFigure.h"
#include "world/team/Team.h"
#include "world/walk/MapTouches.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

void start() {
    TGameSocket::getInstance().isProcOid = ObjectMng::isProcOid;
    TGameSocket::getInstance().addSocketCmd = ObjectMng::addSocketCmd;
    TGameSocket::getInstance().addScriptCmd = ObjectMng::addScriptCmd;
    ObjectMng::initCmd();
    ObjectMng::listenToWalks();
    ObjectMng::listenToTouches();
    KMBaseObject::registerObjectNotify<ObjectEvent::AnimationLoop>("ObjectMng.onAnimationLoop",
                                                                   ObjectMng::onAnimationLoop);
    supplyFigures();
}

// Undoes state, not wiring: the hooks and listeners from start stay for the next role. State kept
// outside the objects, such as the walk, the touches and the team, has to be cleared here by name,
// since removing the objects doesn't cover it.
void forgetRole() {
    using namespace ObjectMng;
    resetCmd();
    DelAllTaskNpcs();
    removeAllObject();
    FlyManager::reset();
    MarrayHideAllObject(false);
    Team::getInstance().deleteTeam();
    resetOwnWalk();
    resetTouches();
    reqireObject.clear();
    sxtbBuffId = g_ITEM_NO_SXTB_BUFF;
    // A login whose own record never came would otherwise make the next role's object be built
    // twice.
    m_addMeLogon = false;
}

}  // namespace

// The objects on the map with their messages, walking, touches on the map, and the team.
void registerObjectRegistry(Features& features) {
    registerObjectFrames(features);
    features.start(start);
    features.reset(ResetStage::World, forgetRole);
}

}  // namespace vuro
