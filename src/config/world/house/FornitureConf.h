#pragma once

#include <span>
#include <string_view>

namespace vuro {

struct FurnitureRow {
    int id = 0;
    std::string_view name;
    int bodyid = 0;
    int jf = 0, ssd = 0, whf = 0;  // grow with the piece's grade
    int side = 0;                  // 1: hangs on a wall
    int block = 0;                 // 0: stands in the way
    int shadowDeep = 0;            // 1: drawn under all that stands on the ground
    int mtype = 0, gntype = 0, ismarry = 0;
    int needssd = 0, costhl = 0, addvalue = 0;
};

namespace fornitureConf {

std::span<const FurnitureRow> data();
const FurnitureRow* getInfo(int id);

}  // namespace fornitureConf

}  // namespace vuro
