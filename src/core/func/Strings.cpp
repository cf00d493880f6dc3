/*
 * Splits, measures, shortens and checks text at the level of bytes. For UTF-8 the lead byte alone
 * tells a character's length; a shared helper turns that into a view, which is empty at the end,
 * at a zero byte or where bytes are missing. Counting, shortening and the name check walk along
 * these views and stop at an empty one. Other length functions look at single bytes instead and go
 * on over broken text.
 */
#include "core/func/Strings.h"

#include <algorithm>
#include <bit>

#include "base/Text.h"
#include "base/Utf8.h"
#include "core/func/RichEscape.h"

namespace vuro::Func {
namespace {

constexpr std::string_view kForbiddenInNames = "\"#%&'(),./;<=>?[\\]^`{|}~";
constexpr std::string_view kIdeographicSpace = "\xE3\x80\x80";

// The character at a 0-based index; empty where it is broken or cut short.
std::string_view characterAt(std::string_view text, size_t at) {
    const auto bytes = static_cast<size_t>(getUTF8CharLength(text, at + 1).value_or(0));
    return at + bytes <= text.size() ? text.substr(at, bytes) : std::string_view();
}

int widthOf(std::string_view character) { return character.size() == 1 ? 1 : 2; }

// A three-byte character has two such bytes, so half the count is 1 for it; a two-byte character
// gives 0.5, a four-byte one 1.5.
double continuationBytes(std::string_view text) {
    return static_cast<double>(
        std::ranges::count_if(text, [](unsigned char byte) { return byte >= 128 && byte <= 193; }));
}

}  // namespace

std::vector<std::string> string_split(std::string_view text, std::string_view separator) {
    return split(text, separator);
}

std::vector<std::string> stringSplit(std::string_view text, std::string_view separator) {
    return split(text, separator);
}

std::vector<std::string> stringSplitEx(std::string_view text, std::string_view separator, bool keepEmpty) {
    if (text.empty()) return {};
    auto pieces = split(text, separator);
    if (!keepEmpty) std::erase(pieces, "");
    return pieces;
}

std::vector<std::string> strSplit(std::string_view text, char separator) {
    // "a=b=c" cut at "=" gives "a" and "b=c"; without the separator there is one piece, not two.
    const size_t at = text.find(separator);
    if (at == std::string_view::npos) return {std::string(text)};
    return {std::string(text.substr(0, at)), std::string(text.substr(at + 1))};
}

std::optional<ByteRange> strrstr(std::string_view text, std::string_view part) {
    std::optional<ByteRange> found;
    // An empty part would match again and again without moving on, and the loop would not end.
    if (part.empty()) return found;
    // Counted from 1, the last byte of a match is also the 0-based index just behind it, where the
    // search goes on: "aa" in "aaa" gives 1 to 2.
    for (size_t at = text.find(part); at != std::string_view::npos; at = text.find(part, found->last)) {
        found = ByteRange{at + 1, at + part.size()};
    }
    return found;
}

int getUTF8NeedLen(std::string_view text, size_t position) {
    if (position < 1 || position > text.size()) return 0;
    // The leading one bits give the length: none for ASCII, 3 for 0xE4. A single one marks a
    // continuation byte, where no character starts.
    const int ones = std::countl_one(static_cast<unsigned char>(text[position - 1]));
    if (ones == 0) return 1;
    return ones >= 2 && ones <= 6 ? ones : 0;
}

std::optional<int> getUTF8CharLength(std::string_view text, size_t position) {
    const int bytes = getUTF8NeedLen(text, position);
    if (bytes == 0 || text[position - 1] == '\0') return std::nullopt;
    return bytes;
}

CharacterCount getUTF8CharNumber(std::string_view text) {
    CharacterCount count;
    for (size_t at = 0, bytes; (bytes = characterAt(text, at).size()) > 0; at += bytes) {
        ++count.characters;
        ++(bytes == 1 ? count.singleByte : count.multiByte);
    }
    return count;
}

int getGBKCharNumber(std::string_view text) {
    const CharacterCount count = getUTF8CharNumber(text);
    return count.singleByte + 2 * count.multiByte;
}

std::vector<std::string> getStrTable(std::string_view text) {
    std::vector<std::string> characters;
    while (!text.empty()) {
        // A stray continuation byte counts as one character here, so the walk goes on behind it.
        const auto bytes = static_cast<size_t>(std::clamp(std::countl_one(static_cast<unsigned char>(text[0])), 1, 6));
        if (bytes > text.size()) break;
        characters.emplace_back(text.substr(0, bytes));
        text.remove_prefix(bytes);
    }
    return characters;
}

// The four bytes of "中a" hold two continuation bytes, which gives 4 - 1 = 3 columns.
double getStrLen(std::string_view text) { return static_cast<double>(text.size()) - continuationBytes(text) / 2; }

WideAndNarrow getStrCnEnCount(std::string_view text) {
    const double wide = continuationBytes(text) / 2;
    return {wide, static_cast<double>(text.size()) - 3 * wide};
}

int length(std::string_view text) {
    const auto isHigh = [text](size_t at) { return at < text.size() && (text[at] & 0x80); };
    int characters = 0;
    // A high byte pairs with the next only if that is high too; alone before ASCII or the end it
    // counts as one.
    for (size_t at = 0; at < text.size(); at += isHigh(at) && isHigh(at + 1) ? 2 : 1) ++characters;
    return characters;
}

std::string sub(std::string_view text, int first, int last) {
    std::string piece;
    int64_t position = 0;  // in the text with every ASCII character widened to two bytes
    for (const unsigned char byte : text) {
        position += byte >= 1 && byte <= 127 ? 2 : 1;
        // Character n ends at position 2n, so first 1 and last 2 keep positions 3 and 4, the
        // second character. Zero bytes are dropped.
        if (byte != 0 && position > 2 * int64_t{first} && position <= 2 * int64_t{last})
            piece += static_cast<char>(byte);
    }
    return piece;
}

std::string getLengthString(std::string_view text, int maxWidth) {
    if (maxWidth <= 0 || getGBKCharNumber(text) <= maxWidth) return std::string(text);
    const std::string ending = maxWidth >= 4 ? ".." : "";
    // A limit of 5 leaves 3 columns beside "..": of three wide characters one fits, as two would
    // need 4.
    int room = maxWidth - static_cast<int>(ending.size());
    size_t kept = 0;
    for (auto next = characterAt(text, 0); !next.empty() && widthOf(next) <= room; next = characterAt(text, kept)) {
        room -= widthOf(next);
        kept += next.size();
    }
    return std::string(text.substr(0, kept)) + ending;
}

std::optional<ForbiddenCharacter> checkSpecialCharByTxt(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        const std::string_view character = characterAt(text, at);
        // Well-formed, or ASCII could ride along behind a three-byte lead.
        const bool wide = character.size() == 3 && utf8::isValid(character) && character != kIdeographicSpace &&
                          !utf8::visible(character).empty();
        const bool printable = character.size() == 1 && character[0] > ' ' && character[0] != '\x7F';
        if (!wide && !printable) return ForbiddenCharacter{" ", at + 1};
        if (printable && kForbiddenInNames.find(character) != std::string_view::npos) {
            return ForbiddenCharacter{std::string(character), at + 1};
        }
        // Not zero here: an empty character has failed both tests above and returned.
        at += character.size();
    }
    return std::nullopt;
}

// Only the outermost bytes count; what stands between them is not parsed.
bool isJsonByString(std::string_view text) { return text.starts_with('{') && text.ends_with('}'); }

ExplainedFaces explainFace(std::string_view text) {
    ExplainedFaces result;
    for (size_t at = 0; at < text.size(); ++at) {
        const std::string_view digits = startsHashCode(text, at) ? leadingDigits(text.substr(at + 1)) : "";
        if (digits.empty()) {
            result.text += text[at];
            continue;
        }
        result.text.append("<20=f").append(digits).append(">");
        ++result.count;
        // Skips the digits; the loop's own step passes the "#".
        at += digits.size();
    }
    return result;
}

}  // namespace vuro::Func
