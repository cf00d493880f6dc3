/*
 * Builds engine lights from the "light" sections and hangs them under one root node of the map.
 * While doing so, makeLight fills two pieces of shared state: the ambient light that
 * OnPlayerPositionChanged tints, and the list of point lights that getActivePointLightMask
 * searches. Loading starts with a release, so the point flags are counted from the first bit
 * again.
 */
#include "world/map/extras/MapLights.h"

#include "engine/map/DRMapManager.h"
#include "engine/model/Light.h"
#include "world/map/extras/MapSection.h"

namespace vuro::MapManager {

namespace {

constexpr Node::Tag kLightRootTag = 20006, kDirectionTag = 20009, kAmbientTag = 20010;
constexpr int kMostLights = 8;
constexpr unsigned kEveryFigureFlag = 8, kFirstPointFlag = 16;
constexpr float kFarthestReach = 10000;

struct Reach {
    Vec2 center;
    float range = 0;

    float distanceTo(Vec2 pixel) const { return (pixel - center).length(); }
};

struct Ambient {
    // Weak, because the node tree owns the light; once the root drops its children, the tint
    // update finds nothing and returns.
    Weak<Light> light;
    Reach reach;
    Vec3 color, attenuation;
};

struct PointLight {
    Reach reach;
    unsigned flag = 0;
};

Ambient ambient;
std::vector<PointLight> m_mapPointLight;

// Made on first use, so a release is possible before a map has had lights.
Node& lightRoot() {
    DRMapManager& map = DRMapManager::getInstance();
    if (!map.child(kLightRootTag)) map.add(make<Node>(), 0, kLightRootTag)->setName("lightRoot");
    return *map.child(kLightRootTag);
}

Vec3 triple(const MapSection& section, std::string_view x, std::string_view y, std::string_view z) {
    return Vec3(section.number(x), section.number(y), section.number(z));
}

// Clamped before the cast, as converting a float outside the range of a byte is undefined. A sum
// of 300 becomes 255, and -20 becomes 0.
Color colorOf(Vec3 channels) {
    const auto byte = [](float channel) { return static_cast<uint8_t>(std::lround(std::clamp(channel, 0.f, 255.f))); };
    return {byte(channels.x), byte(channels.y), byte(channels.z)};
}

Ref<Light> forEveryFigure(Ref<Light> light, Node::Tag tag, std::string name) {
    light->setLightFlag(kEveryFigureFlag);
    light->setTag(tag);
    light->setName(std::move(name));
    return light;
}

Ref<Light> makeLight(const MapSection& section) {
    const std::string type = section.text("type");
    const Vec3 place = triple(section, "x", "y", "z"), color = triple(section, "r", "g", "b");
    const Reach reach{{place.x, place.y}, static_cast<float>(section.number("rgn", 1))};
    if (type == "AmbientLight") {
        const auto light = forEveryFigure(Light::ambient(kWhite), kAmbientTag, "ambientLightTag");
        const Vec3 change = triple(section, "attenuationR", "attenuationG", "attenuationB");
        const bool shades = change.x != 0 || change.y != 0 || change.z != 0;
        // The first ambient light is the one that follows the player; later ones are added but not
        // remembered here. Without attenuation the stored range is 0, which makes
        // OnPlayerPositionChanged leave the tint alone.
        if (!ambient.light) ambient = {light, shades ? reach : Reach(), color, change};
        return light;
    }
    if (type == "DirectionLight")
        return forEveryFigure(Light::direction(place, colorOf(color)), kDirectionTag, "directionLightTag");
    if (type != "PointLight") return nullptr;
    const auto light = Light::point(place, colorOf(color), reach.range);
    // Gives each point light a bit of its own: the first gets 16, the second 32, the third 64. The
    // shift uses the list size, so it must come before the push.
    light->setLightFlag(kFirstPointFlag << m_mapPointLight.size());
    m_mapPointLight.push_back({reach, light->getLightFlag()});
    return light;
}

}  // namespace

void loadMapLight(const KMIniConfig& reader) {
    releaseMapLight();
    for (const MapSection& section : MapSection::numbered(reader, "light", kMostLights)) {
        if (const Ref<Light> light = makeLight(section)) {
            loadMapNodeNormalInfo(section, *lightRoot().add(light), false);
        } else {
            section.skip("unknown type of light");
        }
    }
}

void releaseMapLight() {
    ambient = {};
    m_mapPointLight.clear();
    lightRoot().removeChildren();
}

void OnPlayerPositionChanged(Vec2 pixel) {
    if (!ambient.light || ambient.reach.range <= 0) return;
    // With range 200, red 100 and red attenuation 50, a player 100 pixels away has a share of 0.5
    // and gets red 125. The range check above also prevents a division by zero.
    const float share = ambient.reach.distanceTo(pixel) / ambient.reach.range;
    ambient.light->setTint(share < 1 ? colorOf(ambient.color + ambient.attenuation * share) : kWhite);
}

unsigned getActivePointLightMask(Vec2 pixel) {
    unsigned flag = 0;
    float nearest = kFarthestReach;
    for (const PointLight& light : m_mapPointLight) {
        const float distance = light.reach.distanceTo(pixel);
        // A light counts only within its own range: one at distance 50 with range 40 loses to one
        // at 80 with range 100. At equal distance the earlier one stays.
        if (distance >= nearest || distance >= light.reach.range) continue;
        nearest = distance;
        flag = light.flag;
    }
    return flag;
}

}  // namespace vuro::MapManager
