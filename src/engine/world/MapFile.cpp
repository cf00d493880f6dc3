/*
 * Turns the text of a map file into a grid of walls and a grid of see-through cells. read() loads
 * the file and hands it to parse(), which collects the lines of one section and goes through them
 * character by character. A section that is missing, too large or uneven gives no map at all.
 */
#include "engine/world/MapFile.h"

#include <algorithm>
#include <ranges>

#include "engine/io/Files.h"

namespace vuro {

namespace {

// The rows are views into the text and must not outlive it. Another heading ends the section;
// blank lines and a trailing '\r' are dropped.
std::vector<std::string_view> rowsOfSection(std::string_view text, std::string_view heading) {
    std::vector<std::string_view> rows;
    bool inside = false;
    for (const auto piece : std::views::split(text, '\n')) {
        std::string_view line(piece.begin(), piece.end());
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.starts_with('[')) {
            inside = line == heading;
        } else if (inside && !line.empty()) {
            rows.push_back(line);
        }
    }
    return rows;
}

}  // namespace

std::optional<MapFile> MapFile::read(std::string_view path) {
    const auto text = Files::read(path);
    return text ? parse(*text) : std::nullopt;
}

// "[blocks]" holds one character a cell, the top row first: '#' is a wall, '~' is see-through.
std::optional<MapFile> MapFile::parse(std::string_view text) {
    const auto rows = rowsOfSection(text, "[blocks]");
    if (rows.empty() || std::max(rows.size(), rows[0].size()) > BlockGrid::kMaxSide) return std::nullopt;
    const int width = static_cast<int>(rows[0].size()), height = static_cast<int>(rows.size());

    MapFile map;
    map.size = Size(width, height) * kCellPixels;
    map.blocks = map.seeThrough = BlockGrid(width, height);
    map.iniText = text;
    // Cell y counts upwards: of three rows the first gets 2, the last 0.
    for (int y = height - 1; const std::string_view row : rows) {
        if (row.size() != rows[0].size()) return std::nullopt;
        for (int x = 0; const char sign : row) {
            if (sign == '#') map.blocks.set({x, y}, BlockGrid::kWall);
            if (sign == '~') map.seeThrough.set({x, y}, 1);
            ++x;
        }
        --y;
    }
    return map;
}

}  // namespace vuro
