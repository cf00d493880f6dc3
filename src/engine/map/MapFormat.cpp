/*
 * Turns the text of a map into a MapFile. sectionsOf splits the text into numbered lines under
 * their headings, and Reader then fills its one map_ from them: settings, size, ground, props,
 * blocks, animations. Later steps use what earlier ones left in square_, columns_, rows_ and the
 * grids, so their order matters. A line that breaks a rule ends the reading with a MapError, and
 * no partial map comes back. Lines and words are views into the text, which has to outlive them.
 */
#include "engine/map/MapFormat.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <span>

#include "base/Text.h"

namespace vuro {
namespace {

constexpr size_t kMaxBytes = 12 << 20, kMaxLines = 30'000, kMaxProps = 10'000, kMaxAnimations = 500;
constexpr int kMaxSquare = 16, kMaxFootprint = 128;

struct Line {
    size_t number = 0;
    std::string_view text;

    [[noreturn]] void refuse(std::string_view fault) const {
        throw MapError("line " + std::to_string(number) + ": " + std::string(fault));
    }

    std::vector<std::string_view> words() const {
        std::vector<std::string_view> found;
        // Needs text without blanks at its start, which would give an empty first word. Each found
        // word is cut off together with the blanks after it.
        for (std::string_view rest = text; !rest.empty(); rest = trim(rest.substr(found.back().size()))) {
            found.push_back(rest.substr(0, rest.find_first_of(" \t")));
        }
        return found;
    }

    // Of "key = value". The key may itself be "=".
    std::pair<std::string_view, Line> keyAndValue() const {
        // The search begins at the second character, so "= = water" splits at the second sign and
        // gives the key "=".
        const size_t sign = text.find('=', 1);
        if (sign == text.npos) refuse("expected \"key = value\"");
        return {trim(text.substr(0, sign)), {number, trim(text.substr(sign + 1))}};
    }

    int integer(std::string_view word, int least, int most) const {
        int value = 0;
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
        // from_chars stops at the first character that is no digit, so "12x" fails by its end, and
        // a number too big for int by the error.
        if (error != std::errc() || end != word.data() + word.size() || value < least || value > most) {
            refuse(strformat("expected a whole number from %d to %d", least, most));
        }
        return value;
    }

    std::string path(std::string_view word) const {
        if (word.starts_with('/') || word.find("..") != word.npos || word.find('\\') != word.npos) {
            refuse("the path leaves the resources");
        }
        return std::string(word);
    }
};

using Lines = std::span<const Line>;
using Sections = std::map<std::string_view, std::vector<Line>>;

// Without comments and empty lines. What stands before the first heading is the section "".
Sections sectionsOf(std::string_view text) {
    if (text.size() > kMaxBytes) throw MapError("the file is too large");
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    Sections sections;
    std::string_view heading;
    // Comments and empty lines are counted too, so that the numbers in messages agree with a text
    // editor. A last line without a line break ends at the text's size.
    for (size_t start = 0, number = 1; start < text.size(); ++number) {
        const size_t end = std::min(text.find('\n', start), text.size());
        const Line line{number, trim(text.substr(start, end - start))};
        start = end + 1;
        if (number > kMaxLines) line.refuse("too many lines");
        if (line.text.starts_with('[') && line.text.ends_with(']')) {
            heading = trim(line.text.substr(1, line.text.size() - 2));
        } else if (!line.text.empty() && !line.text.starts_with(';')) {
            sections[heading].push_back(line);
        }
    }
    return sections;
}

struct Area {
    int left = 0, bottom = 0, width = 0, height = 0;
};

struct PropKind {
    bool flat = false;
    std::vector<Area> footprint;  // from the foot's cell
};

PropKind propKindOf(const Line& line) {
    const auto words = line.words();
    // A remainder of 2 admits 2, 6, 10 … words: the name, the manner and whole groups of four. It
    // also makes sure that words[1] exists before it is read.
    if (words.size() % 4 != 2 || (words[1] != "stands" && words[1] != "lies")) {
        line.refuse("expected a name, \"stands\" or \"lies\", and four numbers for each blocked area");
    }
    PropKind kind{.flat = words[1] == "lies"};
    for (size_t at = 2; at < words.size(); at += 4) {
        const auto number = [&](size_t index, int least) {
            return line.integer(words[at + index], least, kMaxFootprint);
        };
        // Left, bottom, width, height. "-1 0 3 1" blocks three cells in the foot's row, from one
        // left of it to one right.
        kind.footprint.push_back({number(0, -kMaxFootprint), number(1, -kMaxFootprint), number(2, 1), number(3, 1)});
    }
    return kind;
}

std::map<std::string, PropKind, std::less<>> propKindsOf(std::string_view text) try {
    std::map<std::string, PropKind, std::less<>> kinds;
    Sections sections = sectionsOf(text);
    // A name that comes twice keeps its last line. Lines under a named heading are ignored.
    for (const Line& line : sections[""]) kinds[line.path(line.words()[0])] = propKindOf(line);
    return kinds;
} catch (const MapError& error) {
    // Names the file, since the line number would otherwise seem to belong to the map.
    throw MapError(std::string(kPropKindsPath) + ", " + error.what());
}

class Reader {
public:
    MapFile read(std::string_view text, std::string_view propKinds) {
        Sections sections = sectionsOf(text);
        // std::map leaves its entries in place, so these spans stay valid while the lookups below
        // add empty sections for missing headings.
        const Lines ground = sections["ground"], blocks = sections["blocks"];
        readSettings(sections["map"]);
        // Without ground the blocks give the size; with both, readBlocks demands the same rows and
        // columns.
        measure(ground.empty() ? blocks : ground);
        if (!ground.empty()) readGround(ground, sections["legend"]);
        // Only a map with props parses the kinds, so a fault in them can't stop other maps.
        if (!sections["props"].empty()) readProps(sections["props"], propKinds);
        // Comes after ground and props, because '+' frees cells that those have blocked.
        if (!blocks.empty()) readBlocks(blocks);
        readAnimations(sections["animations"]);
        map_.iniText = text;
        return std::move(map_);
    }

private:
    void readSettings(Lines lines) {
        for (const Line& line : lines) {
            const auto [key, value] = line.keyAndValue();
            if (key == "square") {
                square_ = line.integer(value.text, 1, kMaxSquare);
            } else if (key == "darkness") {
                map_.darkness = line.integer(value.text, 0, 255);
            } else if (key == "picture") {
                if (!value.text.ends_with(".jpg") && !value.text.ends_with(".png"))
                    line.refuse("expected .jpg or .png");
                map_.ground.picture = line.path(value.text);
            } else {
                line.refuse("unknown setting");
            }
        }
    }

