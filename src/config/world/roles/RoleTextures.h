#pragma once

#include "config/world/RowText.h"

namespace vuro {

// What the texture files of a role (1 to 14) begin with.
constexpr RowText roleTextureStem(int role) {
    constexpr std::string_view kJobs[] = {"jk_", "fs_", "ss_", "ys_", "ds_", "lz_", "yys_"};
    return {kJobs[(role - 1) / 2], role % 2 == 1 ? "boy" : "girl"};
}

// The odd spellings are the files' own.
constexpr RowText roleBodyTexture(int role) {
    if (role == 8) return "ys_gril_body.a16";
    if (role == 10) return "ds_girl__body.a16";
    return {roleTextureStem(role), "_body.a16"};
}

constexpr RowText roleFaceTexture(int role) {
    if (role == 8) return "ys_gril_face.a16";
    return {roleTextureStem(role), "_face.a16"};
}

}  // namespace vuro
