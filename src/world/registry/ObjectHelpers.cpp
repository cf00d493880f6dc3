// The helpers of ObjectMng.h.

#include <utility>

#include "engine/world/SceneManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"

namespace vuro::ObjectMng {

namespace {

constexpr int kTouchMarkerBody = 900001, kTouchMarkerOrder = KMZ_SHADOW_DEFZORDER + 3;
constexpr Cell kPlacesNearby[] = {{3, -3}, {-3, -3}, {0, -3}, {3, 0}, {-3, 0}, {3, 3}, {-3, 3}, {0, 3}};

std::optional<int64_t> g_BindMarryOid;  // whom the camera followed before the wedding

}  // namespace

int followOffset(const KMBaseObject& leader, int64_t followerOid, int place) {
    const int offset = leader.GetFollowOffset(followerOid);
    return offset > 0 ? offset : offsetOfPlace(place);
}

void objectStopMove(KMBaseObject* object) {
    if (!object) return;
    object->StopMove();
    int place = 0;
    for (KMBaseObject* follower : std::vector(object->followers()))
        follower->GotoPos(object->GetPosX(), object->GetPosY(), followOffset(*object, follower->m_ullOid, place++));
}

Cell getValidPos(const KMBaseObject* object) {
    if (!object) return {};
    const Cell own = cellAt(object->position());
    for (const Cell step : kPlacesNearby) {
        const Cell cell{own.x + step.x, own.y + step.y};
        if (!SceneManager::IsBlock(cell.x, cell.y)) return cell;
    }
    return own;
}

void setSummonerOwnerInfo(KMBaseObject* summoner, int objectType, int64_t ownerOid) {
    BaseObject* const owner = getObject(ownerOid);
    if (!summoner || !owner || (objectType != OBJECT_SUMMONER && objectType != OBJECT_SUMMONER_ME)) return;
    const Cell cell = getValidPos(summoner);
    summoner->SetPos(cell.x, cell.y);
    owner->AddFollower(summoner, offsetOfPlace(0));
}

void turnObjectFaceMe(int64_t oid) {
    const BaseObject* const me = getSelfObject();
    BaseObject* const object = getObject(oid);
    if (me && object && object->position() != me->position()) object->faceTowards(me->position());
}

void showTouchEffect(const KMBaseObject* object) {
    if (!object) return;
    const Ref<KMBaseObject> marker = KMObject::create(kTouchMarkerBody, kTouchMarkerOrder, ELoadAni_Async);
    if (!marker) return;
    marker->SetBaseDeep(kTouchMarkerOrder);
    marker->SetPixelPos(object->position());
    marker->StartAnimation(1, 0, true);
}

void removeSelfPlayerStatus() {
    if (BaseObject* me = getSelfObject()) me->decorations().removePlayerStatus();
}

KMBaseObject* getObjectShadow(const KMBaseObject* object) { return object ? object->shadowObject() : nullptr; }

void showFlyShadow(bool show) {
    for (const auto& object : allObjects()) {
        if (KMBaseObject* shadow = object->shadowObject()) object->showShadowBase(shadow, show);
    }
}

void updateAllObjectMountPart() {
    for (const auto& object : allObjects()) {
        if (!object->isDestroyed()) object->riding().updateBodyMountPart();
    }
}

void MarrayHideAllObject(bool hide, int64_t firstOid, int64_t count) {
    for (const auto& object : allObjects()) {
        objectStopMove(object.get());
        const bool takesPart = firstOid > 0 && object->m_ullOid >= firstOid && object->m_ullOid - firstOid <= count;
        if (!hide || !takesPart) object->riding().MarryHide(hide);
    }
    SceneManager& scene = SceneManager::getInstance();
    if (hide) {
        if (!g_BindMarryOid) g_BindMarryOid = SceneManager::GetBindViewObjectId();
        scene.SetBindViewObject(firstOid);
    } else if (const auto before = std::exchange(g_BindMarryOid, std::nullopt)) {
        scene.SetBindViewObject(*before);
    }
}

}  // namespace vuro::ObjectMng
