/*
 * Makes random picks: one element of a collection, or several rows without repeats.
 */
#pragma once

#include <span>
#include <vector>

#include "base/Random.h"

namespace vuro::server {

// The choices may not be empty, and the result refers into them.
const auto& anyOf(const auto& choices) {
    return choices[static_cast<size_t>(Random::between(0, static_cast<int>(std::size(choices)) - 1))];
}

// The ids of that many different rows.
template <class Row>
std::vector<int> drawIds(std::span<const Row> rows, size_t count) {
    std::vector<int> ids;
    // Inserting each id at a random place, the end included, shuffles them before the cut.
    for (const Row& row : rows) ids.insert(ids.begin() + Random::between(0, static_cast<int>(ids.size())), row.id);
    ids.resize(std::min(count, ids.size()));
    return ids;
}

}  // namespace vuro::server
