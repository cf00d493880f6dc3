#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

// Rich text of the server's in the events' brown; without a limit, with every emoticon.
std::string brownText(std::string_view markup, std::optional<int> faceLimit = {});

// The server's description of an event, in brown markup, at the top of the panel and in place of all that it held.
void showEventText(Node& panel, std::string_view markup, float lineSpace = 0);

}  // namespace vuro
