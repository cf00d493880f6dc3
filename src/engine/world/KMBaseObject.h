#pragma once

#include <array>
#include <map>

#include "engine/map/PathFinder.h"
#include "engine/scene/Node.h"
#include "engine/world/NamedHandlers.h"
#include "engine/world/ObjectEvents.h"

namespace vuro {

class FrameBody;

// Anything that stands in the world: it has an id, a body with parts, an action and a facing; it walks, leads
// followers and carries bound objects. Bodies below kFirst3DBody are frame animations and are drawn here; a derived
// class draws the others. The node's position is that of the feet, in map pixels.
//
//   object ─ figureNode() ─ bodyNode() ─ the body
//          │              └ bound objects
//          └ shadow, names, effects …
class KMBaseObject : public Node {
    struct Shown {
        int64_t oid = 0;
        int body = 0, action = EAction_IDLE, dir = 2;
        float angle = 0, scaleBase = 1;
    } shown_;

public:
    static constexpr int kKeep = -1, kPartSlots = 64;

    // Without a body, in the object layer, which holds it until destroy().
    static Ref<KMBaseObject> create();
    // Outside the map: whoever makes it adds it to a node.
    static Ref<KMBaseObject> createUIObject();
    // The class of all objects that the engine makes from now on.
    static void setFactory(std::function<Ref<KMBaseObject>()> factory);

    static KMBaseObject* getObject(int64_t oid);  // 0 is never found

    KMBaseObject();
    KMBaseObject(const KMBaseObject&) = delete;
    ~KMBaseObject() override;

    // Also when it is remove()d, alone or with an ancestor. It is found no more and tells nothing more.
    void destroy();
    bool isDestroyed() const { return destroyed_; }

    int64_t GetOid() const { return m_ullOid; }
    void SetOid(int64_t oid);  // of two objects with one id, the later is found
    int64_t GetCreateOrderId() const { return geti64CreateId(); }

    // Events

    //   KMBaseObject::registerObjectNotify<ObjectEvent::PathStop>("ObjectMng.onPathStop", onPathStop);
    // The same name replaces; an empty function removes.
    template <class Event>
    static void registerObjectNotify(std::string name, std::function<void(KMBaseObject&, const Event&)> handler) {
        handlers<Event>().set(std::move(name), std::move(handler));
    }
    template <class Event>
    void sendObjectEvent(const Event& event) {
        if (destroyed_ || !(Event::kKind & (m_ulNotifyObjMsg | kAlwaysTold))) return;
        if constexpr (requires { this->onEvent(event); }) guarded("an object's event", [&] { onEvent(event); });
        handlers<Event>().raiseWhile([this] { return !destroyed_; }, *this, event);
    }
    void AddNotifyObjMsg(int kinds) { m_ulNotifyObjMsg |= kinds; }
    void DelNotifyObjMsg(int kinds) { m_ulNotifyObjMsg &= ~kinds; }
    void NotifyPositionChanged();

    // Body

    // kKeep keeps; body 0 removes. An endless action that already plays goes on, any other starts anew.
    void SetBodyInfo(int body, int action, int dir);
    void setBodyId(int body) { SetBodyInfo(body, kKeep, kKeep); }
    void setActionId(int action) { SetBodyInfo(kKeep, action, kKeep); }
    void setFaceDir(int dir) { SetBodyInfo(kKeep, kKeep, dir); }
    void setFaceAngle(float degrees);
    void faceTowards(Vec2 mapPixel);
    static float angleOfDir(int dir) { return static_cast<float>(45 * ((dir + 6) % 8)); }

    virtual void SetBodyPartId(int slot, int id);  // 0 empties
    int GetBodyPartId(int slot) const;
    void setColorSwitch(int mode, int value, int slot = kKeep);  // of a frame body; kKeep: all its parts
    void setAllNodeOpacity(int opacity) { setOpacity(opacity); }

    // Mode 0: actions loop. Mode 1: they play once and hold, or with `removeAtEnd` destroy the object.
    void StartAnimation(int mode, int unused = 0, bool removeAtEnd = false);
    virtual void StopAnimation();
    // Shows that frame animation in place of a body; "" shows none. False when it can't be read.
    bool SetAnimationInfo(std::string_view path);
    virtual void PreLoadResource(int action);

    Node& figureNode() const { return *figure_; }
    Node& bodyNode() const { return *bodyHolder_; }
    void setScaleBase(float scale);  // of the figure; names and effects keep their size
    float getAnimationScale() const { return m_fScaleBase; }

    // Of a frame body, in the object's own points; 0 or null without one.
    Vec2 GetCenterPoint() const;
    Vec2 GetBasePoint() const;
    float GetTopPos() const;
    float getAttackLen() const;
    double GetAnimationInfo(int kind, int action) const;  // kind 2: the action's length in ms
    Node* GetAnimationRoot() const;

    // Place

