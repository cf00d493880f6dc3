#pragma once

#include <span>
#include <string_view>

namespace vuro {

// A family of pet skills: the lesser and the greater one, and the super skill that the greater can be raised to.
struct PetSuperSkillRow {
    int id = 0;
    std::string_view sName;
    int lId = id - 200, sId = id + 400;
    int sItemId = id - 80200 + 7600;
    int stuffId = 236, stuffCnt = 20;  // what the raise costs
};

namespace PetSuperSkillConf {

std::span<const PetSuperSkillRow> data();
const PetSuperSkillRow* getDataById(int id);
const PetSuperSkillRow* getSuperDataById(int sId);

}  // namespace PetSuperSkillConf

}  // namespace vuro
