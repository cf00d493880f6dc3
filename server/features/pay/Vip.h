#pragma once

#include <cstdint>

namespace vuro::server {

class Player;
struct Role;

// The gold recharged in all, and never less than the role's VIP level takes.
int64_t vipPoints(const Role& role);
void addVipPoints(Player& player, int64_t gold);

// True, with a notice, when he can't buy once more today what the column of `VipConf` allows.
bool refuseToSell(Player& player, int vipColumn, int boughtToday);

}  // namespace vuro::server
