#pragma once

#include <string_view>

#include "config/Table.h"

namespace vuro {

// Single values that belong to no other table.
struct OtherKindsRow {
    int id = 0;
    std::string_view p1, p2;
};

namespace OtherKindsConf {

inline constexpr int kTheme = 23, kThemeSwitch = 24;

inline constexpr OtherKindsRow kRows[] = {{kTheme, "switchcolor", "235"}, {kThemeSwitch, "0"}};

inline const OtherKindsRow* find(int id) { return Table::find(kRows, id); }

}  // namespace OtherKindsConf

}  // namespace vuro
