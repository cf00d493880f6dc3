#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <span>

// Design tables are constant arrays of rows, sorted by a key that is `id` unless another member is named:
//
//     constexpr Row kRows[] = {…};
//     static_assert(Table::isSorted(kRows));
//     const Row* getInfo(int id) { return Table::find(kRows, id); }
namespace vuro::Table {

inline constexpr auto kById = [](const auto& row) { return row.id; };

// Strictly rising, so no key stands twice.
template <class Rows, class KeyOf = decltype(kById)>
constexpr bool isSorted(const Rows& rows, KeyOf keyOf = {}) {
    return std::adjacent_find(std::begin(rows), std::end(rows), [&](const auto& row, const auto& next) {
               return !(std::invoke(keyOf, row) < std::invoke(keyOf, next));
           }) == std::end(rows);
}

// All rows of a key, in a table where keys may repeat.
template <class Rows, class Key, class KeyOf = decltype(kById)>
constexpr auto findAll(const Rows& rows, const Key& key, KeyOf keyOf = {}) {
    const auto first = std::partition_point(std::begin(rows), std::end(rows),
                                            [&](const auto& row) { return std::invoke(keyOf, row) < key; });
    const auto last =
        std::partition_point(first, std::end(rows), [&](const auto& row) { return !(key < std::invoke(keyOf, row)); });
    return std::span(first, last);
}

// The row of a key, or null.
template <class Rows, class Key, class KeyOf = decltype(kById)>
constexpr auto* find(const Rows& rows, const Key& key, KeyOf keyOf = {}) {
    const auto found = findAll(rows, key, keyOf);
    return found.empty() ? nullptr : found.data();
}

}  // namespace vuro::Table
