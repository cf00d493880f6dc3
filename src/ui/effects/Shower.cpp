#include <cmath>
#include <numbers>

#include "base/Random.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Sprite.h"
#include "ui/effects/ShowerSettings.h"
#include "ui/notice/Tell.h"

namespace vuro::particleEffect {
namespace {

float sine(float degrees) { return std::sin(degrees * std::numbers::pi_v<float> / 180); }

bool flips(int mirror) { return mirror == 2 || (mirror == 1 && Random::between(1, 2) == 1); }

// One sprite of a shower. It is hidden until it is released, and for the frame in which it dies.
class Flake final : public Sprite {
public:
    explicit Flake(TexturePtr texture) : Sprite(std::move(texture)) { setVisible(false); }

    void enter(const ShowerSettings& settings, int rule) {
        const float scale = settings.scale.draw();
        scale_ = scale > 0 ? scale : 1;
        zoomTo(scale_);
        setFlippedX(flips(settings.mirrorX));
        setFlippedY(flips(settings.mirrorY));
        drawCourse(settings);
        start_ = entryPoint(rule, settings.showRect.size());
        age_ = 0;
        setOpacity(opacity_[2] >= 1 && opacity_[2] < 255 ? int(opacity_[2]) : 255);
        if (settings.changeColor) {
            const auto channel = [](Span span) { return uint8_t(std::lround(span.draw())); };
            setTint({channel(settings.colorR), channel(settings.colorG), channel(settings.colorB)});
        }
        pose(settings, start_);
        setVisible(true);
    }

    void live(const ShowerSettings& settings, float seconds) {
        if (!isVisible()) return enter(settings, settings.appearPos);
        const float t = age_ += seconds;
        if (life_ > 0 && t >= life_) return setVisible(false);
        if (opacity_[0] != 0 || opacity_[1] != 0) {
            const float opacity = opacity_[0] * t * t + opacity_[1] * t + opacity_[2];
            if (opacity < 1) return setVisible(false);
            setOpacity(int(std::min(opacity, 255.f)));
        }
        if (zoomSpeed_ != 0) zoomTo(zoomAt(t, settings.zoomReverse));
        const Vec2 place = start_ + speed_ * t + gravity_ * (t * t / 2);
        const auto [low, high] = reach(settings.showRect.size());
        if (place.x < low.x || place.x >= high.x || place.y < low.y || place.y >= high.y) return setVisible(false);
        pose(settings, place + sway_ * sine(swaySpeed_ * t));
    }

private:
    struct Turn {
        float start = 0, speed = 0;
        float at(float t) const { return start + speed * t; }
    };

    void drawCourse(const ShowerSettings& settings) {
        turn_ = {settings.initRotate.draw(), settings.rotateAngle.draw()};
        skewX_ = {settings.initRotateX.draw(), settings.rotateAngleX.draw()};
        skewY_ = {settings.initRotateY.draw(), settings.rotateAngleY.draw()};
        life_ = settings.life.draw();
        zoomSpeed_ = settings.zoomSpeed.draw();
        zoomIn_ = settings.zoomInSize.draw();
        zoomOut_ = settings.zoomOutSize.draw();
        speed_ = {settings.xSpeed.draw(), settings.ySpeed.draw()};
        gravity_ = {settings.gravityX.draw(), settings.gravityY.draw()};
        const float swayAngle = settings.shakeAngle.draw();
        sway_ = Vec2(sine(swayAngle + 90), sine(swayAngle)) * (settings.shakeWidth.draw() * scale_);
        swaySpeed_ = settings.shakeSpeed.draw() * scale_;
        opacity_ = {settings.opacityA.draw(), settings.opacityB.draw(), settings.opacityC.draw()};
    }

    // The corners of the area, widened until the sprite is just outside.
    std::pair<Vec2, Vec2> reach(Size area) const {
        const Vec2 half = size().center() * scale().x;
        return {half * -1, Vec2(area.width, area.height) + half};
    }

