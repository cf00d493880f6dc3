#pragma once

#include "config/combat/baby/BabyRules.h"
#include "config/combat/baby/BabySchool.h"
#include "server/Attributes.h"
#include "server/Player.h"

// The baby companion: one for a role.
namespace vuro::server {

inline void savedFields(Fields& field, CourseRecord& course) {
    field("grade", course.grade), field("endTime", course.endTime), field("gain", course.gain);
}

inline void savedFields(Fields& field, BabySchool& school) {
    field("courses", school.courses), field("learning", school.learning), field("plan", school.plan);
}

struct Baby {
    std::string name;  // empty: the role has none
    int sex = 0, level = 1, specialty = 1, satiety = 40;
    int64_t exp = 0;
    bool fights = false, hasWelcomeGift = false;
    std::string day;  // for which the next two count
    int makingsLeft = 0, houseVitality = 0;
    BabySchool school;
    BabyPoints points{}, autoPlan{};
    BabySkills tamingSkills, combatSkills, otherSkills;
    SAVED_AS("baby", name, sex, level, specialty, satiety, exp, fights, hasWelcomeGift, day, makingsLeft, houseVitality,
             school, points, autoPlan, tamingSkills, combatSkills, otherSkills)

    BabyPoints aptitudes() const;
};

const Baby* babyOf(const Role& role);
Attributes attributesOf(const Role& role, const Baby& baby);

// What its beast-control skills give to each of the role's pets.
void addBabyTaming(const Role& role, const Attributes& plain, Attributes& bonuses);

// An NPC's services. A visit opens the baby's window; one who has none is given one.
void visitBaby(Player& player);
void sellBabyGoods(Player& player);

}  // namespace vuro::server
