/*
 * Finds the tiles of a maze by their place in the table or by their id.
 */
#include "config/world/maps/MapMigongConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr MazeTileRow kTiles[] = {{1, "mg1_1.png", 0, 0}, {2, "mg2_1.png", 0, 10}};
// Equal ids pass this check, as getInfoById gathers all rows of one id.
static_assert(std::ranges::is_sorted(kTiles, {}, &MazeTileRow::id));

}  // namespace

const MazeTileRow* MapMigongConf::getInfo(int position) {
    // Places count from 1: 2 gives kTiles[1], while 0 and 3 give null.
    return position >= 1 && position <= std::ssize(kTiles) ? &kTiles[position - 1] : nullptr;
}

std::vector<MazeTileRow> MapMigongConf::getInfoById(int64_t id) {
    const auto tiles = Table::findAll(kTiles, id);
    return {tiles.begin(), tiles.end()};
}

}  // namespace vuro
