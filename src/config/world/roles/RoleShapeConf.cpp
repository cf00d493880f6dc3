/*
 * Finds a skeletal portrait and its placement by shape id in a constant table.
 */
#include "config/world/roles/RoleShapeConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr std::string_view kWoman = "res/roleShapeSpine/1000006/ss-nv", kMan = "res/roleShapeSpine/1000003/ss-nan";

// What a row leaves out keeps the default of RoleShapeRow. Shape 7 sets its creation view to 70,
// -22 and scale 0.57 and leaves the rest.
constexpr RoleShapeRow kRows[] = {
    {1, kWoman},
    {2, kWoman},
    {.shapeId = 3, .spinePath = kMan, .createOffX = 110, .createOffY = -9, .talkInfoX = 670},
    {4, kWoman},
    {5, kMan},
    {6, kWoman},
    {7, "res/roleShapeSpine/1000007/ys-nan", 70, -22, 0.57f},
    {140, "res/roleShapeSpine/1000113/daozhang"},
    {1000106, "res/roleShapeSpine/1000106/taigong"},
    {1000130, "res/roleShapeSpine/1000130/xianzi"},
};

}  // namespace

const RoleShapeRow* RoleShapeConf::getInfo(int64_t shapeId) {
    return Table::find(kRows, shapeId, &RoleShapeRow::shapeId);
}

}  // namespace vuro
