#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/map/BlockGrid.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// A frame animation that stands on the map. The scene makes a world object of it.
struct MapAnimation {
    std::string animateName;
    std::string path;  // of its frame animation
    Vec2 position;     // pixels
    int baseDeep = KMZ_OBJECT_DEFZORDER;
};

// A house, a tree, a rug.
struct MapProp {
    static constexpr int kFootMargin = 24;  // the foot lies this far above the middle of the picture's lower edge

    std::string kind;
    Vec2 foot;        // pixels; the middle of a flat one
    float sortY = 0;  // figures above this line are behind it
    bool flipped = false;
    bool flat = false;  // part of the ground's picture

    std::string picture() const { return "map/props/" + kind + ".png"; }
};

// What the ground is made of, and the picture that the art tool paints from that.
struct MapGround {
    static constexpr int kTileSide = 512, kOverviewScale = 8;

    std::string picture;             // empty: none
    Size size;                       // pixels; a larger map repeats it
    std::vector<std::string> names;  // "grass", "water" …
    int columns = 0, rows = 0;
    std::vector<uint8_t> squares;  // places in `names`, row by row from the top left

    // "ground.jpg" is kept as "ground_000.jpg" …, row by row from the top left, and as a small whole.
    std::string tilePath(int number) const;
    std::string overviewPath() const;
};

// What a map file holds (docs/maps.md). Knows no nodes: the server reads maps too.
struct MapFile {
    // Nothing for a file that is missing or damaged; the log says why.
    static std::optional<MapFile> read(std::string_view path);
    static std::optional<MapFile> parse(std::string_view text);

    Size size;  // pixels
    BlockGrid blocks;
    BlockGrid seeThrough;  // a figure on a cell that is set here stands behind something, and is dimmed
    MapGround ground;
    int darkness = 0;  // outside the player's light, 0 to 255
    std::vector<MapProp> props;
    std::vector<MapAnimation> animations;
    std::string iniText;  // for KMIniConfig
};

}  // namespace vuro
