#pragma once

#include "core/constants/DrawOrder.h"
#include "core/constants/Objects.h"
#include "engine/world/KMBaseObject.h"
#include "world/object/ActionKey.h"

namespace vuro {

class Object3D;
class ObjectBody;
class ObjectDecorations;
class ObjectEffects;
class ObjectRiding;
class ObjectSpine;
class Sprite;

// A side of a world object with state of its own. Made as T(BaseObject&) at its first use, it lives as long as the
// object and hears, after the body, what happens to it.
class ObjectComponent {
public:
    virtual ~ObjectComponent() = default;

    virtual void onBodyChanged() {}
    virtual void onFaceChanged() {}
    virtual void onMountPartSet() {}  // to a mount above 0, on a 3D body: wings have to be fitted anew
    virtual void onScaleChanged(float /*applied*/) {}
    virtual void onReset() {}  // by resetBaseObject
    virtual void onDestroyed() {}
};

// How a body is drawn: an OBJECT_TYPE code, or its name.
struct ObjectKind {
    ObjectKind(int code) : code(code) {}
    ObjectKind(std::string_view name);
    ObjectKind(const char* name) : ObjectKind(std::string_view(name)) {}

    std::string_view name() const;  // "Object2D", "Object3D", "ObjectSpine" or empty

    int code;
};

// Every world object of the game: players, NPCs, monsters, pets, map animations, effect carriers, and the figures
// that screens show. Those that the engine makes are of this class too, and take their kind from their body id.
class BaseObject final : public KMBaseObject {
public:
    enum class Creation {
        OnMap,               // in the object layer, which holds it
        createUIBaseObject,  // outside the map, and prepared by setUIObject
        createUIObject,      // outside the map
    };
    struct CameraInfo {
        ObjectKind kind;
        int camera = 1, bodyZ = 0, shadowZ = 0;
    };
    struct Point3 {
        float x = 0, y = 0, z = 0;
    };

    // With body 0 it has none yet. Null when a 2D body can't be shown.
    static Ref<BaseObject> createObject(ObjectKind kind, int body = 0, int z = KMZ_OBJECT_DEFZORDER,
                                        int loadType = ELoadAni_Sync, Creation creation = Creation::OnMap);
    // The same, but a 3D object loads at once whatever the load type.
    static Ref<BaseObject> createObjectEx(ObjectKind kind, int body, int z = KMZ_OBJECT_DEFZORDER,
                                          int loadType = ELoadAni_Sync);
    static BaseObject* of(Node* node) { return dynamic_cast<BaseObject*>(node); }
    static BaseObject* getObject(int64_t oid) { return of(KMBaseObject::getObject(oid)); }

    static std::string_view getObjectType(int64_t body);  // the kind's name
    static CameraInfo getObjectCameraInfo(ObjectKind kind, int body, int z = KMZ_OBJECT_DEFZORDER);
    static int getObjectZOrder(float x, float y, int base = KMZ_OBJECT_DEFZORDER);

    // For good. It leaves the object layer: add it to a node in this frame, or keep a Ref.
    static void setUIObject(BaseObject* object, bool useJobDefaults = false);
    static void setUIObjectSize(BaseObject* object, std::string_view key);

    BaseObject();
    ~BaseObject() override;

    void initObject();       // resets the fields from `mObjType` to `wingId`, the hiding and the speed
    void resetBaseObject();  // for a new record of the same object
    void destroyObject() { destroy(); }

    // Bodies and components

    Object3D* body3D() const;  // null for another kind
    ObjectSpine* bodySpine() const;

    ObjectDecorations& decorations();  // names, titles, marks, chat bubble
    ObjectRiding& riding();            // mount, wings, cloak, transformation, speed, view pet
    ObjectEffects& effects();          // 2D effects on the body

    template <class Component>
    Component& component() {
        if (Component* made = findComponent<Component>()) return *made;
        return static_cast<Component&>(*components_.emplace_back(std::make_unique<Component>(*this)));
    }
    template <class Component>
    Component* findComponent() const {
        for (const auto& entry : components_) {
            if (auto* found = dynamic_cast<Component*>(entry.get())) return found;
        }
        return nullptr;
    }

    // Who it is

    void setObjectServerType(int type, bool noTouch = false);
    bool isOwnPlayer() const;
    const std::string& getObjName() const { return mShowName; }
    Cell getPos() const { return cellAt(position()); }

    // Actions and measures

    int GetActionId() const { return m_iActionId; }
    void setCustomAction(const ActionKey& action);
    void StopAnimation() override;
    void PreLoadResource(int action) override;
    // Kind 2: the length in ms of that action, or of the present one.
    double GetObjectAnimationInfo(int kind, const std::optional<ActionKey>& action = {}) const;
    Point3 GetObjectCenterPoint() const;
    Point3 GetObjectBasePoint() const;
    float getObjectTopPos() const;  // the height over the feet
    float getBodyConfigWidth() const;
    float getUnderAttackLen() const;

    // Children, order and shadow

    void addObjectChildNode(const Ref<Node>& node, bool inFront, int extraZ = 0);
    void updateZorder();
    Sprite* createShadowSprite();  // null without its image
    void removeShadowSprite();
    Sprite* mShadowSprite() const;
    void showShadow(bool show = true);  // the separate shadow object
    void showShadowBase(KMBaseObject* shadow, bool show);

