/*
 * Holds the three cargo grades and finds one by its quality number, which matches the row's place
 * counted from 1.
 */
#include "config/world/activities/EscortQualityConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

using Cargo = EscortQualityRow::Cargo;

constexpr Cargo cargo(int silver, int tokens, int supplies) {
    return {{{10000, silver}, {4001, tokens}, {5001, supplies}}};
}

// Each grade gets 15 for safeTime, and the same loot goes into reward1 and reward2, so both
// robbers take equal shares.
constexpr EscortQualityRow grade(int quality, std::string_view name, int gold, Cargo whole, Cargo loot) {
    return {quality, name, gold, 15, whole, loot, loot};
}

constexpr EscortQualityRow kRows[] = {
    grade(1, "初级生辰纲", 0, cargo(200000, 4, 5), cargo(15000, 1, 1)),
    grade(2, "中级生辰纲", 10, cargo(350000, 8, 8), cargo(30000, 1, 1)),
    grade(3, "高级生辰纲", 30, cargo(650000, 12, 15), cargo(80000, 2, 2)),
};

}  // namespace

const EscortQualityRow* EscortQualityConf::getQualityByQuality(int quality) { return Table::numbered(kRows, quality); }

}  // namespace vuro
