#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

// Reads separated text cell by cell. A cell in double quotes may hold the separator, and "" for a quote; no cell spans
// lines. Cells behind the end of a line are empty.
class ZCsv {
public:
    static std::optional<ZCsv> create(std::string_view path, char separator = ',');
    static ZCsv createFromString(std::string_view text, char separator = ',');

    bool CanRead() const { return line_ < lines_.size(); }
    double ReadValue(double otherwise = 0);
    std::string ReadString();
    std::string ReadTrimString();
    void ReadLine();

private:
    std::vector<std::string> lines_;
    char separator_ = ',';
    size_t line_ = 0;
    size_t column_ = 0;  // in bytes
};

// The lines of a text file, whichever line ends it has, without a byte-order mark.
std::vector<std::string> textLines(std::string_view text);

}  // namespace vuro
