/*
 * Holds a compile-time table of skeletal bodies, with the paths of their atlas and JSON files,
 * their size and the numbers of their idle and run actions, looked up by id.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// A skeletal body.
struct BoneInfoRow {
    struct Actions {
        int idle = 0, run = 0;
    };

    int id = 0;
    std::string_view atlasPath, jsonPath;
    float height = 0, scale = 1, shadowscale = 0;
    Actions actions;
};

namespace ObjectBoneInfoConf {

inline constexpr BoneInfoRow data[] = {
    {2000001, "res/resbone/hero/hero.atlas", "res/resbone/hero/hero.json", 100, 0.5f, 0, {7, 8}},
};

constexpr const BoneInfoRow* getConfig(int64_t id) { return Table::find(data, id); }

}  // namespace ObjectBoneInfoConf

}  // namespace vuro
