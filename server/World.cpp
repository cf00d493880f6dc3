/*
 * Holds the players by character id and decides which others each client is told to draw. After
 * attach(), sendMap() has the client load its map, and arrive() then lists the objects there and
 * shows the player to the onlookers. Three things in the player steer this: watching, that its
 * client shows the map; visible, that others may see it; and shown, the ids of the players its
 * client has. A lost connection only detaches the player, who is removed when the grace time is
 * over.
 */
#include "server/World.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

#include "base/Clock.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/net/Connection.h"

namespace vuro::server {

namespace {

constexpr int kOrdinaryMap = 1;
constexpr int kFigureReach = 3;    // cells
constexpr size_t kMostShown = 50;  // clients drop further players once they have a few more objects, of any kind
constexpr int kStepsAside[] = {0, 6, -6, 12, -12};  // sideways: a door lies above or below where it puts one down

size_t roomForOthers(const Player& player) {
    const size_t taken = player.shown.size() + player.objects;
    // With 20 objects and 10 players shown, 20 more fit. The minimum keeps the unsigned difference
    // from wrapping when more than 50 are taken: 60 gives 0.
    return kMostShown - std::min(taken, kMostShown);
}

bool shareMap(const Role& one, const Role& other) {
    return one.serverid == other.serverid && mapIndexOf(one) == mapIndexOf(other);
}

}  // namespace

Player* World::find(int64_t charid) { return findValue(players_, charid); }

// Callers may remove players while they go through this list: it is a copy, and erasing one player
// from the map leaves the addresses of the others valid.
std::vector<Player*> World::players() {
    std::vector<Player*> all;
    for (auto& [charid, player] : players_) all.push_back(&player);
    return all;
}

std::vector<Player*> World::watchersOf(int mapId) {
    std::vector<Player*> watchers = players();
    std::erase_if(watchers, [&](const Player* one) { return !one->watching || one->role.place.mapId != mapId; });
    return watchers;
}

// The flag chooses the side: watching finds the clients to tell, visible finds the figures to
// draw.
std::vector<Player*> World::othersOnMap(const Player& player, bool Player::*flag) {
    std::vector<Player*> others = players();
    std::erase_if(others, [&](const Player* other) {
        return other == &player || !(other->*flag) || !shareMap(other->role, player.role);
    });
    return others;
}

std::vector<Player*> World::onlookers(const Player& player) { return othersOnMap(player, &Player::watching); }

std::vector<Player*> World::inSightOf(const Player& player) { return othersOnMap(player, &Player::visible); }

void World::tellOnlookers(const Player& player, MessageCode code, const Value& payload) {
    for (const Player* other : onlookers(player)) other->send(code, payload);
}

Player& World::attach(Role& role, Connection& connection) {
    // A role that comes back within the grace time gets its existing player, with the state it
    // had; only a role not in the world gets a new one.
    Player& player = players_.try_emplace(role.charid, server_, role).first->second;
    detach(player);
    player.connection = &connection;
    connection.player = &player;
    // Set after detach(), which compares the reports with the time when the former link was last
    // heard.
    player.heardAt = Clock::monotonic();
    return player;
}

void World::detach(Player& player) {
    if (Connection* connection = std::exchange(player.connection, nullptr)) {
        connection->player = nullptr;
        connection->dismiss();
    }
    player.connectionLostAt = Clock::monotonic();
    player.started = player.watching = false;
    player.walkTarget.reset();
    // Drops a report only when it was told and its end isn't later than the last sign of the
    // client. If that was at 50, a told report until 40 goes, while one until 60 stays and is
    // marked to be told again.
    std::erase_if(player.reports,
                  [&](const Player::Report& report) { return report.told && report.until <= player.heardAt; });
    for (Player::Report& report : player.reports) report.told = false;
    player.queries.clear();
}

void World::remove(Player& player) {
    // Set first, so that the handlers of leaving can see it. They run while the player is still
    // connected and in the map; erasing comes last because it ends the reference.
    player.departs = true;
    leaving(player);
    vanish(player);
    detach(player);
    players_.erase(player.role.charid);
}

void World::removeAbsent() {
    for (Player* player : players()) {
        if (!player->connection && Clock::monotonic() - player->connectionLostAt > kGraceSeconds) remove(*player);
    }
}

void World::vanish(Player& player) {
    player.visible = false;
    for (Player* other : players()) {
        // Clients that are loading a map are passed over and keep the id in shown, where arrive()
        // deals with it.
        if (other->watching && other->shown.erase(player.role.charid) > 0)
            other->send(S2C_DELOBJECT, Value::table({{"1", player.role.oid()}}));
    }
}

// Adds the records of the nearest whom the client lacks, as many as it has room for.
void World::addToShown(Player& player, Value& records) {
    const size_t room = roomForOthers(player);
    if (room == 0) return;
    const auto distance = [spot = player.role.place.cell](const Player* other) {
        const Cell cell = other->role.place.cell;
        return std::hypot(cell.x - spot.x, cell.y - spot.y);
    };
    std::vector<Player*> others = inSightOf(player);
    std::erase_if(others, [&](const Player* other) { return player.shown.contains(other->role.charid); });
    // Nearest first, so that when there is room for only some, the distant ones are left for a
    // later call.
    std::ranges::sort(others, {}, distance);
    for (const Player* other : others | std::views::take(room)) {
        player.shown.insert(other->role.charid);
        records.append(other->objectRecord());
    }
}

void World::showOthers(Player& player) {
    // A client that is still loading its map gets its list from arrive().
    if (!player.watching) return;
    Value newcomers = Value::list();
    addToShown(player, newcomers);
    if (!newcomers.empty()) player.send(S2C_ADDOBJECT_ALL, newcomers);
}

void World::sendMap(Player& player) {
    const auto& [mapId, cell] = player.role.place;
    // From here until arrive() the player is no onlooker, so the events of a map are not sent to a
    // client that is still loading it.
    player.watching = false;
    player.talksTo = 0;
    const Value record = Value::table({{"1", player.role.oid()},
                                       {"2", cell.x},
                                       {"3", cell.y},
                                       {"4", mapId},
                                       {"5", mapIndexOf(player.role)},
                                       {"6", kOrdinaryMap},
                                       {"10", Value::list()}});
    player.send(S2C_NEWMAP, withMazeFields(record, mapId));
}

void World::arrive(Player& player) {
    // A second arrival without a sendMap() between changes nothing.
    if (std::exchange(player.watching, true)) return;
    // What the client had before is kept aside for the end of this method, while shown is filled
    // afresh for the new map.
    const std::set<int64_t> before = std::exchange(player.shown, {});
    Value objects = Value::list();
    listingObjects(player, objects);
    // Must be known before players are added, since they get only the room that the objects leave:
    // 48 objects leave room for 2 players.
    player.objects = objects.length();
    addToShown(player, objects);
    player.send(S2C_ADDOBJECT_ALL, objects);
    player.script("s2c_instance_info", instanceInfoOf(player.role.place.mapId));

    // Onlookers that still have the object bring it up to date.
    player.visible = true;
    for (Player* other : onlookers(player)) {
        // An onlooker without room isn't told now; its showOthers() adds the player once there is
        // room.
        if (roomForOthers(*other) > 0) other->shown.insert(player.role.charid);
        if (other->shown.contains(player.role.charid)) other->send(S2C_ADDOBJECT, player.objectRecord());
    }
    arrived(player);

    // A client takes its team mates along to the next map. Those who follow are on their way there by now.
    Value gone = Value::list();
    for (const int64_t charid : before) {
        const Player* other = find(charid);
        // Suppose the client had 7, 8 and 9. If 7 was just listed, 8 is still loading this same
        // map and 9 is elsewhere, then 8 is put back into shown and only 9 is deleted. When 8
        // arrives, this client is among those told.
        if (other && !other->visible && shareMap(other->role, player.role)) player.shown.insert(charid);
        if (!player.shown.contains(charid)) gone.append(Role::oidOf(charid));
    }
    if (!gone.empty()) player.send(S2C_DELOBJECT_LIST, gone);
}

void World::transfer(Player& player, Place place) {
    player.walkTarget.reset();
    // On the same map the client only gets a new position and loads nothing.
    if (place.mapId == player.role.place.mapId) {
        player.role.place = place;
        stepAside(player.role);
        const Cell cell = player.role.place.cell;
        return player.show(S2C_RESETPOS, Value::table({{"oid", player.role.oid()}, {"x", cell.x}, {"y", cell.y}}));
    }
    vanish(player);
    player.role.place = place;
    stepAside(player.role);
    // The ids in player.shown are left as they are, because arrive() compares them with who is on
    // the new map.
    player.send(S2C_DEL_ALL_OBJECT);
    sendMap(player);
}

void World::stepAside(Role& newcomer) {
    const auto [mapId, spot] = newcomer.place;
    // From x = 100 it tries 100, 106, 94, 112 and 88, and takes the first with nobody within reach
    // and a free line from the spot, so that nobody is moved across an obstacle. When none will
    // do, the role stays where it was put.
    for (const int step : kStepsAside) {
        const Cell cell{spot.x + step, spot.y};
        const auto standsThere = [&](const Player* other) {
            // Compares the role itself, so that a newcomer already in the world isn't in its own
            // way.
            return &other->role != &newcomer && shareMap(other->role, newcomer) &&
                   areNear(other->role.place.cell, cell, kFigureReach);
        };
        if (blocksOf(mapId).isLineFree(centerOf(spot), centerOf(cell)) &&
            std::ranges::none_of(players(), standsThere)) {
            newcomer.place.cell = cell;
            return;
        }
    }
}

}  // namespace vuro::server
