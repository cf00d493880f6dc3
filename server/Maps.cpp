/*
 * Answers where a role can stand, arrive or leave on a map, and which copy of an instance it is
 * in. Arrivals are derived from the door table and from the block grids, which are read on first
 * use and then kept for the process. Two constant tables, sorted by map id, tell instances from
 * ordinary maps and give some of them a fixed way out. The rest is looked up per call, so nothing
 * has to be set up first.
 */
#include "server/Maps.h"

#include <cmath>
#include <map>

#include "config/Table.h"
#include "config/world/maps/MapInfoConf.h"
#include "config/world/maps/MapTeleportsConf.h"
#include "config/world/maps/MazeConf.h"
#include "core/constants/Activities.h"
#include "engine/map/MapFile.h"

namespace vuro::server {

namespace {

constexpr int64_t kMapIds = 10'000;

struct Instance {
    int id;  // of the map
    int playType;
    bool shared = false;  // by all who are in it, so that a team stays together
};
// Rows stand by ascending map id, and the assertion below stops the build when a new one is put in
// the wrong place.
constexpr Instance kPlayTypes[] = {{2003, kDungeonPlay},
                                   {2004, kDungeonPlay},
                                   {2005, kDungeonPlay},
                                   {MazeConf::kMapId, kDungeonPlay},
                                   {kHouseMap, kDungeonPlay},
                                   {kCampWarMap, kCampWarPlay, true},
                                   {2202, kGuildWarPlay, true},
                                   {2203, kGuildTrialPlay, true},
                                   {kInnerDemonMap, kInnerDemonPlay},
                                   {2205, kQuizPlay, true}};
static_assert(Table::isSorted(kPlayTypes));

// Beside whoever lets the player in.
struct WayOut {
    int id;  // of the map
    Place place;
};
constexpr Place kBesideMonk{1001, {76, 116}};
constexpr WayOut kWaysOut[] = {{MazeConf::kMapId, kBesideMonk},
                               {kHouseMap, {1001, {222, 116}}},
                               {2203, {2001, {46, 42}}},
                               {kInnerDemonMap, kBesideMonk}};
static_assert(Table::isSorted(kWaysOut));

}  // namespace

// Grids are kept by file path, so maps drawn from one file share a grid. A map that is unknown or
// can't be read gets a grid without cells, and that is kept too: the file is not tried again. The
// reference stays good because a std::map doesn't move its entries.
const BlockGrid& blocksOf(int mapId) {
    static std::map<std::string, BlockGrid> byPath;
    const MapRow* row = MapInfoConf::getMapInfoDataById(mapId);
    const auto [entry, isNew] = byPath.try_emplace(row ? row->path() : "");
    if (isNew && row) {
        if (auto file = MapFile::read(entry->first)) entry->second = std::move(file->blocks);
    }
    return entry->second;
}

// Keeps the cell as it is when the grid has no free one to offer.
Place freePlaceNear(Place place) {
    return {place.mapId, blocksOf(place.mapId).nearestFree(place.cell, place.cell).value_or(place.cell)};
}

std::optional<Place> entranceOf(int mapId) {
    const MapRow* row = MapInfoConf::getMapInfoDataById(mapId);
    if (!row || row->type == MapRow::kHouse || mapId == MapInfoConf::kLocalTestMap || mapId == MazeConf::kMapId)
        return std::nullopt;
    // Compares the map keys and not the ids, so a map with the same key as another takes over that
    // one's arrival cell.
    const auto hasSameFile = [&](int otherId) {
        const MapRow* other = MapInfoConf::getMapInfoDataById(otherId);
        return other && other->mapkey == row->mapkey;
    };
    // The first rule that fits wins: the start cell, then the first door that leads to such a map,
    // then the middle. A grid of 200 by 120 cells without a door gives the free cell nearest to
    // 100, 60.
    if (hasSameFile(kStartPlace.mapId)) return Place{mapId, kStartPlace.cell};
    for (const DoorRow& door : MapTeleportsConf::data()) {
        if (hasSameFile(door.teleportTo)) return freePlaceNear({mapId, {door.px, door.py}});
    }
    const BlockGrid& blocks = blocksOf(mapId);
    return freePlaceNear({mapId, {blocks.width() / 2, blocks.height() / 2}});
}

std::optional<Place> reachablePlaceNear(Place place) {
    const std::optional<Place> entrance = entranceOf(place.mapId);
    if (!entrance) return std::nullopt;
    const BlockGrid& blocks = blocksOf(place.mapId);
    if (!blocks.contains(place.cell)) return entrance;
    const Vec2 wanted(float(place.cell.x), float(place.cell.y));
    const auto distance = [&](Cell cell) { return std::hypot(float(cell.x) - wanted.x, float(cell.y) - wanted.y); };

    // Floods the map from the entrance over the four neighbours and remembers the closest cell
    // reached, so a free cell behind a wall is not chosen. If the entrance itself is blocked, the
    // flood ends at once and the entrance is the answer.
    Cell best = entrance->cell;
    BlockGrid seen(blocks.width(), blocks.height());
    for (std::vector<Cell> open{best}; !open.empty() && distance(best) > 0;) {
        const Cell cell = open.back();
        open.pop_back();
        // Nothing here checks the bounds, so the flood relies on isBlocked() holding for cells
        // beyond the edge. A cell may be put on the stack several times but is expanded once.
        if (blocks.isBlocked(cell) || seen.isBlocked(cell)) continue;
        seen.set(cell, 1);
        if (distance(cell) < distance(best)) best = cell;
        const auto [x, y] = cell;
        open.insert(open.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
    }
    return Place{place.mapId, best};
}

bool isInstance(int mapId) { return Table::find(kPlayTypes, mapId) != nullptr; }

int64_t mapIndexOf(const Role& role) {
    const int mapId = role.place.mapId;
    const Instance* instance = Table::find(kPlayTypes, mapId);
    // A private instance gets a number of its own for each role: charid 7 in map 2049 gives 7 *
    // 10,000 + 2049 = 72049. Shared instances and ordinary maps give the bare map id. Map ids must
    // stay below kMapIds, or the numbers of two roles could meet.
    return instance && !instance->shared ? role.charid * kMapIds + mapId : mapId;
}

Value instanceInfoOf(int mapId) {
    const MapRow* row = MapInfoConf::getMapInfoDataById(mapId);
    if (!row || !isInstance(mapId)) return Value::table({{"type", kFieldPlay}});
    return Value::table({{"type", Table::find(kPlayTypes, mapId)->playType}, {"fuben", 1}, {"name", row->name}});
}

Value withMazeFields(Value enterMapRecord, int mapId) {
    using namespace MazeConf;
    if (mapId != kMapId) return enterMapRecord;
    const std::pair<const char*, int> fields[] = {{"30", 1},
                                                  {"31", kColumns * kBlockCells},
                                                  {"32", kRows * kBlockCells},
                                                  {"33", kBlockCells},
                                                  {"34", kBlockCells},
                                                  {"35", kMapId},
                                                  {"36", kFloorTiles},
                                                  {"37", kLongestWay},
                                                  {"41", kExitX},
                                                  {"42", kExitY}};
    for (const auto& [key, value] : fields) enterMapRecord.set(key, value);
    return enterMapRecord;
}

Place exitOf(int instanceMapId) {
    // A listed way out comes first and is moved to a free cell; otherwise the instance's first
    // door decides, with its arrival cell taken as it stands. Without either, the role goes back
    // to the start.
    if (const WayOut* way = Table::find(kWaysOut, instanceMapId)) return freePlaceNear(way->place);
    const std::vector<DoorRow> doors = MapTeleportsConf::getTeleportsData(instanceMapId);
    return doors.empty() ? kStartPlace : Place{doors[0].teleportTo, {doors[0].px, doors[0].py}};
}

}  // namespace vuro::server
