/*
 * Builds at compile time the table of hair textures, with a row for each role and colour, and
 * finds a row by hair model and colour key.
 */
#include "config/world/roles/ColorSwitchTextureConf.h"

#include <algorithm>

#include "config/world/BodyIds.h"
#include "config/world/roles/RoleTextures.h"

namespace vuro {
namespace {

constexpr int kHairColours = 6;
constexpr std::string_view kHairMeshes[] = {"hair"}, kNoMeshes[] = {""};

constexpr auto kRows = [] {
    std::array<ColorTextureRow, g_ROLE_JOB_MAX * kHairColours> rows;
    auto next = rows.begin();
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        const RowText stem("res/res3d/hair/", roleHairModel(role), "/", roleTextureStem(role), "_hair");
        for (int key = 0; key < kHairColours; ++key) {
            // Key 0 has no number in its file name; the others add "_0" and the key, so 3 ends in
            // "_hair_03.a16". The 0 is fixed, so the pattern suits keys of one digit.
            const RowText path = key == 0 ? RowText(stem, ".a16") : RowText(stem, "_0", key, ".a16");
            *next++ = {roleHairModel(role), key, path, "", kHairMeshes, kNoMeshes};
        }
    }
    return rows;
}();

}  // namespace

std::span<const ColorTextureRow> ColorSwitchTextureConf::data() { return kRows; }

const ColorTextureRow* ColorSwitchTextureConf::getColorTexturePath(int64_t partModel, int colorKey) {
    // Both must match. If two roles had the same hair model, the rows of the lower role would win.
    const auto found = std::ranges::find_if(
        kRows, [&](const ColorTextureRow& row) { return row.bodyId == partModel && row.colorKey == colorKey; });
    return found == kRows.end() ? nullptr : &*found;
}

}  // namespace vuro
