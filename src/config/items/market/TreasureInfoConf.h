#pragma once

#include <span>
#include <string_view>

namespace vuro {

// One kind of market entry: an item, narrowed by quality, or a pet, narrowed by `attr`, `color` or `skillCount`.
struct TreasureRow {
    int index = 0;  // the only key that is unique; rises, with gaps
    int id = 0;
    std::string_view name;  // the market's own; the item table names equipment differently
    int quality = 0, attr = 0, color = 0, skillCount = 0;
    int price = 0, treasure = 0;
    int showTime = 0, sellTime = 0, freezeTime = 0;  // seconds
    int typeA = 0, typeB = 0, typeC = 0;             // the path in the market's category tree
    int typeD = 0, typeE = 0;
};

namespace TreasureInfoConf {
std::span<const TreasureRow> getData();  // made at the first call
}

}  // namespace vuro
