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
std::optional<std::string> getDataById(int level);  // what changes on reaching it
}

}  // namespace vuro
