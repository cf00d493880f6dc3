#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

class ImageView;
class Label;

// Shows a share of its bar picture, over a background and under a text if wanted. Anchor: centre.
class ProgressBar : public Widget {
public:
    enum class Direction { Right, Left, Up, Down };  // where it grows to

    ProgressBar();
    ProgressBar(const ProgressBar& other);

    // The middle third of both stretches. A bar without a size takes its picture's.
    void setBarImage(std::string_view path);
    void setBackground(std::string_view path);
    ImageView& bar() const { return *bar_; }  // for a tint

    float percent() const { return percent_; }
    void setPercent(float percent);  // clamped to 0–100
    void setDirection(Direction direction);

    void setText(std::string_view text) override;
    std::string text() const override;
    Label& caption() const { return *caption_; }

    void setSize(Size size) override;

protected:
    Ref<Node> cloneSelf() const override;
    virtual Rect track() const { return {{}, size()}; }
    virtual void arrange();

private:
    ImageView* background_;
    Node* shown_;
    ImageView* bar_;
    Label* caption_;
    float percent_ = 0;
    Direction direction_ = Direction::Right;
};

}  // namespace vuro
