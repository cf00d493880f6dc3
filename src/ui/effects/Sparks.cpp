/*
 * Moves particle emitters round a widget, along a rectangle's border or an arc of a circle. The
 * two-emitter functions call the one-emitter functions once for each tag; those replace the
 * emitter under the tag, set its starting point and hand one lap to `runLaps`, which repeats it.
 * The tags are the only record kept here of what is running, so replacing, querying and stopping
 * all go by them.
 */
#include <cmath>
#include <numbers>

#include "engine/render/TextureCache.h"
#include "ui/effects/particleEffect.h"

namespace vuro::particleEffect {
namespace {

constexpr int kKinds = 3, kOrder = 999;
constexpr float kSlowest = 0.1f, kShortestSide = 0.5f, kShortestRing = 0.2f;
constexpr float kRadiansADegree = std::numbers::pi_v<float> / 180;

Node* replaceEmitter(Node* widget, int kind, Node::Tag tag) {
    if (!widget) return nullptr;
    // Removal comes first, even when `createParticle` then gives nothing. That is how a second
    // kind of 0 clears the second emitter of an earlier run.
    widget->removeChild(tag);
    const auto emitter = createParticle(kind, tag);
    return emitter ? widget->add(emitter, kOrder) : nullptr;
}

void runLaps(Node& emitter, const Action& lap, int laps, Done done) {
    // Runs only after a counted number of laps. The emitter leaves the widget before `done` is
    // called, so a new run started from there finds the tag free.
    const auto finish = [done = std::move(done)](Node& node) {
        node.remove();
        if (done) done();
    };
    emitter.runAction(laps > 0 ? act::sequence({act::repeat(lap, laps), act::callWithNode(finish)})
                               : act::forever(lap));
}

// `sign` is 1 from the lower left corner and -1 from the upper right one.
Action borderLap(Size size, float speed, bool clockwise, float sign) {
    std::vector<Vec2> sides;
    if (size.height > 0) sides.emplace_back(0, size.height);
    // The order of the two sides sets the direction: from the lower left, up and then right is
    // clockwise. A side of no length is left out, and a flat rectangle becomes a line run to and
    // fro.
    if (size.width > 0) sides.insert(clockwise ? sides.end() : sides.begin(), Vec2(size.width, 0));
    std::vector<Action> moves;
    // The second pass takes the same sides with the opposite sign, so a lap ends where it began
    // and can be repeated without drift.
    for (const float way : {sign, -sign}) {
        // One component of a side is 0, so the sum is its length. At speed 150 a side of 300 takes
        // 2 seconds, and one of 60 takes 0.5 instead of 0.4.
        for (const Vec2 side : sides)
            moves.push_back(act::moveBy(std::max(kShortestSide, (side.x + side.y) / speed), side * way));
    }
    return act::sequence(std::move(moves));
}

}  // namespace

Ref<ParticleSystem> createParticle(int kind, Node::Tag tag) {
    if (kind < 1 || kind > kKinds) return nullptr;
    const auto emitter = ParticleSystem::load("res/particle/particle_move5.plist");
    if (!emitter) return nullptr;
    emitter->setTag(tag);
    if (kind == 1) return emitter;
    // Kinds 2 and 3 share this texture, but kind 3 uses only the given 64 by 64 part.
    const TexturePtr texture = TextureCache::load("res/particle/particle_move2.png");
    if (!texture) return nullptr;
    kind == 2 ? emitter->setTexture(texture) : emitter->setTexture(texture, {0, 0, 64, 64});
    return emitter;
}

bool runOneParticleRect(Node* widget, int kind, std::optional<Rect> rect, float speed, bool clockwise, int laps,
                        int corner, Node::Tag tag, Done done) {
    Node* emitter = replaceEmitter(widget, kind, tag);
    if (!emitter) return false;
    // With no border to follow, or a speed below `kSlowest`, the emitter stands still at the
    // centre; there are no laps, so `done` isn't called.
    if (!rect || speed < kSlowest || (rect->width <= 0 && rect->height <= 0)) {
        emitter->setPosition(rect ? rect->center() : widget->size().center());
        return true;
    }
    emitter->setPosition(Vec2(rect->x, rect->y) + (corner == 1 ? Vec2(rect->width, rect->height) : Vec2()));
    runLaps(*emitter, borderLap(rect->size(), speed, clockwise, corner == 1 ? -1 : 1), laps, std::move(done));
    return true;
}

bool runOneParticleCircle(Node* widget, int kind, Vec2 centre, float radius, float speed, int laps, float startAngle,
                          float endAngle, Node::Tag tag, Done done) {
    Node* emitter = replaceEmitter(widget, kind, tag);
    if (!emitter) return false;
    const float start = startAngle * kRadiansADegree, sweep = (endAngle - startAngle) * kRadiansADegree;
    const auto pointAt = [=](float share) {
        return centre + Vec2(std::cos(start + sweep * share), std::sin(start + sweep * share)) * radius;
    };
    // Arc length over speed: radius 50 and a full turn make about 314 points, or 2.1 seconds at
    // 150. The floor under the speed prevents a division by zero.
    const float seconds = std::max(kShortestRing, radius * std::abs(sweep) / std::max(speed, 0.01f));
    const Action lap = act::tween(seconds, [pointAt](Node& node) -> act::Apply {
        return [pointAt, &node](float share) { node.setPosition(pointAt(share)); };
    });
    emitter->setPosition(pointAt(0));
    runLaps(*emitter, lap, laps, std::move(done));
    return true;
}

void runParticleRect(Node* widget, int kind, std::optional<Rect> rect, float speed, bool clockwise, int laps,
                     int secondKind, Done done) {
    // Only the first emitter gets `done`, so the pair doesn't report twice.
    runOneParticleRect(widget, kind, rect, speed, clockwise, laps, 0, tagId, std::move(done));
    runOneParticleRect(widget, secondKind, rect, speed, clockwise, laps, 1, tagId2);
}

void runParticleRound(Node* widget, int kind, Vec2 centre, float radius, float speed, bool clockwise, int laps,
                      int secondKind, Done done) {
    // Angles grow counter-clockwise, so a clockwise lap has a negative sweep. Both emitters turn
    // the same way from opposite ends of the diameter, 180 and 0 degrees, and so stay half a turn
    // apart.
    const float sweep = clockwise ? -360 : 360;
    runOneParticleCircle(widget, kind, centre, radius, speed, laps, 180, 180 + sweep, tagId, std::move(done));
    runOneParticleCircle(widget, secondKind, centre, radius, speed, laps, 0, sweep, tagId2);
}

bool isNodeParticleRunning(const Node* widget) { return widget && (widget->child(tagId) || widget->child(tagId2)); }

void stopParticleEffect(Node* widget) {
    if (!widget) return;
    widget->removeChild(tagId);
    widget->removeChild(tagId2);
}

}  // namespace vuro::particleEffect
