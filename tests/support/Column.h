#pragma once

#include <vector>

namespace vuro {

// One field of every row that a look-up answered with.
template <class Row, class Field>
std::vector<Field> column(const std::vector<const Row*>& rows, Field Row::*field) {
    std::vector<Field> fields;
    for (const Row* row : rows) fields.push_back(row->*field);
    return fields;
}

}  // namespace vuro
