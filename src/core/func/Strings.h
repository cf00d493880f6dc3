#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Positions are bytes and count from 1. Width: a single-byte character is one column, any other two.
namespace vuro::Func {

// An empty text has no pieces.
std::vector<std::string> stringSplitEx(std::string_view text, std::string_view separator, bool keepEmpty = false);

struct ByteRange {
    size_t first, last;
    bool operator==(const ByteRange&) const = default;
};
// The last of the matches that a search from the start finds without overlap.
std::optional<ByteRange> strrstr(std::string_view text, std::string_view part);

int getUTF8NeedLen(std::string_view text, size_t position);                    // 0 where no character starts
std::optional<int> getUTF8CharLength(std::string_view text, size_t position);  // nothing for a zero byte too

struct CharacterCount {
    int characters = 0, singleByte = 0, multiByte = 0;
};
CharacterCount getUTF8CharNumber(std::string_view text);      // up to the first broken character
int getGBKCharNumber(std::string_view text);                  // the width
std::vector<std::string> getStrTable(std::string_view text);  // a last character that is cut short is left out

struct WideAndNarrow {
    double wide, narrow;
};
WideAndNarrow getStrCnEnCount(std::string_view text);

// Shortens to a width, with ".." where there is room for it. A width of 0 or less means no limit.
std::string getLengthString(std::string_view text, int maxWidth);

struct ForbiddenCharacter {
    std::string character;  // " " for all that can't be shown
    size_t position;
};
// The first character that a name may not hold.
std::optional<ForbiddenCharacter> checkSpecialCharByTxt(std::string_view text);

// Nothing in the client calls these.

// These two keep empty pieces. An empty separator gives the text as one piece.
std::vector<std::string> string_split(std::string_view text, std::string_view separator);
std::vector<std::string> stringSplit(std::string_view text, std::string_view separator);
// Cuts at the first separator only.
std::vector<std::string> strSplit(std::string_view text, char separator);
// Exact for ASCII and three-byte characters; other characters give halves.
double getStrLen(std::string_view text);
// For texts in a two-byte Chinese encoding; `sub` gives the characters first + 1 to last.
int length(std::string_view text);
std::string sub(std::string_view text, int first, int last);
bool isJsonByString(std::string_view text);
struct ExplainedFaces {
    std::string text;
    int count = 0;
};
// "#12" becomes the image token "<20=f12>".
ExplainedFaces explainFace(std::string_view text);

}  // namespace vuro::Func
