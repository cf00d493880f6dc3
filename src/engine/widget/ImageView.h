#pragma once

#include "engine/sprite/SpriteFrame.h"
#include "engine/widget/Widget.h"

namespace vuro {

// A picture. It has the size of whatever it shows until it is given one; from then on every picture is stretched to
// that. Anchor: centre.
class ImageView : public Widget {
public:
    explicit ImageView(std::string_view path = {});  // shows a stand-in when there is no such image

    bool load(std::string_view path);  // an image or a frame's name; false, and no change, when there is none
    void loadOrStandIn(std::string_view path);
    void setFrame(SpriteFrame frame);  // or a texture; an empty one shows nothing
    const std::string& path() const { return path_; }
    Size pictureSize() const { return frame_.size; }

    // Only the middle stretches: the middle third, or the caps, in pixels from the picture's upper left.
    void setSliced(bool on) { caps_ = on ? std::optional(Rect()) : std::nullopt; }
    void setCaps(const Rect& caps) { caps_ = caps; }

    void setSize(Size size) override;
    void usePictureSize();

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    std::string path_;
    SpriteFrame frame_;
    std::optional<Rect> caps_;
    bool sized_ = false;
};

}  // namespace vuro
