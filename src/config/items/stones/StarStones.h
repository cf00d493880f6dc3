#pragma once

#include <string_view>

#include "config/world/RowText.h"

namespace vuro {

// The nine kinds of star stone, numbered from 1, each in twelve levels.
namespace StarStones {

struct Kind {
    std::string_view name;
    int attribute = 0, tenthsALevel = 0;
};

inline constexpr Kind kKinds[] = {{"天伤星", 9, 80},  {"天勇星", 10, 120}, {"天孤星", 11, 60},
                                  {"天速星", 13, 80}, {"天英星", 6, 400},  {"天微星", 16, 5},
                                  {"天慧星", 8, 200}, {"天满星", 14, 100}, {"天芒星", 15, 80}};
inline constexpr int kKindCount = std::size(kKinds), kLevels = 12;

constexpr int stoneId(int kind, int level) { return 1900 + 100 * kind + level; }
constexpr int familyId(int kind) { return 2180 + kind; }  // the item that stands for all stones of a kind
constexpr RowText stoneName(int kind, int level) { return {"", level, "级", kKinds[kind - 1].name}; }

}  // namespace StarStones

}  // namespace vuro
