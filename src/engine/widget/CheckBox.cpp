/*
 * Keeps a ticked state and shows it as one of two pictures with a caption beside it. Setters store
 * their value and call refreshLook, which does picture, size, positions and opacity in one pass; a
 * finished tap flips the state the same way and then tells the change handler.
 */
#include "engine/widget/CheckBox.h"

#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {
constexpr float kCaptionGap = 8;
constexpr int kDisabledOpacity = 120;
}  // namespace

CheckBox::CheckBox() : box_(addInner(make<ImageView>())), caption_(addInner(make<Label>())) {
    setAnchor({0.5, 0.5});
    setTouchEnabled(true);
    // Both parts hang from the middle of their left edge, so refreshLook can place them by their
    // left x alone.
    box_->setAnchor({0, 0.5});
    caption_->setAnchor({0, 0.5});
}

CheckBox::CheckBox(const CheckBox& other)
    : Widget(other),
      offImage_(other.offImage_),
      onImage_(other.onImage_),
      changeHandler_(other.changeHandler_),
      box_(addInner(other.box_->cloneAs<ImageView>())),
      caption_(addInner(other.caption_->cloneAs<Label>())),
      selected_(other.selected_),
      sized_(other.sized_) {}

Ref<Node> CheckBox::cloneSelf() const { return make<CheckBox>(*this); }

void CheckBox::setImages(std::string_view off, std::string_view on) {
    offImage_ = off;
    onImage_ = on;
    refreshLook();
}

void CheckBox::setSelected(bool on) {
    selected_ = on;
    refreshLook();
}

void CheckBox::setText(std::string_view text) {
    caption_->setText(text);
    refreshLook();
}

std::string CheckBox::text() const { return caption_->text(); }

void CheckBox::setSize(Size size) {
    Widget::setSize(size);
    sized_ = true;
    refreshLook();
}

void CheckBox::refreshLook() {
    const std::string& image = selected_ ? onImage_ : offImage_;
    // The picture has to be loaded before anything is measured, as the box takes its width and
    // height from it.
    if (!image.empty() && image != box_->path()) box_->loadOrStandIn(image);
    const float captionX = box_->width() + kCaptionGap;
    // A box 30 wide with a caption of 100 gives 30 + 8 + 100 = 138. Without text it is just 30: an
    // empty label still has a width, hence the test of the text.
    if (!sized_) Widget::setSize({text().empty() ? box_->width() : captionX + caption_->width(), box_->height()});
    box_->setPosition(0, height() / 2);
    caption_->setPosition(captionX, height() / 2);
    for (Node* part : innerChildren()) part->setOpacity(looksDisabled() ? kDisabledOpacity : 255);
}

void CheckBox::handleTouch(TouchPhase phase, Touch&) {
    if (phase != TouchPhase::Ended) return;
    setSelected(!selected_);
    // The handler is copied first, so it may call onChange and replace itself while it runs.
    if (const auto handler = changeHandler_) handler(selected_);
}

}  // namespace vuro
