#pragma once

#include "features/friends/PrivateChats.h"

// The private chats of each role, as the device keeps them: one entry a partner.
namespace vuro::KeptChats {

void keep(const PrivateChats::Conversation& talk);  // forgets one without lines
// Of the role that plays.
void forget();
std::deque<PrivateChats::Conversation> read();  // the latest first

}  // namespace vuro::KeptChats
