/*
 * Moves an object along walk_.path, the corners still ahead of it in map pixels. GotoPxPos finds
 * the path and beginWalk switches on the frame updates; each update then covers speed times time
 * through walkOn, or followOn for an object on a leader's trail. moveTo places the object and
 * tells of it, and endWalk finishes. walk_.number rises when a walk begins or is dropped, so code
 * that has sent an event compares it before going on.
 */
#include <utility>

#include "engine/world/KMBaseObject.h"
#include "engine/world/SceneManager.h"

// Every event may destroy the object or give it another walk. `walk_.number` tells.
namespace vuro {

void KMBaseObject::SetPixelPos(Vec2 pixel) {
    // The sum is not finite if either coordinate is not, so one test covers both.
    if (!std::isfinite(pixel.x + pixel.y)) return;
    const uint64_t walk = walk_.number;
    // Followers leave the trail before the jump. The loop runs over a copy because their PathStop
    // handlers may change the list.
    for (KMBaseObject* follower : std::vector(followers_)) follower->leaveTrail();
    moveTo(pixel);
    if (walk_.number == walk) StopMove();
}

void KMBaseObject::moveTo(Vec2 pixel) {
    const Vec2 old = position();
    setPosition(pixel);
    updateOrder();
    if (shadow_) shadow_->updateOrder();
    // The view follows before Move is sent, so handlers find it up to date.
    if (SceneManager& scene = SceneManager::getInstance(); scene.GetBindViewObject() == this) scene.updateView();
    sendObjectEvent(ObjectEvent::Move{old.x, old.y, pixel.x, pixel.y});
}

void KMBaseObject::NotifyPositionChanged() { moveTo(position()); }

bool KMBaseObject::GotoPos(int cellX, int cellY, int stopShort, bool append, int source) {
    return GotoPxPos(centerOf({cellX, cellY}), stopShort, append, source);
}

bool KMBaseObject::GotoPxPos(Vec2 pixel, int stopShort, bool append, int source) {
    // Only a walk of its own can be extended. On a trail the path belongs to the leader's steps,
    // so it is replaced instead.
    append = append && walk_.moving && !following_.onTrail && !walk_.path.empty();
    if (!append) dropPath(true);
    // PathStop has just been sent, and its handler may have destroyed the object.
    if (destroyed_) return false;

    const Vec2 from = append ? walk_.path.back() : position();
    Path way = wayTo(from, pixel, walk_.maxDeep);
    shortenPath(from, way, static_cast<float>(stopShort) * kCellPixels);
    // A way that ends in its starting cell counts as none, even if the pixels differ.
    const bool found = !way.empty() && cellAt(way.back()) != cellAt(from);
    if (found && append) {
        walk_.path.insert(walk_.path.end(), way.begin(), way.end());
    } else if (found) {
        const Vec2 heading = way.front() - from;
        walk_.path = std::move(way);
        following_.onTrail = false;
        beginWalk();
        // Followers joining in beginWalk send events, which may already have stopped this walk.
        if (walk_.moving) showRunning(heading);
    } else {
        showStanding();
    }
    // Told even when no way was found. With no path left, gotoTarget gives the object's own cell.
    tellStart(source);
    return found;
}

Path KMBaseObject::wayTo(Vec2 from, Vec2 to, int maxDeep) const {
    return findPath(SceneManager::map().blocks, from, to, {isOnMap() ? m_ucPathBlock : uint8_t{0}, maxDeep});
}

void KMBaseObject::beginWalk() {
    walk_.moving = true;
    ++walk_.number;
    setUpdating(true);
    for (KMBaseObject* follower : std::vector(followers_)) follower->joinTrail();
}

void KMBaseObject::tellStart(int source) {
    const Cell target = gotoTarget();
    sendObjectEvent(ObjectEvent::StartMove{GetPosX(), GetPosY(), target.x, target.y, source});
}

void KMBaseObject::StopMove() { endWalk(true); }

void KMBaseObject::dropPath(bool isAuto) {
    // Clearing the flag first makes a nested call return at once, so each walk sends one PathStop.
    // The rest is reset before the event, so that its handler can begin a new walk.
    if (!std::exchange(walk_.moving, false)) return;
    walk_.path.clear();
    walk_.tempSpeed = 0;
    ++walk_.number;
    following_.onTrail = false;
    setUpdating(false);
    sendObjectEvent(ObjectEvent::PathStop{isAuto});
}

// It stands only after PathStop, so that a walk which begins there runs on without a hitch.
void KMBaseObject::endWalk(bool isAuto) {
    if (!walk_.moving) return;
    dropPath(isAuto);
    showStanding();
}

void KMBaseObject::showRunning(Vec2 heading) {
    constexpr float kLeastLeg = 0.01f, kLeastTurn = 1;
    if (actionLocked) return;
    if (heading.length() > kLeastLeg) {
        const float angle = toDegrees(std::atan2(heading.x, -heading.y));
        // The remainder is the shortest turn: -90 against 270 gives 0 and needs no event, while
        // 359 against 1 gives 2 and turns.
        if (std::abs(std::remainder(angle - m_fFaceAngle, 360.f)) > kLeastTurn) setFaceAngle(angle);
    }
    if (m_iActionId != EAction_RUN && walk_.moving) setActionId(EAction_RUN);
}

void KMBaseObject::showStanding() {
    // A follower waiting on the trail still counts as moving, yet has to stand.
    if (!actionLocked && m_iActionId == EAction_RUN && (!walk_.moving || following_.onTrail)) setActionId(EAction_IDLE);
}

float KMBaseObject::walkingSpeed() const {
    if (walk_.tempSpeed > 0) return walk_.tempSpeed;
    // Climbs from leader to leader; AddFollower refuses circles, so this ends.
    return m_bUseFollowTargetSpeed && leader() ? leader()->walkingSpeed() : m_fSpeed;
}

void KMBaseObject::update(double delta) {
    const float distance = walkingSpeed() * static_cast<float>(delta);
    const uint64_t walk = walk_.number;
    collectFollowers();
    // Written this way round so that a NaN distance also returns.
    if (!(distance > 0) || walk_.number != walk) return;
    if (following_.onTrail) return followOn(distance);
    walkOn(distance);
    if (walk_.number == walk && walk_.path.empty()) endWalk(false);
}

void KMBaseObject::walkOn(float distance) {
    Vec2 at = position(), heading;
    while (distance > 0 && !walk_.path.empty()) {
        heading = walk_.path.front() - at;
        const float length = heading.length();
        // With 10 to go and legs of 4 and 20, the first is used up and the remaining 6 cover 0.3
        // of the second. A leg of length 0 takes the other branch and is never divided by.
        const Vec2 next = length <= distance ? walk_.path.front() : at + heading * (distance / length);
        if (length <= distance) walk_.path.erase(walk_.path.begin());
        distance -= length;
        // Followers get each piece rather than the whole step, so their trail keeps the corners.
        for (KMBaseObject* follower : followers_) follower->extendTrail(at, next);
        at = next;
    }
    const uint64_t walk = walk_.number;
    // Moved once after the loop, so a frame sends one Move however many corners it passes.
    moveTo(at);
    if (walk_.number == walk) showRunning(heading);
}

Cell KMBaseObject::gotoTarget() const {
    if (following_.onTrail) return leader()->gotoTarget();
    return cellAt(walk_.path.empty() ? position() : walk_.path.back());
}

float KMBaseObject::GetPathTotleLen() const { return pathLength(position(), walk_.path); }

std::string KMBaseObject::GetStrPath() const {
    // Builds a JSON array of the cells of the corners ahead, or [] without a path.
    std::string text;
    for (const Vec2 corner : walk_.path) {
        const Cell cell = cellAt(corner);
        text +=
            (text.empty() ? "{\"x\":" : ",{\"x\":") + std::to_string(cell.x) + ",\"y\":" + std::to_string(cell.y) + "}";
    }
    return "[" + text + "]";
}

}  // namespace vuro
