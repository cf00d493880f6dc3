/*
 * Simulates and draws a shower of small textured squares. Settings, built in code or read from a
 * property list, drive everything: each update moves the living particles, drops those whose life
 * is over, then emits new ones from a fractional debt. Random values are picked once, at birth, so
 * that drawing can derive size, spin and colour from a particle's age alone. Places are kept
 * relative to the emitter, and draw makes up for its movement since.
 */
#include "engine/sprite/ParticleSystem.h"

#include "base/Log.h"
#include "base/Random.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Plist.h"

namespace vuro {
namespace {

// Bounds memory and drawing work whatever count the settings or a file ask for; emit applies it.
constexpr int kMaxParticles = 10000;

using Channels = ParticleSettings::Channels;

// With mean 30 and variance 8 this gives 22 to 38.
float pick(Varying<float> value) { return value.mean + value.variance * Random::real(-1, 1); }

// Each channel varies by itself, so a variance can shift the hue. The clamp matters to draw, which
// turns the channels into bytes: beyond 1 they would no longer fit.
Channels pick(const Varying<Channels>& color) {
    Channels picked;
    for (size_t i = 0; i < 4; ++i)
        picked[i] = std::clamp(pick(Varying<float>{color.mean[i], color.variance[i]}), 0.f, 1.f);
    return picked;
}

// Without an end value the picked start is repeated, not picked again, so the size or radius stays
// constant through the life. Negative picks become 0.
std::array<float, 2> pickRange(Varying<float> start, const std::optional<Varying<float>>& end) {
    const float first = std::max(0.f, pick(start));
    return {first, end ? std::max(0.f, pick(*end)) : first};
}

Vec2 direction(float degrees) { return {std::cos(toRadians(degrees)), std::sin(toRadians(degrees))}; }

// Drawn once, then shared through the texture cache under a fixed name.
TexturePtr softDot() {
    constexpr const char* kName = ":particle";
    if (auto known = TextureCache::find(kName)) return known;
    Image image(32, 32, kWhite);
    for (int y = 0; y < 32; ++y) {
        for (int x = 0; x < 32; ++x) {
            // 15.5 is the middle of pixels 0 to 31. The factor 1.6 below keeps the dot opaque up
            // to 0.375 of the radius, which is 6 pixels, then fades it to clear at 16.
            const float distance = Vec2(x - 15.5, y - 15.5).length() / 16;
            image.at(x, y).a = uint8_t(255 * std::clamp(1.6f * (1 - distance), 0.f, 1.f));
        }
    }
    return TextureCache::add(kName, std::move(image));
}

// Leaves the emission rate unset, so emit derives it from the count and the life. In radius mode
// particles travel from the file's maxRadius to its minRadius.
ParticleSettings settingsOf(const Value& file) {
    // The clamp keeps extreme numbers from a file within what the later float arithmetic can
    // carry.
    const auto number = [&](const std::string& key) { return float(std::clamp(file[key].toNumber(), -1e6, 1e6)); };
    // Reads "speed" together with "speedVariance". The accelerations and the position are spelled
    // out below because their variance keys do not follow this pattern.
    const auto varying = [&](const std::string& key) { return Varying<float>{number(key), number(key + "Variance")}; };
    // A negative mean, such as a finish size of -1, stands for "as at the start".
    const auto unlessNegative = [](Varying<float> end) { return end.mean < 0 ? std::nullopt : std::optional(end); };
    const auto channels = [&](const std::string& key) {
        return Channels{number(key + "Red"), number(key + "Green"), number(key + "Blue"), number(key + "Alpha")};
    };
    // A destination factor of one adds the particle to what lies behind it; other factors are
    // treated as normal blending.
    constexpr int kBlendFactorOne = 1;
    return {
        .totalParticles = file["maxParticles"].toInt(),
        .duration = number("duration") < 0 ? std::nullopt : std::optional(number("duration")),
        .life = varying("particleLifespan"),
        .angle = varying("angle"),
        .positionVariance = {number("sourcePositionVariancex"), number("sourcePositionVariancey")},
        .startSize = varying("startParticleSize"),
        .endSize = unlessNegative(varying("finishParticleSize")),
        .startSpin = varying("rotationStart"),
        .endSpin = varying("rotationEnd"),
        .startColor = {channels("startColor"), channels("startColorVariance")},
        .endColor = {channels("finishColor"), channels("finishColorVariance")},
        .blend = file["blendFuncDestination"].toInt() == kBlendFactorOne ? Blend::Additive : Blend::Normal,
        .mode = file["emitterType"].toInt() == 1 ? ParticleSettings::Mode::Radius : ParticleSettings::Mode::Gravity,
        .gravity = {number("gravityx"), number("gravityy")},
        .speed = varying("speed"),
        .radialAcceleration = {number("radialAcceleration"), number("radialAccelVariance")},
        .tangentialAcceleration = {number("tangentialAcceleration"), number("tangentialAccelVariance")},
        .startRadius = varying("maxRadius"),
        .endRadius = unlessNegative(varying("minRadius")),
        .rotatePerSecond = varying("rotatePerSecond"),
    };
}

}  // namespace

// At 12 a second and a mean life of 30 seconds about 360 flakes are alive, below the limit of 400.
// They fade through the end colour's alpha of 0, and the tangential acceleration, of either sign,
// bends their paths.
ParticleSettings ParticleSettings::snow(float halfWidth) {
    return {
        .totalParticles = 400,
        .emissionRate = 12,
        .life = {30, 8},
        .angle = {-90, 10},
        .positionVariance = {halfWidth, 0},
        .startSize = {10, 4},
        .endColor = {{1, 1, 1, 0}},
        .gravity = {0, -2},
        .speed = {12, 4},
        .tangentialAcceleration = {0, 1.5},
    };
}

ParticleSystem::ParticleSystem(ParticleSettings settings, TexturePtr texture)
    : settings_(std::move(settings)), frame_(std::move(texture)) {}

Ref<ParticleSystem> ParticleSystem::load(std::string_view plistPath) {
    const Value file = parsePlist(Files::read(plistPath).value_or(""));
    // One test covers a file that is missing, damaged or about something else.
    if (file["maxParticles"].toInt() <= 0) {
        cclogex("No particle description: ", plistPath);
        return nullptr;
    }
    const std::string picture = file["textureFileName"].toText();
    // Without a slash rfind gives npos, and npos + 1 is 0, so the folder is empty. "fx/snow.plist"
    // gives "fx/".
    const std::string folder(plistPath.substr(0, plistPath.rfind('/') + 1));
    // A picture beside the description goes before one found by its bare name.
    const std::string path = TextureCache::imageExists(folder + picture) ? folder + picture : picture;
    return make<ParticleSystem>(settingsOf(file), picture.empty() ? nullptr : TextureCache::load(path));
}

void ParticleSystem::start() {
    particles_.clear();
    elapsed_ = due_ = 0;
    emitting_ = true;
}

// The copy takes over the living particles and the elapsed time, and so goes on from the same
// moment.
Ref<Node> ParticleSystem::cloneSelf() const { return make<ParticleSystem>(*this); }

ParticleSystem::Particle ParticleSystem::newParticle() const {
    const ParticleSettings& s = settings_;
    // Picked once, because it serves both as the direction of the throw and as the starting angle
    // on the circle.
    const float angle = pick(s.angle);
    return {
        .life = pick(s.life),
        .emittedAt = position(),
        .place = {s.positionVariance.x * Random::real(-1, 1), s.positionVariance.y * Random::real(-1, 1)},
        .velocity = direction(angle) * pick(s.speed),
        .radialAcceleration = pick(s.radialAcceleration),
        .tangentialAcceleration = pick(s.tangentialAcceleration),
        .angle = angle,
        .rotatePerSecond = pick(s.rotatePerSecond),
        .size = pickRange(s.startSize, s.endSize),
        .spin = {pick(s.startSpin), pick(s.endSpin)},
        .radius = pickRange(s.startRadius, s.endRadius),
        .color = {pick(s.startColor), pick(s.endColor)},
    };
}

// A particle past its life is left where it is; update erases it.
void ParticleSystem::move(Particle& particle, float seconds) const {
    particle.age += seconds;
    if (particle.age >= particle.life) return;
    if (settings_.mode == ParticleSettings::Mode::Radius) {
        particle.angle += particle.rotatePerSecond * seconds;
        // The place follows from angle and radius alone, so velocity and gravity have no effect in
        // this mode.
        particle.place =
            direction(particle.angle) * std::lerp(particle.radius[0], particle.radius[1], particle.age / particle.life);
        return;
    }
    const float distance = particle.place.length();
    // Exactly on the emitter there is no outward direction; the zero vector avoids a division by
    // zero.
    const Vec2 outwards = distance > 0 ? particle.place / distance : Vec2();
    const Vec2 acceleration = settings_.gravity + outwards * particle.radialAcceleration +
                              Vec2(-outwards.y, outwards.x) * particle.tangentialAcceleration;
    // The place must change before the velocity does: old velocity plus half the step's
    // acceleration is exact while the acceleration is constant.
    particle.place += (particle.velocity + acceleration * (seconds / 2)) * seconds;
    particle.velocity += acceleration * seconds;
}

void ParticleSystem::emit(float seconds) {
    const int total = std::clamp(settings_.totalParticles, 0, kMaxParticles);
    // By default a full set is emitted in one mean life: 50 particles living 1 second make 50 a
    // second. The lower bound avoids dividing by zero.
    const float rate = settings_.emissionRate.value_or(float(total) / std::max(settings_.life.mean, 0.001f));
    // A step that outlasts the emission counts only in part: with 0.1 seconds left, a step of 0.25
    // emits for 0.1.
    const float left = settings_.duration ? std::max(0.f, *settings_.duration - elapsed_) : seconds;
    // Fractions carry over: 12 a second at 60 steps a second adds 0.2 a step, so a particle is
    // born about every fifth step. The upper bound keeps a long pause from owing more than a full
    // set.
    due_ = std::min(due_ + rate * std::min(seconds, left), float(total));
    for (; due_ >= 1; due_ -= 1) {
        // The debt is paid even when there is no room, so no burst follows later. Moving by 0
        // seconds puts a radius mode particle on its circle before it is first drawn.
        if (int(particles_.size()) < total) move(particles_.emplace_back(newParticle()), 0);
    }
    elapsed_ += seconds;
    if (settings_.duration && elapsed_ >= *settings_.duration) stop();
}

void ParticleSystem::update(double delta) {
    for (Particle& particle : particles_) move(particle, float(delta));
    const auto ended = [](const Particle& particle) { return particle.age >= particle.life; };
    // Erased before emitting, to make room under the limit.
    std::erase_if(particles_, ended);
    if (emitting_) emit(float(delta));
    // Erased again because a picked life may be 0 or less; draw divides by the life and must not
    // meet such a particle.
    std::erase_if(particles_, ended);
    if (removeWhenFinished_ && !emitting_ && particles_.empty()) remove();
}

void ParticleSystem::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!renderer.draws()) return;
    if (!frame_.texture) frame_ = softDot();
    const Transform fromParent = toParent().inverse();
    for (const Particle& particle : particles_) {
        const float share = particle.age / particle.life;
        const auto channel = [&](size_t i) {
            return uint8_t(255 * std::lerp(particle.color[0][i], particle.color[1][i], share) + 0.5f);
        };
        Vec2 center = particle.place;
        // Subtracting two mapped points cancels the node's own offset and leaves the way the
        // emitter has gone since. If it moved from x 10 to 15, unturned and unscaled, the particle
        // is drawn 5 to the left.
        if (!settings_.followsEmitter) center += fromParent.apply(particle.emittedAt) - fromParent.apply(position());
        const float size = std::lerp(particle.size[0], particle.size[1], share);
        // Angles count counter-clockwise, so the minus sign makes a positive spin turn clockwise.
        const Vec2 across = direction(-std::lerp(particle.spin[0], particle.spin[1], share)), up(-across.y, across.x);
        // Stepping back half a size along both turned axes makes the square spin about its middle,
        // not its corner.
        const Vec2 corner = center - (across + up) * (size / 2);
        frame_.draw(renderer, {size, size}, toWindow * Transform{across.x, across.y, up.x, up.y, corner.x, corner.y},
                    tinted({channel(0), channel(1), channel(2), channel(3)}, tint), settings_.blend);
    }
}

}  // namespace vuro
