/*
 * Shows one frame over the node's whole size and can step through a list of frames as an action.
 * Pictures given by name, image or texture end up in setFrame, which also resets the node's size,
 * so a stretch has to be set after the picture.
 */
#include "engine/sprite/Sprite.h"

#include "engine/render/TextureCache.h"

namespace vuro {

Sprite::Sprite() { setAnchor({0.5, 0.5}); }

Sprite::Sprite(std::string_view path) : Sprite() {
    if (!path.empty() && !setImage(path)) setFrame(TextureCache::loadOrStandIn(path));
}

Sprite::Sprite(SpriteFrame frame) : Sprite() { setFrame(std::move(frame)); }

bool Sprite::setImage(std::string_view path) {
    auto frame = SpriteFrameCache::load(path);
    if (frame) setFrame(std::move(*frame));
    return frame.has_value();
}

void Sprite::setFrame(SpriteFrame frame) {
    frame_ = std::move(frame);
    // True just when the frame covers the entire texture untrimmed; draw then follows a change of
    // the texture's size.
    wholeTexture_ = frame_.texture && frame_.rect == frame_.texture->bounds() && frame_.size == frame_.rect.size();
    setSize(frame_.size);
}

Ref<Node> Sprite::cloneSelf() const { return make<Sprite>(*this); }

void Sprite::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    // Assigned directly, not through setFrame, so that the node keeps the size it has.
    if (wholeTexture_ && frame_.size != frame_.texture->size()) frame_ = SpriteFrame(frame_.texture);
    frame_.draw(renderer, size(), toWindow, tint);
}

Action act::animate(std::vector<SpriteFrame> frames, double secondsEach) {
    // Shared, so the list is not copied for each run or step.
    const auto shared = std::make_shared<const std::vector<SpriteFrame>>(std::move(frames));
    return tween(secondsEach * double(shared->size()), [shared](Node& node) -> Apply {
        // Starting at -1 makes the first step set a frame even when its index is 0.
        return [shared, sprite = dynamic_cast<Sprite*>(&node), shown = -1](float share) mutable {
            const int count = int(shared->size());
            if (!sprite || count == 0) return;
            // The small addition makes up for rounding just below a whole number. With 4 frames,
            // share 0.5 gives index 2, and share 1 gives 4, held to 3.
            const int index = std::clamp(int(share * float(count) + 1e-4f), 0, count - 1);
            // Set only on a change, as setFrame would undo a size given meanwhile.
            if (index != shown) sprite->setFrame((*shared)[size_t(index)]);
            shown = index;
        };
    });
}

}  // namespace vuro
