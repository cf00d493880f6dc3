#pragma once

#include <cstdint>

namespace vuro {

// The animation that a body always carries.
struct BodyEffect2DBindRow {
    // Bits of bindType. Fighters are "marked" by the server; all other objects count as plain.
    static constexpr int kOnPlainObjects = 1, kOnMarkedFighters = 2;

    int bodyId = 0, animationId = 0, bindType = 0;
    float offsetX = 0, offsetY = 0, scale = 1;
};

// Where a wing or a bound animation sits.
struct BodyEffect2DInfoRow {
    int id = 0, animationId = 0;
    int bodyId = 0;   // 0 or less: any body
    int mountId = 0;  // the mount part's body; 0: on foot; below 0: on any mount
    float offsetX = 0, offsetY = 0, scale = 1;
};

namespace BodyEffect2DBindConf {
const BodyEffect2DBindRow* getInfo(int64_t bodyId);
}  // namespace BodyEffect2DBindConf

namespace BodyEffect2DInfoConf {
const BodyEffect2DInfoRow* getInfo(int64_t id);
// The most exact row; the mount counts for more than the body.
const BodyEffect2DInfoRow* getConfigInfo(int64_t bodyId, int64_t mountId, int64_t animationId);
}  // namespace BodyEffect2DInfoConf

}  // namespace vuro
