/*
 * Shows loudspeaker lines in two views: a strip with the newest line while folded, and a scrolling
 * list while unfolded. addChatMsg puts a line at the front of the deque, lays the list out again,
 * moves the ticker on screen and restarts its hide timer. toggle animates through setStep and ends
 * in settle, which fixes the new state. expanded_ and isMoving_ decide which view may show, and a
 * weak file-level pointer leads to the current ticker.
 */
#include "features/chat/windows/DaLaBaShowChatUI.h"

#include "core/func/RichEscape.h"
#include "core/state/SafeArea.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "features/chat/ChatLinks.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/OnTap.h"
#include "ui/page/PageSounds.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float kSide = 450, kTextWidth = 375, kRollStart = 365, kRollSpeed = 50, kFontSize = 22;
// Unfolding adds 31 steps of 10, so the list grows from 30 to 340 and the frame from 55 to 365, in
// 31 * 0.01 = 0.31 seconds.
constexpr float kStepHeight = 10, kLineHeight = 30, kFrameHeight = 55;
constexpr int kSteps = 31, kColors = 5;
constexpr double kStepSeconds = 0.01, kShownSeconds = 50;
// Two tags, so that a new line can restart the hide timer without stopping an unfolding, and the
// map can stop an unfolding without losing the timer.
constexpr Node::Tag kHideTag = 1, kToggleTag = 2;

Weak<DaLaBaShowChatUI> instance;

Ref<RichText2> makeLine(std::string_view markup, float width) {
    const auto text = CreateRichItem2(width, 0, markup, kFontSize);
    text->onLink([](Node::Tag, const std::string& payload) { OnClickLink(payload); });
    return text;
}

// Keeps the top edge in place whatever the anchor. With anchor y 0, a node at y 100 that grows
// from 30 to 40 moves to y 90, and its top stays at 130.
void setHeightFromTop(Node& node, float height) {
    node.setY(node.position().y + (node.height() - height) * (1 - node.anchor().y));
    node.setSize({node.width(), height});
}

// Centres within the part between the side margins. A window 1000 wide with margins of 50 gives
// (1000 - 50 - 50 - 450) / 2 + 50 = 275.
float centredX() {
    const float left = static_cast<float>(safeArea().g_LEFT_EMPTY_WIDTH);
    return (Director::windowSize().width - left - static_cast<float>(safeArea().g_RIGHT_EMPTY_WIDTH) - kSide) / 2 +
           left;
}

}  // namespace

void DaLaBaShowChatUI::showDaLaBaShowChatUI(Node& parent) {
    clear();
    instance = parent.add(make<DaLaBaShowChatUI>(), 1, "DaLaBaShowChatUI");
}

DaLaBaShowChatUI* DaLaBaShowChatUI::ui() { return instance; }

void DaLaBaShowChatUI::clear() {
    if (instance) instance->remove();
    instance = nullptr;
}

DaLaBaShowChatUI::DaLaBaShowChatUI() {
    if (!add(loadLayout("chat/DaLaBaShowChatUI"))) throw LayoutError("the ticker has no layout");
    list_ = find<ScrollView>("chatScrollView");
    strip_ = find("rollMsgPanel");
    const auto onTap = [this](std::string_view name, std::function<void()> act) {
        find<Widget>(name)->onClick([this, act] {
            PlayDefSound();
            // Taps during the animation still sound but do nothing, so a second toggle can't start
            // before settle has flipped expanded_.
            if (!isMoving_) act();
        });
    };
    onTap("changBtn", [this] { toggle(); });
    onTap("downBtn", [this] {
        list_->setContentOffset({0, std::min(list_->getContentOffset().y + kLineHeight, list_->maxOffset().y)});
    });
    settle(false);
    hide();
    // Comes after hide(), which has put the ticker below the screen, so this only records place_
    // and doesn't bring the ticker up before there is a line.
    setUIPosition(false);
    hold(homeSignals.mapShown.subscribe([this](bool) {  // unfolded it would lie over the fighters
        // Without this the animation would run on, and its last action would settle the ticker
        // unfolded after all.
        stopActionsByTag(kToggleTag);
        settle(false);
    }));
}

void DaLaBaShowChatUI::setUIPosition(bool shifted) {
    const float top = Director::windowSize().height - static_cast<float>(safeArea().g_TOP_EMPTY_HEIGHT);
    place_ = Vec2(centredX(), top - kSide) + (shifted ? Vec2(60, 30) : Vec2());
    if (isShown()) setPosition(place_);
}

