#pragma once

#include <string>

namespace vuro::Func {

// The skill's description with "#num#" worked out for the own player's level.
std::string parseXingWeiSkillValue(int skillId);

}  // namespace vuro::Func