    void measure(Lines rows) {
        if (rows.empty()) throw MapError("there is neither [ground] nor [blocks]");
        // Dividing the limit keeps the products below from exceeding it. Only the first row is
        // measured here; forEachSquare holds the others to it.
        if (std::max(rows.size(), rows[0].text.size()) > size_t(BlockGrid::kMaxSide / square_)) {
            rows[0].refuse("the map is too large");
        }
        columns_ = int(rows[0].text.size());
        rows_ = int(rows.size());
        // In cells, while size is in pixels: 40 columns with a square of 4 make 160 cells.
        map_.blocks = map_.seeThrough = BlockGrid(columns_ * square_, rows_ * square_);
        map_.size = map_.ground.size = Size(columns_, rows_) * float(square_ * kCellPixels);
    }

    template <class Visit>
    void forEachSquare(Lines rows, Visit visit) const {
        if (std::ssize(rows) != rows_) rows.back().refuse(strformat("expected %d rows", rows_));
        // Text runs from the top down and cells from the bottom up. With 3 rows and a square of 4,
        // the first character covers the cells from (0, 8) to (3, 11).
        for (int y = rows_ - 1; const Line& row : rows) {
            if (std::ssize(row.text) != columns_) row.refuse(strformat("expected %d characters", columns_));
            for (int x = 0; const char sign : row.text)
                visit(row, sign, Area{square_ * x++, square_ * y, square_, square_});
            --y;
        }
    }

    static void fill(BlockGrid& grid, Area area, uint8_t kinds) {
        for (int y = 0; y < area.height; ++y) {
            for (int x = 0; x < area.width; ++x) grid.set({area.left + x, area.bottom + y}, kinds);
        }
    }

    struct Meaning {
        uint8_t name = 0;
        bool blocked = false;
    };

    std::map<char, Meaning> readLegend(Lines lines) {
        std::map<char, Meaning> legend;
        auto& names = map_.ground.names;
        for (const Line& line : lines) {
            const auto [sign, value] = line.keyAndValue();
            const auto words = value.words();
            const bool blocked = words.size() == 2 && words[1] == "blocked";
            if (sign.size() != 1 || (words.size() != 1 && !blocked)) {
                line.refuse("expected one character, \"=\", a ground and perhaps \"blocked\"");
            }
            if (legend.contains(sign[0])) line.refuse("the character has a meaning already");
            // Signs may share a ground: after "g = grass" at place 0, "r = grass blocked" gets
            // place 0 too. Only a new sign can add a name, so there are at most 256 and the place
            // fits in uint8_t.
            const size_t name = size_t(std::ranges::find(names, words[0]) - names.begin());
            if (name == names.size()) names.emplace_back(words[0]);
            legend[sign[0]] = {uint8_t(name), blocked};
        }
        return legend;
    }

