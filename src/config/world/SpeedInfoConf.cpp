/*
 * Looks up how much faster or slower a mount or body moves than the default, with separate factors
 * for land and air.
 */
#include "config/world/SpeedInfoConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr SpeedRow kSpeeds[] = {
    {1, 1, 0, 1.5, 1.3},       {2, 101, 0, 1.5, 1.3},     {3, 0, 1118, 0.2, 0.2}, {4, 0, 1119, 0.2, 0.2},
    {5, 0, 1001118, 0.2, 0.2}, {6, 0, 1001119, 0.2, 0.2}, {7, 102, 0, 1.5, 1.3},  {8, 201, 0, 1.5, 1.3},
    {9, 202, 0, 1.5, 1.3},     {10, 203, 0, 1.5, 1.3},    {11, 107, 0, 1.5, 1.3}, {12, 205, 0, 1.5, 1.3},
    {13, 103, 0, 1.5, 1.3},    {14, 104, 0, 1.8, 1.5},    {15, 105, 0, 1.5, 1.3}, {16, 1001, 0, 1.5, 1.3},
};
static_assert(Table::isSorted(kSpeeds));

SpeedRow bestRow(int64_t mountId, int64_t bodyId) {
    // The order of the pairs sets the priority: mount 101 with body 1118 has no exact row, so row
    // 2 gives 1.5 on land, and row 3 with 0.2 counts only on foot or on a mount without a row.
    for (const auto& [mount, body] : {std::pair{mountId, bodyId}, {mountId, 0}, {0, bodyId}}) {
        for (const SpeedRow& row : kSpeeds) {
            if (row.mountId == mount && row.bodyId == body) return row;
        }
    }
    return {};
}

}  // namespace

const SpeedRow* SpeedInfoConf::getInfo(int64_t id) { return Table::find(kSpeeds, id); }

double SpeedInfoConf::getConfigSpeed(int64_t mountId, int64_t bodyId, bool flying) {
    // Negative ids become 0, which stands for no mount or any body.
    const SpeedRow row = bestRow(std::max<int64_t>(mountId, 0), std::max<int64_t>(bodyId, 0));
    return flying ? row.flySpeed : row.landSpeed;
}

}  // namespace vuro
