#pragma once

#include "world/object/BodyClips.h"
#include "world/object/ObjectBody.h"

namespace vuro {

class KMAnimate3D;
class PartSprite;

// A body of 3D models, one for each filled part slot. The main sprite, which is the mount while it rides and else the
// body, carries the others. What loads in the background comes into view together, when the last of it has arrived.
class Object3D final : public ObjectBody {
public:
    static constexpr float mDefaultRotationX = 25, kScreenRotationX = 10;
    static constexpr Node::Tag ACTIONTAGID = 2190001;

    explicit Object3D(BaseObject& object);
    ~Object3D() override;

    PartSprite* mSprite3D() const;           // the main sprite; it may be loading still
    PartSprite* partSprite(int slot) const;  // the last that was asked for
    std::vector<PartSprite*> partSprites() const;
    int shownPartId(int slot) const;  // 0 for a part that is loading, or that the body has no bone for
    bool isLoading() const;
    bool isRiding() const { return riding_; }
    const BodyRow* bodyRow() const;

    // From the start. `loops` 0 is endless. False while the body loads, and when the clip can't be read.
    bool setObjectAction(const ActionKey& action, int loops, float speedFactor = 1);
    bool updateAction();  // the object's action again
    std::string_view getActionPrevKey() const;
    const std::string& mSprite3DActPath() const { return actionPath_; }
    double getObjectAnimationInfo(int kind, const ActionKey& action) const;

    void updateObject3DFace();  // at once, without a turn
    void setDefRotationX(float degrees);
    void checkMapPointLight();
    void setAllLightMask(unsigned mask);

    float getObjectHeight() const;  // the mount's while it shows one
    float drawnHeight() const;      // with the scales of model and figure
    float getObjectAttackLength() const;
    BaseObject::Point3 GetObjectCenterPoint() const;
    Rect bounds() const;  // at any facing, in the points of the object's body node

    void OnObjectSetBodyCallback(const ObjectEvent::BodyInfo& change) override;
    void OnObjectSetActionCallback() override;
    void OnObjectSetFaceDirCallback() override;
    void OnSetBodypartIdCallback(int slot, int id) override;
    void OnObjectPositionChanged() override;
    void stopAction() override;
    void releaseObject() override;
    bool exists() const override { return mSprite3D() != nullptr; }
    void setScale(float scale) override;
    void setColor(int mode, int value, int slot) override;

private:
    // The load record of a slot. Whatever changes the slot drops `coming`, and with it the wait for it.
    struct Slot {
        Ref<PartSprite> shown, coming;

        PartSprite* latest() const { return coming ? coming.get() : shown.get(); }
    };
    struct Playing {
        int attackIndex = 0, attackMax = 0, loopNumber = 0;
        Subscription keyFrames;
    };

    PartSprite* shown(int slot) const;
    bool loadsInBackground() const;
    bool request(int slot, int model);
    void onArrived(int slot);
    void clearSlot(int slot);
    void showWhatHasArrived();
    void assemble();
    void attachPart(int slot, const Ref<PartSprite>& part);
    void dressShadow(const BodyRow& row);
    void measure();

    bool isForced() const;
    bool holdsForcedFrame() const;
    std::optional<KMAnimate3D> animateOf(const BodyClips::ActionFile& file, float speedFactor, bool withHits) const;
    void followAction(PartSprite& part, const ActionKey& action, int loops, float speedFactor);
    void replayOnNewParts();
    void triggerAttack();
    void onLoopEnded();

    static float scaleBaseOn(const BodyRow& mount);
    float mainScale() const;
    float wantedAngle() const;
    void setAngle(float degrees);
    void resetEffects(int mask) const;

    std::map<int, Slot> slots_;
    bool riding_ = false, madeOpaque_ = false;
    float scale_ = 1, angle_ = 0, tilt_ = mDefaultRotationX;
    unsigned lightMask_ = 7;
    uint64_t bodyFrame_ = 0;  // in which the body was set
    float reach_ = 0;
    std::shared_ptr<Playing> playing_;
    std::string actionPath_;
};

}  // namespace vuro
