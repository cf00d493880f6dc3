#pragma once

#include <cstdint>

namespace vuro::server {

class Player;
struct Role;

// The gold recharged in all, and never less than the role's VIP level takes.
int64_t vipPoints(const Role& role);
void addVipPoints(Player& player, int64_t gold);

}  // namespace vuro::server
