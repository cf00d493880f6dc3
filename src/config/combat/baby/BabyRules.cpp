/*
 * Turns a baby companion's level, sex, base points and held skills into body ids, growth stages,
 * derived attributes and learning odds, with no state of its own. Points from outside enter
 * through pointsFrom, which bounds them, and leave through toWire under the same keys. Yield::of
 * weighs such points by a single aptitude.
 */
#include "config/combat/baby/BabyRules.h"

#include <cmath>
#include <numeric>

#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/items/ItemsConf.h"

namespace vuro::BabyRules {
namespace {

constexpr int kFirstBody = 20000;
constexpr int kMostPoints = 1'000'000;  // keeps sums of outside numbers in range

// clang-format off
constexpr Yield kYields[] = {
    {"MHP", {0,    6,   0,   0,    0},    1},
    {"MJN", {0,    0,   0,   0,    3},    4},
    {"GJ",  {1,    0,   0,   0,    0},    0},
    {"FS",  {0,    0,   0,   1,    0},    3},
    {"JS",  {0,    0,   0,   0,    1.2},  4},
    {"JR",  {0.35, 0.4, 0,   0.55, 0.85}, 4},
    {"MZ",  {1,    0,   0,   0,    0},    0},
    {"SB",  {0,    0,   1,   0,    0},    2},
    {"LQ",  {0,    0,   0.7, 0,    0},    2},
};
// clang-format on

int stageAt(int level) { return level >= 60 ? 2 : level >= 20 ? 1 : 0; }

}  // namespace

// The index is capped at the last entry: two held skills give 70, and 11 or more stay at 0.1.
double getLearnOtherSkillRate(size_t skillsHeld) {
    constexpr double kRates[] = {100, 100, 70, 30, 20, 10, 5, 3, 2, 1, 0.5, 0.1};
    return kRates[std::min(skillsHeld, std::size(kRates) - 1)];
}

// In each stage a girl's body comes after a boy's.
int GetBabyBody(int sex, int level) { return kFirstBody + 2 * stageAt(level) + (sex != 1); }

std::string_view GetChengZhang(int level) {
    constexpr std::string_view kStages[] = {"婴儿期", "幼儿期", "少儿期"};
    return kStages[stageAt(level)];
}

int sum(const BabyPoints& points) { return std::accumulate(points.begin(), points.end(), 0); }

Value toWire(const BabyPoints& points) {
    Value table = Value::table();
    for (size_t i = 0; i < points.size(); ++i) table.set(std::to_string(i), points[i]);
    return table;
}

// Each entry is held within a million either way, so sum can reach 5,000,000 at most and can't
// overflow an int.
BabyPoints pointsFrom(const Value& table) {
    BabyPoints points{};
    for (size_t i = 0; i < points.size(); ++i)
        points[i] = std::clamp(table[std::to_string(i)].toInt(), -kMostPoints, kMostPoints);
    return points;
}

// Fractions are kept until all terms are added and are rounded down once. For JS, 7 points in the
// last attribute at 1000 thousandths give 7 * 1.2 = 8.4, so 8.
int64_t Yield::of(const BabyPoints& base, int thousandths) const {
    double total = 0;
    for (size_t i = 0; i < base.size(); ++i) total += base[i] * rates[i] * thousandths;
    return int64_t(std::floor(total / 1000));
}

std::span<const Yield> yields() { return kYields; }

bool teachesSomethingNew(const ItemRow& item, const BabySkills& held) {
    if (item.type != g_ITEM_TYPE_PET_SKILL_BOOK && item.petType.empty()) return false;
    if (PetSuperSkillConf::getSuperDataById(item.misc) || held.contains(item.misc)) return false;
    // A held skill with a row in PetSuperSkillConf also rules out the row's id and lId, so that
    // another form of the same skill doesn't count as new.
    return std::ranges::none_of(held, [&](const auto& skill) {
        const PetSuperSkillRow* family = PetSuperSkillConf::getSuperDataById(skill.first);
        return family && (family->id == item.misc || family->lId == item.misc);
    });
}

}  // namespace vuro::BabyRules
