/*
 * Gives the body, hair and weapon of each role offered on role creation, with the actions and the
 * view to show them. The table is filled at compile time, and the role number serves as the row's
 * id.
 */
#pragma once

#include <array>
#include <span>

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {

// A model offered on role creation.
struct CreateBodyRow {
    int id = 0, bodyId = 0, hairId = 0, weaponId = 0;
    // The table sets none of the fields from here on, so these defaults hold for all roles.
    int actionId1 = 9;
    float actionSpeed1 = 0.9f;
    int actionId2 = 2;
    float actionSpeed2 = 1;
    int faceDir = 3;
    float zoomSize = 1.5f;
};

namespace CreateBodyConf {

inline constexpr auto kRows = [] {
    std::array<CreateBodyRow, g_ROLE_JOB_MAX> rows;
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        rows[role - 1] = {role, roleBodyModel(role), roleHairModel(role), roleWeaponModel(role)};
    }
    return rows;
}();

constexpr std::span<const CreateBodyRow> data() { return kRows; }
constexpr const CreateBodyRow* getDataById(int id) { return Table::find(kRows, id); }

}  // namespace CreateBodyConf

}  // namespace vuro
