/*
 * Plays one slot's effect on up to two sprites, in a layer before the body and one behind it.
 * create loads the frames, face picks the facing to draw, and play starts the sides that have it.
 * onSideDone waits until the started sides have ended, then begins the next loop or reports the
 * end.
 */
#include "world/looks/SlotEffect.h"

#include <utility>

#include "base/Text.h"
#include "config/world/effects/AnimationCsv.h"

namespace vuro {

namespace {

constexpr int kDown = 2, kLastFacing = 8;

// Swaps left and right: 1 and 3, 0 and 4, 5 and 7 change places, while 2 and 6 stay.
int mirrorOf(int dir) { return (12 - dir) % 8; }

}  // namespace

SlotEffect::Animations SlotEffect::load2DAnimation(const Animation2DRow* row) {
    Animations animations;
    if (!row || row->aniPath.empty() || (row->hasAction != 0) != (row->hasFace != 0)) return animations;
    const auto load = [&](int dir, const std::string& path) {
        if (auto animation = KMResourceManager::createPG2Animation(path)) animations[dir] = std::move(*animation);
    };
    if (!row->hasFace) load(kDown, row->aniPath);
    for (int dir = 0; row->hasFace && dir <= kLastFacing; ++dir) {
        // Bit n stands for facing n: a value of 14 loads 101.pg2, 102.pg2 and 103.pg2.
        if (row->faceInfo[0] >> dir & 1) load(dir, strformat("%s/10%d.pg2", row->aniPath.c_str(), dir));
    }
    return animations;
}

std::shared_ptr<SlotEffect> SlotEffect::create(int id, Node::Tag tag, Node& frontLayer, Node& backLayer) {
    const Animation2DRow* row = AnimationCsv::get2DAniConfig(id);
    if (!row) return nullptr;
    const auto effect = std::make_shared<SlotEffect>();
    auto& [front, back] = effect->sides_;
    front.animations = load2DAnimation(row);
    back.animations = load2DAnimation(AnimationCsv::get2DAniConfig(row->bgId));
    if (!front.animations.empty()) front.sprite = frontLayer.add(make<Sprite>(), 0, tag);
    if (!back.animations.empty()) back.sprite = backLayer.add(make<Sprite>(), 0, tag);
    // An effect thus has frames on at least one side, which viewFor relies on when it takes the
    // first facing.
    return front.sprite || back.sprite ? effect : nullptr;
}

SlotEffect::~SlotEffect() {
    for (const Side& side : sides_) {
        if (side.sprite) side.sprite->remove();
    }
}

void SlotEffect::setPlace(EffectPlace place) {
    for (const Side& side : sides_) {
        if (!side.sprite) continue;
        side.sprite->setPosition(place.offset);
        side.sprite->setScale(place.scale > 0 ? place.scale : 1);
    }
}

void SlotEffect::setLoops(int loops, std::function<void()> playedOut) {
    // The empty view has facing -1, which viewFor doesn't return, so the next face calls play.
    if (loopMax > 0 || loops > 0) shown_ = {};
    loopMax = loops;
    loopNumber = 0;
    playedOut_ = std::move(playedOut);
}

SlotEffect::View SlotEffect::viewFor(int dir) const {
    const Animations& drawn = sides_[sides_[0].animations.empty() ? 1 : 0].animations;
    if (drawn.contains(dir)) return {dir, false};
    // When 5 isn't drawn but 7 is, 7 is shown flipped.
    if (drawn.contains(mirrorOf(dir))) return {mirrorOf(dir), true};
    return {drawn.contains(kDown) ? kDown : drawn.begin()->first, false};
}

void SlotEffect::face(int dir) {
    const View view = viewFor(dir);
    if (std::exchange(shown_, view) != view) play();
}

void SlotEffect::play() {
    playing_ = 0;
    for (const Side& side : sides_) {
        if (!side.sprite) continue;
        const auto animation = side.animations.find(shown_.dir);
        side.sprite->stopAllActions();
        side.sprite->setVisible(animation != side.animations.end());
        // A hidden side isn't counted, or playing_ wouldn't get down to 0.
        if (!side.sprite->isVisible()) continue;
        ++playing_;
        side.sprite->setFlippedX(shown_.mirrored);
        side.sprite->setFrame(animation->second.firstFrame());
        side.sprite->runAction(
            act::sequence({animation->second.createAnimateAction(), act::call([this] { onSideDone(); })}));
    }
}

void SlotEffect::onSideDone() {
    if (--playing_ > 0) return;
    // With a loopMax of 3 the first two ends play again and the third is the last.
    if (loopMax <= 0 || ++loopNumber < loopMax) return play();
    // Moved out first, so the function outlives the effect while it runs. A limited count needs a
    // callable one, as an empty std::function throws.
    std::exchange(playedOut_, {})();  // which may destroy this effect
}

}  // namespace vuro
