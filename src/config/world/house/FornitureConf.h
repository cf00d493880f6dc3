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

// The cells on which a piece stands, counted from the cell of its feet; all four edges belong to it.
struct FurnitureCells {
    int left = 0, bottom = 0, right = 0, top = 0;
};

namespace fornitureConf {

std::span<const FurnitureRow> data();
const FurnitureRow* getInfo(int id);
FurnitureCells cellsOf(int body);

}  // namespace fornitureConf

}  // namespace vuro
