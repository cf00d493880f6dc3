/*
 * Decides which wing model takes the place of the base wing when certain roles ride, using one
 * generated row per role.
 */
#include "config/world/WingFitInfoConf.h"

#include <algorithm>

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {
namespace {

constexpr int kBaseWing = 1000700;
constexpr int kMounts[] = {1000401, 1000402, 1000403, 1000404, 1000405, 1000406,
                           1000407, 1000408, 1000409, 1000410, 1000411, 1000412};

constexpr auto kRows = [] {
    std::array<WingFitRow, 10> rows;
    int index = 0;
    // Roles 1, 2, 11 and 12 are left out and so keep the worn wing. Index runs without gaps while
    // the id follows the role: role 13 gets index 9 and id 1000713.
    for (int role : {3, 4, 5, 6, 7, 8, 9, 10, 13, 14}) {
        rows[index] = {kBaseWing, kBaseWing + role, index + 1, {roleBodyModel(role)}, kMounts};
        ++index;
    }
    return rows;
}();

}  // namespace

const WingFitRow* WingFitInfoConf::getConfig(int position) { return Table::find(kRows, position, &WingFitRow::index); }

std::optional<int> WingFitInfoConf::getRealWingId(int64_t body, int64_t mountBody, int64_t baseWing) {
    // Of two rows that fit, the later counts.
    const auto found = std::find_if(kRows.rbegin(), kRows.rend(), [&](const WingFitRow& row) {
        // Wing, body and mount must all match, so on foot the answer is nullopt.
        return row.baseId == baseWing && std::ranges::count(row.bodyId, body) > 0 &&
               std::ranges::count(row.mountId, mountBody) > 0;
    });
    return found == kRows.rend() ? std::nullopt : std::optional(found->id);
}

}  // namespace vuro
