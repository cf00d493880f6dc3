/*
 * Shows a posed 3D model, with the models and effects hung on its bones, inside a flat scene.
 * adopt installs a loaded model, whether it came at once or through fetch, and resets what
 * belonged to the old one. showPose merely records a clip and a time; bones works out the places
 * when drawing or an attach node asks. visit has gather collect the model and its parts into one
 * Picture, painted between the flat nodes of negative order and the rest. textures_ must stay as
 * long as the model's mesh list, as index checks rely on it.
 */
#include "engine/model/KMSprite3D.h"

#include <utility>

#include "engine/Background.h"
#include "engine/Director.h"
#include "engine/model/KMPUParticleSystem3D.h"
#include "engine/model/ModelCache.h"
#include "engine/model/ModelPainter.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

// How far a rider, a weapon or a pose may reach beyond the model's own bounds.
constexpr float kOverhang = 200;

// Parts may or may not be given the opacity of what they hang on; it must not count twice.
Color passedOn(Color outer, const Node& node) {
    const Color own = node.tint();
    return {std::min(outer.r, own.r), std::min(outer.g, own.g), std::min(outer.b, own.b),
            static_cast<uint8_t>(std::min<int>(outer.a, node.opacity()))};
}

template <class Visit>
void forEachChild(const Node& node, Visit visit) {
    if (node.childCount() == 0) return;
    for (Node* child : node.children()) visit(*child);
}

// Holds what has arrived, so that no sweep of the caches drops it before the last file is there.
struct Fetch {
    std::shared_ptr<const Model> model;
    std::vector<std::shared_ptr<const void>> held;
    size_t missing = 0;
    std::function<void(std::shared_ptr<const Model>)> done;

    void arrived(std::shared_ptr<const void> file) {
        held.push_back(std::move(file));
        if (--missing == 0) done(model);
    }
};

void fetch(std::string_view model, const std::vector<std::string>& clips, const std::vector<std::string>& textures,
           std::function<void(std::shared_ptr<const Model>)> done) {
    // The 1 stands for the model: two clips and a texture make 4 arrivals. The total is set before
    // the first request, so done can't run until the last file has reported.
    const auto all =
        std::make_shared<Fetch>(Fetch{.missing = 1 + clips.size() + textures.size(), .done = std::move(done)});
    const auto arrived = [all](std::shared_ptr<const void> file) { all->arrived(std::move(file)); };
    for (const std::string& clip : clips) ModelCache::loadClipInBackground(clip, arrived);
    for (const std::string& texture : textures) TextureCache::loadInBackground(texture, arrived);
    // A posted null takes the model's turn in the count, so that done runs even when no file at
    // all was asked for.
    if (model.empty()) return Background::post([arrived] { arrived(nullptr); });
    // The model is stored before arrived counts it, so done gets it even when it comes last.
    ModelCache::loadModelInBackground(model, [all](auto loaded) { all->arrived(all->model = std::move(loaded)); });
}

}  // namespace

// The last pose asked for and the bone places worked out from it; stale means that the places lag
// behind.
struct KMSprite3D::Pose {
    std::shared_ptr<const Clip> clip;
    float seconds = 0;
    bool evenTurns = false, stale = true;
    std::vector<int> boneOfTrack;  // empty until the clip is first shown
    std::vector<Transform3> places;
};

// Lives for one visit: it holds bare pointers to nodes, meshes and textures owned elsewhere, so
// nothing may be removed or reloaded while it is in use.
struct KMSprite3D::Picture {
    struct FlatNode {
        Node* node;
        Transform place;
        Color color;
    };

    std::vector<PosedMesh> meshes;
    std::vector<FlatNode> behind, inFront;
};

void Node3D::setPosition3D(Vec3 position) {
    setPosition(position.x, position.y);
    z_ = position.z;
}

// outerTurn comes after the node's own rotation, so a part's tilt stays about the parent's x axis
// whichever way the part faces.
Transform3 Node3D::placeInParent(const Quaternion& outerTurn) const {
    return Transform3::of(position3D(), outerTurn * Quaternion::ofAngles(rotation3D_),
                          {scale().x, scale().y, scale().x});
}

