// Players walk on their own clients; the server keeps where they are and tells the others.

#include <algorithm>

#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr int kLastCell = 4095;
constexpr int kLastDirection = 7;

std::optional<Cell> readCell(const Value& x, const Value& y) {
    const Cell cell{x.toInt(-1), y.toInt(-1)};
    if (std::min(cell.x, cell.y) < 0 || std::max(cell.x, cell.y) > kLastCell) return std::nullopt;
    return cell;
}

// What comes while a map loads was meant for the map before.
bool movesItself(const Player& player, const Value& oid) {
    return player.watching && oid.toInt64() == player.role.oid();
}

void onWalk(World& world, Player& player, const Value& walk) {
    const auto from = readCell(walk["x"], walk["y"]), to = readCell(walk["ex"], walk["ey"]);
    if (!movesItself(player, walk["oid"]) || !from || !to) return;
    player.role.place.cell = *from;
    player.walkTarget = to;
    world.tellOnlookers(
        player, S2C_WALKTO,
        Value::table({{"oid", player.role.oid()}, {"x", from->x}, {"y", from->y}, {"ex", to->x}, {"ey", to->y}}));
}

// In the group form every field is a list, with the player first.
void onPosition(Player& player, const Value& report) {
    const auto own = [&](std::string_view key) { return report[key].isTable() ? report[key][1] : report[key]; };
    const auto cell = readCell(own("x"), own("y"));
    if (!movesItself(player, own("oid")) || !cell) return;
    player.role.place.cell = *cell;
    player.role.dir = std::clamp(own("f").toInt(player.role.dir), 0, kLastDirection);
    if (player.walkTarget == cell) player.walkTarget.reset();
}

void onObjectInfo(World& world, Player& player, const Value& request) {
    for (const Player* other : world.inSightOf(player)) {
        if (other->role.oid() == request["oid"].toInt64()) player.send(S2C_ADDOBJECT, other->objectRecord());
    }
}

}  // namespace

void registerWalking(Server& server) {
    World& world = server.world;
    server.onFrame(C2S_WALKTO, std::bind_front(onWalk, std::ref(world)));
    server.onFrame(C2S_CURRPOS, onPosition);
    server.onFrame(C2S_GET_OBJECT_INFO, std::bind_front(onObjectInfo, std::ref(world)));
    server.onFrame(C2S_CHANGEMAP_OK, [&world](Player& player, const Value&) {
        if (player.started) world.arrive(player);
    });
}

}  // namespace vuro::server
