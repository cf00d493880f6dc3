#pragma once

#include <optional>
#include <string>

#include "base/Signal.h"
#include "config/combat/baby/BabyRules.h"
#include "config/combat/baby/BabySchool.h"
#include "core/constants/Baby.h"

namespace vuro {

// The player's baby companion. What is optional may not have been told.
struct BabyRecord {
    std::optional<std::string> name;  // without one there is no baby
    int sex = 0;                      // 0 girl, 1 boy
    int specialty = 0;
    std::optional<int> level, satiety, makingsLeft;
    int64_t exp = 0;
    std::optional<int64_t> degree;
    bool fights = false;

    BabySchool school;
    std::optional<BabyPoints> aptitudes;              // in thousandths
    std::optional<std::map<int, double>> attributes;  // by the index of AbilityKeysConf
    BabyPoints autoPlan{};
    int pointsSpent = 0;
    BabySkills tamingSkills, combatSkills, otherSkills;

    void merge(const Value& update);  // each field that it holds replaces the old one whole

    int body() const { return BabyRules::GetBabyBody(sex, level.value_or(1)); }
    std::optional<double> attribute(int index) const;
    bool hasAutoPlan() const { return BabyRules::sum(autoPlan) == BabyRules::kPointsPerLevel; }
    bool canMake() const { return level >= g_BABY_MAKENEEDLEVEL; }
    int combatSkill() const;  // the chosen one, or 0
};

// Only the server changes the record; BabyRequests.h asks it to.
namespace BabyData {

const BabyRecord& GetData();
void SetData(const Value& update);
void Reset();

Signal<const Value&>& changed();  // with the update, which has been merged

int getPetPoint();                                               // the free potential points; may be negative
int getSkillLevelById(int skillId, std::string_view kind = {});  // without a kind, of any; 0 when the baby lacks it
std::string_view GetZhuanJingName(int specialty);

}  // namespace BabyData

}  // namespace vuro