void DaLaBaShowChatUI::hide() {
    // The negative y is also the hidden state, since isShown() looks only at y.
    setPosition(centredX(), -kSide);
    setVisible(false);
    strip_->removeChildren();
}

void DaLaBaShowChatUI::addChatMsg(const ChatMessage& line) {
    // A ticker that was hidden while unfolded comes back folded. One that is visible keeps its
    // state, and one in motion is left to its animation.
    if (!isShown() && expanded_ && !isMoving_) settle(false);
    // Makes room before the new line goes in, so the deque never holds more than 50. The node and
    // its pointer must go together, because layOutCells follows every pointer in the deque.
    if (msgDataUnitTb_.size() >= msgDataTbMaxLen) {
        msgDataUnitTb_.back()->remove();
        msgDataUnitTb_.pop_back();
    }
    // Escaping keeps a name from being read as markup. A line without info gets no sender.
    const std::string sender = line.info ? escapeRichText(line.info->name) : "";
    const std::string text = valueToString("<img=\"", laBaImgPath, "\"> #cc004", sender, ":#cc000", line.msg);
    const std::string markup = ToNewRichStr(ChatColorChange(text, kColors), allFaces());
    msgDataUnitTb_.push_front(list_->content().add(makeLine(markup, kTextWidth)));
    layOutCells();
    setRollChat();

    setPosition(place_);
    setVisible(true);
    // An older timer would hide the new line too early. With lines at 0 and 40 seconds it would
    // fire at 50, whereas the restarted one fires at 90.
    stopActionsByTag(kHideTag);
    after(
        kShownSeconds, [this] { hide(); }, kHideTag);
}

void DaLaBaShowChatUI::toggle() {
    isMoving_ = true;
    find("downBtn")->setVisible(false);
    const auto unfolding = [this](Node&) {
        // expanded_ keeps its old value until settle, so it tells the direction: a share of 0.25
        // gives step 7 when unfolding and step 23 when folding.
        return [this](float share) { setStep(static_cast<int>((expanded_ ? 1 - share : share) * kSteps)); };
    };
    runAction(act::sequence({act::tween(kSteps * kStepSeconds, unfolding), act::call([this] { settle(!expanded_); })}),
              kToggleTag);
}

void DaLaBaShowChatUI::setStep(int step) {
    const float more = kStepHeight * static_cast<float>(step);
    setHeightFromTop(*list_, kLineHeight + more);
    setHeightFromTop(*find("bgImg"), kFrameHeight + more);
    setHeightFromTop(*find("bgImg_2"), kLineHeight + more);
    // Each step shows the list, folded or not. The strip comes back only through setRollChat, once
    // settle has cleared isMoving_.
    list_->setVisible(true);
    strip_->setVisible(false);
    layOutCells();
}

void DaLaBaShowChatUI::settle(bool expanded) {
    // Both flags must be set before setRollChat below, which returns at once if either is true.
    expanded_ = expanded;
    isMoving_ = false;
    setStep(expanded ? kSteps : 0);
    find("downBtn")->setVisible(expanded);
    find("changBtn")->setRotation(expanded ? 180 : 0);
    strip_->removeChildren();
    setRollChat();
}

void DaLaBaShowChatUI::layOutCells() {
    float total = 0;
    for (const Node* cell : msgDataUnitTb_) total += cell->height();
    // Starting from the larger height keeps a few lines at the top instead of the bottom. Two
    // lines of 30 in a list of 340 stand at y 310 and 280, the newest above.
    float y = std::max(total, list_->height());
    list_->setInnerSize({list_->width(), y});
    for (Node* cell : msgDataUnitTb_) cell->setPosition(0, y -= cell->height());
    list_->jumpToTop();
}

void DaLaBaShowChatUI::setRollChat() {
    if (expanded_ || isMoving_ || msgDataUnitTb_.empty()) return;
    strip_->removeChildren();
    // The line is built again with width 0 instead of kTextWidth, because the test below needs its
    // full length.
    Node* text = strip_->add(makeLine(msgDataUnitTb_.front()->text(), 0), 0, "marquee");
    text->setY((strip_->height() - text->height()) / 2);
    // A line that fits stands still. A longer one starts at x 365 and moves until its end has
    // passed the left edge: a width of 435 gives a way of 800, which takes 16 seconds, and then it
    // jumps back to the start.
    if (text->width() > kTextWidth) {
        const float way = kRollStart + text->width();
        text->setX(kRollStart);
        text->runAction(
            act::forever(act::sequence({act::moveBy(way / kRollSpeed, {-way, 0}), act::place(text->position())})));
    }
    strip_->setVisible(true);
    list_->setVisible(false);
}

}  // namespace vuro
