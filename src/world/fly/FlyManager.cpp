#include "world/fly/FlyManager.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/sprite/Sprite.h"
#include "engine/world/SceneManager.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/HomeSignals.h"
#include "world/map/extras/MapExtras.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Object3D.h"
#include "world/registry/ObjectMng.h"
#include "world/walk/OwnWalk.h"

namespace vuro::FlyManager {
namespace {

constexpr char kZoomLand[] = "zoomLand", kZoomObject[] = "zoomObject";

// From 0, on the ground, to 1.
struct Transition {
    float share = 0;
    bool rises = false;

    bool advance(float seconds) {  // true at its end
        share = std::clamp(share + (rises ? seconds : -seconds) / m_zoomMaxTime, 0.f, 1.f);
        return share == (rises ? 1 : 0);
    }
};

bool m_bShowFlySky = false;
Transition landZoom;
std::map<int64_t, Transition> m_zoomFlyObjList;

bool canBeLifted(const BaseObject* object) { return object && !object->m_bMapObj && !object->m_bHouseObj; }

void showHeight(BaseObject& object, float share) {
    object.setObjectScale(1 + m_zoomMax * share);
    object.setObjectDrawOffset(0, m_offsetMax * share);
    if (Sprite* shadow = object.mShadowSprite()) shadow->setPosition(object.mShadowOffset);
}

void showLandZoom() {
    SceneManager& scene = SceneManager::getInstance();
    scene.setScale(1 - m_zoomMin * landZoom.share);
    // Who flies stays in the middle.
    scene.setViewCenterOffset({0, std::lerp(SceneManager::kViewOffset, m_offsetMax, landZoom.share)});
    resetObjectParticle();
}

void zoomLand(float seconds) {
    if (landZoom.advance(seconds)) stopProcess(kZoomLand);
    showLandZoom();
}

void zoomObjects(float seconds) {
    for (auto entry = m_zoomFlyObjList.begin(); entry != m_zoomFlyObjList.end();) {
        BaseObject* const object = ObjectMng::getObject(entry->first);
        const bool done = !canBeLifted(object) || entry->second.advance(seconds);
        if (canBeLifted(object)) showHeight(*object, entry->second.share);
        entry = done ? m_zoomFlyObjList.erase(entry) : std::next(entry);
    }
    if (m_zoomFlyObjList.empty()) stopProcess(kZoomObject);
}

void hideFromTheGround(BaseObject& object) {
    const bool hide = object.m_bFlyObject && !m_bShowFlySky;
    object.setObjectHideKey(OBJECT_HIDE_FLY, hide, hide, hide);
}

void applyAttributes(BaseObject& object) {
    const bool flies = object.m_bFlyObject;
    object.processObjectAllPart([flies](KMBaseObject& part) {
        part.m_bNoMaskDraw = flies;
        part.SetBaseDeep(flies ? VAL_OBJECT_SKYOBJZORDER : VAL_OBJECT_DEFZORDER);
    });
    object.m_ucPathBlock = flies ? 0 : BlockGrid::kAnyBlock;
    hideFromTheGround(object);
}

void changeState(BaseObject& object, bool fly, bool animate) {
    const int64_t oid = object.m_ullOid;
    object.m_bFlyObject = fly;
    if (fly) object.CheckShadow();
    applyAttributes(object);
    if (animate) {
        flyZoomObject(fly, {&oid, 1});
    } else {
        m_zoomFlyObjList.erase(oid);
        showHeight(object, fly ? 1 : 0);
    }
    if (!ObjectMng::isSelfOid(oid)) return;
    showMapSky(fly, animate);
    homeSignals.flightChanged();
}

}  // namespace

bool isShowFlySky() { return m_bShowFlySky; }

void showMapSky(bool show, bool animate) {
    if (show == m_bShowFlySky) {
        if (show) setMapInCloudObject(MapManager::m_mapInSky);
        return;
    }
    m_bShowFlySky = show;
    showCloud(show);
    ObjectMng::showFlyShadow(show);
    for (const auto& object : ObjectMng::allObjects()) {
        if (canBeLifted(object.get()) && object->m_bFlyObject) hideFromTheGround(*object);
    }
    zoomLandObject(show, animate);
}

void zoomLandObject(bool out, bool animate) {
    landZoom.rises = out;
    if (animate) return startProcess(kZoomLand, zoomLand);
    stopProcess(kZoomLand);
    landZoom.share = out ? 1 : 0;
    showLandZoom();
}

void resetObjectParticle() {
    for (const auto& object : ObjectMng::allObjects()) {
        if (!object->body3D()) continue;
        for (PartSprite* part : object->body3D()->partSprites()) BodyEffect3D::resetBody3DEffectDelay(*part, 0);
    }
}

void setObjectFly(BaseObject& object, bool fly, bool animate) {
    if (fly && object.m_bFlyObject) return;
    if (fly != object.m_bFlyObject) {
        changeState(object, fly, animate);
    } else if (m_bShowFlySky) {
        object.setObjectDrawOffset(0, 0);
    }
    object.showShadow(!fly || m_bShowFlySky);
}

void checkObjectFly(BaseObject& object) {
    applyAttributes(object);
    if (object.m_bFlyObject) object.setObjectScale(1 + m_zoomMax);
}

void flyZoomObject(bool up, std::span<const int64_t> oids) {
    bool anyNew = false;
    for (const int64_t oid : oids) {
        BaseObject* const object = ObjectMng::getObject(oid);
        if (!canBeLifted(object)) continue;
        const auto [entry, isNew] = m_zoomFlyObjList.try_emplace(oid, Transition{up ? 0.f : 1.f});
        entry->second.rises = up;
        showHeight(*object, entry->second.share);
        anyNew |= isNew;
    }
    if (anyNew) startProcess(kZoomObject, zoomObjects);
}

void toggleFly() {
    BaseObject* const me = ObjectMng::getSelfObject();
    if (!me) return;
    if (ObjectMng::meIsMember()) return tell("跟随队长时不能自行起降");
    ObjectMng::objectStopMove(me);
    NetSendScript("c2s_mount_fly",
                  Value::table({{"fly", me->m_bFlyObject ? 0 : 1}, {"x", me->GetPosX()}, {"y", me->GetPosY()}}));
}

void reset() {
    m_zoomFlyObjList.clear();
    stopProcess(kZoomObject);
    showMapSky(false);
    zoomLandObject(false, false);
}

}  // namespace vuro::FlyManager
