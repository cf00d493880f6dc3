/*
 * Draws part of a picture according to a percentage, either as a sector around a midpoint or as a
 * box growing along chosen axes. The setters keep percentage, midpoint and axes in range, and the
 * drawing code relies on that. Both shapes are worked out in shares of the node's size, from 0 to
 * 1 with y upwards, and then mapped to node units and to texture pixels.
 */
#include "engine/sprite/ProgressTimer.h"

#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

constexpr float kFullTurn = toRadians(360);

Vec2 insideUnitSquare(Vec2 point) { return {std::clamp(point.x, 0.f, 1.f), std::clamp(point.y, 0.f, 1.f)}; }

// Where a ray from inside the unit square leaves it.
Vec2 edgePoint(Vec2 from, Vec2 direction) {
    // How far along the ray one axis meets its edge; the nearer of the two is where the ray
    // leaves. A ray parallel to an edge gets 2, more than the other axis can need. From (0.5, 0.5)
    // towards (1, 0) the reaches are 0.5 and 2, giving (1, 0.5).
    const auto reach = [](float at, float speed) {
        return std::abs(speed) < 1e-6f ? 2.f : ((speed > 0 ? 1.f : 0.f) - at) / speed;
    };
    return from + direction * std::min(reach(from.x, direction.x), reach(from.y, direction.y));
}

}  // namespace

ProgressTimer::ProgressTimer(std::string_view path) : ProgressTimer(TextureCache::loadOrStandIn(path)) {}

ProgressTimer::ProgressTimer(TexturePtr texture) {
    setAnchor({0.5, 0.5});
    setTexture(std::move(texture));
}

void ProgressTimer::setTexture(TexturePtr texture) {
    texture_ = std::move(texture);
    setSize(texture_ ? texture_->size() : Size());
}

void ProgressTimer::setRadial(bool clockwise, Vec2 midpoint) {
    radial_ = true;
    clockwise_ = clockwise;
    midpoint_ = insideUnitSquare(midpoint);
}

void ProgressTimer::setBar(Vec2 midpoint, Vec2 axes) {
    radial_ = false;
    midpoint_ = insideUnitSquare(midpoint);
    axes_ = insideUnitSquare(axes);
}

// The comparison also turns a NaN into 0, which std::min alone might let through.
void ProgressTimer::setPercentage(float percentage) { percentage_ = percentage > 0 ? std::min(percentage, 100.f) : 0; }

Ref<Node> ProgressTimer::cloneSelf() const { return make<ProgressTimer>(*this); }

void ProgressTimer::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!texture_) return;
    radial_ ? drawSector(renderer, toWindow, tint) : drawBar(renderer, toWindow, tint);
}

void ProgressTimer::drawBar(Renderer& renderer, const Transform& toWindow, Color tint) const {
    // At 25 per cent with axes (1, 0) the box is 0.25 wide and 1 high: an axis of 0 keeps its full
    // length.
    const float missing = 1 - percentage_ / 100;
    const Size shown(1 - axes_.x * missing, 1 - axes_.y * missing);
    // Centres the box on the midpoint, then pushes it back inside. With length 0.25, midpoint 0
    // starts at 0 and midpoint 1 at 0.75, so the box grows from the left or from the right.
    const auto start = [](float middle, float length) { return std::clamp(middle - length / 2, 0.f, 1 - length); };
    const Rect part(Vec2(start(midpoint_.x, shown.width), start(midpoint_.y, shown.height)), shown);
    // Texture rows count down from the top while shares count upwards, so y is turned over on the
    // way to pixels.
    const Size picture = texture_->size();
    renderer.drawTexture(*texture_, Transform{picture.width, 0, 0, -picture.height, 0, picture.height}.apply(part),
                         Transform{width(), 0, 0, height()}.apply(part), toWindow, tint);
}

void ProgressTimer::drawSector(Renderer& renderer, const Transform& toWindow, Color tint) const {
    const float sense = clockwise_ ? 1 : -1, end = kFullTurn * percentage_ / 100;
    // Angles run from twelve o'clock in the direction of opening. Both ends and the corners
    // between them bound the triangles; without a vertex at each corner passed, a triangle's
    // straight side would cut it off.
    std::vector<float> angles{0, end};
    for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)}) {
        // Swapping atan2's arguments measures from straight up. Corners not reached yet are pulled
        // back to the end. At 50 per cent around the centre the angles are 0, 45, 135 and three
        // times 180 degrees.
        const float angle = std::atan2((corner.x - midpoint_.x) * sense, corner.y - midpoint_.y);
        angles.push_back(std::min(angle < 0 ? angle + kFullTurn : angle, end));
    }
    std::ranges::sort(angles);

    const auto vertex = [&](Vec2 share) {
        const Size picture = texture_->size();
        return Vertex{{share.x * width(), share.y * height()},
                      {share.x * picture.width, (1 - share.y) * picture.height}};
    };
    const auto rim = [&](float angle) {
        return vertex(edgePoint(midpoint_, {std::sin(angle) * sense, std::cos(angle)}));
    };
    std::vector<Vertex> vertices;
    for (size_t i = 1; i < angles.size(); ++i) {
        // Equal neighbours would make empty triangles. The example above leaves three, and 0 per
        // cent leaves none.
        if (angles[i] > angles[i - 1])
            vertices.insert(vertices.end(), {vertex(midpoint_), rim(angles[i - 1]), rim(angles[i])});
    }
    renderer.drawTriangles(texture_.get(), vertices, toWindow, tint);
}

Action act::progressFromTo(double seconds, float fromPercentage, float toPercentage) {
    return tween(seconds, [=](Node& node) -> Apply {
        // The cast is made once, when the tween binds to its node; on another kind of node the
        // action does nothing.
        return [=, timer = dynamic_cast<ProgressTimer*>(&node)](float share) {
            if (timer) timer->setPercentage(std::lerp(fromPercentage, toPercentage, share));
        };
    });
}

}  // namespace vuro
