/*
 * Turns the old markup into rows that are ready to draw, in two stages. explainTxt() splits the
 * text into lines, explainItem() cuts a line into runs at its headers, and explainImg() cuts a run
 * into text and images. buildBr() then passes each line through a Wrapper of its own, which counts
 * half characters and opens a new row when their estimated width fills the present one. A run that
 * is broken goes on in the next row under the same header.
 */
#include "ui/text/OldMarkup.h"

#include <algorithm>
#include <cctype>

#include "base/Text.h"
#include "core/func/Strings.h"

namespace vuro::OldMarkup {
namespace {

constexpr int kPictureWeightAfterBreak = 2, kEmoteWeight = 3;

// Answers the line's size when no header follows, which the callers take as the end.
size_t nextHeader(std::string_view line, size_t from) {
    while (from < line.size() && !leadingRunHeader(line.substr(from))) ++from;
    return from;
}

std::string_view leadingWord(std::string_view text) {
    // The byte is taken as unsigned because isalnum() is undefined for negative values, which the
    // bytes of a multibyte character can be.
    return {text.begin(), std::ranges::find_if_not(text, [](unsigned char byte) { return std::isalnum(byte); })};
}

// Every KEY=VALUE, in angle brackets or not.
std::vector<std::string_view> pairsOf(std::string_view body) {
    std::vector<std::string_view> pairs;
    while (!body.empty()) {
        // In "<img=cc>" the "<" is skipped alone, then "img" is followed by "=" and "cc", which
        // makes the pair "img=cc". A word without "=" is skipped whole.
        size_t length = leadingWord(body).size();
        if (length > 0 && body.substr(length).starts_with('=')) {
            const size_t valueLength = leadingWord(body.substr(++length)).size();
            if (valueLength > 0) pairs.push_back(body.substr(0, length += valueLength));
        }
        // At least one byte goes each time, or the loop would hang on a bracket or a space.
        body.remove_prefix(std::max<size_t>(length, 1));
    }
    return pairs;
}

class Wrapper {
public:
    Wrapper(float width, Images images) : width_(width), images_(images), used_(images == Images::Pictures ? 1 : 0) {}

    std::vector<Line> wrap(const Line& line) {
        for (const Run& run : line) {
            rows_.back().push_back({run.header, {}});
            for (const Element& element : run.elements) {
                if (element.isImage) {
                    placeImage(element);
                } else {
                    placeText(element.text);
                }
            }
        }
        // Gives the rows away, so a Wrapper serves for one line only.
        return std::move(rows_);
    }

private:
    Run& fragment() { return rows_.back().back(); }

    // Counts only what is placed, all of it at the present size, so a row may exceed the width by its last character.
    bool isFull() {
        // Half a character is half the font size wide. At size 20 and a width of 100, a row with
        // emoticons is full at 10 halves, one with pictures at 11.
        const float estimate = static_cast<float>(used_ * fragment().header.size) / 2;
        return images_ == Images::Pictures ? width_ < estimate : width_ <= estimate;
    }

    void breakRow() {
        rows_.push_back({Run{fragment().header, {}}});
        used_ = 0;
    }

    void placeText(std::string_view text) {
        for (const std::string& character : Func::getStrTable(text)) {
            // Asked before placing, so a text that just fills its row leaves no empty row behind.
            if (isFull()) breakRow();
            auto& elements = fragment().elements;
            if (elements.empty() || elements.back().isImage) elements.emplace_back();
            elements.back().text += character;
            // One byte counts as a half character, a multibyte character as a whole one.
            used_ += character.size() == 1 ? 1 : 2;
        }
    }

    void placeImage(const Element& image) {
        if (images_ == Images::Emotes) {
            if (isFull()) breakRow();
            fragment().elements.push_back(image);
            // At font size 20 three halves come to 30, the slot that RichText gives an emoticon.
            used_ += kEmoteWeight;
            return;
        }
        fragment().elements.push_back(image);
        // A picture is placed before the test and so stays on the full row; the next one then
        // starts at 2. On a row with room it adds nothing to the count.
        if (!isFull()) return;
        breakRow();
        used_ = kPictureWeightAfterBreak;
    }

    float width_;
    Images images_;
    int64_t used_;  // in half characters
    // One empty row from the start, so that back() is valid for the first run.
    std::vector<Line> rows_{1};
};

}  // namespace

std::vector<Line> explainTxt(std::string_view text) {
    std::vector<Line> lines;
    RunHeader carried;
    for (std::string line : Func::stringSplitEx(text, "<br>", true)) {
        // A line that starts with plain text goes on in the last header: after "<20|01>green<br>",
        // "still" becomes "<20|01>still". Two digits each, as the header has a fixed length.
        if (!line.starts_with('<')) line.insert(0, strformat("<%02d|%02d>", carried.size, carried.color));
        lines.push_back(explainItem(line));
        // A line without any header leaves the carried one as it is.
        if (nextHeader(line, 0) < line.size()) carried = lines.back().back().header;
    }
    return lines;
}

Line explainItem(std::string_view line) {
    Line runs;
    for (size_t start = nextHeader(line, 0); start < line.size();) {
        const size_t body = start + RunHeader::kLength, end = nextHeader(line, body);
        runs.push_back({*leadingRunHeader(line.substr(start)), explainImg(line.substr(body, end - body))});
        start = end;
    }
    // Never returns an empty line: explainTxt() takes back() of the result.
    if (runs.empty()) runs.push_back({{}, explainImg(line)});
    return runs;
}

std::vector<Element> explainImg(std::string_view body) {
    std::vector<Element> elements;
    for (const std::string_view pair : pairsOf(body)) {
        const std::string tag = '<' + std::string(pair) + '>';
        // "green<img=cc>" gives the text "green" and then the image "cc". Cutting the view short
        // leaves the pairs valid, as they point into the same characters.
        if (const size_t at = body.find(tag); at != std::string_view::npos) {
            if (at > 0) elements.push_back({unescapeRichText(body.substr(0, at))});
            body.remove_prefix(at + tag.size());
        }
        elements.push_back({std::string(pair.substr(pair.find('=') + 1)), true});
    }
    if (!body.empty()) elements.push_back({unescapeRichText(body)});
    return elements;
}

std::vector<Line> lineBr(const Line& line, float width, Images images) { return Wrapper(width, images).wrap(line); }

std::vector<Line> buildBr(const std::vector<Line>& lines, float width, Images images) {
    std::vector<Line> rows;
    for (const Line& line : lines) std::ranges::move(lineBr(line, width, images), std::back_inserter(rows));
    // Reversed only after all lines are in: rows A1, A2 and B1, B2 come out as B2, B1, A2, A1.
    std::ranges::reverse(rows);
    return rows;
}

}  // namespace vuro::OldMarkup
