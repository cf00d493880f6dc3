/*
 * Gathers the secret books of the bag into groups for the merging pages. Stacks are joined by item
 * id and binding, then sorted by their config weight.
 */
#include "features/baby/skills/BookGroups.h"

#include <algorithm>

#include "model/items/BackpackData.h"

namespace vuro::BookGroups {

std::vector<ItemRecord> getListData() {
    std::vector<ItemRecord> groups;
    for (const auto& [oid, stack] : BackpackData::getBackPackData()) {
        if (!BabyMiJiHeChengConf::getInfoByItemId(stack.id)) continue;
        // Bound and unbound books stay apart, because binding affects the merged book.
        const auto key = [](const ItemRecord& item) { return std::pair(item.id, item.bind); };
        const auto same = std::ranges::find(groups, key(stack), key);
        if (same == groups.end()) {
            groups.push_back(stack);
        } else {
            same->count += stack.count;
        }
    }
    std::ranges::stable_sort(groups, {}, [](const ItemRecord& group) { return rowOf(group).weight; });
    return groups;
}

std::vector<ItemRecord> sample() {
    std::vector<ItemRecord> groups;
    // Higher steps get fewer books: step 2 gives 5 - 2 = 3.
    for (const BabyMiJiRow& book : BabyMiJiHeChengConf::getData().first(8))
        groups.push_back({.id = book.id, .count = 5 - book.step});
    return groups;
}

// The id must have a config row; getListData keeps only such items.
const BabyMiJiRow& rowOf(const ItemRecord& group) { return *BabyMiJiHeChengConf::getInfoByItemId(group.id); }

}  // namespace vuro::BookGroups
