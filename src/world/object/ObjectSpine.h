#pragma once

#include "world/object/ObjectBody.h"

namespace vuro {

class KMAnimationSpine;

// A skeleton as a body. It has no parts and doesn't turn; its files are named by whoever makes the object.
class ObjectSpine final : public ObjectBody {
public:
    using ObjectBody::ObjectBody;

    static std::string getActionName(const ActionKey& action);

    // The same paths keep the skeleton. Null, and no body, when it can't be loaded.
    KMAnimationSpine* createBoneSprite(std::string_view skeletonPath, std::string_view atlasPath,
                                       float shadowScale = 0);
    KMAnimationSpine* mSpriteSpine() const { return skeleton_.get(); }
    const std::string& mSpriteSpineAction() const { return action_; }

    void OnObjectSetActionCallback() override;
    void stopAction() override;
    void releaseObject() override;
    bool exists() const override { return skeleton_ != nullptr; }
    void setScale(float scale) override;

private:
    void load(std::string_view skeletonPath, std::string_view atlasPath);

    Ref<KMAnimationSpine> skeleton_;
    std::string skeletonPath_, atlasPath_, action_;
    int loopNum_ = 0;
    Subscription events_;
};

}  // namespace vuro
