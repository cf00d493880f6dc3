#pragma once

#include <array>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// A grade of cargo.
struct EscortQualityRow {
    struct Share {
        int itemId = 0, count = 0;
    };
    using Cargo = std::array<Share, 3>;

    int quality = 0;
    std::string_view name;
    int gold = 0;      // ingots to set out
    int safeTime = 0;  // seconds from the start in which it can't be robbed
    Cargo item{};
    Cargo reward1{}, reward2{};  // what the first and the second robber take
};

namespace EscortQualityConf {

using Cargo = EscortQualityRow::Cargo;

inline constexpr int kEscortsADay = 3, kRobberiesADay = 5;

constexpr Cargo cargo(int silver, int tokens, int supplies) {
    return {{{10000, silver}, {4001, tokens}, {5001, supplies}}};
}

constexpr EscortQualityRow grade(int quality, std::string_view name, int gold, Cargo whole, Cargo loot) {
    return {quality, name, gold, 15, whole, loot, loot};
}

inline constexpr EscortQualityRow kRows[] = {
    grade(1, "初级生辰纲", 0, cargo(200000, 4, 5), cargo(15000, 1, 1)),
    grade(2, "中级生辰纲", 10, cargo(350000, 8, 8), cargo(30000, 1, 1)),
    grade(3, "高级生辰纲", 30, cargo(650000, 12, 15), cargo(80000, 2, 2)),
};

constexpr const EscortQualityRow* getQualityByQuality(int quality) { return Table::numbered(kRows, quality); }

}  // namespace EscortQualityConf

}  // namespace vuro
