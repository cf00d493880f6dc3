#pragma once

#include <cstdint>
#include <string_view>

namespace vuro {

// A skeletal portrait and its place in the creation view, the talk window and the role window.
struct RoleShapeRow {
    int shapeId = 0;
    std::string_view spinePath;  // without ".json" and ".atlas"
    float createOffX = 0, createOffY = 0, createScale = 0.5f;
    float npctalkOffX = -410, npctalkOffY = -520, npctalkScale = 1;
    float roleOffX = -70, roleOffY = 0, roleScale = 0.44f;
    float talkInfoX = 512;
    float spineSpeed = 1;  // 0 or less leaves the rate alone
};

namespace RoleShapeConf {
const RoleShapeRow* getInfo(int64_t shapeId);
}

}  // namespace vuro
