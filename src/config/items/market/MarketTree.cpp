/*
 * Turns a flat list of category rows into a tree and finds nodes by their path of types. The
 * constructor takes over the rows and places them in list order; lookups only read afterwards.
 * Nodes point into rows_, so that vector must not change once the tree is built.
 */
#include "config/items/market/MarketTree.h"

#include "base/Log.h"
#include "base/Value.h"
#include "core/func/Values.h"

namespace vuro {

MarketTree::MarketTree(std::vector<MarketTypeRow> rows) : rows_(std::move(rows)) { parstConfData(); }

void MarketTree::parstConfData() {
    for (const MarketTypeRow& row : rows_) place(row);
}

void MarketTree::place(const MarketTypeRow& row) {
    MarketNodes* level = &roots_;
    for (int type : {row.firstType, row.secondType, row.thirdType}) {
        // The node for this path exists already, so a repeated row is dropped without a log entry.
        if (type == -1) return;
        const auto [node, isNew] = level->try_emplace(type, MarketNode{&row});
        // With (1, -1, -1) placed, (1, 0, -1) finds 1 taken and becomes its child 0.
        if (isNew) return;
        level = &node->second.children;
    }
    cclog("配置错误 " + Func::tbToString(Value::table({{"firstType", row.firstType},
                                                       {"secondType", row.secondType},
                                                       {"thirdType", row.thirdType},
                                                       {"typeName", row.typeName}})));
}

const MarketNode* MarketTree::getDataByType(std::optional<int> first, std::optional<int> second,
                                            std::optional<int> third) const {
    if (!first) return nullptr;
    const MarketNode* node = nullptr;
    for (const std::optional<int>& type : {first, second, third}) {
        // (1, none, 3) looks for 3 directly among the children of 1.
        if (!type) continue;
        const MarketNodes& level = node ? node->children : roots_;
        const auto found = level.find(*type);
        if (found == level.end()) return nullptr;
        node = &found->second;
    }
    return node;
}

}  // namespace vuro
