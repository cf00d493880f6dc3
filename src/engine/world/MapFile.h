#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/world/BlockGrid.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// A frame animation that stands on the map. The scene makes a world object of it.
struct MapAnimation {
    std::string animateName;
    std::string path;  // of its frame animation
    Vec2 position;     // pixels
    int baseDeep = KMZ_OBJECT_DEFZORDER;
};

// What a map file holds. Knows no nodes: the server reads maps too.
struct MapFile {
    // Nothing for a file that is missing or damaged.
    static std::optional<MapFile> read(std::string_view path);
    static std::optional<MapFile> parse(std::string_view text);

    Size size;  // pixels
    BlockGrid blocks;
    BlockGrid seeThrough;  // a figure on a cell that is set here stands behind something, and is dimmed
    std::vector<MapAnimation> animations;
    std::string iniText;  // for KMIniConfig
};

}  // namespace vuro
