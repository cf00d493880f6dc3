// Each role has one furnished room, in which he puts his furniture down, moves it and packs it away.

#include <algorithm>
#include <array>
#include <cmath>

#include "config/world/house/FornitureConf.h"
#include "config/world/house/HouseWallConf.h"
#include "engine/map/PathFinder.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Outings.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

constexpr int kFloor = 2, kFacing = 3, kUnitsAPixel = 1000;
constexpr int64_t kFirstOid = int64_t{1} << 44;
constexpr Place kArrival{kHouseMap, {142, 30}};
constexpr Cell kDoor{120, 23};
constexpr Vec2 kWallReach{160, 100};  // from the middle of a stretch of wall

struct Piece {
    int id = 0;
    bool placed = false;
    int x = 0, y = 0;  // pixels
    SAVED_FIELDS(id, placed, x, y)

    const FurnitureRow& row() const { return *fornitureConf::getInfo(id); }
    int64_t oid() const { return kFirstOid + id; }
    bool standsInTheWay() const { return placed && row().block == 0; }

    std::vector<Cell> cells() const {
        const FurnitureCells around = fornitureConf::cellsOf(row().bodyid);
        const Cell feet = cellAt(Vec2(float(x), float(y)));
        std::vector<Cell> all;
        for (int up = around.bottom; up <= around.top; ++up) {
            for (int across = around.left; across <= around.right; ++across)
                all.push_back({feet.x + across, feet.y + up});
        }
        return all;
    }
};

struct Room {
    std::vector<Piece> pieces{
        {70000, true, 2536, 664}, {70003, true, 2072, 552}, {70009, true, 2280, 472}, {70010, true, 2270, 799}};
    SAVED_AS("room", pieces)
};

bool isAtHome(const Player& player) { return player.watching && player.role.place.mapId == kHouseMap; }

Value recordOf(const Player& player, const Piece& piece) {
    return Value::table({{"oid", piece.oid()},
                         {"id", piece.id},
                         {"fr", piece.placed ? kFloor : 0},
                         {"mhid", player.role.charid},
                         {"pa", int64_t{piece.x} * kUnitsAPixel},
                         {"pb", int64_t{piece.y} * kUnitsAPixel},
                         {"pc", kFacing}});
}

void furnish(Player& player) {
    if (!isAtHome(player)) return;
    std::vector<Piece>& pieces = player.role.state<Room>().pieces;
    std::erase_if(pieces, [](const Piece& piece) { return !fornitureConf::getInfo(piece.id); });
    for (const FurnitureRow& row : fornitureConf::data()) {  // a house comes with all of it, most still packed
        if (std::ranges::count(pieces, row.id, &Piece::id) == 0) pieces.push_back({row.id});
    }
    player.send(S2C_HOUSE_FLOOR,
                Value::table({{"fr", kFloor}, {"mhid", player.role.charid}, {"mine", 1}, {"arrange", 1}}));
    player.send(S2C_HOUSE_FURNITURE, listOf(pieces, [&](const Piece& piece) { return recordOf(player, piece); }));
}

Piece* pieceOf(Player& player, const Value& request) {
    if (!isAtHome(player)) return nullptr;
    return findEntry(player.role.state<Room>().pieces, request["oid"].toInt64(), &Piece::oid);
}

bool hangsOnAWall(const Piece& piece) {
    return std::ranges::any_of(HouseWallConf::getInfo(kHouseMap)->info, [&](const WallPiece& wall) {
        return std::abs(piece.x - wall.x) <= kWallReach.x && std::abs(piece.y - wall.y) <= kWallReach.y;
    });
}

bool fits(const Role& role, const Piece& piece) {
    if (piece.row().side == 1) return hangsOnAWall(piece);
    BlockGrid taken = blocksOf(kHouseMap);
    if (piece.standsInTheWay()) {
        for (const Cell kept : {role.place.cell, kArrival.cell, kDoor}) taken.set(kept, BlockGrid::kWall);
        for (const Piece& other : role.state<Room>().pieces) {
            if (other.id == piece.id || !other.standsInTheWay()) continue;
            for (const Cell cell : other.cells()) taken.set(cell, BlockGrid::kWall);
        }
    }
    if (std::ranges::any_of(piece.cells(), [&](Cell cell) { return taken.isBlocked(cell); })) return false;
    if (!piece.standsInTheWay()) return true;
    // The way to the door stays free, too.
    for (const Cell cell : piece.cells()) taken.set(cell, BlockGrid::kWall);
    taken.set(kDoor, 0);
    return std::ranges::none_of(std::array{role.place.cell, kArrival.cell}, [&](Cell from) {
        taken.set(from, 0);
        return from != kDoor && findPath(taken, centerOf(from), centerOf(kDoor)).empty();
    });
}

// A refusal is answered too, with the piece as it was.
void onPlace(Player& player, const Value& request) {
    Piece* const piece = pieceOf(player, request);
    if (!piece) return player.notice("你没有这件家具");
    const Piece wanted{piece->id, true, request["pa"].toInt() / kUnitsAPixel, request["pb"].toInt() / kUnitsAPixel};
    const MessageCode answer = piece->placed ? S2C_HOUSE_FURNITURE_MOVE : S2C_HOUSE_FURNITURE_ADD;
    fits(player.role, wanted) ? void(*piece = wanted) : player.notice("家具不能挡住人、门口或别的东西");
    player.send(answer, recordOf(player, *piece));
}

void onPack(Player& player, const Value& request) {
    Piece* const piece = pieceOf(player, request);
    if (!piece || !std::exchange(piece->placed, false)) return player.notice("这件家具没有摆出来");
    player.send(S2C_HOUSE_FURNITURE_DEL, Value::table({{"oid", piece->oid()}}));
    player.send(S2C_HOUSE_FURNITURE_ADD, recordOf(player, *piece));
}

}  // namespace

void enterHouse(Player& player) { player.server.world.transfer(player, kArrival); }

void registerHouse(Server& server) {
    server.world.arrived.connect(furnish);
    server.onScript("c2s_house_place", onPlace);
    server.onScript("c2s_house_pack", onPack);
    server.onScript("house_jump", [](Player& player, const Value&) {
        if (isAtHome(player) && isFree(player)) player.server.world.transfer(player, exitOf(kHouseMap));
    });
}

}  // namespace vuro::server