    // Placing ends a walk.
    void SetPos(int cellX, int cellY) { SetPixelPos(centerOf({cellX, cellY})); }
    void SetPixelPos(Vec2 pixel);
    void SetPixelPos(float x, float y) { SetPixelPos({x, y}); }
    int GetPosX() const { return cellOfPixel(position().x); }
    int GetPosY() const { return cellOfPixel(position().y); }
    bool isOnMap() const;  // in the object layer, or bound to an object that is

    static int convertPosXYToZ(float x, float y);
    void SetBaseDeep(int deep);
    void updateOrder();  // from the position, when m_position2DZ; the object layer does so before it draws

    // Map pixels for an object on the map, else window points. Only one that is shown and, unless `mode` is
    // EClkCheck_SkipRegMsg, listens to touches can be hit.
    bool IsPointOnObject(Vec2 point, int mode = 0) const;
    bool isDrawnInThisScene() const;

    // Walking

    // Stops `stopShort` cells before the target. False when there is no way, or it is there already.
    bool GotoPos(int cellX, int cellY, int stopShort = 0, bool append = false, int source = 0);
    bool GotoPxPos(Vec2 pixel, int stopShort = 0, bool append = false, int source = 0);
    void StopMove();
    bool IsInMove() const { return walk_.moving; }
    const Path& remainingPath() const { return walk_.path; }
    float GetPathTotleLen() const;                             // pixels still to go
    int GetGotoTargetCellX() const { return gotoTarget().x; }  // the own cell when it stands
    int GetGotoTargetCellY() const { return gotoTarget().y; }
    void setPathMaxDeep(int cells) { walk_.maxDeep = cells; }    // 0: no limit
    void SetTempSpeed(float speed) { walk_.tempSpeed = speed; }  // for the present path

    // Followers. Each keeps `offset` cells behind the leader on its trail, and starts when the leader does.

    void AddFollower(KMBaseObject* follower, int offset);  // it leaves its former leader; a circle is refused
    void DelFollower(KMBaseObject* follower);
    void ClearFollower();
    const std::vector<KMBaseObject*>& followers() const { return followers_; }
    int GetFollowerCount() const { return static_cast<int>(followers_.size()); }
    int GetFollowOffset(int64_t oid = 0) const;  // of that follower, 0 for a stranger; with 0 its own
    KMBaseObject* leader() const { return following_.leader; }
    int64_t GetFollowerTargetOid() const { return leader() ? leader()->m_ullOid : 0; }

    // Bound objects: one a slot, carried at an offset. `flags` are EBindObjectType bits.

    KMBaseObject* SetBindEffect(int slot, int body, int flags, Vec2 offset = {});  // null when it can't be shown
    KMBaseObject* GetBindEffect(int slot) const;
    void DelBindEffect(int slot);
    void SetBindEffectDirChange(int slot, int eighths);  // added to the owner's facing
    void SetBindEffectDirOffset(int slot, int dir, Vec2 standing, Vec2 running);
    void SetBindEffectDeepChange(int slot, int dir, int change);  // below 0: behind the body. kKeep: every facing
    void SetBindEffectLockUpdate(int slot, bool locked);

    // The shadow on the ground: an object of its own in the object layer, which goes where its owner goes.
    void CheckShadow();
    KMBaseObject* shadowObject() const { return shadow_; }

    void SetBitAttr(int bit, bool on = true);
    bool hasBitAttr(int bit) const { return bit >= 0 && bit < 64 && (bitAttributes_ >> bit & 1); }

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

    // Written through SetOid, SetBodyInfo, setFaceAngle and setScaleBase.
    const int64_t& m_ullOid = shown_.oid;
    const int& m_iBodyId = shown_.body;
    const int& m_iActionId = shown_.action;
    const int& m_iFaceDir = shown_.dir;        // 0 left, 2 down, 4 right, 6 up
    const float& m_fFaceAngle = shown_.angle;  // 0 towards the viewer, 90 right
    const float& m_fScaleBase = shown_.scaleBase;

    int m_iObjType = 0;       // an EObjectType
    int64_t m_ulOwnerId = 0;  // whom a tap on it means
    int m_ulNotifyObjMsg = 0;
    int m_iLoadAniType = ELoadAni_Sync;  // all but ELoadAni_Async load at once

    float m_animationSpeed = 1;  // 0 or less counts as 1
    int m_iMaxLoopCount = 0;     // 0: endless
    bool m_bPlayEndToRelease = false;

    float m_fSpeed = 190;  // pixels a second
    uint8_t m_ucPathBlock = BlockGrid::kAnyBlock;
    bool m_bUseFollowTargetSpeed = false;
    bool actionLocked = false;  // walking changes neither action nor facing

    bool m_position2DZ = true;  // false: it keeps its own order
    int m_iBaseDeep = KMZ_OBJECT_DEFZORDER, m_iDeepOffset = 0;
    float m_posZScaleY = KMZ_POSZSCALEYDEFAULT;
    int m_ulDrawSceneType = kDrawOnMap;
    bool m_bNoMaskDraw = false;  // not dimmed on see-through cells

