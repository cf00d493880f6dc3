#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

class ImageView;
class Label;

// A box that a tap ticks and clears, with a caption to its right that can be tapped as well. Anchor: centre.
class CheckBox : public Widget {
public:
    CheckBox();
    CheckBox(const CheckBox& other);

    void setImages(std::string_view off, std::string_view on);

    bool isSelected() const { return selected_; }
    void setSelected(bool on);  // calls no handler
    // Comes before the touch handlers, which therefore see the new state as well.
    void onChange(std::function<void(bool selected)> handler) { changeHandler_ = std::move(handler); }

    void setText(std::string_view text) override;
    std::string text() const override;
    Label& caption() const { return *caption_; }

    void setSize(Size size) override;  // without it, box and caption decide

protected:
    Ref<Node> cloneSelf() const override;
    void refreshLook() override;
    void handleTouch(TouchPhase phase, Touch& touch) override;

private:
    std::string offImage_, onImage_;
    std::function<void(bool)> changeHandler_;
    ImageView* box_;
    Label* caption_;
    bool selected_ = false, sized_ = false;
};

}  // namespace vuro
