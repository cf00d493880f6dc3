/*
 * Leads from a hair model and a colour key to the textures and mesh names that go with them. The
 * rows are made at compile time from the role number, and the lookup returns a pointer into this
 * constant table, or null when no row has both values.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string_view>

#include "config/world/BodyIds.h"
#include "config/world/RowText.h"
#include "config/world/roles/RoleTextures.h"

namespace vuro {

// The textures that a dyed part wears, and the names of the meshes that take them.
struct ColorTextureRow {
    int bodyId = 0;
    int colorKey = 0;  // 0: undyed
    RowText bodyTexPath, faceTexPath;
    // Views, not copies: the arrays of names behind them must outlive the row.
    std::span<const std::string_view> bodyKey, faceKey;
};

namespace ColorSwitchTextureConf {

inline constexpr int kHairColours = 6;
inline constexpr std::string_view kHairMeshes[] = {"hair"}, kNoMeshes[] = {""};

inline constexpr auto kRows = [] {
    // The size matches the two loops exactly, so each row gets filled.
    std::array<ColorTextureRow, g_ROLE_JOB_MAX * kHairColours> rows;
    auto next = rows.begin();
    // Roles count from 1, and each takes kHairColours rows in turn: role 2 begins at row 6.
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        const RowText stem("res/res3d/hair/", roleHairModel(role), "/", roleTextureStem(role), "_hair");
        for (int key = 0; key < kHairColours; ++key) {
            const RowText path = key == 0 ? RowText(stem, ".a16") : RowText(stem, "_0", key, ".a16");
            *next++ = {roleHairModel(role), key, path, "", kHairMeshes, kNoMeshes};
        }
    }
    return rows;
}();

constexpr std::span<const ColorTextureRow> data() { return kRows; }

inline const ColorTextureRow* getColorTexturePath(int64_t partModel, int colorKey) {
    // A plain search from the start, which needs no order among the hair models.
    const auto found = std::ranges::find_if(
        kRows, [&](const ColorTextureRow& row) { return row.bodyId == partModel && row.colorKey == colorKey; });
    return found == kRows.end() ? nullptr : &*found;
}

}  // namespace ColorSwitchTextureConf

}  // namespace vuro
