#pragma once

#include <span>
#include <vector>

#include "engine/map/BlockGrid.h"

namespace vuro {

// The corners of a way in pixels, without its start. Empty: there is no way, or nowhere to go.
using Path = std::vector<Vec2>;

struct PathRules {
    uint8_t mask = BlockGrid::kAnyBlock;  // 0 walks straight over everything
    int maxDeep = 0;                      // in cells: a longer way counts as none. 0: no limit
};

// The shortest way in eight directions that cuts no corner, then straightened by line of sight. A blocked target
// becomes the nearest free cell; from a blocked start the way first leads out. May be called from any thread.
Path findPath(const BlockGrid& grid, Vec2 from, Vec2 to, PathRules rules = {});

float pathLength(Vec2 from, std::span<const Vec2> path);
void shortenPath(Vec2 from, Path& path, float pixels);  // at its end

}  // namespace vuro
