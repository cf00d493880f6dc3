#pragma once

#include <array>

#include "features/chat/ChatMessage.h"

// Which channels the home screen's chat strip repeats. The choice belongs to the device.
namespace vuro::StripFilter {

struct Switch {
    std::string_view channel, checkBox;
    bool on;
};
std::array<Switch, 8>& switches();

void initSetUpInfo();
void saveSetUpInfo();
// The recruiting switch works the other way round: on, it keeps out the calls for other levels.
bool checkFilterChannel(const ChatMessage& line);
void Reset();

}  // namespace vuro::StripFilter
