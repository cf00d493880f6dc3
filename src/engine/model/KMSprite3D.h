#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/model/Space.h"
#include "engine/scene/Node.h"

namespace vuro {

class KMSprite3D;
class Texture;
struct Clip;
struct Model;

// A node with a third dimension. Its x, y and scale are the plain node's; the x scale counts for z too.
class Node3D : public Node {
public:
    Vec3 position3D() const { return {position().x, position().y, z_}; }
    void setPosition3D(Vec3 position);
    Vec3 rotation3D() const { return rotation3D_; }  // degrees, about x first, then y, then z
    void setRotation3D(Vec3 degrees) { rotation3D_ = degrees; }

protected:
    Transform3 placeInParent(const Quaternion& outerTurn = {}) const;

private:
    float z_ = 0;
    Vec3 rotation3D_;
};

// Follows a bone of its model. Models added to it are drawn in one picture with that model; any other node (a
// particle effect) is drawn flat at the bone's place, over the picture.
class AttachNode final : public Node3D {
public:
    explicit AttachNode(int bone) : bone_(bone) {}

    // The bone's place in the space of the model that has it, with this node's own position, rotation and scale.
    Transform3 placeInModel() const;

private:
    Ref<Node> cloneSelf() const override { return make<AttachNode>(*this); }

    friend class KMSprite3D;
    int bone_;
};

// A 3D model with its feet at the node's position. Bones are posed only when the model is drawn or asked for them.
// May be derived from, to keep more on a sprite: make<Derived>(), then setModel or loadModel.
class KMSprite3D : public Node3D {
public:
    using Done = std::function<void()>;

    // Loads at once; null when the model can't be read. A texture replaces those of all meshes.
    static Ref<KMSprite3D> create(std::string_view model, std::string_view texture = {});
    static Ref<KMSprite3D> createOnly() { return make<KMSprite3D>(); }

    KMSprite3D();
    KMSprite3D(const KMSprite3D& other);
    ~KMSprite3D() override;

    bool setModel(std::string_view model, std::string_view texture = {});  // false leaves the sprite as it was

    // Fetched with the next background load.
    void setPrevLoadAction(std::string_view file);
    void setPrevLoadTexture(std::string_view file);
    // `done` comes in a later step, also after a failure (there are no meshes then), but not when the sprite is gone
    // or has been given another model meanwhile.
    void loadModel(std::string_view model, std::string_view texture, Done done);
    // Only fills the caches; `model` may be empty. `done` comes even when the sprite is gone.
    void asyncLoadResource(std::string_view model, std::string_view texture = {}, Done done = {});

    int getMeshCount() const;  // 0 until loaded
    const std::string& getMeshName(int index) const;
    Box3 getMeshAABB(int index) const;  // at rest, in the model's own space
    // A texture that can't be read changes nothing.
    void setTexture(std::string_view file);
    void setMeshTexturePathByName(std::string_view mesh, std::string_view file);

    AttachNode* findAttachNode(std::string_view bone) const;  // only one made before
    AttachNode* getAttachNode(std::string_view bone);         // null without such a bone
    void removeAttachNode(std::string_view bone);
    KMSprite3D* getFirstAttachSprite3D(std::string_view bone) const;

    // 0 faces the viewer, 90 the right.
    void setFaceDirByAngle(float degrees) { setRotation3D({rotation3D().x, degrees, rotation3D().z}); }
    void setFaceDir(int dir) { setFaceDirByAngle(float(45 * ((dir % 8 + 14) % 8))); }
    float getRotationY() const { return rotation3D().y; }
    // The tilt towards the viewer, as if seen from above.
    void setDefRotationX(float degrees) { tilt_ = degrees; }
    float getDefRotationX() const { return tilt_; }

    // Runs an action that holds KMAnimate3D actions, from this frame on. The one played before stops where it is.
    void play(const Action& action, Tag tag = kNoTag);
    void showPose(const std::shared_ptr<const Clip>& clip, float seconds, bool evenTurns = true);
    Signal<int, const Value&> keyFrameDisplayed;  // the frame and its user info

    // Mode 1 turns the hue by 1 to 359 degrees; mode 2, or a hue of 360, is stone grey; all else is off.
    void setColorSwitch(int mode, int value);
    int colorMode() const { return look3D_.colorMode; }
    int colorValue() const { return look3D_.hue; }
    unsigned getLightMask() const { return look3D_.lightMask; }
    void setAllLightMask(unsigned mask);  // also for the models that hang on it
    void setCullFaceEnabled(bool on) { look3D_.cullsBackFaces = on; }
    void setHideSprite3DLoop(int frames);  // not drawn in this many frames, the present one first

    // The touch area is the bounds at rest, scaled about their centre, or else the given box.
    void setRangeScale(Vec3 scale) { look3D_.rangeScale = scale; }
    void setCustomAABB(Vec3 min, Vec3 max) { look3D_.customBox = {min, max}; }
    void setUseCustomAABB(bool on) { look3D_.usesCustomBox = on; }
    // Of the outermost model, with the models that hang on it, in the node's own points; empty until loaded.
    Rect touchArea() const;
    bool isTouchedAt(Vec2 windowPoint) const;

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

protected:
    Ref<Node> cloneSelf() const override { return make<KMSprite3D>(*this); }

private:
    friend class AttachNode;
    struct Pose;
    struct Picture;
    struct Look3D {
        int colorMode = 0, hue = 0;
        unsigned lightMask = 7;
        bool cullsBackFaces = true, usesCustomBox = false;
        Vec3 rangeScale{1, 1, 1};
        Box3 customBox;
    };

    void adopt(std::shared_ptr<const Model> model, std::string_view texture);
    const std::vector<Transform3>& bones() const;
    Quaternion tiltTurn() const { return Quaternion::ofAngles({tilt_, 0, 0}); }
    Transform3 toView() const;
    bool isShownNow() const;
    void gather(const Transform3& toView, Color color, Picture& picture) const;
    void includeTouchBox(const Transform3& toView, Box3& area) const;

    std::shared_ptr<const Model> model_;
    std::vector<std::shared_ptr<Texture>> textures_;  // by mesh
    std::unique_ptr<Pose> pose_;
    Look3D look3D_;
    float tilt_ = 0;
    std::vector<std::string> wantedClips_, wantedTextures_;
    uint64_t loadNumber_ = 0, hiddenUntilFrame_ = 0;
    ActionId playing_ = 0;
};

}  // namespace vuro
