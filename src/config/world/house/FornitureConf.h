#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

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

inline constexpr FurnitureRow kRows[] = {
    {70000, "百变屏风", 9016, 5, 30, 10},
    {70001, "书香世家", 9034, 10, 43, 15},
    {70002, "百兽争鸣", 9028, 15, 65, 20},
    {70003, "普通小桌子", 9025, 5, 30, 10},
    {70004, "酒桌", 9032, 10, 43, 15},
    {70005, "红木桌", 9029, 15, 65, 20},
    {70006, "八仙醉酒瓶", 9018, 5, 30, 10},
    {70007, "太极两生瓶", 9035, 10, 43, 15},
    {70008, "玩偶瓶", 9038, 15, 65, 20},
    {.id = 70009, .name = "团花地毯", .bodyid = 9040, .jf = 5, .ssd = 30, .whf = 10, .block = 1, .shadowDeep = 1},
    {.id = 70010, .name = "山水挂轴", .bodyid = 9041, .jf = 10, .ssd = 43, .whf = 15, .side = 1, .block = 1},
};
static_assert(Table::isSorted(kRows));

constexpr std::span<const FurnitureRow> data() { return kRows; }
constexpr const FurnitureRow* getInfo(int id) { return Table::find(kRows, id); }

inline FurnitureCells cellsOf(int body) {
    switch (body) {
        case 2113: return {-9, 1, 14, 9};  // the champions' pedestal
        case 9016:
        case 9028:
        case 9034: return {-5, 0, 5, 1};  // screens
        case 9025:
        case 9029:
        case 9032: return {-4, -1, 4, 2};  // tables
        case 9040: return {-7, -3, 7, 3};  // the rug
        default: return {-1, -1, 1, 1};
    }
}

}  // namespace fornitureConf

}  // namespace vuro
