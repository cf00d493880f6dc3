#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "base/Geometry.h"
#include "config/world/Object3DActionConf.h"
#include "config/world/RowText.h"

namespace vuro {

struct BodyRow {
    struct Point {
        float x = 0, y = 0, z = 0;
    };

    int id = 0;
    std::string_view name;
    RowText modPath;
    RowText actionPath;                    // empty: the model folder
    RowText texPath1, texPath2, texPath3;  // in the model folder; fetched with a background load
    int actionClone = 0;                   // the body whose actions this one has
    std::string_view actionKey;            // of a mount: the prefix of its rider's actions
    float scale = 1;
    float height = 0;  // where names and bars sit
    Point center;      // where effects aimed at the chest sit
    float attacklen = 0, atklenoffset = 0, bodywidth = 0;
    int disableCullFace = 0;
    int floatSprite = 0;  // 1: a part that moves onto the mount
    int shadowid = 0;
    float shadowscale = 0;
    Vec2 shadowoffset;
    float statusheight = 0;
    int touchCheckType = 1;  // 1: the bounds times `touchScale`; 2: the box of `touchRange`
    std::array<float, 3> touchScale{0.9f, 0.7f, 0.9f};
    std::span<const float> touchRange;  // empty, or an unused number, the lower corner and the upper corner
    std::optional<float> lockAngle;

    ActionMap actions() const;

    // Both end in "/"; empty for a row without a model.
    std::string modelFolder() const;
    std::string actionFolder() const;
};

namespace Object3DBodyConf {
std::span<const BodyRow> data();
const BodyRow* getConfig(int64_t body);
}  // namespace Object3DBodyConf

}  // namespace vuro
