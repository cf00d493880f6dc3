#include "world/looks/ChatBubble.h"

#include <cmath>
#include <numbers>

#include "base/Text.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/Sprite.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr int kPlainStyle = 1, kLastRoleJob = 99;
constexpr float kTextWidth = 270, kLineSpace = 10;
constexpr float kTallestText = 360;  // a line of the greatest length fits; no markup lets it cover the map
constexpr Size kSmallestFrame{59, 70};
constexpr Rect kCaps{48, 30, 1, 1}, kCapsWithoutPointer{25, 22, 1, 1};
constexpr float kRim = 6;  // of the picture, round the frame
constexpr float kPointer = 13, kFrameLine = 3, kPointerFromSide = 34, kCorner = 20;

std::string imageOf(std::string_view bgName, std::string_view piece) {
    return "godui/chat/chatBg/bg_" + std::string(bgName) + "_" + std::string(piece) + ".png";
}

void addOrnament(Node& bubble, const std::string& image, Vec2 corner, std::optional<ChatQiPaoConf::Offset> offset) {
    const auto ornament = offset ? KMResourceManager::getUiSprite(image) : nullptr;
    if (!ornament) return;
    ornament->setFlippedX(true);
    ornament->setPosition(corner + Vec2(offset->x, offset->y));
    bubble.add(ornament);
}

}  // namespace

BubbleStyle::BubbleStyle(BubbleChoice choice) {
    if (choice.qp && choice.job >= 1 && choice.job <= kLastRoleJob)
        row_ = ChatQiPaoConf::getDataByTypeJob(*choice.qp, choice.job);
}

std::string BubbleStyle::image(std::string_view piece) const {
    return imageOf(row_ && TextureCache::load(imageOf(row_->bgName, piece)) ? row_->bgName : "1", piece);
}

std::string BubbleStyle::markup(std::string_view text, int plainColors) const {
    const bool styled = row_ && row_->id != kPlainStyle;
    return ToNewRichStr(
        styled ? ChatColorChange("#cc000" + std::string(text), 2, row_->id) : ChatColorChange(text, plainColors),
        allFaces());
}

void BubbleStyle::addOrnaments(Node& bubble, Vec2 head, Vec2 tail) const {
    if (!row_) return;
    addOrnament(bubble, imageOf(row_->bgName, "tou"), head, row_->touFlipPos);
    addOrnament(bubble, imageOf(row_->bgName, "wei"), tail, row_->weiFlipPos);
}

ChatBubble::ChatBubble(std::string_view text, BubbleChoice choice) : style_(choice) {
    const auto words = CreateRichItem(kTextWidth, 0, style_.markup(text, 4), {kLineSpace});
    const float usedWidth = std::min(kTextWidth - words->getLeftSpaceWidth(), kTextWidth);
    textHeight_ = std::min(words->height(), kTallestText);
    frameSize_ = {std::max(usedWidth + 10, kSmallestFrame.width), std::max(textHeight_ + 20, kSmallestFrame.height)};
    const Vec2 half(frameSize_.width / 2, frameSize_.height / 2);

    background_ = add(make<NineSlice>(style_.image("ding"), kCaps));
    setFrame(true);
    style_.addOrnaments(*this, {-half.x - 15, half.y + 15}, {half.x + 5, -half.y + 5});
    Node* window = add(make(Size(usedWidth, textHeight_)));
    window->setClipping(words->height() > textHeight_);
    window->add(words)->setY(textHeight_ - words->height());
    window->setPosition(-usedWidth / 2, -half.y + (frameSize_.height == kSmallestFrame.height ? 25 : 20));
}

Rect ChatBubble::box() const {
    const Vec2 half(frameSize_.width / 2 + kRim, frameSize_.height / 2);
    return {-half.x, -half.y + kPointer, 2 * half.x, 2 * half.y + kRim - kPointer};
}

void ChatBubble::setFrame(bool withPointer) {
    const Rect frame =
        withPointer ? Rect(box().x, -frameSize_.height / 2, box().width, frameSize_.height + kRim) : box();
    background_->setImage(style_.image(withPointer ? "ding" : "ding_a"));
    background_->setCaps(withPointer ? kCaps : kCapsWithoutPointer);
    background_->setPosition(frame.center());
    background_->setSize(frame.size());
}

void ChatBubble::standOnLeft(bool left) {
    side_ = left ? -1 : 1;
    background_->setFlippedX(left);
    setPosition(offsetFromHead());
}

void ChatBubble::pointAside(std::optional<float> faceHeight) {
    if (faceHeight.has_value() != bool(pointer_)) {
        setFrame(!faceHeight);
        if (pointer_) pointer_->remove();
        if (faceHeight) pointer_ = add(make<Sprite>(style_.image("ding_b")));
    }
    if (!faceHeight) return;
    const Rect frame = box();
    pointer_->setRotation(side_ * 90);
    pointer_->setPosition(side_ * (frame.x - kFrameLine),
                          std::clamp(*faceHeight, frame.y + kCorner, frame.top() - kCorner));
}

void ChatBubble::standAt(Vec2 fromHead) {
    setPosition(fromHead * scale().x);
    const Rect frame = box();
    setFrame(false);
    if (!pointer_) pointer_ = add(make<Sprite>(style_.image("pointer")));
    const Vec2 head = Vec2() - fromHead, way = rootOfPointer(frame, head) - head;
    pointer_->setAnchor({0.5f, 0});
    pointer_->setPosition(head);
    pointer_->setRotation(std::atan2(way.x, std::max(way.y, kPointer)) * 180 / std::numbers::pi_v<float>);
    pointer_->setSize({pointer_->width(), std::max(way.length(), kPointer) + kFrameLine});
}

Vec2 ChatBubble::rootOfPointer(const Rect& box, Vec2 head) {
    const float fromSide = std::min(kPointerFromSide, box.width / 2);
    return {std::clamp(head.x, box.x + fromSide, box.right() - fromSide), box.y};
}

}  // namespace vuro
