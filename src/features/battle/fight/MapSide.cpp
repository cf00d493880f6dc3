/*
 * Puts the map aside for a fight and brings it back afterwards. The two functions mirror each
 * other: the in-fight flag, the map's fighting mode and the pause of its animations are set by one
 * and undone by the other, so a switch added to one needs its opposite in the other. On the way
 * back, control and view are bound to the player's object again, caches are cleared, and the
 * objects on the map are brought up to date.
 */
#include "features/battle/fight/MapSide.h"

#include "engine/world/SceneManager.h"
#include "features/guide/Guide.h"
#include "model/tasks/AutoTask.h"
#include "ui/effects/ResData.h"
#include "world/Memory.h"
#include "world/click/DelayedTask.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"
#include "world/map/MapMusic.h"
#include "world/map/extras/MapAnimations.h"
#include "world/object/BodyEffect3D.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

// Only such objects get their look renewed; houses, flying objects and those that belong to the
// map or a house are left out.
bool standsOnGround(const BaseObject& object) {
    return object.m_iObjType != EObjectType_House && !object.m_bMapObj && !object.m_bHouseObj && !object.m_bFlyObject;
}

// Mounts and shapes that changed meanwhile.
void renewLook(BaseObject& object) {
    ObjectRiding& riding = object.riding();
    if (riding.asDriver || riding.asPassenger) {
        riding.SetMount(object.mountId);
    } else {
        // Neither driver nor passenger any more, so a shared mount that is still attached has to
        // be taken off.
        MultiRiderMng::downMultiMount(object);
    }
    riding.ChangeShape();
}

void followOwnObject() {
    const BaseObject* me = ObjectMng::getSelfObject();
    if (!me) return;
    SceneManager::getInstance().SetControlObject(me->m_ullOid);
    SceneManager::getInstance().SetBindViewObject(me->m_ullOid);
    MapManager::checkSaveRes();
}

}  // namespace

void leaveMapForFight() {
    autoTask().noteDeparture();
    MapManager::EnterFighting(false);
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
    SceneManager::SetInFight(true);
    MapManager::setAllMapSpinePause(true);
}

void returnToMap() {
    SceneManager::SetInFight(false);
    MapManager::EnterFighting(true);
    MapManager::playMapBgMusic(true);
    Guide::ShowTaskGuide();
    MapManager::setAllMapSpinePause(false);
    followOwnObject();
    ResReleaseCache();
    CheckMemAndClear({}, false, false, true, kResourceCache | kTextureCache);
    autoTask().setFightEndTimeout();
    // Runs over all objects, since the action and the body effects are put right even for those
    // whose look isn't renewed.
    for (const Ref<BaseObject>& object : ObjectMng::allObjects()) {
        if (standsOnGround(*object)) renewLook(*object);
        if (object->m_iActionId == EAction_COMBATIDLE) object->setActionId(EAction_IDLE);  // who came during the fight
        BodyEffect3D::restartBody3DEffect(*object);
    }
    resumeDelayedTask();
}

}  // namespace vuro
