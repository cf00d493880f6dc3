/*
 * Carries one 3D model with its touch area, the nodes that other parts hang on and its dye. A
 * load, at once or in the background, ends in onLoaded when it succeeds, which gets the attach
 * nodes, sets their turns and puts on a dye that was chosen earlier. Until then
 * setSpriteColorTexture only remembers the choice. Dye textures arrive on their own later, and
 * dyeNumber_ ties each one to the dye that asked for it.
 */
#include "world/object/PartSprite.h"

#include <set>

#include "config/world/MountActionTypeConf.h"
#include "config/world/roles/ColorSwitchTextureConf.h"
#include "core/constants/NodeTags.h"
#include "core/constants/Objects.h"
#include "core/state/TesterFlags.h"
#include "engine/render/HueMatrix.h"
#include "engine/render/TextureCache.h"
#include "world/object/BodyClips.h"

namespace vuro {

namespace {

struct AttachPoint {
    int slot;
    std::string_view bone, ridingBone;
    Vec3 rotation;
};

// The wing stands after the cloak: they share a riding bone, which is turned as the wing needs it.
const AttachPoint kAttachPoints[] = {
    {OBJECTBODY_WEAPON, "weapon", "ride_weapon", {180, 0, 0}},
    {OBJECTBODY_HAIR, "hair", "ride_hair", {180, 0, 0}},
    {OBJECTBODY_MOUNT, "ride", "ride", {90, 0, 0}},
    {OBJECTBODY_CLOAK, "wing", "ride_wing", {180, 0, 0}},
    {OBJECTBODY_WING1, "wing2", "ride_wing", {90, 0, 0}},
};
const Vec3 kTurnedSeat{0, 180, 90};

constexpr float kOldTouchGrowth = 1.4f;

}  // namespace

PartSprite::PartSprite(const BodyRow& row) : row_(row) {
    setName("Object3DSprite");
    setTag(REALBODY_TAG);
    setCullFaceEnabled(row.disableCullFace != 1);
    applyTouchArea();
}

void PartSprite::applyTouchArea() {
    const bool oldRange = testerFlags().g_forceOldTouchRange;
    const Vec3 scale{row_.touchScale[0], row_.touchScale[1], row_.touchScale[2]};
    if (row_.touchCheckType == 1 && !oldRange) setRangeScale(scale);
    // Only type 2 brings its own box, read from entries 1 to 6, so a row with fewer than seven
    // values sets no custom box.
    if (row_.touchCheckType != 2 || row_.touchRange.size() < 7) return;

    // The old range enlarges the box by the inverse of the scale: a share of 0.5 gives a factor of
    // 2 and a share of 0 gives 1.4. Without the old range the factor is 1.
    const auto growth = [&](float share) { return !oldRange ? 1 : share > 0 ? 1 / share : kOldTouchGrowth; };
    const Vec3 factor{growth(scale.x), growth(scale.y), growth(scale.z)};
    const auto box = row_.touchRange;
    setCustomAABB(Vec3{box[1], box[2], box[3]}.times(factor), Vec3{box[4], box[5], box[6]}.times(factor));
    setUseCustomAABB(true);
}

bool PartSprite::loadNow() {
    if (setModel(BodyClips::modelFile(row_))) onLoaded();
    return isLoaded();
}

void PartSprite::loadInBackground(std::string_view alsoClip, Done done) {
    // A set, because several prefixes may lead to the same idle clip, which is then asked for
    // once.
    std::set<std::string> clips{std::string(alsoClip)};
    for (const std::string_view prefix : {"", "ride_horse_", "ride_xiongmao_"}) {
        for (const int action : {EAction_IDLE, EAction_RUN})
            clips.insert(BodyClips::actionOrIdle(row_, action, prefix).path);
    }
    for (const std::string& clip : clips) BodyClips::setSprite3DPrevLoadAction(*this, clip);
    for (const RowText* texture : {&row_.texPath1, &row_.texPath2, &row_.texPath3}) {
        if (!texture->empty()) setPrevLoadTexture(row_.modelFolder() + texture->str());
    }
    loading_ = true;
    loadModel(BodyClips::modelFile(row_), {}, [this, done = std::move(done)] {
        loading_ = false;
        if (isLoaded()) onLoaded();
        // Also called after a failed load; the caller tells the two apart by isLoaded.
        done();
    });
}

void PartSprite::onLoaded() {
    for (const AttachPoint& point : kAttachPoints) {
        getAttachNode(point.bone);
        getAttachNode(point.ridingBone);
    }
    resetAllAttachNode();
    if (dye_) applyDye();
}

AttachNode* PartSprite::getSprite3DAttachNode(int slot, bool riding) const {
    const auto point = std::ranges::find(kAttachPoints, slot, &AttachPoint::slot);
    return point == std::end(kAttachPoints) ? nullptr : findAttachNode(riding ? point->ridingBone : point->bone);
}

void PartSprite::resetAllAttachNode() {
    if (childCount() == 0) return;
    for (const AttachPoint& point : kAttachPoints) {
        // Only the seat can be turned by the mount's type; the other points keep their rotation
        // from the table.
        const bool turned = point.slot == OBJECTBODY_MOUNT && MountActionTypeConf::isRotationType1(mBodyId());
        for (const std::string_view bone : {point.bone, point.ridingBone}) {
            AttachNode* node = findAttachNode(bone);
            if (!node) continue;
            node->setPosition3D({});
            node->setScale(1);
            node->setRotation3D(turned ? kTurnedSeat : point.rotation);
        }
    }
}

void PartSprite::setSpriteColorTexture(int mode, int value) {
    // Grey counts as one dye whatever its value. Without a dye the current key is 0, so asking for
    // 0 at first changes nothing.
    const int key = mode == kGreyColorMode ? kGreyColorId : value;
    if (key == (dye_ ? dye_->key : 0)) return;
    dye_ = {mode, value, key};
    if (isLoaded()) applyDye();
}

void PartSprite::applyDye() {
    // Makes textures still loading for the former dye arrive too late to be worn.
    ++dyeNumber_;
    const ColorTextureRow* textures = ColorSwitchTextureConf::getColorTexturePath(mBodyId(), dye_->key);
    if (textures) {
        // Textures made for this dye already have its colour, so the switch goes back to 0.
        setColorSwitch(0, 0);
        wearTextures(*textures);
        wearsDyedTextures_ = true;
        return;
    }
    // The switch turns the plain colours, not those of an earlier dye.
    setColorSwitch(dye_->mode, dye_->value);
    const ColorTextureRow* plain = ColorSwitchTextureConf::getColorTexturePath(mBodyId(), 0);
    if (plain && wearsDyedTextures_) wearTextures(*plain);
}

void PartSprite::wearTextures(const ColorTextureRow& textures) {
    wearTexture(textures.bodyKey, textures.bodyTexPath.str());
    wearTexture(textures.faceKey, textures.faceTexPath.str());
}

void PartSprite::wearTexture(std::span<const std::string_view> meshes, std::string path) {
    if (path.empty() || std::ranges::all_of(meshes, &std::string_view::empty)) return;
    // The span is only a view, so the mesh names it points to must outlive the load; the weak self
    // covers a sprite that is gone by then.
    TextureCache::loadInBackground(path,
                                   [self = Weak(this), number = dyeNumber_, meshes, path](const TexturePtr& texture) {
                                       if (!texture || !self || self->dyeNumber_ != number) return;
                                       for (const std::string_view mesh : meshes) {
                                           if (!mesh.empty()) self->setMeshTexturePathByName(mesh, path);
                                       }
                                   });
}

}  // namespace vuro
