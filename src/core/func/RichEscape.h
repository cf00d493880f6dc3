#pragma once

#include <string>
#include <string_view>

namespace vuro {

// For whatever another player typed, before it is joined into rich text of either markup: the text passes every
// converter untouched and is shown as typed. Escape once, and only text that stands between tags.
std::string escapeRichText(std::string_view text);

// The same for chat lines, whose emoticon codes ("#12") stay codes.
std::string escapeChatText(std::string_view text);

std::string unescapeRichText(std::string_view text);

// For converters: whether a "#" stands at this index that is not part of an escaped sign.
bool startsHashCode(std::string_view text, size_t at);
std::string_view leadingDigits(std::string_view text);

}  // namespace vuro
