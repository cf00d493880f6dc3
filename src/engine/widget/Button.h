#pragma once

#include <array>

#include "engine/widget/Widget.h"

namespace vuro {

class ImageView;
class Label;

// A picture with a title; touch is on from the start. Anchor: centre.
// `makeStyled<Button>("button")` (Layout.h) gives one in the look of the windows.
class Button : public Widget {
public:
    enum class State { Normal, Pressed, Disabled, Selected };

    // Has the size of its normal picture until it is given one.
    explicit Button(std::string_view normal = {}, std::string_view pressed = {}, std::string_view disabled = {});
    Button(const Button& other);

    // A state without a picture shows the normal one: darker when pressed, grey when disabled.
    void setImage(std::string_view path, State state = State::Normal);
    void setSliced(bool on);  // only the pictures' middle third stretches

    void setText(std::string_view text) override;  // shrinks where it wouldn't fit
    std::string text() const override;
    void setFontSize(float size);
    void setTextColor(Color color, State state = State::Normal);
    Label& title() const { return *title_; }  // for shadow and outline

    // For tabs and rows: a look that stays, and that only code changes.
    bool isSelected() const { return selected_; }
    void setSelected(bool on);

    void setPressedScale(float scale) { pressedScale_ = scale; }  // of the drawing, children included

    void setSize(Size size) override;
    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

protected:
    Ref<Node> cloneSelf() const override;
    void refreshLook() override;

private:
    struct Face {
        std::string image;
        std::optional<Color> textColor;
    };

    State state() const;
    Face& face(State state) { return faces_[static_cast<size_t>(state)]; }
    void arrange();

    std::array<Face, 4> faces_;
    ImageView* picture_;
    Label* title_;
    float pressedScale_ = 0.95f;
    bool selected_ = false, sized_ = false;
};

}  // namespace vuro
