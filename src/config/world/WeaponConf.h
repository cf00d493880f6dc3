#pragma once

#include <array>
#include <cstdint>

#include "core/constants/Objects.h"

// The three tables that say which weapon a body carries and how it glows.
namespace vuro {

struct EquipShapeRow {
    int id = 0;
    std::array<int, 1> body{}, mountbody{};  // weapon models
};

struct WeaponRow {
    int id = 0;
    std::array<int, g_ROLE_JOB_MAX> b{};  // the weapon model of each role
};

struct WeaponGlowRow {
    int qua = 0, index = 0;
    int isopen = 0;
    std::array<int, g_ROLE_JOB_MAX> effcolor{};  // the bound effect of each role, 0 for none
};

namespace EquipShapeConf {
const EquipShapeRow* getConf(int64_t shape);
}

namespace weaponConf {
const WeaponRow* getConf(int id);
int getBody(int id, int64_t body);  // 0 for none
}  // namespace weaponConf

namespace weaponEffQuaConf {
const WeaponGlowRow* getInfo(int64_t quality);
}

}  // namespace vuro
