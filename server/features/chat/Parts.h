#pragma once

#include "core/func/ChatLink.h"
#include "server/features/chat/Chat.h"

// What the files of this folder know of each other.
namespace vuro::server {

// The record as it truly is, which others may look at from now on. Nothing when it isn't the speaker's.
std::optional<ChatShowRecord> putOnShow(Player& speaker, const ChatShowRecord& claimed);
int chatBubbleOf(const Role& role);

}  // namespace vuro::server
