#include "world/looks/ChatBubble.h"

#include "base/Text.h"
#include "config/rewards/ChatQiPaoConf.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/NineSlice.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr int kPlainStyle = 1, kLastRoleJob = 99;
constexpr float kTextWidth = 270, kLineSpace = 10;
constexpr float kTallestText = 360;  // a line of the greatest length fits; no markup lets it cover the map
constexpr Size kSmallestFrame{59, 70};
constexpr Rect kCaps{48, 30, 1, 1};
constexpr float kRim = 6;  // of the picture, round the frame

const ChatQiPaoConf::Row* styleOf(BubbleChoice choice) {
    if (!choice.qp || choice.job < 1 || choice.job > kLastRoleJob) return nullptr;
    return ChatQiPaoConf::getDataByTypeJob(*choice.qp, choice.job);
}

std::string imageOf(std::string_view bgName, std::string_view piece) {
    return "godui/chat/chatBg/bg_" + std::string(bgName) + "_" + std::string(piece) + ".png";
}

std::string backgroundOf(const ChatQiPaoConf::Row* style) {
    return imageOf(style && TextureCache::load(imageOf(style->bgName, "ding")) ? style->bgName : "1", "ding");
}

std::string markupOf(std::string_view text, const ChatQiPaoConf::Row* style) {
    const bool styled = style && style->id != kPlainStyle;
    return ToNewRichStr(styled ? ChatColorChange("#cc000" + std::string(text), 2, style->id) : ChatColorChange(text, 4),
                        allFaces());
}

void addOrnament(Node& bubble, const std::string& image, Vec2 corner, std::optional<ChatQiPaoConf::Offset> offset) {
    const auto ornament = offset ? KMResourceManager::getUiSprite(image) : nullptr;
    if (!ornament) return;
    ornament->setFlippedX(true);
    ornament->setPosition(corner + Vec2(offset->x, offset->y));
    bubble.add(ornament);
}

}  // namespace

ChatBubble::ChatBubble(std::string_view text, BubbleChoice choice) {
    const ChatQiPaoConf::Row* style = styleOf(choice);
    const auto words = CreateRichItem(kTextWidth, 0, markupOf(text, style), {kLineSpace});
    const float usedWidth = std::min(kTextWidth - words->getLeftSpaceWidth(), kTextWidth);
    textHeight_ = std::min(words->height(), kTallestText);
    frameSize_ = {std::max(usedWidth + 10, kSmallestFrame.width), std::max(textHeight_ + 20, kSmallestFrame.height)};
    const Vec2 half(frameSize_.width / 2, frameSize_.height / 2);

    Node* background = add(make<NineSlice>(backgroundOf(style), kCaps));
    background->setY(kRim / 2);
    background->setSize({frameSize_.width + 2 * kRim, frameSize_.height + kRim});
    if (style) {
        addOrnament(*this, imageOf(style->bgName, "tou"), {-half.x - 15, half.y + 15}, style->touFlipPos);
        addOrnament(*this, imageOf(style->bgName, "wei"), {half.x + 5, -half.y + 5}, style->weiFlipPos);
    }
    Node* window = add(make(Size(usedWidth, textHeight_)));
    window->setClipping(words->height() > textHeight_);
    window->add(words)->setY(textHeight_ - words->height());
    window->setPosition(-usedWidth / 2, -half.y + (frameSize_.height == kSmallestFrame.height ? 25 : 20));
}

}  // namespace vuro
