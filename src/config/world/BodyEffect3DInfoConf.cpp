/*
 * Describes the glow effects bound to a bone of two weapon models, and finds them by id, by model,
 * or by model and bind name. Where several rows share a model and a bind name, the last one
 * counts, and both searches by model keep to that rule because one is built on the other.
 */
#include "config/world/BodyEffect3DInfoConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr std::string_view kGreen = "res/res3d/pueffect/scripts/wq_zhang_green.pu",
                           kBlue = "res/res3d/pueffect/scripts/wq_zhang_blue.pu",
                           kPink = "res/res3d/pueffect/scripts/wq_zhang_pink.pu",
                           kGold = "res/res3d/pueffect/scripts/wq_zhang_gold.pu";

// The models are the first weapon shapes of roles 3 and 4: 1003100 is 1000000 + 3000 + 50 × 2.
// Besides name and script, just the roll differs between them.
constexpr BoneEffectRow staffGlow(int id, int model, std::string_view name, std::string_view script, float roll) {
    return {.id = id,
            .bodyId = model,
            .bindName = name,
            .boneName = "Bone001",
            .scriptPath = script,
            .materialsPath = "res/res3d/pueffect/materials/pu_mediapack_01.material",
            .offsetX = 22,
            .rotationY = 180,
            .rotationZ = roll};
}

constexpr BoneEffectRow kEffects[] = {
    staffGlow(1, 1003100, "shushi_nan_1", kGreen, 92), staffGlow(2, 1003100, "shushi_nan_3", kBlue, 92),
    staffGlow(3, 1003100, "shushi_nan_4", kPink, 92),  staffGlow(4, 1003100, "shushi_nan_5", kGold, 92),
    staffGlow(5, 1003150, "shushi_nv_1", kGreen, 90),  staffGlow(6, 1003150, "shushi_nv_3", kBlue, 90),
    staffGlow(7, 1003150, "shushi_nv_4", kPink, 90),   staffGlow(8, 1003150, "shushi_nv_5", kGold, 90),
};
static_assert(Table::isSorted(kEffects));

}  // namespace

std::span<const BoneEffectRow> BodyEffect3DInfoConf::data() { return kEffects; }
const BoneEffectRow* BodyEffect3DInfoConf::getInfo(int64_t id) { return Table::find(kEffects, id); }

std::vector<const BoneEffectRow*> BodyEffect3DInfoConf::getConfigInfoByModelId(int64_t modelId) {
    std::vector<const BoneEffectRow*> rows;
    for (const BoneEffectRow& row : kEffects) {
        // Drops a row that a later one replaces. Comparing addresses works because both functions
        // walk kEffects itself.
        if (getInfoByBindName(modelId, row.bindName) == &row) rows.push_back(&row);
    }
    return rows;
}

const BoneEffectRow* BodyEffect3DInfoConf::getInfoByBindName(int64_t modelId, std::string_view bindName) {
    const BoneEffectRow* last = nullptr;
    for (const BoneEffectRow& row : kEffects) {
        // No early return, so that a later row wins.
        if (row.bodyId == modelId && row.bindName == bindName) last = &row;
    }
    return last;
}

}  // namespace vuro
