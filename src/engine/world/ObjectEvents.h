#pragma once

#include <string>

#include "engine/world/WorldConstants.h"

// What a world object tells. Those of movement and touch are told only while their kind is in m_ulNotifyObjMsg.
namespace vuro::ObjectEvent {

// Once, inside the call that makes the object.
struct ScriptInit {
    static constexpr int kKind = EMessageObjectScriptInit;
};

// Body, action or facing has changed.
struct BodyInfo {
    static constexpr int kKind = EMessageObjectInfo;
    bool bodyupdate = false, actionUpdate = false, faceUpdate = false, updateAngle = false;
    int oldBodyId = 0, newBodyId = 0;
    int oldActionId = 0, newActionId = 0;
    std::string newActionKey;  // with EAction_custom
    int oldFaceDir = 0, newFaceDir = 0;
    float newFaceAngle = 0;
};

struct BodyPart {
    static constexpr int kKind = EMessageObjectInfo;
    int partType = 0, partId = 0;
};

struct AnimationLoop {
    static constexpr int kKind = EMessageObjectAnimationLoop;
    int loopCount = 0;  // passes ended since the action began
};

struct Attack {
    static constexpr int kKind = EMessageObjectAttack;
    int frameIndex = 0;
};

// Inside the walk call, in cells. First = target: there is no way, and no PathStop will follow.
struct StartMove {
    static constexpr int kKind = EMessageObjectStartMove;
    int firstX = 0, firstY = 0, targetX = 0, targetY = 0;
    int touchMap = 0;  // the walk call's `source`
};

// In pixels: once a frame while it walks, and when it is placed.
struct Move {
    static constexpr int kKind = EMessageObjectMove;
    float oldX = 0, oldY = 0, newX = 0, newY = 0;
};

struct PathStop {
    static constexpr int kKind = EMessageObjectPathStop;
    bool isAuto = false;  // stopped, or given another path; false: it has arrived
};

// A tap.
struct TouchObject {
    static constexpr int kKind = EMessageObjectTouchObject;
};

struct TouchBegan {
    static constexpr int kKind = EMessageObjectTouchBeganObject;
};

struct TouchMoved {
    static constexpr int kKind = EMessageObjectTouchMovedObject;
    float locX = 0, locY = 0;  // map pixels
    bool longTouch = false;
};

struct TouchCancelled {
    static constexpr int kKind = EMessageObjectTouchCancelledObject;
};

}  // namespace vuro::ObjectEvent
