/*
 * Parses small maps written as strings and compares the resulting grids, ground and props, or the
 * message of the error thrown. Grids are turned back into text by rowsOf(), so expected values
 * read like the map itself, and faultOf() turns a failed parse into a string. No file is opened by
 * the tests themselves, as parseMap() gets both the map and the list of prop kinds as text.
 */
#include <gmock/gmock.h>

#include "engine/map/MapFormat.h"

namespace vuro {
namespace {

// The shed covers three cells in a row starting at its own, and the rug blocks nothing.
constexpr char kKinds[] = "; kinds\nshed stands 0 0 3 1\nrug lies\n";

// From the top down, as in the file.
std::string rowsOf(const BlockGrid& grid) {
    // The grid counts y from the bottom, so the loop runs downwards to give the top row first.
    // Each row ends in a space, the last one too.
    std::string rows;
    for (int y = grid.height() - 1; y >= 0; --y, rows += ' ') {
        for (int x = 0; x < grid.width(); ++x) rows += grid.isBlocked({x, y}) ? '#' : '.';
    }
    return rows;
}

// Only a MapError becomes text; any other exception passes through and fails the test.
std::string faultOf(const std::string& text, std::string_view kinds = kKinds) try {
    parseMap(text, kinds);
    return "none";
} catch (const MapError& error) {
    return error.what();
}

TEST(MapFile, RowsRunFromTheTopAndEachCharacterIsASquare) {
    // The text begins with a byte order mark and has Windows line ends, a comment between rows and
    // '=' as a legend key, none of which may disturb the parse.
    const MapFile map = parseMap(
        "\xEF\xBB\xBF[map]\r\nsquare = 2\r\npicture = a/b.jpg\r\n[legend]\r\n= = grass\r\n~ = water blocked\r\n"
        "w = water\r\n[ground]\r\n~==\r\n; a ford\r\nw=~\r\n[light]\r\nnumber = 1",
        "");
    // Three by two squares of 2 cells, each 16 pixels, give 96 by 64. Both 'w' and '~' mean water
    // and share one entry in the names, but only '~' blocks.
    EXPECT_EQ(map.size, Size(96, 64));
    EXPECT_EQ(rowsOf(map.blocks), "##.... ##.... ....## ....## ");
    EXPECT_THAT(map.ground.names, testing::ElementsAre("grass", "water"));
    EXPECT_THAT(map.ground.squares, testing::ElementsAre(1, 0, 0, 1, 0, 1));
    EXPECT_EQ(map.ground.tilePath(12), "a/b_012.jpg");
    EXPECT_THAT(map.iniText, testing::HasSubstr("[light]"));
}

TEST(MapFile, PropsBlockTheirFootprintAndTheBlocksSectionHasTheLastWord) {
    const MapFile map = parseMap(
        "[blocks]\n.......\n...+..#\n~......\n[props]\nshed 3 2 flipped\nshed 2 1\nshed 6 0\nrug 1 0\n", kKinds);
    // The flipped shed at 3 reaches left over cells 3, 2 and 1. The one at 2 would cover 2 to 4,
    // but the '+' keeps 3 free, and the one at 6 is cut off by the edge.
    EXPECT_EQ(rowsOf(map.blocks), ".###... ..#.#.# ......# ");
    EXPECT_EQ(rowsOf(map.seeThrough), "....... ....... #...... ");
    ASSERT_EQ(map.props.size(), 4u);
    // The foot is the middle of the cell: 2 * 16 + 8 = 40 and 1 * 16 + 8 = 24.
    EXPECT_EQ(map.props[1].foot, Vec2(40, 24));
    EXPECT_TRUE(map.props[3].flat);
}

TEST(MapFile, AFaultNamesItsLine) {
    const std::string field = "[blocks]\n..\n..\n", lawn = "[legend]\n. = grass\n";
    const std::pair<std::string, std::string> cases[] = {
        {"", "there is neither"},
        {"[map]\n\n; note\nsquare = 0", "line 4: expected a whole number from 1 to 16"},
        {"[map]\nsquare = 2x", "line 2: expected a whole number"},
        {"[map]\nsquare", "line 2: expected \"key = value\""},
        {"[map]\nsqare = 2", "line 2: unknown setting"},
        {"[map]\npicture = ../../a.jpg", "line 2: the path leaves"},
        {"[map]\nsquare = 16\n[blocks]\n" + std::string(129, '.'), "line 4: the map is too large"},
        {field + "...", "line 4: expected 2 characters"},
        {field + ".x", "line 4: expected only"},
        {lawn + "[ground]\n.?", "line 4: a character is not in the legend"},
        {lawn + ". = dirt\n[ground]\n.", "line 3: the character has a meaning"},
        {lawn + "~ = water deep\n[ground]\n.", "line 3: expected one character"},
        {lawn + "[ground]\n..\n" + field, "line 7: expected 1 rows"},
        {field + "[props]\ncastle 0 0", "line 5: unknown kind"},
        {field + "[props]\nshed 2 0", "line 5: expected a whole number from 0 to 1"},
        {field + "[props]\nshed 0", "line 5: expected a kind"},
        {field + "[animations]\nfire /etc/fire.pg2 0 0", "line 5: the path leaves"},
    };
    for (const auto& [text, fault] : cases) EXPECT_THAT(faultOf(text), testing::StartsWith(fault)) << text;
    // A fault in the list of kinds names that list instead of the map, with the line counted
    // there.
    EXPECT_THAT(faultOf(field + "[props]\nrug 0 0", "rug lies\nshed stands 1 2"),
                testing::StartsWith("map/props.txt, line 2: "));
}

}  // namespace
}  // namespace vuro
