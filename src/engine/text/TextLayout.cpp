/*
 * Splits text into lines by adding up the advances from Font. wrapText() calls fitLine() for one
 * line after another, each starting at the `next` of the one before. fitLine() walks the
 * characters, remembers the last two places where mayBreakBetween() allows a break, and goes back
 * to one of them when the room runs out. The lines are views into the caller's text, which must
 * outlive them.
 */
#include "engine/text/TextLayout.h"

#include <limits>
#include <utility>

#include "base/Utf8.h"
#include "engine/text/Font.h"

namespace vuro {
namespace {

constexpr std::u32string_view kNeverFirst = U"，。、；：？！）》〉」』】〕｝］”’…％～·,.;:?!)]}%";
constexpr std::u32string_view kNeverLast = U"（《〈「『【〔｛［“‘￥([{";

bool isIn(std::u32string_view set, char32_t character) { return set.find(character) != set.npos; }

// Of a script that puts spaces between its words.
bool isWordCharacter(char32_t character) { return character > ' ' && character < 0x2000; }

TextLine brokenAt(std::string_view text, size_t end, float size) {
    // If there are only spaces, the search gives npos, and adding 1 wraps to 0: an empty line.
    // `next` still lies behind the spaces.
    const std::string_view shown = text.substr(0, text.substr(0, end).find_last_not_of(' ') + 1);
    return {shown, Font::width(shown, size), end};
}

// A single character, with the punctuation that clings to it.
bool isLonely(std::string_view end, bool goesOn) {
    size_t at = 0;
    char32_t before = utf8::next(end, at);
    if (isWordCharacter(before)) return false;
    // Reaching the line's end without a possible break means that all of it clings to the first
    // character.
    while (at < end.size()) {
        const char32_t character = utf8::next(end, at);
        if (character == '\n') return true;
        if (mayBreakBetween(std::exchange(before, character), character)) return false;
    }
    return !goesOn;
}

}  // namespace

// The enumerators count halves, so their order matters: of 15 spare units, Left puts 0 before the
// text, Center 7 and Right 15.
float alignedOffset(TextAlign align, float spare) { return std::floor(spare * float(align) / 2); }
float alignedOffset(VerticalAlign align, float spare) { return std::floor(spare * float(align) / 2); }

bool mayBreakBetween(char32_t before, char32_t after) {
    if (after == ' ' || isIn(kNeverFirst, after) || isIn(kNeverLast, before)) return false;
    return before == '-' || !isWordCharacter(before) || !isWordCharacter(after);
}

TextLine fitLine(std::string_view text, float size, float room, bool lineIsEmpty, float behind) {
    float width = 0;
    size_t lastBreak = 0, breakBefore = 0;
    char32_t before = 0;
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        const char32_t character = utf8::next(text, at);
        if (character == '\n') return {text.substr(0, start), width, at};
        if (start > 0 && mayBreakBetween(before, character)) breakBefore = std::exchange(lastBreak, start);
        before = character;

        const float advance = Font::advance(character, size);
        // The first character of an empty line is taken even if it is too wide; otherwise
        // wrapText() would never advance. Characters without width always fit.
        if (advance == 0 || width + advance <= room || (start == 0 && lineIsEmpty)) {
            width += advance;
        } else if (character == ' ') {
            TextLine line = brokenAt(text, std::min(text.find_first_not_of(' ', start), text.size()), size);
            // A line feed right after the swallowed spaces belongs to this break and would
            // otherwise add an empty line.
            if (text.substr(line.next).starts_with('\n')) ++line.next;
            return line;
        } else {
            // Takes one more character down so that the last one doesn't stand alone: five Chinese
            // characters with room for four are split into three and two.
            if (breakBefore > 0 && isLonely(text.substr(lastBreak), behind > 0)) lastBreak = breakBefore;
            // Without a break, an empty line cuts the word here; a line already begun gets
            // nothing, with `next` at 0, so the whole piece can move down.
            return brokenAt(text, lastBreak == 0 && lineIsEmpty ? start : lastBreak, size);
        }
    }
    // The text fits, but not together with what clings to its end, so its last part moves down
    // too.
    const bool partsFromNext = behind > 0 && width + behind > room && (lastBreak > 0 || !lineIsEmpty);
    return partsFromNext ? brokenAt(text, lastBreak, size) : TextLine{text, width, text.size()};
}

std::vector<TextLine> wrapText(std::string_view text, float size, float width) {
    const float room = width > 0 ? width : std::numeric_limits<float>::infinity();
    std::vector<TextLine> lines;
    for (size_t at = 0; at < text.size();) {
        TextLine& line = lines.emplace_back(fitLine(text.substr(at), size, room));
        // fitLine() counts from the start of the piece it was given; adding `at` makes `next` an
        // offset into the whole text.
        at = line.next += at;
    }
    if (text.empty() || text.ends_with('\n')) lines.push_back({{}, 0, text.size()});
    return lines;
}

size_t offsetAt(std::string_view line, float size, float x) {
    for (size_t at = 0; at < line.size();) {
        const size_t start = at;
        const float advance = Font::advance(utf8::next(line, at), size);
        // In a character 20 wide, an x of 9 gives the place before it and 10 the place after.
        if (x < advance / 2) return start;
        x -= advance;
    }
    return line.size();
}

}  // namespace vuro
