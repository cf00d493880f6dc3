#pragma once

// Now and then an NPC near the player makes an idle remark in a bubble.
namespace vuro::Chatter {

void start();
void stop();

}  // namespace vuro::Chatter