    // Kept for their users; the engine reads none of them.
    int m_iAutoShowLevel = 0, m_iHeadY = 0;

    // Nothing in the client calls these.
    static KMBaseObject* getObjectByKey(int64_t createOrderId);
    Node* GetBodyPart(int slot) const;
    std::string GetStrPath() const;  // JSON: [{"x": cell, "y": cell}, …]
    void AddFollowerById(int64_t oid, int offset) { AddFollower(getObject(oid), offset); }
    void DelFollowerById(int64_t oid) { DelFollower(getObject(oid)); }
    int64_t NextFollowerOid(int64_t oid) const;  // 0 gives the first, and follows the last
    int64_t GetFollowerTarget() const { return GetFollowerTargetOid(); }
    int64_t GetBindOwnerOid() const { return bindOwner_ ? bindOwner_->m_ullOid : 0; }

protected:
    // For a derived class's own makers: gives the object its id and place, and raises ScriptInit.
    static void introduce(const Ref<KMBaseObject>& object, bool onMap);

    // Heard before the registered handlers.
    virtual void onEvent(const ObjectEvent::BodyInfo&) {}
    virtual void onEvent(const ObjectEvent::BodyPart&) {}
    virtual void onEvent(const ObjectEvent::Move&) {}
    virtual void onDestroyed() {}
    virtual void onStartAnimation() {}

    virtual bool drawsFrameBody() const { return m_iBodyId < kFirst3DBody; }
    virtual bool hasBody() const;
    virtual bool isBodyAt(Vec2 windowPoint) const;
    virtual Rect bodyBounds() const;  // in the points of bodyNode(); with room for names, what must be in view
    virtual bool drawsOwnShadow() const { return false; }

    // What plays is no longer m_iActionId, so that asking for that again starts it.
    void markActionReplaced() { actionStale_ = true; }

    void update(double delta) override;
    void onRemoved() override;

private:
    friend class FrameBody;
    friend struct KMObject;

    static constexpr int kAlwaysTold =
        EMessageObjectScriptInit | EMessageObjectInfo | EMessageObjectAnimationLoop | EMessageObjectAttack;

    struct Walk {
        Path path;
        bool moving = false;
        float tempSpeed = 0;
        int maxDeep = 0;
        uint64_t number = 0;  // changes whenever a walk starts or ends
    };
    struct Following {
        KMBaseObject* leader = nullptr;
        int offset = 0;
        bool onTrail = false;  // the walk's path ends where the leader stands
    };
    struct Binding {
        Weak<KMBaseObject> object;
        int flags = 0, dirChange = 0;
        std::array<Vec2, 8> standing, running;
        std::array<int, 8> deepChange{};
    };

    template <class Event>
    static NamedHandlers<KMBaseObject&, const Event&>& handlers() {
        static auto* const list = new NamedHandlers<KMBaseObject&, const Event&>;
        return *list;
    }
    static Ref<KMBaseObject> makeByFactory();

    void forgetOid();
    void show(Shown next, bool restartsAction, bool byAngle);
    void updateFrameBody(const ObjectEvent::BodyInfo& change);
    FrameBody& frameBody();
    bool isBehindSomething() const;
    bool isOutside(const Rect& view, const Transform& parentToWindow) const;

    void moveTo(Vec2 pixel);
    Path wayTo(Vec2 from, Vec2 to, int maxDeep) const;
    Cell gotoTarget() const;
    float walkingSpeed() const;
    void beginWalk();
    void tellStart(int source);
    void dropPath(bool isAuto);
    void endWalk(bool isAuto);
    void showRunning(Vec2 heading);
    void showStanding();
    void walkOn(float distance);

    void joinTrail();
    void collectFollowers();
    void leaveTrail();
    void extendTrail(Vec2 from, Vec2 to);
    void followOn(float distance);

    Binding* binding(int slot);
    void updateBinding(int slot);
    void updateBindings();
    bool isShadow() const { return bindOwner_ && bindOwner_->shadow_ == this; }

    Ref<Node> figure_, bodyHolder_;
    Ref<FrameBody> frameBody_;
    std::array<int, kPartSlots> parts_{};
    Walk walk_;
    Following following_;
    std::vector<KMBaseObject*> followers_;
    std::map<int, Binding> bindings_;
    Weak<KMBaseObject> bindOwner_, shadow_;
    uint64_t bitAttributes_ = 0;
    bool destroyed_ = false, actionStale_ = false;
};

struct KMObject {
    static Ref<KMBaseObject> create() { return KMBaseObject::create(); }
    // In the object layer; null when the body can't be shown.
    static Ref<KMBaseObject> create(int body, int z = KMZ_OBJECT_DEFZORDER, int loadType = ELoadAni_Sync);
    static Ref<KMBaseObject> createUIObject() { return KMBaseObject::createUIObject(); }
};

}  // namespace vuro
