#pragma once

#include <span>
#include <string_view>

namespace vuro {

struct MonsterRow {
    int id = 0;
    std::string_view name;
    int level = 1;
    std::string_view monDesc;
    int shape = 0;  // the body whose head is shown
    int quality = 0, star = 1;
    int boss = 0;
    int hp = 0, attack = 0, defence = 0, spellAttack = 0, spellDefence = 0;
    int skill = 0, angrySkill = 0, wuSkill = 0;
    int angry = 0;
};

namespace MonsterEntryConf {

std::span<const MonsterRow> data();
const MonsterRow* getDataById(int id);
int petWhenCaught(const MonsterRow& row);  // 0: it can't be

}  // namespace MonsterEntryConf

}  // namespace vuro