// Asking bones() poses the model if need be, so the place matches the latest showPose. Without a
// sprite as parent, or such a bone among the posed ones, the node's own place is the result.
Transform3 AttachNode::placeInModel() const {
    const auto* sprite = dynamic_cast<const KMSprite3D*>(parent());
    if (!sprite || bone_ >= std::ssize(sprite->bones())) return placeInParent();
    return sprite->bones()[bone_] * placeInParent();
}

Ref<KMSprite3D> KMSprite3D::create(std::string_view model, std::string_view texture) {
    auto sprite = createOnly();
    return sprite->setModel(model, texture) ? sprite : nullptr;
}

KMSprite3D::KMSprite3D() : pose_(std::make_unique<Pose>()) {}

// A copy shares the model and textures but has a Pose of its own, so the two can be animated
// apart. Wanted files, a load under way and playing_ are not taken over; the last names an action
// of the original.
KMSprite3D::KMSprite3D(const KMSprite3D& other)
    : Node3D(other),
      model_(other.model_),
      textures_(other.textures_),
      pose_(std::make_unique<Pose>(*other.pose_)),
      look3D_(other.look3D_),
      tilt_(other.tilt_) {}

KMSprite3D::~KMSprite3D() = default;

bool KMSprite3D::setModel(std::string_view model, std::string_view texture) {
    auto loaded = ModelCache::model(model);
    if (!loaded) return false;
    // Raised only on success: a background load under way is then outdated, while after a failure
    // it may still finish.
    ++loadNumber_;
    adopt(std::move(loaded), texture);
    return true;
}

// Attach nodes must go, as they hold bone indexes of the old model; other children stay. Clearing
// the textures before the null check makes getMeshCount 0 without a model. setTexture comes last,
// over the meshes' own textures, and does nothing for an empty name.
void KMSprite3D::adopt(std::shared_ptr<const Model> model, std::string_view texture) {
    forEachChild(*this, [](Node& child) {
        if (dynamic_cast<AttachNode*>(&child)) child.remove();
    });
    model_ = std::move(model);
    *pose_ = {};
    textures_.clear();
    if (!model_) return;
    for (const Mesh& mesh : model_->meshes) textures_.push_back(mesh.texture);
    setTexture(texture);
}

void KMSprite3D::setPrevLoadAction(std::string_view file) {
    if (!file.empty()) wantedClips_.emplace_back(file);
}

void KMSprite3D::setPrevLoadTexture(std::string_view file) {
    if (!file.empty()) wantedTextures_.emplace_back(file);
}

// The texture joins the wanted files, so it is fetched before adopt asks for it. If load 1 ends
// after load 2 was started, loadNumber_ is 2 and load 1 is dropped without calling done. Both
// wanted lists are emptied into this fetch, so the next load starts with none.
void KMSprite3D::loadModel(std::string_view model, std::string_view texture, Done done) {
    setPrevLoadTexture(texture);
    const auto finish = [self = Weak(this), number = ++loadNumber_, texture = std::string(texture),
                         done = std::move(done)](std::shared_ptr<const Model> loaded) {
        if (!self || self->loadNumber_ != number) return;
        self->adopt(std::move(loaded), texture);
        if (done) done();
    };
    fetch(model, std::exchange(wantedClips_, {}), std::exchange(wantedTextures_, {}), finish);
}

void KMSprite3D::asyncLoadResource(std::string_view model, std::string_view texture, Done done) {
    setPrevLoadTexture(texture);
    fetch(model, std::exchange(wantedClips_, {}), std::exchange(wantedTextures_, {}), [done = std::move(done)](auto) {
        if (done) done();
    });
}

int KMSprite3D::getMeshCount() const { return static_cast<int>(textures_.size()); }

const std::string& KMSprite3D::getMeshName(int index) const {
    static const std::string kNone;
    return index >= 0 && index < getMeshCount() ? model_->meshes[index].name : kNone;
}

Box3 KMSprite3D::getMeshAABB(int index) const {
    return index >= 0 && index < getMeshCount() ? model_->meshes[index].box : Box3();
}

void KMSprite3D::setTexture(std::string_view file) {
    if (const TexturePtr texture = file.empty() ? nullptr : TextureCache::load(file))
        std::ranges::fill(textures_, texture);
}

void KMSprite3D::setMeshTexturePathByName(std::string_view mesh, std::string_view file) {
    for (int index = 0; index < getMeshCount(); ++index) {
        if (getMeshName(index) != mesh) continue;
        if (TexturePtr texture = TextureCache::load(file)) textures_[index] = std::move(texture);
    }
}

