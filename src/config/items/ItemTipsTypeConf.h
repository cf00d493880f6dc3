#pragma once

#include <span>
#include <string_view>

namespace vuro {

// An item that stands for something with an info page of its own.
struct ItemTipsTypeRow {
    int itemId = 0;
    int tipsType = 0;  // 1 pet, 2 star general, 3 mount, 4 wing
    int targetId = 0;
    std::string_view name;
};

namespace ItemTipsTypeConf {

std::span<const ItemTipsTypeRow> data();
const ItemTipsTypeRow* getDataByItemId(int itemId);

}  // namespace ItemTipsTypeConf

}  // namespace vuro
