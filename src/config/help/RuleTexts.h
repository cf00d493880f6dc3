#pragma once

#include <optional>
#include <string_view>

// The rules of single contests, in rich text. A key without a row gives "".
namespace vuro {

namespace CampDescConf {
std::string_view getDescByKey(std::string_view key);  // "CampDesc"
}

namespace ChallengeDescConf {
std::string_view getDescByKey(std::string_view key);  // "challengeRuleDesc": plain text
}

// These three are written in runs ("<20|00>").
namespace HDemonDescConf {
std::optional<std::string_view> getDataById(int id);  // 1 inner-demon war, 2 sky fortress
}

namespace HuoLiPKDescConf {
std::optional<std::string_view> getDataById(int id);  // 1 random-match arena
}

namespace FightActivityRuleConf {
std::optional<std::string_view> getDataById(int id);  // 1 ranked match, 2 inner-demon trial
}

}  // namespace vuro
