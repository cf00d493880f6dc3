#include "world/walk/MapTouches.h"

#include <utility>

#include "base/Clock.h"
#include "core/state/Observer.h"
#include "model/tasks/AutoTask.h"
#include "ui/notice/Tell.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/anim/KMAvatar.h"
#include "world/click/ObjectClicks.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"
#include "world/walk/OwnWalk.h"
#include "world/walk/ServerWalks.h"
#include "world/walk/TwoFingerGesture.h"

namespace vuro::ObjectMng {

namespace {

using UIManager::callUIFunction;

constexpr int kClickMarkerBody = 10037;
constexpr int64_t kDragPauseMs = 900, kTapPauseMs = 300;
constexpr int kAllFingers = 2;

bool bTouchBeganObject = false;  // a finger is down on the piece that is being arranged
std::optional<int64_t> mPlayerMoveTime;
TwoFingerGesture multiTouch;

bool touchesCount() { return !bGMCamera && sxtbBuffId != g_ITEM_XUAN_YUN; }
bool isDizzy() { return sxtbBuffId == g_ITEM_YUN_TOU_ZHUAN_XIANG; }
bool isArranging() { return HouseManager::getInstance().GetMoveFlag(); }

void onTouchObject(KMBaseObject& tapped, const ObjectEvent::TouchObject&) {
    if (!touchesCount() || isDizzy()) return;
    if (UIManager::isShow("BianShenKaUI")) {
        const BaseObject* target = BaseObject::of(&tapped);
        return void(callUIFunction("BianShenKaUI", "sendData", tapped.GetOid(), target ? target->mObjType : 0));
    }
    const KMBaseObject* const owner = KMBaseObject::getObject(tapped.m_ulOwnerId);
    BaseObject* const object = cObjectToScriptObject(owner ? *owner : tapped);
    if (!object) return;
    if (isArranging()) {
        if (object->m_ullOid != movedFurnitureOid()) return tell("你当前正在布置家具。");
        bTouchBeganObject = false;
        return;
    }
    const bool outOfReach = object->m_bFlyObject && getSelfObject() && !isSelfFlying();
    if (SceneManager::IsInFight() || outOfReach || object->m_iObjType == EObjectType_MapAnimation) return;
    showTouchEffect(object);
    autoTask().setAutoTask();
    ObjectManager::checkClickObject(object);
}

bool isDraggable(const KMBaseObject& object) {
    return touchesCount() && isArranging() && object.m_iObjType == EObjectType_House && cObjectToScriptObject(object);
}

bool isDragged(const KMBaseObject& object) { return isDraggable(object) && object.m_ullOid == movedFurnitureOid(); }

HouseMObject& furnitureOf(const KMBaseObject& piece) { return HouseMObject::of(*cObjectToScriptObject(piece)); }

void checkPlacement(const KMBaseObject& piece) { furnitureOf(piece).CheckBlock(); }

void onTouchBeganObject(KMBaseObject& piece, const ObjectEvent::TouchBegan&) {
    if (!isDraggable(piece)) return;
    if (movedFurnitureOid() == 0) {
        furnitureOf(piece).SetMoveFlag(true);
        checkPlacement(piece);
    } else if (!isDragged(piece)) {
        return tell("请先完成当前家具布置");
    }
    bTouchBeganObject = true;
}

void onTouchMovedObject(KMBaseObject& piece, const ObjectEvent::TouchMoved& finger) {
    if (!isDragged(piece)) return;
    piece.SetPixelPos(finger.locX, finger.locY);
    checkPlacement(piece);
}

void onTouchCancelledObject(KMBaseObject& piece, const ObjectEvent::TouchCancelled&) {
    if (!isDragged(piece)) return;
    bTouchBeganObject = false;
    checkPlacement(piece);
}

bool takeGroundTouch(TouchPhase phase) {
    if (phase != TouchPhase::Moved && phase != TouchPhase::Ended) return false;
    const int64_t now = Clock::monotonicMs();
    if (mPlayerMoveTime && now - *mPlayerMoveTime < (phase == TouchPhase::Moved ? kDragPauseMs : kTapPauseMs))
        return false;
    mPlayerMoveTime = now;
    return true;
}

void showClickMarker(Cell cell) {
    BaseObject* const marker = createObjectEx(kClickMarkerBody, KMZ_SHADOW_DEFZORDER, 0, true);
    if (!marker) return;
    marker->m_iObjType = EObjectType_MapAnimation;
    marker->DelNotifyObjMsg(EMessageObjectTouchObject);
    marker->StartAnimation(1, 0, true);
    marker->SetPos(cell.x, cell.y);
}

void onTouchScreen(const SceneEvent::TouchScreen& touch) {
    // The piece hears nothing of the touch's end when it was removed, or the arranging ended, under the finger.
    const bool lifted = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    const bool holdsFurniture = lifted ? std::exchange(bTouchBeganObject, false) : bTouchBeganObject;
    if (!touchesCount() || SceneManager::IsInFight()) return;
    autoTask().setAutoTask();
    if ((touch.onObject && !isDizzy()) || holdsFurniture || !takeGroundTouch(touch.phase)) return;
    KMBaseObject* const walker = SceneManager::getInstance().GetControlObject();
    if (!walker) return;
    if (meIsMember()) return cclog("队员不能走路");
    if (!playerTouchMove) return;

    const BaseObject* const me = getSelfObject();
    const Vec2 point = isDizzy() && me ? me->position() * 2 - touch.point : touch.point;
    showClickMarker(cellAt(point));
    walker->GotoPxPos(point, 0, false, kWalkByTap);
}

void onTouchesScreen(const SceneEvent::TouchesScreen& fingers) {
    const TwoFingerGesture::Result gesture = multiTouch.feed(fingers);
    if (gesture == TwoFingerGesture::Result::None || SceneManager::IsInFight()) return;
    homeSignals.pinched(gesture == TwoFingerGesture::Result::Spread);
}

}  // namespace

void listenToTouches() {
    using namespace ObjectEvent;
    KMBaseObject::registerObjectNotify<TouchObject>("ObjectMng.onTouchObject", onTouchObject);
    KMBaseObject::registerObjectNotify<TouchBegan>("ObjectMng.onTouchBeganObject", onTouchBeganObject);
    KMBaseObject::registerObjectNotify<TouchMoved>("ObjectMng.onTouchMovedObject", onTouchMovedObject);
    KMBaseObject::registerObjectNotify<TouchCancelled>("ObjectMng.onTouchCancelledObject", onTouchCancelledObject);
    SceneManager::registerSceneNotify<SceneEvent::TouchScreen>("ObjectMng.onTouchScreen", onTouchScreen);
    SceneManager::registerSceneNotify<SceneEvent::TouchesScreen>("ObjectMng.onTouchesScreen", onTouchesScreen);
    SceneManager::SetTouchesType(kAllFingers);
    KMAvatar::touchedObject().connect([](int64_t oid) { ObjectManager::clickObject(getObject(oid)); });
}

void resetTouches() {
    bTouchBeganObject = false;
    mPlayerMoveTime.reset();
    multiTouch = {};
}

int64_t movedFurnitureOid() { return HouseMObject::movedOid; }

}  // namespace vuro::ObjectMng
