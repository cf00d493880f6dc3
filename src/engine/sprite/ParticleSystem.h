#pragma once

#include "engine/scene/Node.h"
#include "engine/sprite/SpriteFrame.h"

namespace vuro {

// Each particle draws its own value, between mean − variance and mean + variance.
template <class T>
struct Varying {
    T mean{}, variance{};
};

// Seconds, design units and degrees; colours are red, green, blue and alpha from 0 to 1.
struct ParticleSettings {
    using Channels = std::array<float, 4>;
    enum class Mode { Gravity, Radius };

    int totalParticles = 50;
    std::optional<float> duration;      // of the emission; none: for ever
    std::optional<float> emissionRate;  // a second; none: the count divided by the life
    Varying<float> life{1};
    Varying<float> angle{90};  // counter-clockwise from the right
    Vec2 positionVariance;
    Varying<float> startSize{16};
    std::optional<Varying<float>> endSize;  // none: as at the start
    Varying<float> startSpin, endSpin;
    Varying<Channels> startColor{{1, 1, 1, 1}}, endColor{{1, 1, 1, 1}};
    Blend blend = Blend::Normal;
    bool followsEmitter = false;  // otherwise particles stay behind when the emitter moves in its parent

    Mode mode = Mode::Gravity;
    // Gravity mode: thrown at the angle.
    Vec2 gravity;
    Varying<float> speed, radialAcceleration, tangentialAcceleration;
    // Radius mode: circling the emitter.
    Varying<float> startRadius;
    std::optional<Varying<float>> endRadius;  // none: as at the start
    Varying<float> rotatePerSecond;

    // Falls from a line twice as wide as `halfWidth`.
    static ParticleSettings snow(float halfWidth);
};

// Emits from its position, from the moment it is in the scene. Without a texture its particles are soft dots.
class ParticleSystem : public Node {
public:
    explicit ParticleSystem(ParticleSettings settings = {}, TexturePtr texture = nullptr);
    static Ref<ParticleSystem> load(std::string_view plistPath);  // null when it is missing or damaged

    ParticleSettings& settings() { return settings_; }  // may be changed while it runs
    void setTexture(TexturePtr texture) { frame_ = std::move(texture); }
    void setTexture(TexturePtr texture, const Rect& rect) { frame_ = {std::move(texture), rect}; }
    void setRemoveWhenFinished(bool on) { removeWhenFinished_ = on; }

    void start();                       // anew, also when it is running
    void stop() { emitting_ = false; }  // living particles live to their end
    bool isEmitting() const { return emitting_; }
    size_t particleCount() const { return particles_.size(); }

protected:
    Ref<Node> cloneSelf() const override;
    void onEnterScene() override { setUpdating(true); }
    void update(double delta) override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    struct Particle {
        float age = 0, life = 0;
        Vec2 emittedAt;  // the emitter's position then
        Vec2 place, velocity;
        float radialAcceleration = 0, tangentialAcceleration = 0;
        float angle = 0, rotatePerSecond = 0;
        std::array<float, 2> size{}, spin{}, radius{};  // at the start and at the end
        std::array<ParticleSettings::Channels, 2> color{};
    };

    void emit(float seconds);
    Particle newParticle() const;
    void move(Particle& particle, float seconds) const;

    ParticleSettings settings_;
    SpriteFrame frame_;
    std::vector<Particle> particles_;
    float elapsed_ = 0, due_ = 0;
    bool emitting_ = true, removeWhenFinished_ = false;
};

}  // namespace vuro
