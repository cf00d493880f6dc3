#pragma once

#include "config/Table.h"

namespace vuro {

// How many of an item something takes; 0 of item 0 in a slot that isn't used.
struct MaterialNeed {
    int itemId = 0, count = 0;
    bool operator==(const MaterialNeed&) const = default;
};

// What an attribute, by its index, can come out as.
struct AttributeRange {
    int index = 0, lowest = 0, highest = 0;
    bool operator==(const AttributeRange&) const = default;
};

namespace Table {

// The first row that holds the key, in a table that isn't sorted by it; or null.
template <class Rows, class Row>
constexpr const Row* search(const Rows& rows, int key, int Row::*field) {
    for (const Row& row : rows) {
        if (row.*field == key) return &row;
    }
    return nullptr;
}

// The whole number that lies `step` of `steps` along the way.
constexpr int between(int from, int to, int step, int steps) { return from + (to - from) * step / steps; }

}  // namespace Table

}  // namespace vuro
