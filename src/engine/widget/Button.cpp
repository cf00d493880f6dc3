/*
 * Shows a picture with a title and picks its look from four faces, one for each state. Setters
 * write to a face or a flag and then call refreshLook, which loads and tints the picture for the
 * current state. Changes of text or size go through arrange, which centres both parts and fits the
 * title. A press also shrinks the drawing in visit, leaving the layout as it is.
 */
#include "engine/widget/Button.h"

#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {
constexpr Color kPressedTint = Color::rgb(0xD8D8D8);
constexpr float kTitleMargin = 8;
}  // namespace

Button::Button(std::string_view normal, std::string_view pressed, std::string_view disabled)
    : picture_(addInner(make<ImageView>())), title_(addInner(make<Label>())) {
    setAnchor({0.5, 0.5});
    setTouchEnabled(true);
    face(State::Pressed).image = pressed;
    face(State::Disabled).image = disabled;
    // refreshLook falls back on this colour and dereferences it unchecked, so the normal face must
    // have one before setImage gets there.
    face(State::Normal).textColor = kWhite;
    setImage(normal);
}

Button::Button(const Button& other)
    : Widget(other),
      faces_(other.faces_),
      picture_(addInner(other.picture_->cloneAs<ImageView>())),
      title_(addInner(other.title_->cloneAs<Label>())),
      pressedScale_(other.pressedScale_),
      selected_(other.selected_),
      sized_(other.sized_) {
    // The cloned picture still shows the face the other button was in; this picks the one for the
    // copy's own state.
    refreshLook();
}

Ref<Node> Button::cloneSelf() const { return make<Button>(*this); }

void Button::setImage(std::string_view path, State state) {
    face(state).image = path;
    // The normal picture is loaded here even while another face shows, because the size comes from
    // it; refreshLook then puts the right one back. Widget::setSize leaves sized_ false, so a
    // later normal picture can still resize the button.
    if (state == State::Normal && !sized_ && !path.empty()) {
        picture_->loadOrStandIn(path);
        Widget::setSize(picture_->pictureSize());
        arrange();
    }
    refreshLook();
}

void Button::setSliced(bool on) { picture_->setSliced(on); }

void Button::setText(std::string_view text) {
    title_->setText(text);
    arrange();
}

std::string Button::text() const { return title_->text(); }

void Button::setFontSize(float size) {
    title_->setFontSize(size);
    arrange();
}

void Button::setTextColor(Color color, State state) {
    face(state).textColor = color;
    refreshLook();
}

void Button::setSelected(bool on) {
    selected_ = on;
    refreshLook();
}

void Button::setSize(Size size) {
    Widget::setSize(size);
    sized_ = true;
    arrange();
}

void Button::arrange() {
    picture_->setSize(size());
    picture_->setPosition(size().center());
    title_->setPosition(size().center());
    const float room = width() - 2 * kTitleMargin;
    // A button 200 wide leaves 184 for the title, so a title of 230 is scaled to 0.8. With no room
    // at all the scale stays 1 rather than turning zero or negative.
    title_->setScale(room > 0 && title_->width() > room ? room / title_->width() : 1);
}

// A selected tab stays selected to the eye also where it has been switched off against a second tap.
Button::State Button::state() const {
    if (selected_) return State::Selected;
    if (looksDisabled()) return State::Disabled;
    return isHighlighted() ? State::Pressed : State::Normal;
}

void Button::refreshLook() {
    const Face &own = face(state()), &normal = face(State::Normal);
    const bool borrowed = own.image.empty();
    const std::string& image = borrowed ? normal.image : own.image;
    picture_->setVisible(!image.empty());
    if (!image.empty() && image != picture_->path()) picture_->loadOrStandIn(image);
    picture_->setTint(borrowed && state() == State::Pressed ? kPressedTint : kWhite);
    picture_->setColorMatrix(borrowed && state() == State::Disabled ? std::optional(kGreyMatrix) : std::nullopt);
    title_->setColor(own.textColor.value_or(*normal.textColor));
}

// Only the drawing shrinks, so that the box doesn't slip away under a finger at its edge.
void Button::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    if (!isPressed() || !isHighlighted()) return Widget::visit(renderer, parentToWindow, tint);
    // Scaling alone would pull the drawing towards the parent's origin. With the centre at (100,
    // 50) and a scale of 0.95 the shift is (5, 2.5), which brings the centre back to where it was.
    const Vec2 shift = boundingBox().center() * (1 - pressedScale_);
    Widget::visit(renderer, parentToWindow * Transform{pressedScale_, 0, 0, pressedScale_, shift.x, shift.y}, tint);
}

}  // namespace vuro
