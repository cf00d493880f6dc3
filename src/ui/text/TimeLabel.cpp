#include "ui/text/TimeLabel.h"

#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "engine/text/TextNode.h"

namespace vuro {

TimeLabel::TimeLabel() : label(addInner(make<TextNode>())) {}

Ref<TimeLabel> TimeLabel::create(int seconds, std::string name, Callback everyFn, Callback endFn, bool autoStart) {
    auto created = make<TimeLabel>();
    created->lefttime = seconds;
    created->setName(std::move(name));
    created->everyFunc = std::move(everyFn);
    created->endFunc = std::move(endFn);
    if (autoStart) created->start();
    return created;
}

void TimeLabel::start() {
    if (lefttime > 0 && !name().empty()) {
        const auto id = std::make_shared<std::string>(name());
        timer_ = id;
        KMTimer::setTimer(*id, 1, KMTimer::kEndless, [self = Weak<TimeLabel>(this), id] {
            if (self) self->tick();
        });
    }
    updateLeftTime();
}

void TimeLabel::tick() {
    if (const Callback every = everyFunc) every();
    if (!timer_.expired()) updateLeftTime();
}

void TimeLabel::updateLeftTime() {
    if (lefttime > 0) return label->setText(Func::second2Src(lefttime--));
    // Before the callback, which may start the label again.
    stop();
    if (const Callback end = endFunc; end && lefttime == 0) end();
}

void TimeLabel::stop() {
    if (const auto id = timer_.lock()) KMTimer::killTimer(*id);
    timer_.reset();
}

std::string TimeLabel::text() const { return label->text(); }

void TimeLabel::onRemoved() {
    stop();
    Widget::onRemoved();
}

}  // namespace vuro
