#pragma once

#include <vector>

#include "features/chat/ChatMessage.h"

namespace vuro {

// One of each kind of cell, for a window that a tester opens without a server.
std::vector<ChatMessage> sampleChatLines(std::string_view channel);

}  // namespace vuro