AttachNode* KMSprite3D::findAttachNode(std::string_view bone) const { return child<AttachNode>(bone); }

// The node is added under the bone's name, so a second call finds it instead of making another.
AttachNode* KMSprite3D::getAttachNode(std::string_view bone) {
    if (AttachNode* node = findAttachNode(bone)) return node;
    const int index = model_ ? model_->findBone(bone) : -1;
    return index < 0 ? nullptr : add(make<AttachNode>(index), 0, std::string(bone));
}

void KMSprite3D::removeAttachNode(std::string_view bone) {
    if (AttachNode* node = findAttachNode(bone)) node->remove();
}

KMSprite3D* KMSprite3D::getFirstAttachSprite3D(std::string_view bone) const {
    const AttachNode* node = findAttachNode(bone);
    if (!node) return nullptr;
    for (Node* child : node->children()) {
        if (auto* sprite = dynamic_cast<KMSprite3D*>(child)) return sprite;
    }
    return nullptr;
}

void KMSprite3D::play(const Action& action, Tag tag) {
    stopAction(playing_);
    // A call in the first step may already play the next action, which then counts.
    const ActionId before = playing_, started = runActionNow(action, tag);
    // Say action 3 was playing and this call starts 4, whose first step calls play and starts 5:
    // playing_ is then 5, not 3, so 4 is stopped and 5 goes on.
    if (playing_ == before) {
        playing_ = started;
    } else {
        stopAction(started);
    }
}

// Does no posing itself. The track-to-bone list is kept while the clip is the same object, which
// saves looking up the names again; a null clip gives the rest pose.
void KMSprite3D::showPose(const std::shared_ptr<const Clip>& clip, float seconds, bool evenTurns) {
    if (pose_->clip != clip) {
        pose_->clip = clip;
        pose_->boneOfTrack.clear();
    }
    pose_->seconds = seconds;
    pose_->evenTurns = evenTurns;
    pose_->stale = true;
}

// Poses once after a change; later calls return the same list, which is empty without a model.
// Bones that no track moves keep their rest pose, since sampling overwrites only the part its
// track is for.
const std::vector<Transform3>& KMSprite3D::bones() const {
    Pose& pose = *pose_;
    if (!model_ || !std::exchange(pose.stale, false)) return pose.places;
    std::vector<BonePose> poses = model_->restPose();
    for (size_t i = 0; pose.clip && i < pose.clip->tracks.size(); ++i) {
        const Clip::Track& track = pose.clip->tracks[i];
        // The list grows in step with i on the first pass, and later passes read it. A track for a
        // bone this model lacks gets -1 and is skipped.
        if (i == pose.boneOfTrack.size()) pose.boneOfTrack.push_back(model_->findBone(track.bone));
        if (const int bone = pose.boneOfTrack[i]; bone >= 0) track.sample(pose.seconds, pose.evenTurns, poses[bone]);
    }
    model_->placeBones(poses, pose.places);
    return pose.places;
}

void KMSprite3D::setColorSwitch(int mode, int value) {
    const bool turnsHue = mode == 1 && value >= 1 && value <= 359;
    look3D_.colorMode = turnsHue ? 1 : mode == 2 || (mode == 1 && value == 360) ? 2 : 0;
    look3D_.hue = turnsHue ? value : 0;
}

void KMSprite3D::setAllLightMask(unsigned mask) {
    look3D_.lightMask = mask;
    forEachChild(*this, [mask](Node& attachNode) {
        forEachChild(attachNode, [mask](Node& child) {
            if (auto* part = dynamic_cast<KMSprite3D*>(&child)) part->setAllLightMask(mask);
        });
    });
}

// At frame 100, a value of 3 hides frames 100 to 102 and the sprite is back at 103. Zero or less
// hides nothing.
void KMSprite3D::setHideSprite3DLoop(int frames) { hiddenUntilFrame_ = Director::frameCount() + std::max(frames, 0); }

bool KMSprite3D::isShownNow() const { return isVisible() && Director::frameCount() >= hiddenUntilFrame_; }

// The outermost model's position and scale are those of the flat node.
Transform3 KMSprite3D::toView() const { return Transform3::of({}, tiltTurn() * Quaternion::ofAngles(rotation3D())); }

