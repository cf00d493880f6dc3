#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/text/RichMarkup.h"

// Reads and wraps the old rich string: "<20|01>green<img=cc><br>still green".
namespace vuro::OldMarkup {

struct Element {
    std::string text;  // of an image: its name
    bool isImage = false;

    bool operator==(const Element&) const = default;
};

struct Run {
    RunHeader header;
    std::vector<Element> elements;
};

using Line = std::vector<Run>;  // a row as well: its runs are the parts that fall on it

// Rows are broken by an estimate of their width, and the two widgets estimate differently.
enum class Images { Pictures, Emotes };

std::vector<Line> explainTxt(std::string_view text);
Line explainItem(std::string_view line);
std::vector<Element> explainImg(std::string_view body);

std::vector<Line> lineBr(const Line& line, float width, Images images);
std::vector<Line> buildBr(const std::vector<Line>& lines, float width, Images images);  // the bottom row first

}  // namespace vuro::OldMarkup
