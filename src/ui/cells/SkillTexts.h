#pragma once

#include <string>
#include <string_view>

// A skill as windows describe it.
namespace vuro::SkillTexts {

std::string_view kindOf(int skillId);          // "主动技能" …
std::string describe(int skillId, int level);  // rich text: the effect, and below it the cost

}  // namespace vuro::SkillTexts
