#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

class ImageView;

// A box for other widgets, with a colour or a stretched picture behind them if wanted. Anchor: lower left.
class Panel : public Widget {
public:
    explicit Panel(Size size = {}, Color color = kTransparent);
    Panel(const Panel& other);

    Color color() const { return color_; }
    void setColor(Color color) { color_ = color; }  // its alpha doesn't pass down to the children
    void setBackground(std::string_view path);      // the middle third stretches; "" for none

    void setSize(Size size) override;  // children stay where they are

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    Color color_;
    ImageView* background_ = nullptr;
};

}  // namespace vuro
