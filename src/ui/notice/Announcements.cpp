#include "ui/notice/Announcements.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/Director.h"
#include "engine/sprite/NineSlice.h"
#include "engine/widget/ImageView.h"
#include "ui/effects/KMEffect.h"
#include "ui/notice/NoticeText.h"

namespace vuro {

namespace {

constexpr double kTurnSeconds = 3;
constexpr size_t kMostWaiting = 50;
constexpr float kBottomBarHeight = 18, kBottomFontSize = 20, kTopBarHeight = 22, kTopFontSize = 18;
constexpr Node::Tag kPanelTag = 1001, kClipTag = 1002, kEffectTag = 1003;
constexpr int kBroadcastEffect = 111510;

std::string takeFirst(std::deque<std::string>& queue) {
    std::string first = std::move(queue.front());
    queue.pop_front();
    return first;
}

Action everyTurn(std::function<void()> tick) {
    return act::forever(act::sequence({act::call(std::move(tick)), act::delay(kTurnSeconds)}));
}

NineSlice& addStrip(Node& parent, std::string_view image, Size size) {
    NineSlice& strip = *parent.add(make<NineSlice>(image, Rect(100, 11, 1, 1)));
    strip.setSize(size);
    return strip;
}

Node& addClip(Node& parent, Size size) {
    Node& clip = *parent.add(make(size), 0, kClipTag);
    clip.setAnchor({0.5, 0.5});
    clip.setClipping(true);
    return clip;
}

}  // namespace

void BottomBar::show(std::string_view text, bool urgent) {
    while (urgent_.size() + ordinary_.size() > kMostWaiting && !ordinary_.empty()) ordinary_.pop_front();
    (urgent ? urgent_ : ordinary_).emplace_back(text);
    if (hasActions()) return;
    const float width = Director::windowSize().width;
    addStrip(*this, "newui/base/ban_gonggao1.png", {width - 100, kBottomBarHeight})
        .setPosition(width / 2, kBottomBarHeight / 2);
    runAction(everyTurn([this] { showNext(); }));
}

void BottomBar::forgetWaiting() {
    urgent_.clear();
    ordinary_.clear();
}

void BottomBar::showNext() {
    auto& queue = urgent_.empty() ? ordinary_ : urgent_;
    if (queue.empty()) {
        stopAllActions();
        return removeChildren();
    }
    const float width = Director::windowSize().width;
    RichText2& text = *add(makeNoticeText(takeFirst(queue), width, {.colorStyle = 7, .fontSize = kBottomFontSize}));
    const float height = text.height() < 24 ? 22 : text.height();
    text.setPosition((width - writtenWidth(text)) / 2, -(height + text.height()) / 2);
    text.runAction(act::sequence({act::moveBy(1, {0, height}), act::delay(2), act::removeSelf()}));
}

void Banners::show(std::string_view imagePath) {
    waiting_.emplace_back(imagePath);
    if (!hasActions()) runAction(everyTurn([this] { showNext(); }));
}

void Banners::showNext() {
    if (waiting_.empty()) return stopAllActions();
    const Size window = Director::windowSize();
    Node& banner = *add(make<ImageView>(takeFirst(waiting_)));
    banner.setPosition(window.width / 2, window.height * 0.85f);
    banner.setScale(0.3f);
    banner.runAction(act::sequence({act::scaleTo(0.2, 1), act::delay(2.5), act::fadeOut(0.3), act::removeSelf()}));
}

void Marquee::show(std::string_view text) {
    std::string line(text);
    for (const char* lineBreak : {"\r", "\n", "<br>"}) line = replaceAll(line, lineBreak, "");
    waiting_.push_back(std::move(line));
    if (childCount() == 0) showNext();
}

void Marquee::clear() {
    waiting_.clear();
    removeChildren();
}

void Marquee::setInFight(bool inFight) {
    inFight_ = inFight;
    Node* panel = child(kPanelTag);
    if (!panel) return;
    const Size window = Director::windowSize();
    panel->setPosition(window.width / 2 + (inFight ? 60 : 0), window.height - (inFight ? 130 : 160));
    child(kClipTag)->setPosition(panel->position() + Vec2(10, 0));
}

Node& Marquee::addTopFrame() {
    const Size window = Director::windowSize();
    const Vec2 middle(window.width / 2, window.height - kTopBarHeight / 2);
    Node& bar = addStrip(*this, "newui/base/ban_gonggao0.png", {window.width - 480, kTopBarHeight});
    bar.setOpacity(200);
    bar.setPosition(middle);
    Node& clip = addClip(*this, {bar.width() - 10, 2 * kTopBarHeight});
    clip.setPosition(middle);
    return clip;
}

Node& Marquee::addDecoratedFrame() {
    Node& panel = addStrip(*this, "newui/base/bg_xitonggonggao.png", {480, 100});
    panel.setTag(kPanelTag);
    panel.setOpacity(200);
    panel.add(KMEffect::create(kBroadcastEffect), 0, kEffectTag)->setPosition(250, 50);
    Node& clip = addClip(*this, {390, 40});
    setInFight(inFight_);
    return clip;
}

void Marquee::showNext() {
    removeChildren();
    if (waiting_.empty()) return;
    const bool top = kind_ == Kind::Top;
    Node& clip = top ? addTopFrame() : addDecoratedFrame();
    const NoticeTextStyle style{.colorStyle = 3, .fontSize = top ? kTopFontSize : 24, .faces = !top, .links = false};
    RichText2& text = *clip.add(makeNoticeText(takeFirst(waiting_), 0, style));

    constexpr float kSideMargin = 15;
    const float width = text.width() + 2 * kSideMargin;
    const double seconds = top ? std::max(width / 50., 20.) : std::max(width / 75., 15.);
    text.setPosition(clip.width() + kSideMargin, (clip.height() - text.height()) / 2);
    text.runAction(
        act::sequence({act::moveBy(seconds, {-clip.width() - width, 0}), act::call([this] { showNext(); })}));
}

}  // namespace vuro
