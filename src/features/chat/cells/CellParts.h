#pragma once

#include "config/rewards/ChatQiPaoConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/RichText2.h"
#include "features/chat/ChatLinks.h"
#include "features/chat/ChatMessage.h"

// What the cells of the chat window, the mention list and the bubble tab are made of. Anchors: lower left.
namespace vuro {

inline constexpr float kChatHeadSide = 70;
inline constexpr int kChatTextTag = 100;

Ref<ImageView> makeHeadFrame();
Ref<ImageView> makeChatHead(const ChatSender& sender, bool mirrored = false);  // in its frame

std::string channelBadgePath(std::string_view channel);

// Its picture has a clear rim, and the tail on the left unless it is mirrored. Without a row: the plain bubble.
Ref<Node> makeChatBubble(const ChatQiPaoConf::Row* style, Size size, bool mirrored);

// From a text with chat codes, in one of the colour styles for light ground.
Ref<RichText2> makeChatText(std::string_view text, float width, int colorStyle, LinkSurface surface,
                            const ChatQiPaoConf::Row* style = nullptr);

}  // namespace vuro
