#pragma once

#include "server/Player.h"

namespace vuro::server {

void haveBrewed(Player& player);  // lets him hand in a herb, or tells where it grows

}  // namespace vuro::server
