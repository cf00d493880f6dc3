#pragma once

#include "server/Player.h"

namespace vuro::server {

void sendExperience(const Player& player);

std::string today();  // for what is counted by the day

}  // namespace vuro::server
