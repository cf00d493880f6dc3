/*
 * Builds at compile time a row of model ids for each role and finds it by the role number.
 */
#include "config/world/roles/CreateBodyConf.h"

#include <array>

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {
namespace {

constexpr auto kRows = [] {
    std::array<CreateBodyRow, g_ROLE_JOB_MAX> rows;
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        // Roles count from 1 and places from 0. The ids rise with the place, which keeps the table
        // sorted.
        rows[role - 1] = {role, roleBodyModel(role), roleHairModel(role), roleWeaponModel(role)};
    }
    return rows;
}();

}  // namespace

std::span<const CreateBodyRow> CreateBodyConf::data() { return kRows; }
const CreateBodyRow* CreateBodyConf::getDataById(int id) { return Table::find(kRows, id); }

}  // namespace vuro
