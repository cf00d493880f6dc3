/*
 * Shows frame animations in layered sprites, one layer a slot, and turns the progress of slot 0
 * into the owner's loop and attack events. A look passes from show() through a load, at once or in
 * the background, to arrive(), which stores the animation and starts it. A layer without an
 * animation is still waiting for its load. The loop count and the stopped and played-out flags
 * outlast a change of look, so turning goes on with the same action; play() starts afresh.
 */
#include "engine/world/FrameBody.h"

#include "engine/io/Files.h"
#include "engine/world/KMBaseObject.h"

namespace vuro {

namespace {

FrameBody::Catalog& catalog() {
    static FrameBody::Catalog catalog;
    return catalog;
}

// An empty box is left out instead of stretching the result to its corner. Ranges in x of 0 to 10
// and 5 to 20 give left 0 and width 20.
Rect united(const Rect& a, const Rect& b) {
    if (a.empty() || b.empty()) return a.empty() ? b : a;
    const float left = std::min(a.x, b.x), bottom = std::min(a.y, b.y);
    return {left, bottom, std::max(a.right(), b.right()) - left, std::max(a.top(), b.top()) - bottom};
}

}  // namespace

void FrameBody::setCatalog(Catalog newCatalog) { catalog() = std::move(newCatalog); }

FrameLook FrameBody::lookOf(int body, int action, int dir) {
    const auto known = catalog() ? catalog()(body, action, dir) : std::nullopt;
    return known.value_or(FrameLook{.path = "res/resdata/effect/" + std::to_string(body) + ".pg2"});
}

FrameBody::FrameBody(KMBaseObject& owner) : owner_(owner) { setPassesColorDown(true); }

bool FrameBody::show(int slot, const FrameLook& look) {
    // Also true while this look is still loading, so asking again starts no second load.
    if (layers_.contains(slot) && layers_.at(slot).look == look) return true;
    if (!Files::exists(look.path)) {
        clear(slot);
        return false;
    }
    Layer& layer = layers_[slot];
    if (!layer.sprite) add(layer.sprite = make<Sprite>(), slot);
    layer.sprite->stopAllActions();
    layer.look = look;
    layer.animation.reset();
    if (slot == 0) showBack(look);

    if (owner_.m_iLoadAniType == ELoadAni_Async && !AnimationCache::isLoaded(look.path)) {
        loadInBackground(slot, look.path);
    } else {
        arrive(slot, KMResourceManager::createPG2Animation(look.path));
    }
    // An immediate load that failed has cleared the slot by now; one in the background still
    // counts as shown.
    return layers_.contains(slot);
}

void FrameBody::showBack(const FrameLook& body) {
    if (body.backPath.empty()) return clear(kBackSlot);
    show(kBackSlot,
         {.path = body.backPath, .flipped = body.flipped, .timeScale = body.timeScale, .opacity = body.opacity});
}

void FrameBody::loadInBackground(int slot, const std::string& path) {
    KMResourceManager::loadPG2Animation(path, [self = Weak(this), slot, path](auto animation) {
        // By now the body may be gone, or the slot cleared, filled or given another path; the
        // result is then dropped. If only flip, speed or opacity changed, it is still used, since
        // arrive() reads the layer's present look.
        if (!self || !self->isWaitingFor(slot, path) || self->owner_.isDestroyed()) return;
        // An animation that failed to load ends no loop, so onLoopEnded() would not destroy an
        // owner that waits for the end; that is done here.
        const bool neverEnds = !animation && slot == 0 && self->owner_.m_bPlayEndToRelease;
        self->arrive(slot, std::move(animation));
        if (neverEnds) self->owner_.destroy();
    });
}

bool FrameBody::isWaitingFor(int slot, const std::string& path) const {
    const auto found = layers_.find(slot);
    return found != layers_.end() && !found->second.animation && found->second.look.path == path;
}

void FrameBody::arrive(int slot, std::optional<KMAnimation> animation) {
    if (!animation) return clear(slot);
    Layer& layer = layers_.at(slot);
    layer.animation = std::move(animation);
    layer.sprite->setScale(layer.look.flipped ? -1 : 1, 1);
    layer.sprite->setOpacity(layer.look.opacity);
    play(slot, layer);
}

// Emptying slot 0 also drops the back picture and the loop count. The inner call has slot -1 and
// returns early, which ends the recursion.
void FrameBody::clear(int slot) {
    if (const auto layer = layers_.extract(slot)) layer.mapped().sprite->remove();
    if (slot != 0) return;
    loops_ = 0;
    playedOut_ = false;
    clear(kBackSlot);
}

void FrameBody::play() {
    stopped_ = playedOut_ = false;
    loops_ = 0;
    for (const auto& [slot, layer] : layers_) play(slot, layer);
}

void FrameBody::play(int slot, const Layer& layer) {
    if (!layer.animation) return;
    layer.sprite->stopAllActions();
    // A turn after the last loop shows the final pose in the new facing instead of playing again.
    if (playedOut_) return layer.sprite->setFrame(layer.animation->frameSets.back().frames.back());
    layer.sprite->setFrame(layer.animation->firstFrame());
    if (stopped_) return;

    const double timeScale = layer.look.timeScale / (owner_.m_animationSpeed > 0 ? owner_.m_animationSpeed : 1);
    if (slot != 0) {
        const Action pass = layer.animation->createAnimateAction(timeScale);
        const int loops = owner_.m_iMaxLoopCount;
        layer.sprite->runAction(loops > 0 ? act::repeat(pass, loops) : act::forever(pass));
        return;
    }
    std::vector<Action> steps;
    // Counts units to the end of the present set: with sets of 3 and 2 units, an attack on the
    // second is told with 5, after its frames have played.
    int frame = 0;
    for (const FrameSet& set : layer.animation->frameSets) {
        steps.push_back(act::animate(set.frames, set.delayPerUnit * timeScale));
        frame += set.totalUnits();
        if (set.attack)
            steps.push_back(act::call([this, frame] { owner_.sendObjectEvent(ObjectEvent::Attack{frame}); }));
    }
    steps.push_back(act::call([this] { onLoopEnded(); }));
    layer.sprite->runAction(act::forever(act::sequence(std::move(steps))));
}

void FrameBody::onLoopEnded() {
    ++loops_;
    // With a limit of 3 the third pass sets this; >= also catches a limit lowered during play.
    playedOut_ = owner_.m_iMaxLoopCount > 0 && loops_ >= owner_.m_iMaxLoopCount;
    // Must come before the event, or a run that a handler starts with play() would be stopped.
    // play() also resets playedOut_, which then spares the owner below.
    if (playedOut_) sprite(0)->stopAllActions();
    owner_.sendObjectEvent(ObjectEvent::AnimationLoop{loops_});  // which may start it again
    if (playedOut_ && owner_.m_bPlayEndToRelease) owner_.destroy();
}

void FrameBody::stop() {
    stopped_ = true;
    for (const auto& [slot, layer] : layers_) layer.sprite->stopAllActions();
}

void FrameBody::recolor(int slot, const std::optional<ColorMatrix>& matrix) {
    for (const auto& [own, layer] : layers_) {
        // The back slot, -1, counts as 0 here, so recolouring the body takes the picture behind it
        // along.
        if (slot < 0 || std::max(own, 0) == slot) layer.sprite->setColorMatrix(matrix);
    }
}

Sprite* FrameBody::sprite(int slot) const {
    const auto found = layers_.find(slot);
    return found == layers_.end() ? nullptr : found->second.sprite.get();
}

const FrameLook* FrameBody::bodyLook() const { return layers_.contains(0) ? &layers_.at(0).look : nullptr; }

Rect FrameBody::pictureBox(int slot) const {
    const Sprite* shown = sprite(slot);
    return shown ? shown->toParent().apply(Rect(shown->frame().margin, shown->frame().rect.size())) : Rect();
}

Rect FrameBody::bounds() const {
    Rect box;
    for (const auto& entry : layers_) box = united(box, pictureBox(entry.first));
    return toParent().apply(box);
}

bool FrameBody::isTouchedAt(Vec2 windowPoint) const {
    // Boxes are tested one by one, so a gap between parts is no hit, though it lies inside
    // bounds().
    return std::ranges::any_of(layers_, [this, point = toLocal(windowPoint)](const auto& entry) {
        const Rect box = pictureBox(entry.first);
        return !box.empty() && box.contains(point);
    });
}

}  // namespace vuro
