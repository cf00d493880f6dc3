/*
 * Hangs particle systems on the bones of part sprites, and restarts, hides and removes them. A
 * sprite's `mEffect` records the rows it wants by id, while the node is looked up each time by
 * bone and bind name; a record without a node is one that still waits. Binding makes the node at
 * once if the bone is there, and otherwise updateBody3DEffect makes it later. The resets start
 * existing nodes again, whereas the restarts replace them.
 */
#include "world/object/BodyEffect3D.h"

#include <set>

#include "config/world/effects/BodyEffect3DInfoConf.h"
#include "engine/io/Files.h"
#include "engine/model/KMPUParticleSystem3D.h"
#include "world/object/BaseObject.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"

namespace vuro::BodyEffect3D {
namespace {

using Particles = KMPUParticleSystem3D;

constexpr Node::Tag kDelayedRestart = 998872;
constexpr double kRestartDelay = 0.5;

// Bone and bind name together identify a node, so two rows that agree in both would share one.
Particles* nodeOf(const PartSprite& sprite, const BoneEffectRow& row) {
    const AttachNode* bone = sprite.findAttachNode(row.boneName);
    return bone ? bone->child<Particles>(std::string_view(row.bindName)) : nullptr;
}

// Walks a copy of the records, so that `visit` may bind and remove.
template <class Visit>
void forEachNode(PartSprite& sprite, int mask, Visit visit) {
    for (const auto& [id, row] : std::map(sprite.mEffect)) {
        // One common bit is enough: mask 2 matches an `actionUpdate` of 3, but not one of 4. Rows
        // that still wait for their bone are passed over.
        Particles* node = mask == 0 || mask & row->actionUpdate ? nodeOf(sprite, *row) : nullptr;
        if (node) visit(*node, *row);
    }
}

Particles* createParticle3D(AttachNode& bone, const BoneEffectRow& row) {
    const Ref<Particles> node = Particles::create(row.scriptPath);
    if (!node) return nullptr;
    node->setUseGlobalLimit(true);
    node->setScale(row.scale);
    const Vec3 rotation(row.rotationX, row.rotationY, row.rotationZ);
    row.rotationType == 1 ? node->setNodeSpecRotation(rotation) : node->setRotation3D(rotation);
    node->setPosition3D({row.offsetX, row.offsetY, row.offsetZ});
    node->startParticleSystem();
    // The bind name becomes the node's name under the bone, which is how nodeOf finds it again.
    return bone.add(node, 0, std::string(std::string_view(row.bindName)));
}

}  // namespace

void loadMaterials() {
    // Rows may share a materials file; the set has each loaded once.
    std::set<std::string_view> files;
    for (const BoneEffectRow& row : BodyEffect3DInfoConf::data()) files.insert(row.materialsPath);
    for (const std::string_view file : files) {
        if (!file.empty() && Files::exists(file)) Particles::loadMaterials(file);
    }
    Particles::loadPUParticleTextureCache();
}

void setBindBody3DEffect(PartSprite& sprite, const BoneEffectRow& row) {
    if (row.boneName.empty() || std::string_view(row.bindName).empty() || row.scriptPath.empty()) return;
    AttachNode* bone = sprite.getAttachNode(row.boneName);
    // Recorded in two cases: the bone is missing and the row must wait, or the node has just been
    // made. If a node of that name is there already, nothing changes, and if the script gives
    // none, the row isn't recorded.
    if (!bone || (!nodeOf(sprite, row) && createParticle3D(*bone, row))) sprite.mEffect[row.id] = &row;
}

void setBody3DEffect(PartSprite& sprite, int64_t id, bool remove) {
    if (remove) return removeBindBody3DEffect(sprite, id);
    if (const BoneEffectRow* row = BodyEffect3DInfoConf::getInfo(id)) setBindBody3DEffect(sprite, *row);
}

void autoBindBody3DEffect(PartSprite& sprite) {
    for (const BoneEffectRow* row : BodyEffect3DInfoConf::getConfigInfoByModelId(sprite.mBodyId())) {
        if (row->autoBind == 1) setBindBody3DEffect(sprite, *row);
    }
}

void removeBindBody3DEffect(PartSprite& sprite, int64_t id) {
    // Taking the record out first makes a second removal harmless; the row itself belongs to the
    // table and stays valid.
    const auto record = sprite.mEffect.extract(id);
    if (!record) return;
    const BoneEffectRow& row = *record.mapped();
    if (Particles* node = nodeOf(sprite, row)) node->remove();
    const AttachNode* bone = sprite.findAttachNode(row.boneName);
    // The attach node goes with its last child, so other effects on the same bone keep theirs.
    if (bone && bone->childCount() == 0) sprite.removeAttachNode(row.boneName);
}

void removeAllBindBody3DEffect(PartSprite& sprite, bool alsoAutomatic) {
    // Walks a copy, because each removal changes `mEffect`.
    for (const auto& [id, row] : std::map(sprite.mEffect)) {
        if (alsoAutomatic || row->autoBind != 1) removeBindBody3DEffect(sprite, id);
    }
}

void updateBody3DEffect(PartSprite& sprite) {
    for (const auto& [id, row] : sprite.mEffect) {
        AttachNode* bone = sprite.getAttachNode(row->boneName);
        // A row whose script gives no node stays recorded, and is tried again at the next call.
        if (bone && !nodeOf(sprite, *row)) createParticle3D(*bone, *row);
    }
}

void checkUpdateBody3DEffect(PartSprite& sprite) { resetBody3DEffect(sprite, 0); }

void resetBody3DEffect(PartSprite& sprite, int mask) {
    forEachNode(sprite, mask, [](Particles& node, const BoneEffectRow&) { node.startParticleSystem(); });
}

void resetBody3DEffectDelay(PartSprite& sprite, int mask) {
    // While a restart is pending, another request is dropped together with its mask; the first
    // one's mask decides what comes back.
    if (sprite.mEffect.empty() || sprite.hasActionWithTag(kDelayedRestart)) return;
    forEachNode(sprite, mask, [](Particles& node, const BoneEffectRow&) {
        node.stopParticleSystem();
        node.setVisible(false);
    });
    const auto show = [](Particles& node, const BoneEffectRow&) {
        node.setVisible(true);
        node.startParticleSystem();
    };
    // The nodes are looked up again when the time is over: one removed meanwhile is skipped, and
    // one bound meanwhile is started if the mask matches.
    sprite.after(
        kRestartDelay, [&sprite, mask, show] { forEachNode(sprite, mask, show); }, kDelayedRestart);
}

void restartBody3DEffect(PartSprite& sprite, int mask) {
    forEachNode(sprite, mask, [&](Particles&, const BoneEffectRow& row) {
        // The record has to go before binding, since setBindBody3DEffect does nothing while the
        // old node is there.
        removeBindBody3DEffect(sprite, row.id);
        setBindBody3DEffect(sprite, row);
    });
}

void restartBody3DEffect(const BaseObject& object) {
    if (!object.body3D()) return;
    for (PartSprite* part : object.body3D()->partSprites()) restartBody3DEffect(*part);
}

void changeEffectGlobalZOrder(PartSprite& sprite, int order) {
    // Reaches the nodes that exist now; one made later doesn't take over this order.
    forEachNode(sprite, 0, [order](Particles& node, const BoneEffectRow&) { node.setOrder(order); });
}

}  // namespace vuro::BodyEffect3D
