/*
 * Builds particle systems from JSON scripts and named materials, and draws each through a flat
 * ParticleSystem kept as an inner node. create() copies the material with whatever texture it has
 * by then, so loadMaterials and loadPUParticleTextureCache must run before it, in that order.
 * While running, the limited systems report their particles to one shared total, which update()
 * holds against globalEmitLimit.
 */
#include "engine/model/KMPUParticleSystem3D.h"

#include <map>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/ParticleSystem.h"

namespace vuro {
namespace {

struct Material {
    std::string texturePath;
    bool additive = false;
    TexturePtr texture;
};

std::map<std::string, Material>& materials() {
    // The map is never destroyed, so no texture is released during static destruction at exit.
    static auto* const all = new std::map<std::string, Material>;
    return *all;
}

int livingParticles = 0;

Value readJson(std::string_view file) { return parseJson(Files::read(file).value_or("")).value_or(Value()); }

Varying<float> pairOf(const Value& pair) {
    const auto number = [&](int index) { return float(std::clamp(pair[index].toNumber(), -1e4, 1e4)); };
    return {number(1), number(2)};
}

Varying<ParticleSettings::Channels> channelsOf(const Value& color) {
    // A missing channel counts as 255, which gives 1; 51 gives 0.2.
    const auto share = [&](int index) { return float(color[index].toNumber(255) / 255); };
    return {{share(1), share(2), share(3), share(4)}};
}

}  // namespace

bool KMPUParticleSystem3D::loadMaterials(std::string_view file) {
    const Value all = readJson(file);
    if (!all.isTable()) return cclogex("No particle materials: ", file), false;
    for (const auto& [name, material] : all.fields())
        materials()[name.toText()] = {material["texture"].toText(), material["additive"].isTruthy()};
    return true;
}

void KMPUParticleSystem3D::loadPUParticleTextureCache() {
    for (auto& [name, material] : materials()) material.texture = TextureCache::load(material.texturePath);
}

Ref<KMPUParticleSystem3D> KMPUParticleSystem3D::create(std::string_view file) {
    const Value script = readJson(file);
    // Catches an unreadable script as well as one without a positive count.
    if (script["count"].toInt() <= 0) return cclogex("No particle script: ", file), nullptr;
    const auto found = materials().find(script["material"].toText());
    const Material material = found == materials().end() ? Material() : found->second;
    const Varying<float> spread = pairOf(script["spread"]);
    const ParticleSettings settings{
        .totalParticles = script["count"].toInt(),
        .life = pairOf(script["life"]),
        .angle = {90, 180},
        .positionVariance = {spread.mean, spread.variance},
        .startSize = pairOf(script["size"]),
        .endSize = pairOf(script["endSize"]),
        .endSpin = {0, 90},
        .startColor = channelsOf(script["color"]),
        .endColor = channelsOf(script["endColor"]),
        .blend = material.additive ? Blend::Additive : Blend::Normal,
        .followsEmitter = true,
        .speed = pairOf(script["speed"]),
    };
    return make<KMPUParticleSystem3D>(make<ParticleSystem>(settings, material.texture));
}

KMPUParticleSystem3D::KMPUParticleSystem3D(const Ref<ParticleSystem>& emitter) : emitter_(addInner(emitter)) {}

// counted_ is not copied: what the source has added to the shared total remains the source's own
// share.
KMPUParticleSystem3D::KMPUParticleSystem3D(const KMPUParticleSystem3D& other)
    : Node3D(other),
      emitter_(addInner(other.emitter_->cloneAs<ParticleSystem>())),
      specialRotation_(other.specialRotation_),
      limited_(other.limited_) {}

void KMPUParticleSystem3D::startParticleSystem() { emitter_->start(); }
void KMPUParticleSystem3D::stopParticleSystem() { emitter_->stop(); }
bool KMPUParticleSystem3D::isEmitting() const { return emitter_->isEmitting(); }
size_t KMPUParticleSystem3D::particleCount() const { return emitter_->particleCount(); }

// Adds just the change since the last call: going from 30 to 50 adds 20, and reporting 0 takes the
// whole share back.
void KMPUParticleSystem3D::count(size_t living) {
    livingParticles += int(living) - std::exchange(counted_, int(living));
}

void KMPUParticleSystem3D::update(double) {
    // A system that isn't limited reports 0, which withdraws any share it had before.
    count(limited_ ? particleCount() : 0);
    const bool spent = limited_ && livingParticles >= globalEmitLimit;
    // A rate of 0 stops new particles while the living ones go on; nullopt lifts the override once
    // the total falls below the limit. With a limit of 0 the total always reaches it.
    emitter_->settings().emissionRate = spent ? std::optional(0.f) : std::nullopt;
}

// Flattens the 3D place by dropping z. The size is the length of the transformed y axis, and a
// special rotation replaces its direction alone. An up of (0, 2) gives the matrix 2, 0, 0, 2:
// upright and twice as large.
Transform KMPUParticleSystem3D::flatPlace(const Transform3& attachNode) const {
    const Transform3 place = attachNode * placeInParent();
    const Vec3 origin = place.origin();
    const float size = (place.apply({0, 1, 0}) - origin).length();
    const Vec3 axis = specialRotation_ ? Transform3::of({}, Quaternion::ofAngles(*specialRotation_)).apply({0, 1, 0})
                                       : place.apply({0, 1, 0}) - origin;
    // Takes the unit vector after dropping z, so leaning towards the viewer doesn't shrink the
    // particles.
    const Vec3 up = Vec3(axis.x, axis.y, 0).unit() * size;
    return {up.y, -up.x, up.x, up.y, origin.x, origin.y};
}

void KMPUParticleSystem3D::visit(Renderer& renderer, const Transform& placeToWindow, Color tint) {
    // Passes on the tint's alpha alone, so particles fade with the node but keep their own
    // colours.
    if (isVisible()) emitter_->visit(renderer, placeToWindow, kWhite.withAlpha(tint.a));
}

}  // namespace vuro