    Vec2 entryPoint(int rule, Size area) const {
        const auto [low, high] = reach(area);
        if (rule >= ShowerSettings::kAnywhere) return {Random::real(low.x, high.x), Random::real(low.y, high.y)};
        const float side = rule >= 3 && rule <= 5 ? high.x : low.x, end = rule >= 5 ? high.y : low.y;
        const auto within = [](float length) { return float(Random::between(1, int(length) - 1)); };
        if (rule % 4 == 0) return {side, within(area.height)};
        if (rule % 4 == 2) return {within(area.width), end};
        const float k = within(area.width + area.height);
        return k < area.width ? Vec2(k, end) : Vec2(side, k - area.width);
    }

    float zoomAt(float t, bool pulses) const {
        if (pulses && zoomIn_ > zoomOut_) {
            const float amplitude = (zoomIn_ - zoomOut_) / 2;
            return zoomOut_ + (sine(90 * t * std::abs(zoomSpeed_) / amplitude) + 1) * amplitude;
        }
        const float scale = scale_ + zoomSpeed_ * t;
        return zoomSpeed_ > 0 ? std::min(scale, zoomIn_) : std::max(scale, zoomOut_);
    }

    // Larger sprites lie in front.
    void zoomTo(float scale) {
        setScale(scale);
        setOrder(int(std::min(scale, 1000.f) * 10000));
    }

    void pose(const ShowerSettings& settings, Vec2 place) {
        setPosition(Vec2(settings.showRect.x, settings.showRect.y) + place);
        setRotation(turn_.at(age_));
        setSkew({skewX_.at(age_), skewY_.at(age_)});
    }

    float age_ = 0, life_ = 0, scale_ = 1;
    Vec2 start_, speed_, gravity_, sway_;
    float swaySpeed_ = 0, zoomSpeed_ = 0, zoomIn_ = 1, zoomOut_ = 1;
    Turn turn_, skewX_, skewY_;
    std::array<float, 3> opacity_{};
};

class Shower final : public Node {
public:
    explicit Shower(ShowerSettings settings) : settings_(std::move(settings)) {}

    bool start() {
        std::vector<TexturePtr> pictures;
        for (const std::string& path : settings_.textureList) pictures.push_back(TextureCache::load(path));
        if (pictures.empty() || std::ranges::count(pictures, nullptr) > 0) return false;
        for (int i = 0; i < settings_.createNumber; ++i)
            flakes_.push_back(add(make<Flake>(pictures[Random::between(0, int(pictures.size()) - 1)])));
        setUpdating(true);
        tell(settings_.beginMessage);
        return true;
    }

    void stop(StopStatus status) {
        remove();
        if (settings_.callback) settings_.callback(settings_.userData1, settings_.userData2, status);
        if (status == StopStatus::Expired) tell(settings_.endMessage);
    }

private:
    static void tell(const std::string& text) {
        if (!text.empty()) vuro::tell(text);
    }

    void update(double delta) override {
        elapsed_ += delta;
        if (settings_.validTime > 0 && elapsed_ > settings_.validTime) return stop(StopStatus::Expired);
        for (int i = 0; i < released_; ++i) flakes_[i]->live(settings_, float(delta));
        const double all = settings_.createNumber;
        const bool atOnce = settings_.beginPosType >= ShowerSettings::kAnywhere;
        const int due = int(atOnce ? all : std::min(all, elapsed_ * settings_.beginAddWeight));
        while (released_ < due) flakes_[released_++]->enter(settings_, settings_.beginPosType);
    }

    ShowerSettings settings_;
    std::vector<Flake*> flakes_;
    int released_ = 0;
    double elapsed_ = 0;
};

std::string nameOf(const Value& particleId) { return "shower " + particleId.toText(); }

}  // namespace

bool showMoveParticle(Node* owner, const Value& parameters) {
    const Value& id = parameters["particleId"];
    if (!owner || id.isNothing()) return false;
    const ShowerSettings settings = ShowerSettings::from(parameters);
    stopMoveParticle(owner, id, StopStatus::Replaced);
    if (settings.createNumber < 1 || settings.showRect.width < 2 || settings.showRect.height < 2) return false;
    Shower* shower = owner->add(make<Shower>(settings), settings.zorder, nameOf(id));
    if (shower->start()) return true;
    shower->stop(StopStatus::Failed);
    return false;
}

void stopMoveParticle(Node* owner, const Value& particleId, StopStatus status) {
    if (Shower* shower = owner ? owner->child<Shower>(nameOf(particleId)) : nullptr) shower->stop(status);
}

}  // namespace vuro::particleEffect
