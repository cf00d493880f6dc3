#include "engine/render/HueMatrix.h"

#include "base/Geometry.h"

namespace vuro {

std::optional<ColorMatrix> getColorSwitchMat3(int colorId) {
    if (colorId == kGreyColorId) return kGreyMatrix;
    if (colorId < 1 || colorId > 359) return {};

    // A turn around the axis of the greys.
    const float angle = toRadians(float(colorId));
    const float shared = (1 - std::cos(angle)) / 3, twist = std::sin(angle) * std::numbers::inv_sqrt3_v<float>;
    const float own = std::cos(angle) + shared, more = shared + twist, less = shared - twist;
    return ColorMatrix{{own, less, more, more, own, less, less, more, own}};
}

}  // namespace vuro
