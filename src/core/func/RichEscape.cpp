/*
 * Swaps the four signs that markup reads for entities and back, and helps converters tell a live
 * "#" from one inside an entity. Both escapes share one pass and differ only in whether a "#"
 * before a digit stays.
 */
#include "core/func/RichEscape.h"

#include <algorithm>

namespace vuro {
namespace {

struct Entity {
    char sign;
    std::string_view spelling;
};

constexpr std::string_view kEscapedHash = "&#35;";
constexpr Entity kEntities[] = {{'<', "&lt;"}, {'>', "&gt;"}, {'&', "&amp;"}, {'#', kEscapedHash}};

std::string escape(std::string_view text, bool keepEmoticons) {
    std::string escaped;
    for (size_t at = 0; at < text.size(); ++at) {
        const auto entity = std::ranges::find(kEntities, text[at], &Entity::sign);
        const bool emoticon = keepEmoticons && text[at] == '#' && !leadingDigits(text.substr(at + 1)).empty();
        escaped += entity == std::end(kEntities) || emoticon ? text.substr(at, 1) : entity->spelling;
    }
    return escaped;
}

}  // namespace

std::string escapeRichText(std::string_view text) { return escape(text, false); }

std::string escapeChatText(std::string_view text) { return escape(text, true); }

std::string unescapeRichText(std::string_view text) {
    std::string plain;
    // A decoded sign is not looked at again, so "&amp;lt;" becomes "&lt;" and not "<".
    while (!text.empty()) {
        const auto entity =
            std::ranges::find_if(kEntities, [text](const Entity& e) { return text.starts_with(e.spelling); });
        const bool found = entity != std::end(kEntities);
        plain += found ? entity->sign : text[0];
        text.remove_prefix(found ? entity->spelling.size() : 1);
    }
    return plain;
}

// The index must lie inside the text. The escaped sign itself holds a "#" as the second byte of
// "&#35;", so the spelling is looked for one byte earlier.
bool startsHashCode(std::string_view text, size_t at) {
    return text[at] == '#' && !(at > 0 && text.substr(at - 1).starts_with(kEscapedHash));
}

std::string_view leadingDigits(std::string_view text) { return text.substr(0, text.find_first_not_of("0123456789")); }

}  // namespace vuro
