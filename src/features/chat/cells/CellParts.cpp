#include "features/chat/cells/CellParts.h"

#include "base/Text.h"
#include "engine/io/Files.h"
#include "features/chat/ChatLines.h"
#include "ui/cells/RoleHead.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float kPortraitSide = 60;
constexpr int kLastRoleJob = 99;
constexpr Rect kBubbleCaps{35, 35, 1, 1};

std::string bubbleImage(const ChatQiPaoConf::Row* style, std::string_view piece) {
    return valueToString("godui/chat/chatBg/bg_", style ? style->bgName : "1", "_", piece, ".png");
}

}  // namespace

Ref<ImageView> makeHeadFrame() {
    const auto frame = make<ImageView>("godui/base/B_bgitem.png");
    frame->setAnchor({});
    frame->setSize({kChatHeadSide, kChatHeadSide});
    return frame;
}

Ref<ImageView> makeChatHead(const ChatSender& sender, bool mirrored) {
    const auto frame = makeHeadFrame();
    frame->setName("head");
    ImageView* portrait = frame->add(make<ImageView>("roleIcon/1080.png"));
    portrait->setSize({kPortraitSide, kPortraitSide});
    portrait->setPosition(frame->size().center());
    if (sender.job >= 1 && sender.job <= kLastRoleJob) {
        RoleHead::create(portrait, sender.job, std::max(sender.hd, 1));
    } else {
        portrait->load(valueToString("roleIcon/", sender.job, ".png"));
        portrait->setFlippedX(mirrored);
    }
    return frame;
}

std::string channelBadgePath(std::string_view channel) {
    const std::string path = valueToString("godui/chat/channel_2_", channel, ".png");
    return findChatChannel(channel) && Files::exists(path) ? path : "godui/chat/channel_2_1.png";
}

Ref<Node> makeChatBubble(const ChatQiPaoConf::Row* style, Size size, bool mirrored) {
    const auto bubble = make<ImageView>(bubbleImage(style, "kuan"));
    bubble->setName("bubble");
    bubble->setAnchor({});
    bubble->setCaps(kBubbleCaps);
    bubble->setSize(size);
    bubble->setFlippedX(mirrored);
    const auto adorn = [&](std::string_view piece, Vec2 corner, std::optional<ChatQiPaoConf::Offset> offset) {
        if (!offset) return;
        ImageView* ornament = bubble->add(make<ImageView>(bubbleImage(style, piece)));
        ornament->setFlippedX(mirrored);
        ornament->setPosition(corner + Vec2(offset->x, offset->y));
    };
    if (style) {
        adorn("tou", {mirrored ? 0 : size.width, size.height - 4}, mirrored ? style->touFlipPos : style->touPos);
        adorn("wei", {mirrored ? size.width - 14 : 14, 4}, mirrored ? style->weiFlipPos : style->weiPos);
    }
    return bubble;
}

Ref<RichText2> makeChatText(std::string_view text, float width, int colorStyle, LinkSurface surface,
                            const ChatQiPaoConf::Row* style) {
    // On paper neither the white of the lowest quality nor the pale yellow of a red packet's link can be read.
    const std::string legible = replaceAll(replaceAll(text, "#cc013", "#cc008"), "0XFFFE90FF", "0XC0500CFF");
    const std::string colors = ChatColorChange(legible, colorStyle, style ? std::optional(style->id) : std::nullopt);
    const auto block = CreateRichItem2(width, 0, ToNewRichStr(colors, allFaces()), ChatLines::msgFontSize);
    block->setName("_richText");
    block->setTag(kChatTextTag);
    block->runActionByTag(kVoiceIconTag, false);
    block->onLink([surface](Node::Tag, const std::string& payload) { OnClickLink(payload, surface); });
    return block;
}

}  // namespace vuro
