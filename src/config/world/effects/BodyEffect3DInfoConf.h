#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "config/world/RowText.h"

namespace vuro {

// A particle effect on a bone of a model.
struct BoneEffectRow {
    static constexpr int kRestartsOnTurn = 1, kRestartsOnAction = 2;  // bits of actionUpdate

    int id = 0;
    int bodyId = 0;    // the model
    RowText bindName;  // of the effect's node; unique on its model
    std::string_view boneName, scriptPath, materialsPath;
    float offsetX = 0, offsetY = 0, offsetZ = 0;
    float rotationX = 0, rotationY = 0, rotationZ = 0;
    int rotationType = 0;  // 1: as the node's special rotation
    float scale = 1;
    int autoBind = 0;  // 1: bound whenever the model loads, and kept when the others are removed
    int actionUpdate = 0;
};

namespace BodyEffect3DInfoConf {
std::span<const BoneEffectRow> data();
const BoneEffectRow* getInfo(int64_t id);
std::vector<const BoneEffectRow*> getConfigInfoByModelId(int64_t modelId);
const BoneEffectRow* getInfoByBindName(int64_t modelId, std::string_view bindName);
}  // namespace BodyEffect3DInfoConf

}  // namespace vuro
