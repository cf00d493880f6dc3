#pragma once

#include "engine/scene/Node.h"
#include "engine/sprite/SpriteFrame.h"

namespace vuro {

// A picture, anchored at its centre. Each new picture brings its own size; setSize afterwards stretches it.
class Sprite : public Node {
public:
    Sprite();
    explicit Sprite(std::string_view path);  // a frame's name or an image; a stand-in when there is neither
    explicit Sprite(SpriteFrame frame);      // or a texture

    bool setImage(std::string_view path);  // false, and no change, when there is no such frame or image
    void setFrame(SpriteFrame frame);
    void setTexture(TexturePtr texture) { setFrame(std::move(texture)); }  // null shows nothing
    // Pixels from the texture's upper left. A negative height mirrors; beyond the image its edge pixels stretch.
    void setTextureRect(const Rect& rect) { setFrame({frame_.texture, rect}); }

    const SpriteFrame& frame() const { return frame_; }
    const TexturePtr& texture() const { return frame_.texture; }

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    SpriteFrame frame_;
    bool wholeTexture_ = false;  // stays so when the texture is reloaded with another size
};

namespace act {

// On a Sprite: shows each frame for `secondsEach`; the last one stays.
Action animate(std::vector<SpriteFrame> frames, double secondsEach);

}  // namespace act

}  // namespace vuro
