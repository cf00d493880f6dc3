#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

// The picture behind the map, kept as tiles. While the view crosses the map, it crosses its own size once.
namespace vuro::MapManager {

// "sky.jpg" is read from "sky_000.jpg" …, row by row from the top left. Tiles outside the first view are queued. No
// path, or a side under one tile, means no background. False when the map is too small for one.
bool loadMapBG(std::string_view path, int width, int height, Vec2 arrival, int globalZ);
void releaseMapBG();
void forgetMapBGPath();  // the next load builds anew, even with the same path
Node* mapBackground();   // null without one

Rect getMapBGRgnByPos(Size picture, Vec2 arrival);  // where the corners of the first view's tiles lie
void mapBGCheckUpdate(std::optional<Vec2> camera = {});

}  // namespace vuro::MapManager
