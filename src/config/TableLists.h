#pragma once

#include <array>
#include <cstdint>
#include <iterator>
#include <vector>

// For tables that are lists, and for look-ups that answer with several rows.
namespace vuro::Table {

// Whether each row's key is its position, from 1.
template <class Rows, class KeyOf>
constexpr bool isNumbered(const Rows& rows, KeyOf keyOf) {
    int position = 0;
    for (const auto& row : rows) {
        if (row.*keyOf != ++position) return false;
    }
    return true;
}

// The row at a position, from 1, or null.
template <class Rows>
constexpr auto* at(const Rows& rows, int64_t position) {
    return position >= 1 && position <= std::ssize(rows) ? &rows[static_cast<size_t>(position - 1)] : nullptr;
}

// The rows that pass a test, in the table's order.
template <class Rows, class Test>
auto select(const Rows& rows, Test passes) {
    std::vector<decltype(&*std::begin(rows))> found;
    for (const auto& row : rows) {
        if (passes(row)) found.push_back(&row);
    }
    return found;
}

// Rows that a rule makes of their positions, from 1.
template <size_t Count, class Rule>
constexpr auto generate(Rule rowAt) {
    std::array<decltype(rowAt(1)), Count> rows{};
    for (size_t i = 0; i < Count; ++i) rows[i] = rowAt(static_cast<int>(i) + 1);
    return rows;
}

}  // namespace vuro::Table
