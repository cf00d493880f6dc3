#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

struct FightUIRow {
    std::string_view name;            // of a window
    SmallList<int, 1> isclose = {1};  // 1: the check at a fight's opening looks for it
};

namespace FightUIConf {

std::span<const FightUIRow> getData();
const FightUIRow* getInfo(std::string_view window);

}  // namespace FightUIConf

}  // namespace vuro
