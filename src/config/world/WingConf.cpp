/*
 * Lists the wings with their names and bodies, as a whole or by id. Ids 1 to 10 use wing models
 * that have rows in Object3DBodyConf.
 */
#include "config/world/WingConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr WingRow kWings[] = {
    {1, "白羽翼", {1000700}}, {2, "凤凰翼", {1000730}},  {3, "彩蝶翼", {1000760}}, {4, "青鸾翼", {1000774}},
    {5, "夜影翼", {1000775}}, {6, "霜华翼", {1000776}},  {7, "流霞翼", {1000777}}, {8, "金鹏翼", {1000778}},
    {9, "苍龙翼", {1000779}}, {10, "星河翼", {1000780}}, {11, "光翼", {50001}},
};
static_assert(Table::isSorted(kWings));

}  // namespace

std::span<const WingRow> WingConf::getData() { return kWings; }
const WingRow* WingConf::getDataById(int id) { return Table::find(kWings, id); }

}  // namespace vuro
