/*
 * Keeps the fashions in a small compile-time table, found by id through getInfo(). Icon, body and
 * description are arrays indexed by variant.
 */
#pragma once

#include <array>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// A fashion, in two variants. Its bonus counts once it is unlocked, worn or not.
struct ShiZhuangRow {
    struct Bonus {
        int index = 0, amount = 0;
    };

    int id = 0;
    std::string_view name;
    std::array<int, 2> icon{}, body{};
    std::array<int, 6> unlockid{};
    Bonus attr;
    std::array<std::string_view, 2> desc;
};

namespace ShiZhuangConf {

inline constexpr std::string_view kBold =
    "红缨束发，银甲映日，好一位少年英雄。\n\n时装解锁后即获得属性加成，无论是否穿戴。";
inline constexpr std::string_view kSnow =
    "一袭白裘踏雪来，朔风过处暗香生。\n\n时装解锁后即获得属性加成，无论是否穿戴。";

// Both variants of a fashion share one description. The values follow the field order of
// ShiZhuangRow, so moving a field there means moving it here.
inline constexpr ShiZhuangRow kRows[] = {
    {1, "英姿飒爽", {218, 219}, {1000140, 1000141}, {9030, 9031, 9032, 9033, 9034, 9035}, {1, 30}, {kBold, kBold}},
    {2, "朔雪吟风", {216, 217}, {1000138, 1000139}, {9040, 9041, 9042, 9043, 9044, 9045}, {13, 30}, {kSnow, kSnow}},
};
// Table::find relies on ascending ids, so a row added out of order stops the build.
static_assert(Table::isSorted(kRows));

constexpr const ShiZhuangRow* getInfo(int id) { return Table::find(kRows, id); }

}  // namespace ShiZhuangConf

}  // namespace vuro
