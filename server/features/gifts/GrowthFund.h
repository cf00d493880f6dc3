#pragma once

// The fund that is bought once, with money, and pays bound gold at nine levels.
namespace vuro::server {

class Player;
struct Role;

inline constexpr int kGrowthFundLevel = 30;  // from which the client shows it

bool ownsGrowthFund(const Role& role);
void grantGrowthFund(Player& player);

}  // namespace vuro::server
