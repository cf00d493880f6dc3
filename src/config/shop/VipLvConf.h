#pragma once

#include <optional>
#include <string>

// Texts about the VIP levels from 1 on, in the markup of runs ("<20|03>").
namespace vuro {

namespace VipLvConf {
std::optional<std::string> getDataById(int level);  // its privileges
int rechargeNeeded(int level);                      // gold, all recharges together
}  // namespace VipLvConf

namespace VipLvUpConf {
// What changes on reaching it, from the level just below unless another is given.
std::optional<std::string> getDataById(int level, std::optional<int> levelBefore = {});
}  // namespace VipLvUpConf

}  // namespace vuro
