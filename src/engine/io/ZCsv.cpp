/*
 * Cuts a text into lines at once and then hands out cells from a position that only moves forward.
 * ReadString() takes the next cell of the current line, and the other cell readers convert its
 * result. ReadLine() goes on to the next line, whether or not all cells were read.
 */
#include "engine/io/ZCsv.h"

#include <algorithm>

#include "base/Text.h"
#include "base/Value.h"
#include "engine/io/Files.h"

namespace vuro {

std::vector<std::string> textLines(std::string_view text) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    std::vector<std::string> lines;
    while (!text.empty()) {
        lines.emplace_back(text.begin(),
                           std::ranges::find_if(text, [](char byte) { return byte == '\r' || byte == '\n'; }));
        text.remove_prefix(lines.back().size());
        // In this order "\r\n" counts as one line end, while "\n\n" leaves an empty line between.
        if (text.starts_with('\r')) text.remove_prefix(1);
        if (text.starts_with('\n')) text.remove_prefix(1);
    }
    return lines;
}

std::optional<ZCsv> ZCsv::create(std::string_view path, char separator) {
    const auto text = Files::read(path);
    return text ? std::optional(createFromString(*text, separator)) : std::nullopt;
}

ZCsv ZCsv::createFromString(std::string_view text, char separator) {
    ZCsv reader;
    reader.lines_ = textLines(text);
    reader.separator_ = separator;
    return reader;
}

double ZCsv::ReadValue(double otherwise) { return Value(ReadString()).toNumber(otherwise); }

std::string ZCsv::ReadString() {
    if (!CanRead() || column_ >= lines_[line_].size()) return "";
    const std::string& line = lines_[line_];
    // The cell "a,""b" gives a,"b while quotes in a cell that doesn't begin with one are plain
    // characters.
    bool quoted = line[column_] == '"';
    std::string cell;
    for (column_ += quoted; column_ < line.size() && (quoted || line[column_] != separator_); ++column_) {
        if (!quoted || line[column_] != '"') {
            cell += line[column_];
        } else if (line[column_ + 1] == '"') {
            cell += line[++column_];
        } else {
            quoted = false;
        }
    }
    ++column_;
    return cell;
}

std::string ZCsv::ReadTrimString() { return std::string(trim(ReadString())); }

void ZCsv::ReadLine() {
    ++line_;
    column_ = 0;
}

}  // namespace vuro
