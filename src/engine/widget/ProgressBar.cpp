#include "engine/widget/ProgressBar.h"

#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"

namespace vuro {

ProgressBar::ProgressBar()
    : background_(addInner(make<ImageView>())),
      shown_(addInner(make<Widget>())),
      bar_(shown_->add(make<ImageView>())),
      caption_(addInner(make<Label>())) {
    setAnchor({0.5, 0.5});
    shown_->setClipping(true);
    for (ImageView* picture : {background_, bar_}) {
        picture->setSliced(true);
        picture->setAnchor({});
    }
}

ProgressBar::ProgressBar(const ProgressBar& other)
    : Widget(other),
      background_(addInner(other.background_->cloneAs<ImageView>())),
      shown_(addInner(other.shown_->clone())),
      bar_(static_cast<ImageView*>(shown_->children().front())),
      caption_(addInner(other.caption_->cloneAs<Label>())),
      percent_(other.percent_),
      direction_(other.direction_) {}

Ref<Node> ProgressBar::cloneSelf() const { return make<ProgressBar>(*this); }

void ProgressBar::setBarImage(std::string_view path) {
    bar_->loadOrStandIn(path);
    setSize(size() == Size() ? bar_->pictureSize() : size());
}

void ProgressBar::setBackground(std::string_view path) { background_->loadOrStandIn(path); }

void ProgressBar::setPercent(float percent) {
    percent_ = std::isnan(percent) ? 0 : std::clamp(percent, 0.f, 100.f);
    arrange();
}

void ProgressBar::setDirection(Direction direction) {
    direction_ = direction;
    arrange();
}

void ProgressBar::setText(std::string_view text) { caption_->setText(text); }

std::string ProgressBar::text() const { return caption_->text(); }

void ProgressBar::setSize(Size size) {
    Widget::setSize(size);
    arrange();
}

void ProgressBar::arrange() {
    const Rect whole = track();
    Rect part = whole;
    (direction_ == Direction::Up || direction_ == Direction::Down ? part.height : part.width) *= percent_ / 100;
    if (direction_ == Direction::Left) part.x = whole.right() - part.width;
    if (direction_ == Direction::Down) part.y = whole.top() - part.height;

    background_->setPosition(whole.origin());
    background_->setSize(whole.size());
    shown_->setPosition(part.origin());
    shown_->setSize(part.size());
    shown_->setVisible(percent_ > 0);
    bar_->setPosition(whole.origin() - part.origin());
    bar_->setSize(whole.size());
    caption_->setPosition(whole.center());
}

}  // namespace vuro
