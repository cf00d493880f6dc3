// Players walk on their own clients; the server keeps where they are and tells the others.

#include <algorithm>

#include "base/Clock.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

constexpr int kLastCell = 4095;
constexpr int kLastDirection = 7;
constexpr int kLongestOffset = 100;   // cells behind a leader
constexpr double kSecondsToStop = 2;  // a client tells each second how far it has come

std::optional<Cell> readCell(const Value& x, const Value& y) {
    const Cell cell{x.toInt(-1), y.toInt(-1)};
    if (std::min(cell.x, cell.y) < 0 || std::max(cell.x, cell.y) > kLastCell) return std::nullopt;
    return cell;
}

// What comes while a map loads was meant for the map before.
bool movesItself(const Player& player, const Value& oid) {
    return player.watching && oid.toInt64() == player.role.oid();
}

Player* inSight(World& world, const Player& player, const Value& oid) {
    const auto others = world.inSightOf(player);
    const auto found = std::ranges::find(others, oid.toInt64(), [](const Player* other) { return other->role.oid(); });
    return found == others.end() ? nullptr : *found;
}

// A client moves others only when they have said themselves that they follow it.
Player* followerOf(World& world, const Player& leader, const Value& oid) {
    Player* const other = inSight(world, leader, oid);
    return other && other->leaderOid == leader.role.oid() ? other : nullptr;
}

Value trueFollowers(World& world, const Player& leader, const Value& offsets) {
    Value followers;
    for (const auto& [oid, offset] : offsets.fields()) {
        if (const Player* follower = followerOf(world, leader, oid))
            followers.set(std::to_string(follower->role.oid()), std::clamp(offset.toInt(), 0, kLongestOffset));
    }
    return followers;
}

void onWalk(World& world, Player& player, const Value& walk) {
    const auto from = readCell(walk["x"], walk["y"]), to = readCell(walk["ex"], walk["ey"]);
    if (!movesItself(player, walk["oid"]) || !from || !to) return;
    const Player* const leader = inSight(world, player, walk["followerTarget"]);
    // Whom his leader has just brought to himself may still tell the place before.
    if (!leader) player.role.place.cell = *from;
    const Cell start = player.role.place.cell;
    player.leaderOid = leader ? leader->role.oid() : 0;
    player.walkTarget = leader ? std::nullopt : to;  // a follower stops short of it
    player.heardOnWalkAt = 0;
    Value relayed =
        Value::table({{"oid", player.role.oid()}, {"x", start.x}, {"y", start.y}, {"ex", to->x}, {"ey", to->y}});
    leader ? relayed.set("followerTarget", player.leaderOid)
           : relayed.set("FR", trueFollowers(world, player, walk["FR"]));
    world.tellOnlookers(player, S2C_WALKTO, relayed);
}

// In the group form every field is a list, with the player first and then his followers.
void onPosition(World& world, Player& player, const Value& report) {
    const auto field = [&](std::string_view key, int64_t place) {
        return report[key].isTable() ? report[key][place] : report[key];
    };
    if (!movesItself(player, field("oid", 1))) return;
    player.heardOnWalkAt = Clock::monotonic();
    for (int64_t place = 1; place <= std::max<int64_t>(std::ssize(report["oid"].items()), 1); ++place) {
        Player* const moved = place == 1 ? &player : followerOf(world, player, field("oid", place));
        const auto cell = readCell(field("x", place), field("y", place));
        if (!moved || !cell) continue;
        moved->role.place.cell = *cell;
        moved->role.dir = std::clamp(field("f", place).toInt(moved->role.dir), 0, kLastDirection);
        if (moved->walkTarget == cell) moved->walkTarget.reset();
    }
}

// Who stops on his way says so only by saying no more. The others have seen him, and his followers, go on.
void showWhoHasStopped(World& world) {
    const auto showStanding = [&world](const Player& player) {
        const Cell cell = player.role.place.cell;
        world.tellOnlookers(
            player, S2C_WALKTO,
            Value::table({{"oid", player.role.oid()}, {"x", cell.x}, {"y", cell.y}, {"ex", cell.x}, {"ey", cell.y}}));
    };
    for (Player* player : world.players()) {
        const Cell cell = player->role.place.cell;
        if (player->walkTarget.value_or(cell) == cell || !isFree(*player)) continue;
        if (player->heardOnWalkAt == 0 || Clock::monotonic() < player->heardOnWalkAt + kSecondsToStop) continue;
        player->walkTarget = cell;  // if only his line was slow, he is shown again where he stops in the end
        showStanding(*player);
        for (const Player* other : world.inSightOf(*player)) {
            if (other->leaderOid == player->role.oid()) showStanding(*other);
        }
    }
}

void onObjectInfo(World& world, Player& player, const Value& request) {
    const Player* other = inSight(world, player, request["oid"]);
    if (!other) return;
    player.shown.insert(other->role.charid);
    player.send(S2C_ADDOBJECT, other->objectRecord());
}

}  // namespace

void registerWalking(Server& server) {
    World& world = server.world;
    server.ticked.connect([&world] { showWhoHasStopped(world); });
    server.onFrame(C2S_WALKTO, std::bind_front(onWalk, std::ref(world)));
    server.onFrame(C2S_CURRPOS, std::bind_front(onPosition, std::ref(world)));
    server.onFrame(C2S_GET_OBJECT_INFO, std::bind_front(onObjectInfo, std::ref(world)));
    server.onFrame(C2S_CHANGEMAP_OK, [&world](Player& player, const Value&) {
        if (player.started) world.arrive(player);
    });
}

}  // namespace vuro::server
