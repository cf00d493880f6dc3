#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"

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

inline constexpr std::string_view kWoman = "res/roleShapeSpine/1000006/ss-nv",
                                  kMan = "res/roleShapeSpine/1000003/ss-nan";

inline constexpr RoleShapeRow kRows[] = {
    {1, kWoman},
    {2, kWoman},
    {.shapeId = 3, .spinePath = kMan, .createOffX = 110, .createOffY = -9, .talkInfoX = 670},
    {4, kWoman},
    {5, kMan},
    {6, kWoman},
    {7, "res/roleShapeSpine/1000007/ys-nan", 70, -22, 0.57f},
    {140, "res/roleShapeSpine/1000113/daozhang"},
    {1000106, "res/roleShapeSpine/1000106/taigong"},
    {1000130, "res/roleShapeSpine/1000130/xianzi"},
};

constexpr const RoleShapeRow* getInfo(int64_t shapeId) { return Table::find(kRows, shapeId, &RoleShapeRow::shapeId); }

}  // namespace RoleShapeConf

}  // namespace vuro
