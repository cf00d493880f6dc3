#pragma once

#include "engine/scene/Node.h"
#include "engine/sprite/SpriteFrame.h"

namespace vuro {

// A picture whose middle stretches to the node's size while its corners keep theirs; they shrink only when the node
// is smaller than they are. Anchored at its centre.
class NineSlice : public Node {
public:
    NineSlice();
    explicit NineSlice(std::string_view path, const Rect& caps = {});  // a stand-in when there is no such image
    explicit NineSlice(TexturePtr texture, const Rect& caps = {});

    // The node keeps its size, unless it has none yet.
    bool setImage(std::string_view path);  // false, and no change, when there is no such image
    void setTexture(TexturePtr texture);
    const TexturePtr& texture() const { return texture_; }
    Size pictureSize() const { return texture_ ? texture_->size() : Size(); }

    // The part that stretches, in pixels from the picture's upper left. An empty one means the middle third.
    void setCaps(const Rect& caps) { caps_ = caps; }
    const Rect& caps() const { return caps_; }

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    TexturePtr texture_;
    Rect caps_;
    bool standIn_ = false;
};

// How a NineSlice cuts and places its picture, for nodes that draw one themselves.
SliceGrid nineSliceGrid(Size picture, const Rect& caps, Size box);

}  // namespace vuro