void KMSprite3D::includeTouchBox(const Transform3& toView, Box3& area) const {
    if (!model_) return;
    Box3 box = look3D_.customBox;
    if (!look3D_.usesCustomBox || box.empty()) {
        // With x from -10 to 30 and a scale of 1.5, the centre is 10 and the reach of 20 becomes
        // 30, so the box runs from -20 to 40.
        const Vec3 center = (model_->box.min + model_->box.max) * 0.5f;
        const Vec3 reach = (model_->box.max - center).times(look3D_.rangeScale);
        box = {center - reach, center + reach};
    }
    // Once turned, any corner may be the outermost, so all eight count.
    for (int corner = 0; corner < 8; ++corner) area.include(toView.apply(box.corner(corner)));
    if (look3D_.usesCustomBox) return;
    forEachChild(*this, [&](Node& child) {
        const auto* node = dynamic_cast<AttachNode*>(&child);
        if (!node) return;
        forEachChild(*node, [&](Node& attached) {
            const auto* part = dynamic_cast<KMSprite3D*>(&attached);
            if (!part || !part->isVisible()) return;
            part->includeTouchBox(toView * node->placeInModel() * part->placeInParent(part->tiltTurn()), area);
        });
    });
}

Rect KMSprite3D::touchArea() const {
    Box3 area;
    includeTouchBox(toView(), area);
    return area.empty() ? Rect() : Rect(area.min.x, area.min.y, area.max.x - area.min.x, area.max.y - area.min.y);
}

bool KMSprite3D::isTouchedAt(Vec2 windowPoint) const {
    const Rect area = touchArea();
    return !area.empty() && area.contains(toLocal(windowPoint));
}

// At alpha 0 the meshes are left out but the children are still walked. toView leads from this
// model's space to the outermost node's, and the recursion extends it by the bone and the part's
// own place.
void KMSprite3D::gather(const Transform3& toView, Color color, Picture& picture) const {
    for (int index = 0; index < getMeshCount() && color.a > 0; ++index) {
        picture.meshes.push_back({model_.get(), &model_->meshes[index], textures_[index].get(), bones(), toView, color,
                                  look3D_.colorMode, look3D_.hue, look3D_.lightMask, look3D_.cullsBackFaces});
    }
    const auto take = [&](Node& node, const Transform3& place) {
        if (const auto* part = dynamic_cast<KMSprite3D*>(&node)) {
            if (part->isShownNow())
                part->gather(place * part->placeInParent(part->tiltTurn()), passedOn(color, *part), picture);
        } else {
            // A particle system works out its own flat place; another node gets just the x and y
            // of the spot, without turn or scale.
            const auto* particles = dynamic_cast<KMPUParticleSystem3D*>(&node);
            const Transform flat =
                particles ? particles->flatPlace(place) : Transform{.tx = place.origin().x, .ty = place.origin().y};
            (node.order() < 0 ? picture.behind : picture.inFront).push_back({&node, flat, color});
        }
    };
    forEachChild(*this, [&](Node& child) {
        const auto* node = dynamic_cast<AttachNode*>(&child);
        if (!node) return take(child, toView);
        if (!node->isVisible()) return;
        forEachChild(*node, [&](Node& attached) { take(attached, toView * node->placeInModel()); });
    });
}

void KMSprite3D::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    if (!model_ || !renderer.draws() || !isShownNow()) return;
    const Transform toWindow = parentToWindow * toParent();
    const float reach = std::max(model_->box.min.length(), model_->box.max.length()) + kOverhang;
    if (!toWindow.apply(Rect().grown(reach)).intersects(renderer.visibleRect())) return;

    Picture picture;
    gather(toView(), passedOn(tint, *this), picture);
    const auto drawFlat = [&](const std::vector<Picture::FlatNode>& nodes) {
        for (const auto& [node, place, color] : nodes) node->visit(renderer, toWindow * place, color);
    };
    // The matrix covers flat nodes and meshes alike, and the pop must match this push, so no
    // return may come between them.
    if (colorMatrix()) renderer.pushColorMatrix(*colorMatrix());
    drawFlat(picture.behind);
    if (!picture.meshes.empty()) paintModel(renderer, toWindow, picture.meshes, geti64CreateId());
    drawFlat(picture.inFront);
    if (colorMatrix()) renderer.popColorMatrix();
}

}  // namespace vuro
