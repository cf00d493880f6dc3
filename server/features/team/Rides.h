#pragma once

#include "server/Player.h"

namespace vuro::server {

int mountOf(const Role& role);  // 0: on foot
void setMount(Player& player, int mount);

// The carter's service: lends the mount for two, or takes it back.
void hireTwoSeater(Player& player);

}  // namespace vuro::server
