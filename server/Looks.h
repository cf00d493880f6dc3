#pragma once

#include <optional>

#include "base/Value.h"

namespace vuro::server {

class Player;
class Server;
struct Role;

// What a role's figure wears; features change it in `Server::dressing`.
struct Looks {
    int wbody = 0;           // the weapon's body
    std::optional<int> w;    // the worn weapon's item
    int wq = 0;              // the weapon's quality
    int64_t hc = 0, cc = 0;  // dyes of hair and clothes
    std::optional<int> sc;   // 1 shows the mount, 2 the cloak
    int ck = 0;              // cloak

    Value record() const;
};

Looks looksOf(const Server& server, const Role& role);
void sendLooks(const Player& player);  // to the player and the onlookers

}  // namespace vuro::server
