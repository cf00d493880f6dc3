/*
 * Generates the rows that swap the base wing for a fitted one on a mount, and searches them by
 * position or by body, mount and worn wing. The fitted ids have their own rows in
 * Object3DBodyConf.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <span>

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {

// On these bodies and mounts the wing model `id` replaces the worn wing `baseId`.
struct WingFitRow {
    int baseId = 0, id = 0, index = 0;
    std::array<int, 1> bodyId{};
    // Only a view: the list it points at must live as long as the row, as the constant kMounts
    // does.
    std::span<const int> mountId;
};

namespace WingFitInfoConf {

inline constexpr int kBaseWing = 1000700;
inline constexpr int kMounts[] = {1000401, 1000402, 1000403, 1000404, 1000405, 1000406,
                                  1000407, 1000408, 1000409, 1000410, 1000411, 1000412};

inline constexpr auto kRows = [] {
    std::array<WingFitRow, 10> rows;
    int index = 0;
    for (int role : {3, 4, 5, 6, 7, 8, 9, 10, 13, 14}) {
        rows[index] = {kBaseWing, kBaseWing + role, index + 1, {roleBodyModel(role)}, kMounts};
        ++index;
    }
    return rows;
}();

// From 1.
constexpr const WingFitRow* getConfig(int position) { return Table::find(kRows, position, &WingFitRow::index); }

// The body of role 3 on mount 1000401 with wing 1000700 gives 1000703. With wing 1000730, or with
// a mount outside kMounts, it gives nullopt, and the worn wing stays.
inline std::optional<int> getRealWingId(int64_t body, int64_t mountBody, int64_t baseWing) {
    // Of two rows that fit, the later counts.
    const auto found = std::find_if(kRows.rbegin(), kRows.rend(), [&](const WingFitRow& row) {
        return row.baseId == baseWing && std::ranges::count(row.bodyId, body) > 0 &&
               std::ranges::count(row.mountId, mountBody) > 0;
    });
    return found == kRows.rend() ? std::nullopt : std::optional(found->id);
}

}  // namespace WingFitInfoConf

}  // namespace vuro
