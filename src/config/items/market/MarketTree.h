#pragma once

#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace vuro {

struct MarketTypeRow {
    // 0 is the node "全部" below its parent; -1: the path ends before this level.
    int firstType = -1, secondType = -1, thirdType = -1;
    std::string_view typeName;
    int firstIcon = 0, secondIcon = 0, thirdIcon = 0;  // item ids
    int weight = 0;                                    // the order of the first types
    std::span<const std::string_view> lvTypeNames;     // the level filter; one empty name where there is none
    std::span<const int> lvTypeIdxs;                   // 0 for every level
};

struct MarketNode;
using MarketNodes = std::map<int, MarketNode>;  // by type

struct MarketNode {
    const MarketTypeRow* row = nullptr;
    MarketNodes children;
};

// A tree of market categories, up to three levels deep.
class MarketTree {
public:
    // Parents come first: a row takes the first free place on its path, and is dropped if there is none.
    explicit MarketTree(std::vector<MarketTypeRow> rows);
    MarketTree(const MarketTree&) = delete;

    std::span<const MarketTypeRow> confData() const { return rows_; }
    const MarketNodes& getData() const { return roots_; }
    // An absent second or third type is passed over.
    const MarketNode* getDataByType(std::optional<int> first, std::optional<int> second = {},
                                    std::optional<int> third = {}) const;

private:
    void parstConfData();
    void place(const MarketTypeRow& row);

    std::vector<MarketTypeRow> rows_;
    MarketNodes roots_;
};

}  // namespace vuro
