#pragma once

namespace vuro {

// An entry of a reward list.
struct ItemAmount {
    int id = 0, count = 1;

    constexpr bool operator==(const ItemAmount&) const = default;
};

}  // namespace vuro
