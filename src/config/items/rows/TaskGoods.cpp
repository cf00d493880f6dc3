/*
 * Lists the materials that faction and other tasks hand out or ask for, in ascending id order. The
 * first row is wrapped in soldAt, which adds a place to get it.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    soldAt(material(5001, "帮派物资", 1, "捐给帮派，可以获得帮贡。"), {"帮派任务", "500016", "npc_200117"}),
    material(5041, "修炼丹", 2, "帮派修炼时服用，可以代替银两。"),
    material(5057, "军中文告", 1, "带到指定的地方，当众宣读。"),
    material(5058, "布阵令旗", 1, "插在指定的阵眼上，便可布下迷阵。"),
    material(6018, "祈福香", 1, "祭天之后留下的一炷清香，可以请守灯人点一盏长明灯。"),
    material(6019, "祈福烛", 2, "祭坛上请下来的红烛，风吹不灭。"),
    material(6020, "祈福玉璧", 3, "礼天所用的苍璧，隐隐透着灵光。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kTaskGoodsRows = kRows;

}  // namespace vuro::itemKinds