    // Parts

    void SetBodyPartId(int slot, int id) override;  // remembers the id; shows none while the slot is hidden
    void setTempBodypartId(int slot, int id) { KMBaseObject::SetBodyPartId(slot, id); }
    void restoreBodyPartId(int slot);
    void setBodyPartEffect(int slot, int effect3D);
    void switchObjectColor(int hue = 0, int slot = OBJECTBODY_BODY);               // 360: stone grey
    void setObjectColorInfo(int mode, int value = 0, int slot = OBJECTBODY_BODY);  // slot -1: every part

    void setObjectScale(float scale);  // 0 or less counts as 1
    // Lifts the figure with all that is bound to it (cloud, cloak, seats), and the children it has now.
    void setObjectDrawOffset(float x, float y);
    Vec2 drawOffset() const { return drawOffset_; }
    void processObjectAllPart(const std::function<void(KMBaseObject&)>& process);  // itself, then its cloud

    // Hiding, for several reasons at once (OBJECT_HIDE bits)

    struct Hide {
        bool hide;
        int key;  // 0 leaves the mask alone
    };
    void setObjectHide(Hide object, Hide parts, Hide riders);
    void setObjectHideKey(int key, std::optional<bool> object, std::optional<bool> parts = {},
                          std::optional<bool> riders = {});
    void checkHideAllPart() { SetHideAllPart(mHideValue || mHidePartVal, mHideValue || mHideRiderVal); }
    void SetHidePart(int slot, bool hide);  // its bound object

    // Nothing in the client calls these.
    std::string_view mSpriteType() const { return ObjectKind(objectType).name(); }
    int getObjectServerType() const { return mObjType; }
    int64_t getOid() const { return mRealOid; }
    int64_t getCharId() const { return mCharId; }
    int getLevel() const { return mLevel; }
    int getJob() const { return mJob; }
    int GetHead() const { return hd > 0 ? hd : 1; }
    std::vector<Cell> GetMovePathList() const;  // empty unless it runs
    void releaseObject();                       // frees the body's nodes
    void tryeRemoveChildByTag(Tag tag) { removeChild(tag); }
    void cloneNodeDeep(const Node& other) { setOrder(other.order()); }

    Signal<bool, bool> SetHideAllPart;  // parts hidden, riders hidden: after every change
    int mHideValue = 0, mHidePartVal = 0, mHideRiderVal = 0;
    std::array<int, kPartSlots> mHideBodyPart{};  // by slot; takes effect when the part is next set

    int mObjType = 0;  // OBJECT_HUMAN …
    int64_t mCharId = 0, mRealOid = 0, mOwnerOid = 0;
    std::string mShowName, mFacName;
    int mLevel = 0, mFunId = 0;
    int mRealBodyId = 0;  // before any transformation
    Value mAbility;
    int mountId = 0, wingId = 0;

    bool mbSelf = false;  // the own player or the own pet
    int mJob = 0, hd = 0, mBodyMountId = 0;
    ActionKey mActionId;  // what plays
    int objectType = OBJECT_TYPE_AUTO;
    int mBodyBaseZOrder = KMZ_OBJECT_DEFZORDER, mShadowBaseZOrder = KMZ_SHADOW_DEFZORDER;
    float mObjectScale = 1, mfScaleBase = 1;  // asked for; the body row's
    Vec2 mShadowOffset;
    float mShadowScaleBase = 1;
    bool mHideShadow = false, mbUIObject = false;
    bool mLightCanEffect = false;  // by the map's point lights

    // From the server's records
    bool netObject = false, m_bMapObj = false, m_bHouseObj = false, m_bFlyObject = false;
    int mId = 0;  // of the NPC or pet in its table
    int64_t mExp = 0;
    int mStarlv = 0, mQuality = 0, mTx = 0, mTy = 0, mFightStat = 0;
    int64_t mPetOid = 0, mViewPetOid = 0;  // its fighting pet; the one that only this client shows
    int weaponbody = 0, wq = 0, mHair = 0, mDress = 0, pmClothes = 0;
    int64_t hc = 0, cc = 0;  // dye words of hair and clothes
    int sc = 2, ck = 0;      // 1 shows the mount, 2 the cloak; the cloak

    std::function<void()> callback;  // runs once, at its next path stop

private:
    static Ref<BaseObject> createBare(const CameraInfo& info, Creation creation);
    void setKind(int code);
    void takeControl();
    void tellComponents(const std::function<void(ObjectComponent&)>& tell);

    void onEvent(const ObjectEvent::BodyInfo& change) override;
    void onEvent(const ObjectEvent::BodyPart& change) override;
    void onEvent(const ObjectEvent::Move& move) override;
    void onDestroyed() override;
    void onStartAnimation() override;
    bool drawsFrameBody() const override;
    bool hasBody() const override;
    bool isBodyAt(Vec2 windowPoint) const override;
    Rect bodyBounds() const override;
    bool drawsOwnShadow() const override;

    std::unique_ptr<ObjectBody> mObjectProc;
    std::vector<std::unique_ptr<ObjectComponent>> components_;
    std::map<int, int> mObjectBodyPartId;
    Weak<Node> shadowSprite_;
    Vec2 drawOffset_;
    bool kindFollowsBody_ = true;
};

}  // namespace vuro
