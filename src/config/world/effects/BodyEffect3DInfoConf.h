#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "config/Table.h"
#include "config/world/BodyIds.h"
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

// Each of these roles' weapons has a glow for every quality; weaponEffQuaConf names them by their place here.
inline constexpr std::pair<int, std::string_view> kGlowingRoles[] = {
    {3, "shushi_nan_"}, {4, "shushi_nv_"},  {5, "sheshou_nan_"}, {6, "sheshou_nv_"},   {7, "yisheng_nan_"},
    {8, "yisheng_nv_"}, {9, "daoshi_nan_"}, {10, "daoshi_nv_"},  {13, "yinyang_nan_"}, {14, "yinyang_nv_"}};
inline constexpr std::pair<int, std::string_view> kGlows[] = {{1, "res/res3d/pueffect/scripts/wq_zhang_green.pu"},
                                                              {3, "res/res3d/pueffect/scripts/wq_zhang_blue.pu"},
                                                              {4, "res/res3d/pueffect/scripts/wq_zhang_pink.pu"},
                                                              {5, "res/res3d/pueffect/scripts/wq_zhang_gold.pu"}};

inline constexpr auto kEffects = [] {
    std::array<BoneEffectRow, std::size(kGlowingRoles) * std::size(kGlows)> rows;
    int count = 0;
    for (const auto& [role, stem] : kGlowingRoles) {
        for (const auto& [suffix, script] : kGlows) {
            rows[count] = {.id = count + 1,
                           .bodyId = roleWeaponModel(role),
                           .bindName = {stem, suffix},
                           .boneName = "Bone001",
                           .scriptPath = script,
                           .materialsPath = "res/res3d/pueffect/materials/pu_mediapack_01.material",
                           .offsetX = 22,
                           .rotationY = 180,
                           .rotationZ = role == 3 ? 92.f : 90.f};
            ++count;
        }
    }
    return rows;
}();
static_assert(Table::isSorted(kEffects));

constexpr std::span<const BoneEffectRow> data() { return kEffects; }
constexpr const BoneEffectRow* getInfo(int64_t id) { return Table::find(kEffects, id); }

inline const BoneEffectRow* getInfoByBindName(int64_t modelId, std::string_view bindName) {
    const BoneEffectRow* last = nullptr;
    for (const BoneEffectRow& row : kEffects) {
        if (row.bodyId == modelId && row.bindName == bindName) last = &row;
    }
    return last;
}

inline std::vector<const BoneEffectRow*> getConfigInfoByModelId(int64_t modelId) {
    std::vector<const BoneEffectRow*> rows;
    for (const BoneEffectRow& row : kEffects) {
        if (getInfoByBindName(modelId, row.bindName) == &row) rows.push_back(&row);
    }
    return rows;
}

}  // namespace BodyEffect3DInfoConf

}  // namespace vuro
