#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

struct SkillRow {
    // One effect for all; or own side, enemy side; or those two for even and then for odd role bodies.
    using Effects = SmallList<int, 4>;

    int id = 0;
    std::string_view name;
    std::string_view desc;  // rich text; may hold "<fun>a,b</fun>" and "#num#"
    std::string_view desc2;
    std::string_view addtionDesc;   // its last "<fun>" group is the skill-point cost
    std::string_view xingWeiSkNum;  // formula in roleLv for "#num#"
    int icon = id;
    int typeLv = 0;   // 3: animated icon frame
    int nameid = 0;   // banner image
    int showimg = 0;  // picture that rises over a fighter
    std::string_view sound;
    int attackSound = 1;  // 1: at the hit, else at the start
    int mtype = 1;        // 0 normal attack, 1 active skill, 2 passive
    int atkAction = 0;    // 1: casts
    int atkType = 1;      // 1 rushes, 2 in place, 3 with a flying effect; 4 to 6: the same, target by target
    Effects effect1 = {0}, effect1_1 = {0};  // on the caster
    int effect2 = 0;                         // flies
    SmallList<int, 6> flyeffect2;            // flies to the second and later targets
    Effects effect3 = {0}, effect3_1 = {0};  // on targets of the other side
    Effects effect4 = {0}, effect4_1 = {0};  // on targets of the own side
    int pos = 1;                             // where hit effects play
    int poseffect1 = 0;                      // where cast effects play
    SmallList<int, 4> opacity;
    SmallList<int, 2> hurttype = {1}, hurttime;
    SmallList<int, 16> hurtback;  // four numbers a hit
    SmallList<int, 6> hurtspace;  // ms before each damage number
    SmallList<int, 2> attefftime;
    int closeHurtEffect = 0;
    SmallList<int, 6> target = {1, 1, 0};  // entries 2 side, 3 row rule, 5 kind, 6 fallen
    int ignoredie = 0;
    int weight = 0;
    int ws = 0;  // peerless cost; above 0 marks a peerless skill
    std::string_view wsdesc;
    int itemId = 0;  // consumed
    SmallList<int, 2> upCondition, zltz;
    std::span<const int> cost;
    int Scale1 = 1, anger = 0, cd = 0, forward = 1, isNec = 0, job = 1, lv = 1;
    std::string_view shipinDesc;
    SmallList<int, 2> zlattr, atkeff, faileff;
};

namespace SkillsConf {

std::span<const SkillRow> data();
const SkillRow* find(int id);
const SkillRow& getSkillById(int id);  // skill 1001 for an unknown id

std::optional<std::string> getSound(int id);
int getHurtType(int id);
int getHurtTime(int id);
int getAtkEffTime(int id);
std::optional<std::array<int, 4>> getHurtBack(int id, int hit);  // hits count from 1

}  // namespace SkillsConf

}  // namespace vuro
