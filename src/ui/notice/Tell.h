#pragma once

#include <string_view>

namespace vuro {

// A floating message in the middle of the screen. It is markup: escape what another player typed.
void tell(std::string_view text);

// For what can't be done in a fight: false, and told so, while one is on screen.
bool needsNoFight(std::string_view refusal = "战斗中不能执行该操作");

}  // namespace vuro
