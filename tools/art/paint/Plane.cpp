/*
 * Blurs a plane with four running means, each of which returns it transposed, so the fourth
 * restores the orientation after two passes along each axis.
 */
#include "art/paint/Plane.h"

namespace vuro::art {
namespace {

// A running mean along the rows, written as columns: two calls blur both ways.
Plane meanTransposed(const Plane& source, float reach) {
    const int whole = int(reach), last = source.width - 1;
    // The two pixels just outside the whole window count by the fraction: reach 1.5 sums three
    // pixels and two halves, so share is 1/4.
    const float rim = reach - float(whole), share = 1 / (2 * reach + 1);
    Plane result(source.height, source.width);
    for (int y = 0; y < source.height; ++y) {
        const float* row = &source.levels[size_t(y) * source.width];
        float sum = 0;
        for (int x = -whole; x <= whole; ++x) sum += row[std::clamp(x, 0, last)];
        for (int x = 0; x <= last; ++x) {
            const float ahead = row[std::min(x + whole + 1, last)];
            result.at(y, x) = (sum + rim * (ahead + row[std::max(x - whole - 1, 0)])) * share;
            sum += ahead - row[std::max(x - whole, 0)];
        }
    }
    return result;
}

}  // namespace

void blurPlane(Plane& plane, double radius) {
    for (int pass = 0; pass < 4 && radius > 0; ++pass) plane = meanTransposed(plane, float(radius) / 2);
}

}  // namespace vuro::art
