/*
 * Builds at compile time the ordered list of files to preload for the player roles. Body and face
 * textures come first, role by role; the body, weapon and hair models follow, each kind with its
 * animations.
 */
#pragma once

#include <span>

#include "config/world/BodyIds.h"
#include "config/world/RowText.h"
#include "config/world/roles/RoleTextures.h"

namespace vuro {

enum class PreloadType { Texture = 1, Model = 2, Animation = 3 };

struct PreloadRow {
    RowText loadpath;
    PreloadType loadtype = PreloadType::Texture;
};

namespace InitLoadCacheConf {

inline constexpr int kRoles[] = {3, 4, 5, 6, 7, 8, 9, 10, 13, 14};

inline constexpr auto kRows = [] {
    // 10 roles with 2 textures make 20 rows, and 3 kinds with 5 files for 10 roles make 150. The
    // size must match: a row too many fails to compile, one too few leaves an entry with an empty
    // path.
    std::array<PreloadRow, 170> rows;
    auto next = rows.begin();
    for (int role : kRoles) {
        for (const RowText& file : {roleBodyTexture(role), roleFaceTexture(role)}) {
            *next++ = {{"res/res3d/body/", roleBodyModel(role), "/", file}, PreloadType::Texture};
        }
    }
    const auto addModels = [&](std::string_view kind, int (*modelOf)(int)) {
        // One file is listed for all roles before the next, so the models of a kind precede its
        // animations.
        for (std::string_view file : {"body", "idle", "run", "ride_horse_idle", "ride_horse_run"}) {
            const PreloadType type = file == "body" ? PreloadType::Model : PreloadType::Animation;
            for (int role : kRoles) *next++ = {{"res/res3d/", kind, "/", modelOf(role), "/", file, ".c3b"}, type};
        }
    };
    addModels("body", roleBodyModel);
    addModels("weapon", roleWeaponModel);
    addModels("hair", roleHairModel);
    return rows;
}();

// What is loaded at start, in this order, so that players appear without delay.
constexpr std::span<const PreloadRow> data() { return kRows; }

}  // namespace InitLoadCacheConf

}  // namespace vuro
