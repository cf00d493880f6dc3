#include <utility>

#include "engine/world/KMBaseObject.h"

// A follower on the trail has a path that ends where its leader stands and grows with each of the leader's steps. It
// walks all of that path but its offset.
namespace vuro {

void KMBaseObject::AddFollower(KMBaseObject* follower, int offset) {
    if (!follower || follower->destroyed_ || destroyed_) return;
    for (const KMBaseObject* ahead = this; ahead; ahead = ahead->leader()) {
        if (ahead == follower) return;
    }
    follower->following_.offset = std::max(offset, 0);
    if (follower->leader() == this) return;

    const bool trailed = follower->following_.onTrail;
    if (follower->leader()) std::erase(follower->leader()->followers_, follower);
    follower->following_.leader = this;
    followers_.push_back(follower);
    if (trailed) follower->leaveTrail();
    if (IsInMove()) follower->joinTrail();
}

void KMBaseObject::DelFollower(KMBaseObject* follower) {
    if (std::erase(followers_, follower) == 0) return;
    if (std::exchange(follower->following_, {}).onTrail) follower->StopMove();
}

void KMBaseObject::ClearFollower() {
    for (KMBaseObject* follower : std::vector(followers_)) DelFollower(follower);
}

int64_t KMBaseObject::NextFollowerOid(int64_t oid) const {
    auto next = followers_.begin();
    if (oid != 0) {
        // From the back, so that two followers with one id can't lead a caller in a circle.
        next = std::find_if(followers_.rbegin(), followers_.rend(), [oid](auto* one) {
                   return one->m_ullOid == oid;
               }).base();
        if (next == followers_.begin()) return 0;
    }
    return next == followers_.end() ? 0 : (*next)->m_ullOid;
}

int KMBaseObject::GetFollowOffset(int64_t oid) const {
    if (oid == 0) return following_.offset;
    const auto found = std::ranges::find(followers_, oid, &KMBaseObject::GetOid);
    return found == followers_.end() ? 0 : (*found)->following_.offset;
}

void KMBaseObject::joinTrail() {
    if (following_.onTrail) return;
    dropPath(true);
    if (!leader() || destroyed_) return showStanding();
    const Vec2 end = leader()->position();
    walk_.path = wayTo(position(), end, 0);
    if (walk_.path.empty() || walk_.path.back() != end) walk_.path.push_back(end);
    following_.onTrail = true;
    beginWalk();
    tellStart(0);
}

// Those that were placed, or whose own walk has ended, while their leader walks on. Their events may change the list.
void KMBaseObject::collectFollowers() {
    for (size_t i = 0; i < followers_.size() && IsInMove(); ++i) {
        if (!followers_[i]->IsInMove()) followers_[i]->joinTrail();
    }
}

void KMBaseObject::leaveTrail() {
    if (following_.onTrail) StopMove();
}

void KMBaseObject::extendTrail(Vec2 from, Vec2 to) {
    if (!following_.onTrail || from == to) return;
    Path& path = walk_.path;
    const Vec2 before = from - (path.size() > 1 ? path[path.size() - 2] : position()), step = to - from;
    const float along = before.x * step.x + before.y * step.y, across = before.x * step.y - before.y * step.x;
    const bool straightOn = along > 0 && std::abs(across) < along * 1e-3f;
    if (straightOn && !path.empty()) path.pop_back();
    path.push_back(to);
}

void KMBaseObject::followOn(float distance) {
    constexpr float kLeastStep = 0.01f;
    const uint64_t walk = walk_.number;
    const float room = GetPathTotleLen() - static_cast<float>(following_.offset) * kCellPixels;
    if (room > kLeastStep) {
        walkOn(std::min(distance, room));
    } else if (leader()->IsInMove()) {
        showStanding();
    }
    if (walk_.number == walk && room <= distance && !leader()->IsInMove()) endWalk(false);
}

}  // namespace vuro
