#pragma once

#include <cstdint>

// What others know of the gifts.
namespace vuro::server {

class Player;

// Each is good once for every role.
inline constexpr char kNewcomersCode[] = "XINSHOU";  // stands in the welcoming mail
inline constexpr char kEventsCode[] = "XIQI666";     // stands in the preview of events

void countOnlineTime(Player& player, int64_t seconds);

}  // namespace vuro::server
