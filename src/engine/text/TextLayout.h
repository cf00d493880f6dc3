#pragma once

#include <string_view>
#include <vector>

// Lines break between Chinese characters and between Latin words, never before closing or after opening
// punctuation. All places are byte offsets at whole characters.
namespace vuro {

enum class TextAlign { Left, Center, Right };
enum class VerticalAlign { Top, Center, Bottom };

// How much of the spare room goes before the text, in whole units.
float alignedOffset(TextAlign align, float spare);
float alignedOffset(VerticalAlign align, float spare);

struct TextLine {
    std::string_view text;  // without the line feed, or the spaces at which it was broken
    float width = 0;
    size_t next = 0;  // where the following line starts
};

// Not told of spaces, which may hang over the end of a line.
bool mayBreakBetween(char32_t before, char32_t after);

// As much of the text's first line as fits into `room`. With `lineIsEmpty` that is one character at least, and a
// word too long for the room is cut; without it (the rest of a line that other pieces began) it may be nothing.
// `behind` is the room for what can't be parted from the text's end.
TextLine fitLine(std::string_view text, float size, float room, bool lineIsEmpty = true, float behind = 0);

// A width of 0 breaks at line feeds only. Always one line at least.
std::vector<TextLine> wrapText(std::string_view text, float size, float width);

// The character boundary nearest to `x`, for a caret.
size_t offsetAt(std::string_view line, float size, float x);

}  // namespace vuro
