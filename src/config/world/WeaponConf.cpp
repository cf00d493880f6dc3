/*
 * Answers which weapon model belongs to an equipment shape or to a weapon id and role, and which
 * glow goes with a quality. Arrays by role are indexed with role - 1, since roles count from 1.
 */
#include "config/world/WeaponConf.h"

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {
namespace {

constexpr int kShapesInUse = 11;  // of each band

// A shape has the same model on foot and mounted: kBody3DBase plus its own number.
constexpr auto kShapeRows = [] {
    std::array<EquipShapeRow, g_ROLE_JOB_MAX * kShapesInUse> rows;
    auto next = rows.begin();
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        for (int shape = firstWeaponShape(role); shape < firstWeaponShape(role) + kShapesInUse; ++shape) {
            *next++ = {shape, {kBody3DBase + shape}, {kBody3DBase + shape}};
        }
    }
    return rows;
}();

constexpr WeaponRow ofEveryBand(int id, int shape) {
    WeaponRow row{id};
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) row.b[role - 1] = roleWeaponModel(role) + shape;
    return row;
}

constexpr WeaponRow kWeaponRows[] = {
    ofEveryBand(1, 0),
    ofEveryBand(2, 0),
    ofEveryBand(3, 0),
    ofEveryBand(4, 3),
    ofEveryBand(5, 4),
    {6,
     {1000605, 1003055, 1000606, 1003155, 1000607, 1003255, 1000608, 1003355, 1000609, 1003455, 1003505, 1003555,
      1000610, 1003655}},
};

// Found by the first number, the quality. Quality 3 gives role 5 the effect 11, while roles 1, 2,
// 11 and 12 have 0 throughout.
constexpr WeaponGlowRow kGlowRows[] = {
    {0, 1, 0, {}},
    {1, 2, 1, {0, 0, 1, 5, 9, 13, 17, 21, 25, 29, 0, 0, 33, 37}},
    {2, 3, 1, {0, 0, 2, 6, 10, 14, 18, 22, 26, 30, 0, 0, 34, 38}},
    {3, 4, 1, {0, 0, 3, 7, 11, 15, 19, 23, 27, 31, 0, 0, 35, 39}},
    {4, 5, 1, {0, 0, 4, 8, 12, 16, 20, 24, 28, 32, 0, 0, 36, 40}},
};

}  // namespace

const EquipShapeRow* EquipShapeConf::getConf(int64_t shape) { return Table::find(kShapeRows, shape); }

const WeaponRow* weaponConf::getConf(int id) { return Table::find(kWeaponRows, id); }

int weaponConf::getBody(int id, int64_t body) {
    const WeaponRow* row = getConf(id);
    // A body that is no role must not reach the array, where role - 1 would be negative; it gets
    // 0, as does an unknown id. Weapon 6 on role 3 gives b[2], 1000606.
    const int role = roleNumber(body);
    return row && role > 0 ? row->b[role - 1] : 0;
}

const WeaponGlowRow* weaponEffQuaConf::getInfo(int64_t quality) {
    return Table::find(kGlowRows, quality, &WeaponGlowRow::qua);
}

}  // namespace vuro
