#include "ui/notice/MessageChannel.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Director.h"
#include "engine/sprite/NineSlice.h"
#include "ui/notice/NoticeText.h"
#include "ui/page/BasePage.h"

namespace vuro {

namespace {

struct Metrics {
    size_t batch;
    float lineWidth, margin, lineSpace;
};

constexpr Metrics metricsOf(MessageChannel::Kind kind) {
    return kind == MessageChannel::Kind::Middle ? Metrics{6, 400, 30, 10} : Metrics{4, 320, 10, 0};
}

constexpr double kGatherSeconds = 0.08;  // what comes meanwhile joins the first batch
constexpr double kStaggerSeconds = 0.05, kSlideSeconds = 0.1, kFadeSeconds = 0.2;
constexpr char kOfFight[] = "ofFight", kNews[] = "news";  // names of what is on screen
constexpr float kAbovePages = 1000, kSlotHeight = 40, kLeftColumnY = 300, kLeastTextHeight = 24;

}  // namespace

MessageChannel::Message MessageChannel::build(Kind kind, std::string_view text, std::optional<float> width) {
    const Metrics metrics = metricsOf(kind);
    const NoticeTextStyle style{.lineSpace = metrics.lineSpace};
    const float room = width.value_or(metrics.lineWidth);
    auto item = makeNoticeText(text, room, style);
    // Two lines part at a comma, so that no word stands alone.
    if (const size_t comma = text.rfind("，"); item->height() > 2 * style.fontSize && comma != text.npos) {
        const size_t part = comma + std::string_view("，").size();
        const auto parted = makeNoticeText(valueToString(text.substr(0, part), "\n", text.substr(part)), 0, style);
        if (writtenWidth(*parted) <= room) item = parted;
    }
    const float textHeight = std::max(item->height(), kLeastTextHeight);
    const float fullWidth = (width ? writtenWidth(*item) : metrics.lineWidth) + metrics.margin;

    const auto node = make();
    node->setPassesColorDown(true);
    node->add(make<NineSlice>("godui/base/B_bg15.png", Rect(15, 15, 1, 1)))->setSize({fullWidth, textHeight + 8});
    node->add(item)->setPosition(-writtenWidth(*item) / 2, -textHeight / 2);
    return {node, {fullWidth, textHeight + 3}};
}

void MessageChannel::show(std::string_view text, const NoticeOptions& options, bool aside) {
    if (!options.allowDuplicate &&
        std::ranges::count(msgList_, text, &Waiting::text) + std::ranges::count(aside_, text, &Waiting::text) > 0) {
        cclogex("showNoticeMsg reduplicate,txt=", text);
        return;
    }
    TipsLayer::echo(ChatEcho::kPersonal, text);
    (aside ? aside_ : msgList_).push_back({std::string(text), options.ofFight, options.isNews});
    if (!aside && !isRunAction_) start(options);
}

void MessageChannel::start(const NoticeOptions& options) {
    const double hold = options.holdSeconds > 0 ? options.holdSeconds : NoticeOptions().holdSeconds;
    const Action tick = act::call([this, hold] { showBatch(hold); });
    stopAllActions();
    setDepth(BasePage::getTopZ() + kAbovePages);
    runAction(act::sequence(
        {act::delay(kGatherSeconds), act::forever(act::sequence({tick, act::delay(options.batchSeconds)}))}));
    isRunAction_ = true;
}

void MessageChannel::pause() {
    stopAllActions();
    isRunAction_ = true;
}

void MessageChannel::setAside() {
    for (Node* message : children()) {
        if (message->name() != kNews) continue;
        aside_.push_back({message->data().toText(), false, true});
        message->remove();
    }
    const bool isPaused = isRunAction_ && !hasActions();
    const auto waitsOn = [isPaused](const Waiting& one) { return isPaused || one.isNews; };
    std::ranges::copy_if(msgList_, std::back_inserter(aside_), waitsOn);
    std::erase_if(msgList_, waitsOn);
    if (isPaused) stop();
}

void MessageChannel::bringBack() {
    if (aside_.empty()) return;
    msgList_.insert(msgList_.begin(), aside_.begin(), aside_.end());
    aside_.clear();
    if (!isRunAction_) start({});
}

void MessageChannel::forgetWaiting() {
    msgList_.clear();
    aside_.clear();
    stop();
}

void MessageChannel::stop() {
    stopAllActions();
    isRunAction_ = false;
}

bool MessageChannel::takeBack(std::string_view text) {
    const auto isIt = [text](const Waiting& one) { return one.text == text; };
    return std::erase_if(msgList_, isIt) + std::erase_if(aside_, isIt) > 0;
}

void MessageChannel::dropFightNews() {
    std::erase_if(msgList_, &Waiting::ofFight);
    for (Node* message : children()) {
        if (message->name() == kOfFight) message->remove();
    }
}

void MessageChannel::showBatch(double holdSeconds) {
    if (msgList_.empty()) return stop();
    const size_t batch = metricsOf(kind_).batch;
    const float base = kind_ == Kind::Middle ? Director::windowSize().height / 2 : kLeftColumnY;
    float top = base + kSlotHeight * static_cast<float>(std::min(msgList_.size(), batch - 1));
    for (size_t index = 0; index < batch && !msgList_.empty(); ++index) {
        const Waiting next = std::move(msgList_.front());
        msgList_.pop_front();
        const Message message = build(kind_, next.text);
        message.node->setName(next.ofFight ? kOfFight : next.isNews ? kNews : "");
        message.node->data() = next.text;
        addTipMsg(message, top - message.room.height / 2, kStaggerSeconds * static_cast<double>(index), holdSeconds);
        top -= message.room.height;
    }
}

void MessageChannel::addTipMsg(const Message& message, float y, double delay, double holdSeconds) {
    Node& node = *add(message.node);
    const bool slides = kind_ == Kind::Left;
    node.setPosition(slides ? -message.room.width : Director::windowSize().width / 2, y);
    node.setVisible(slides);
    const Action enter = slides ? act::moveTo(kSlideSeconds, {message.room.width / 2, y}) : act::show();
    node.runActionNow(act::sequence({act::delay(delay), enter}));
    node.runAction(act::sequence({act::delay(holdSeconds), act::fadeOut(kFadeSeconds), act::removeSelf()}));
}

}  // namespace vuro
