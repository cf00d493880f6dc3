#pragma once

#include <map>
#include <optional>
#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// The catalogue of the trading house.
struct SHItemRow {
    int id = 0, index = 0;
    std::string_view name;
    int type = 0, subType = 0;
};

namespace SHItemConf {

const std::map<int, SHItemRow>& getTbData();  // by item id; made at the first call
const SHItemRow* getDataByItemId(int itemId);

inline constexpr int kMostAtOnce = 99;
std::optional<int64_t> priceOf(int itemId);  // in silver; nothing for what the house doesn't sell

}  // namespace SHItemConf

struct SHItemTypeRow {
    int itemType = 0;
    std::string_view typeName;
    SmallList<int, 5> subTypes;
    SmallList<std::string_view, 5> subtypeNames;
};

namespace SHItemTypesConf {

std::span<const SHItemTypeRow> getTbData();
const SHItemTypeRow* getDataByItemType(int itemType);

}  // namespace SHItemTypesConf

}  // namespace vuro
