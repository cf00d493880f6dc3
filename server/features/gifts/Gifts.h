#pragma once

#include <cstdint>

// What others know of the gifts.
namespace vuro::server {

class Player;
struct Role;

// Each is good once for every role.
inline constexpr char kNewcomersCode[] = "XINSHOU";  // stands in the welcoming mail
inline constexpr char kEventsCode[] = "XIQI666";     // stands in the preview of events

// The fund that is bought once, with money, and pays bound gold at nine levels.
inline constexpr int kGrowthFundLevel = 30;  // from which the client shows it
bool ownsGrowthFund(const Role& role);
void grantGrowthFund(Player& player);

void countOnlineTime(Player& player, int64_t seconds);

}  // namespace vuro::server
