/*
 * Keeps a list of the lights now in the scene and sums up, for one model at a time, the light that
 * reaches it. Lights join and leave the list with the scene; reaching filters them by flag and
 * visibility, adds ambient colours together and turns the others into beams.
 */
#include "engine/model/Light.h"

namespace vuro {
namespace {

std::vector<const Light*>& lightsInScene() {
    static auto* lights = new std::vector<const Light*>;
    return *lights;
}

}  // namespace

Ref<Light> Light::ambient(Color color) { return make<Light>(Kind::Ambient, color); }

Ref<Light> Light::direction(Vec3 shinesAlong, Color color) {
    auto light = make<Light>(Kind::Direction, color);
    light->along_ = shinesAlong.unit();
    return light;
}

Ref<Light> Light::point(Vec3 position, Color color, float range) {
    auto light = make<Light>(Kind::Point, color);
    light->setPosition(position.x, position.y);
    light->z_ = position.z;
    light->range_ = range;
    return light;
}

Light::Light(Kind kind, Color color) : kind_(kind) { setTint(color); }
Light::~Light() { std::erase(lightsInScene(), this); }

void Light::onEnterScene() { lightsInScene().push_back(this); }
void Light::onLeaveScene() { std::erase(lightsInScene(), this); }

Light::Sum Light::reaching(Vec2 windowPoint, unsigned mask) {
    Sum sum;
    std::optional<Vec3> ambient;
    for (const Light* light : lightsInScene()) {
        if ((light->flag_ & mask) == 0 || !light->isOnScreen()) continue;
        const Vec3 color = Vec3(light->tint().r, light->tint().g, light->tint().b) * (1 / 255.f);
        if (light->kind_ == Kind::Ambient) {
            ambient = ambient.value_or(Vec3()) + color;
        } else if (sum.beams < Sum::kMaxBeams) {
            // Once the beams are full, lights later in the list are left out; a point light out of
            // range takes up no beam.
            light->addBeam(windowPoint, color, sum);
        }
    }
    // White stays unless an ambient light was met; then the sum counts, which started from black.
    if (ambient) sum.ambient = *ambient;
    return sum;
}

// A model is small beside a light's range, so a point light is one beam for all of it.
void Light::addBeam(Vec2 windowPoint, Vec3 color, Sum& sum) const {
    Vec3 towardsLight = along_ * -1;
    if (kind_ == Kind::Point) {
        const Vec2 offset = -toLocal(windowPoint);
        const float distance = offset.length();
        // Also keeps a range of 0 from being divided by. At half the range the light still has 1 -
        // 0.25, or 75%, of its colour.
        if (distance >= range_) return;
        color = color * (1 - distance * distance / (range_ * range_));
        towardsLight = Vec3(offset.x, offset.y, z_).unit();
    }
    sum.towardsLight[sum.beams] = towardsLight;
    sum.colors[sum.beams++] = color;
}

}  // namespace vuro
