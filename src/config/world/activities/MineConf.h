#pragma once

#include <optional>
#include <span>

namespace vuro {

struct MineIncomeRow {
    int level = 0;  // the mine's
    int income = 0, spend = 0;
    int maxexp = 0;  // fills the level's bar
};

namespace MineIncomeConf {

std::span<const MineIncomeRow> data();
const MineIncomeRow* getInfo(std::optional<int> level);

}  // namespace MineIncomeConf

struct MineSlotRow {
    int index = 0;
    int level = 0;  // the role level that opens it
    int mineNum = index;
};

namespace MineInfoConf {

int getMineNum(std::optional<int> roleLevel);  // of open slots
// No slot means the first. 0 for a negative one, 9999 for one that never opens.
int getMineUnlockLevel(std::optional<int> slot);

}  // namespace MineInfoConf

}  // namespace vuro
