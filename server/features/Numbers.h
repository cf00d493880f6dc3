#pragma once

#include "server/Player.h"

namespace vuro::server {

void sendExperience(const Player& player);

}  // namespace vuro::server
