#pragma once

#include <array>
#include <cstdint>

#include "config/world/BodyIds.h"

namespace vuro {

// Lists run over the facings 0 to 7; the ninth of `offX` and `offY` is the cloak's base offset.
struct CloakOffsetRow {
    int body = 0;
    int faceChange = 0;
    std::array<float, 9> offX{}, offY{}, runOffX{}, runOffY{};
    std::array<int, 8> deepOffset{};
};

namespace CloakBodyOffConf {

inline constexpr auto kRows = [] {
    std::array<CloakOffsetRow, g_ROLE_JOB_MAX> rows;
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        rows[role - 1] = {.body = role, .deepOffset = {-8, 0, 0, 0, -8, 0, 0, 3020}};
    }
    CloakOffsetRow& first = rows[0];
    first.offX = {5, 0, 0, 0, -3, -5, 0, 2, 0};
    first.offY = {0, -5, 0, 0, -5, 0, 5, 0, 0};
    first.runOffX = {7, 0, 0, 0, -5, -5, 0, 5, 0};
    first.runOffY = {0, 0, 0, 0, 0, 1, 5, 5, 0};

    CloakOffsetRow& eighth = rows[7];
    eighth.offX = {0, -2, -2, -3, 0, -3, 2, 2, 0};
    eighth.offY = {0, 0, -8, -8, -2, 3, 3, 5, 0};
    eighth.runOffX = {8, 0, 0, 0, -10, -8, 0, 8, 0};
    eighth.deepOffset = {3020, 0, 0, 0, 3020, 0, 0, 0};

    for (int role : {9, 11}) rows[role - 1].deepOffset = {3020, 0, 0, 0, 3020, 0, 0, 3020};
    return rows;
}();

// A role body in either form.
inline const CloakOffsetRow* getDataByBody(int64_t body) {
    const int role = roleNumber(body);
    return role > 0 ? &kRows[role - 1] : nullptr;
}

}  // namespace CloakBodyOffConf

}  // namespace vuro
