/*
 * Finds which animation is bound to a body, and where an animation sits for a given body and
 * mount. A place is searched in steps, from exact ids to the wildcard kAny, by repeated calls of
 * exactPlace.
 */
#include "config/world/effects/BodyEffect2DConf.h"

#include <ranges>

#include "config/Table.h"

namespace vuro {
namespace {

constexpr int kAny = -1;

constexpr BodyEffect2DBindRow kBindings[] = {{1001086, 200159, 3, 6, 26}};

constexpr BodyEffect2DInfoRow kPlaces[] = {
    {1, 50001, kAny, 0, 100, -90},
    {2, 50001, kAny, kAny, 90, -140},
};
static_assert(Table::isSorted(kBindings, &BodyEffect2DBindRow::bodyId) && Table::isSorted(kPlaces));

// Of equal rows the last one counts.
const BodyEffect2DInfoRow* exactPlace(int64_t animationId, int64_t bodyId, int64_t mountId) {
    for (const BodyEffect2DInfoRow& row : std::views::reverse(kPlaces)) {
        // The table's ids are normalised first: a bodyId of 0 or less becomes kAny, but mountId 0
        // stays apart from it, as it means on foot.
        if (row.animationId == animationId && (row.bodyId > 0 ? row.bodyId : kAny) == bodyId &&
            std::max(row.mountId, kAny) == mountId) {
            return &row;
        }
    }
    return nullptr;
}

const BodyEffect2DInfoRow* placeOnMount(int64_t animationId, int64_t bodyId, int64_t mountId) {
    const BodyEffect2DInfoRow* row = exactPlace(animationId, bodyId, mountId);
    return row ? row : exactPlace(animationId, kAny, mountId);
}

}  // namespace

const BodyEffect2DBindRow* BodyEffect2DBindConf::getInfo(int64_t bodyId) {
    return Table::find(kBindings, bodyId, &BodyEffect2DBindRow::bodyId);
}

const BodyEffect2DInfoRow* BodyEffect2DInfoConf::getInfo(int64_t id) { return Table::find(kPlaces, id); }

const BodyEffect2DInfoRow* BodyEffect2DInfoConf::getConfigInfo(int64_t bodyId, int64_t mountId, int64_t animationId) {
    if (animationId <= 0 || bodyId <= 0) return nullptr;
    // On foot there is no fallback to the rows for any mount.
    if (mountId <= 0) return placeOnMount(animationId, bodyId, 0);
    const BodyEffect2DInfoRow* row = placeOnMount(animationId, bodyId, mountId);
    // Body 3 on mount 7 with animation 50001 finds nothing for that mount, then reaches row 2
    // through any body on any mount: offsets 90, -140.
    return row ? row : placeOnMount(animationId, bodyId, kAny);
}

}  // namespace vuro
