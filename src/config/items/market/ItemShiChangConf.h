#pragma once

#include <map>
#include <string_view>

namespace vuro {

// Where the market files an item.
struct MarketItemRow {
    int id = 0, index = 0;
    std::string_view name;
    int firstType = 0, secondType = 0, thirdType = 0;
};

namespace ItemShiChangConf {

const std::map<int, MarketItemRow>& getTbData();  // by item id; made at the first call
const MarketItemRow* getDataByItemId(int itemId);

}  // namespace ItemShiChangConf

}  // namespace vuro
