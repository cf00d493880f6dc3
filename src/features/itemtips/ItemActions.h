#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "config/items/ItemRecord.h"
#include "config/items/ItemsConf.h"

namespace vuro {

struct ItemAction {
    std::string_view button;  // the widget's name
    std::string_view title;
    std::function<void()> run;
};

// What the player can do with a piece in a tip of this type, the main action first.
std::vector<ItemAction> actionsFor(const ItemRecord& record, const ItemRow& row, int tipsType);

}  // namespace vuro