    void readGround(Lines rows, Lines legendLines) {
        const auto legend = readLegend(legendLines);
        map_.ground.columns = columns_;
        map_.ground.rows = rows_;
        forEachSquare(rows, [&](const Line& row, char sign, Area area) {
            const auto meaning = legend.find(sign);
            if (meaning == legend.end()) row.refuse("a character is not in the legend");
            map_.ground.squares.push_back(meaning->second.name);
            if (meaning->second.blocked) fill(map_.blocks, area, BlockGrid::kWall);
        });
    }

    void readBlocks(Lines rows) {
        forEachSquare(rows, [&](const Line& row, char sign, Area area) {
            switch (sign) {
                case '.': return;
                case '#': return fill(map_.blocks, area, BlockGrid::kWall);
                case '+': return fill(map_.blocks, area, 0);
                // Marks the cells as hiding, but doesn't change whether they are blocked.
                case '~': return fill(map_.seeThrough, area, 1);
                default: row.refuse("expected only . # + and ~");
            }
        });
    }

    Cell cellOf(const Line& line, std::string_view x, std::string_view y) const {
        return {line.integer(x, 0, map_.blocks.width() - 1), line.integer(y, 0, map_.blocks.height() - 1)};
    }

    void readProps(Lines lines, std::string_view propKinds) {
        if (lines.size() > kMaxProps) lines[kMaxProps].refuse("too many props");
        const auto kinds = propKindsOf(propKinds);
        for (const Line& line : lines) {
            const auto words = line.words();
            const bool flipped = words.size() == 4 && words[3] == "flipped";
            if (words.size() != 3 && !flipped) line.refuse("expected a kind, a cell and perhaps \"flipped\"");
            const auto kind = kinds.find(words[0]);
            if (kind == kinds.end()) line.refuse("unknown kind of prop");
            place(kind->first, kind->second, cellOf(line, words[1], words[2]), flipped);
        }
    }

    void place(const std::string& name, const PropKind& kind, Cell cell, bool flipped) {
        // A prop that blocks nothing sorts as if it were one cell deep.
        int depth = 1;
        for (const auto& [left, bottom, width, height] : kind.footprint) {
            // A flipped area is mirrored about the foot's cell: left 1 and width 2 cover the cells
            // 1 and 2; flipped, they start at 1 - 1 - 2 = -2 and cover -2 and -1.
            fill(map_.blocks, {cell.x + (flipped ? 1 - left - width : left), cell.y + bottom, width, height},
                 BlockGrid::kWall);
            // Counted upwards from the foot's row. With the foot in row 10 and a depth of 3, sortY
            // lies 11.5 cells up, at (20 + 3) / 2.
            depth = std::max(depth, bottom + height);
        }
        // The draw order also grows with x. Sorting by the footprint's middle keeps a wide prop's ends right.
        const float sortY = float((2 * cell.y + depth) * kCellPixels / 2);
        map_.props.push_back({name, centerOf(cell), sortY, flipped, kind.flat});
    }

    void readAnimations(Lines lines) {
        if (lines.size() > kMaxAnimations) lines[kMaxAnimations].refuse("too many animations");
        for (const Line& line : lines) {
            const auto words = line.words();
            const bool lies = words.size() == 5 && words[4] == "lies";
            if (words.size() != 4 && !lies) line.refuse("expected a name, a path, a cell and perhaps \"lies\"");
            map_.animations.push_back({std::string(words[0]), line.path(words[1]),
                                       centerOf(cellOf(line, words[2], words[3])),
                                       lies ? KMZ_SHADOW_DEFZORDER : KMZ_OBJECT_DEFZORDER});
        }
    }

    MapFile map_;
    int square_ = 1, columns_ = 0, rows_ = 0;
};

std::string withSuffix(std::string picture, const std::string& suffix) {
    // Without a dot rfind gives npos, and the smaller size puts the suffix at the end.
    // "ground.jpg" becomes "ground_small.jpg".
    return picture.insert(std::min(picture.rfind('.'), picture.size()), suffix);
}

}  // namespace

std::string MapGround::tilePath(int number) const { return withSuffix(picture, strformat("_%03d", number)); }
std::string MapGround::overviewPath() const { return withSuffix(picture, "_small"); }

MapFile parseMap(std::string_view text, std::string_view propKinds) { return Reader().read(text, propKinds); }

}  // namespace vuro
