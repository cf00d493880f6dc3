#include "config/world/WingConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr WingRow kWings[] = {
    {1, "白羽翼", {1000700}},
    {2, "凤凰翼", {1000730}},
    {3, "彩蝶翼", {1000760}},
    {11, "光翼", {50001}},
};
static_assert(Table::isSorted(kWings));

}  // namespace

std::span<const WingRow> WingConf::getData() { return kWings; }
const WingRow* WingConf::getDataById(int id) { return Table::find(kWings, id); }

}  // namespace vuro
