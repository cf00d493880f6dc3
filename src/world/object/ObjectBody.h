#pragma once

#include "world/object/BaseObject.h"

namespace vuro {

// What differs between the kinds of bodies. Its object owns it and tells it of every change.
class ObjectBody {
public:
    explicit ObjectBody(BaseObject& object) : object_(object) {}
    ObjectBody(const ObjectBody&) = delete;
    virtual ~ObjectBody() = default;

    virtual void OnObjectSetBodyCallback(const ObjectEvent::BodyInfo&) {}
    virtual void OnObjectSetActionCallback() {}  // the object's mActionId is the new one
    virtual void OnObjectSetFaceDirCallback() {}
    virtual void OnSetBodypartIdCallback(int /*slot*/, int /*id*/) {}
    virtual void OnObjectPositionChanged() {}
    virtual void stopAction() {}  // until the next action
    bool isStopped() const { return stopped_; }
    virtual void releaseObject() {}

    virtual bool exists() const = 0;
    virtual void setScale(float scale) = 0;
    virtual void setColor(int mode, int value, int slot) { object_.setColorSwitch(mode, value, slot); }

protected:
    static constexpr float kLeastShadowScale = 0.01f;

    float animationSpeed() const { return object_.m_animationSpeed > 0 ? object_.m_animationSpeed : 1; }

    BaseObject& object_;
    bool stopped_ = false;
};

// A frame animation, which the engine plays by itself.
class Object2D final : public ObjectBody {
public:
    using ObjectBody::ObjectBody;

    bool exists() const override { return object_.GetAnimationRoot() != nullptr; }
    void setScale(float scale) override {
        if (Node* root = object_.GetAnimationRoot()) root->setScale(scale);
    }
};

}  // namespace vuro
