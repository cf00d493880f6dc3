#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <iterator>
#include <span>
#include <vector>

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

// Each row's key is its position, from 1.
template <class Rows, class KeyOf = decltype(kById)>
constexpr bool isNumbered(const Rows& rows, KeyOf keyOf = {}) {
    int position = 0;
    return std::ranges::all_of(rows, [&](const auto& row) { return std::invoke(keyOf, row) == ++position; });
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

// The row of a number that counts from 1, or null.
template <class Rows>
constexpr auto* numbered(const Rows& rows, std::ptrdiff_t number) {
    return number >= 1 && number <= std::ssize(rows) ? &rows[number - 1] : nullptr;
}

// The rows that pass a test, in their order.
template <class Rows>
auto select(const Rows& rows, const auto& matches) {
    std::vector<decltype(&rows[0])> found;
    for (const auto& row : rows) {
        if (matches(row)) found.push_back(&row);
    }
    return found;
}

// Rows that follow a rule: rowAt(0), rowAt(1) …
template <size_t Count>
constexpr auto make(const auto& rowAt) {
    std::array<decltype(rowAt(0)), Count> rows{};
    for (int i = 0; auto& row : rows) row = rowAt(i++);
    return rows;
}

}  // namespace vuro::Table
