#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Color.h"
#include "core/func/RichEscape.h"

// From the run headers ("<20|01>") and hash codes ("#red", "#12", "#cc005") of design, server and chat texts to the
// tags of RichText2. Unknown codes stay as written. What another player typed goes through escapeRichText first.
namespace vuro {

// Run headers, named colours, emoticons below `faceLimit` (by default all but the last) and "<br>".
std::string ToNewRichStr(std::string_view text, std::optional<int> faceLimit = {});

// A `faceLimit` that admits every emoticon; 0 admits none.
int allFaces();

// Chat colour codes in one of the styles 1 to 8; in a bubble "#cc000" takes its colour. Comes before ToNewRichStr.
std::string ChatColorChange(std::string_view text, int style, std::optional<int> bubbleId = {});

// All hash codes in one pass, each colour closing the one before. `faceMax` is included; `stopCode` closes a colour.
std::string ConvertRichtextString(std::string_view text, int style = 1, std::optional<int> faceMax = {},
                                  std::string_view stopCode = {});
std::string ConvertRichtextString(std::string_view text, std::string_view column, std::optional<int> faceMax = {},
                                  std::string_view stopCode = {});

// Strips colours and tags from a line that the player typed; emoticons stay.
std::string ChatInputChange(std::string_view text);

struct RunHeader {
    static constexpr size_t kLength = 7;

    int size = 20;
    int color = 0;
};

// The header that the text begins with.
std::optional<RunHeader> leadingRunHeader(std::string_view text);

std::string colored(Color color, std::string_view markup);

}  // namespace vuro
