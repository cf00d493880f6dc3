#pragma once

#include <string_view>

namespace vuro {

// Where a link was tapped. The notices count as the ticker.
enum class LinkSurface { Ticker, MentionList, ChatCell };

void OnClickLink(std::string_view payload, LinkSurface surface = LinkSurface::Ticker);

// False for half a second after a tap on a link of the ticker: for whoever takes plain taps on the same area.
bool checkClickLinkTime();

}  // namespace vuro
