#pragma once

#include "base/Value.h"

namespace vuro {

inline constexpr int kPlainFight = -1;  // in place of a g_BATTLE_TYPE_…

// `result` is {status, 1 for a win; and what was won: exp, money, rewards [{"1" item, "2" bound, "3" count}]}, and
// perhaps a verdict in words; with `lost`, of what was lost and yet brought something.
void s2c_showBattleResultUI(int battleType, const Value& result, bool quietWin = false);

std::string_view battleTypeName(int battleType);  // "胜利" or "失败" follows it

}  // namespace vuro
