#pragma once

#include <map>
#include <vector>

#include "base/Signal.h"
#include "server/Player.h"

namespace vuro::server {

// Who is where, and who sees whom: everyone on the same map of the same server, but nobody in an instance.
class World {
public:
    // How long a role whose connection is lost waits for it to come back.
    static constexpr double kGraceSeconds = 30;

    explicit World(Server& server) : server_(server) {}

    Player* find(int64_t charid);
    std::vector<Player*> players();
    std::vector<Player*> watchersOf(int mapId);            // on every server and in every instance
    std::vector<Player*> onlookers(const Player& player);  // the others whose clients show its map
    std::vector<Player*> inSightOf(const Player& player);  // the others that stand on its map

    // Gives the role to the connection; one that held it before is dismissed.
    Player& attach(Role& role, Connection& connection);
    void detach(Player& player);
    void remove(Player& player);  // the reference dies
    void removeAbsent();

    // Tells the client to load the role's map; arrive() follows when it has.
    void sendMap(Player& player);
    void arrive(Player& player);
    // To another map, or to another cell of the same.
    void transfer(Player& player, Place place);
    // Sends the nearest of those whom the client lacks when it has room for them: once a second.
    void showOthers(Player& player);
    // Moves a role that is about to appear a few steps aside when another stands on its spot.
    void stepAside(Role& newcomer);

    void tellOnlookers(const Player& player, MessageCode code, const Value& payload);

    // Features append the records of their own objects (NPCs …) on the player's map to the list.
    Signal<const Player&, Value&> listingObjects;
    Signal<Player&> arrived;  // after every map change and reconnect
    Signal<Player&> leaving;
    Signal<Player&, int64_t> attacked;  // the id of an object that the player wants to fight
    Signal<Player&, int64_t> talkedTo;  // the id of an object; its owner answers

private:
    std::vector<Player*> othersOnMap(const Player& player, bool Player::*flag);
    void addToShown(Player& player, Value& records);
    void vanish(Player& player);

    Server& server_;
    std::map<int64_t, Player> players_;
};

}  // namespace vuro::server
