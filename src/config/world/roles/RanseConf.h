#pragma once

#include <array>
#include <span>

#include "config/world/RowText.h"
#include "core/constants/Objects.h"

namespace vuro {

struct DyeRow {
    int mtype = 0;     // the body part: hair or clothes
    int id = 0;        // the scheme
    int zhuanzhi = 0;  // the role's form: 0 ordinary, 1 after the job change, 2 star god
    int index = 0;
    RowText name;
    std::array<int, g_ROLE_JOB_MAX> jobcolor{};  // by role: a hue, 360 for stone grey, 0 for none
    std::array<int, 2> item1{}, item2{};         // item and count
};

namespace ranseConf {
std::span<const DyeRow> data();
const DyeRow* getInfo(int part, int scheme, int form = 0);
}  // namespace ranseConf

}  // namespace vuro
