/*
 * Holds the kinds of house in a constant table that getInfo searches by id.
 */
#include "config/world/house/HouseConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr HouseRow kRows[] = {
    {1, "小型房屋", 40, 1000000, 20, 500000, 7, 1400, "竹篱茅舍，一院清风，正好安身。（附送一套家具）"},
    {2, "中型房屋", 50, 5000000, 40, 7000000, 7, 2300, "青砖黛瓦，厅堂敞亮，可以待客。（附送一套家具）"},
    {3, "大型房屋", 60, 15000000, 60, 12000000, 7, 3600, "朱门高墙，雕梁画栋，气派非凡。（附送一套家具）"},
};
// A new kind goes in by id; a row out of order stops the build.
static_assert(Table::isSorted(kRows));

}  // namespace

const HouseRow* houseConf::getInfo(int id) { return Table::find(kRows, id); }

}  // namespace vuro
