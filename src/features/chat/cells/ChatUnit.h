#pragma once

#include <functional>

#include "engine/widget/Widget.h"
#include "features/chat/ChatMessage.h"

namespace vuro {

inline constexpr float kChatUnitWidth = 430;

// Hears of a long press on another player's head. False: it counts as a tap, which asks for his card.
using HeadHeld = std::function<bool(const ChatSender&)>;

// One line as a row of a list, as high as that row. The own player's lines stand on the right.
Ref<Widget> createChatUnit(const ChatMessage& line, HeadHeld onHeld = {});

}  // namespace vuro
