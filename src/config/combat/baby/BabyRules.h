#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <span>
#include <string_view>

#include "base/Value.h"
#include "core/constants/Baby.h"

namespace vuro {

struct ItemRow;

using BabyPoints = std::array<int, 5>;  // by the index of a base attribute
using BabySkills = std::map<int, int>;  // levels by skill id

// The numbers by which a baby companion grows.
namespace BabyRules {

inline constexpr int kSatietyOfFood = 5;
inline constexpr int kFood = 6177, kSpecialtyPill = 6182;
inline constexpr std::array kTrainingItems{6178, 6179, 6180};
inline constexpr int kPointsPerLevel = 5;  // of the player; also the sum of an automatic plan's shares
inline constexpr int kWidestName = 12;
inline constexpr int kSuperSkillLevel = 50;  // of the player
inline constexpr BabyPoints kTopAptitudes{2733, 3144, 2791, 3053, 2680};

// That it has room for.
constexpr int foodFor(int satiety) { return (g_BABY_MAXBSD - satiety + kSatietyOfFood - 1) / kSatietyOfFood; }
constexpr int getLearnSkillBabyLevel() { return 60; }
constexpr int getMaxSkillLevel() { return 15; }
constexpr int getMaxOtherSkillNum() { return 11; }
double getLearnOtherSkillRate(size_t skillsHeld);  // per cent

int GetBabyBody(int sex, int level);
std::string_view GetChengZhang(int level);  // the stage of growth

int sum(const BabyPoints& points);
Value toWire(const BabyPoints& points);  // under the keys "0" to "4"
BabyPoints pointsFrom(const Value& table);

// What the base attributes give to a derived one.
struct Yield {
    std::string_view key;
    std::array<double, 5> rates;
    int aptitude;  // the one that weighs all terms

    int64_t of(const BabyPoints& base, int thousandths) const;
};
std::span<const Yield> yields();

// Whether the item is a star-energy card with a skill that the baby has in no form.
bool teachesSomethingNew(const ItemRow& item, const BabySkills& held);

}  // namespace BabyRules

}  // namespace vuro
