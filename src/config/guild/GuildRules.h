#pragma once

#include <algorithm>
#include <cstdint>

#include "core/constants/Player.h"

// The prices and limits of guild life that client and server share.
namespace vuro::GuildRules {

inline constexpr int kFoundingPrice = 1500;  // gold coins
inline constexpr int kWidestName = 12;       // a Chinese character counts two
inline constexpr int kLongestNotice = 50;    // characters
inline constexpr int kTopLevel = 5;
inline constexpr int64_t kWeekSeconds = 7 * 24 * 3600;

inline constexpr int kRenameItem = 200, kDonationItem = 5001, kCultivationItem = 5041;
inline constexpr int kContributionItem = 10005, kGuildExpItem = 10006;  // only shown

enum Donation { kSilver, kItems, kGold };
inline constexpr int64_t kDonationLimits[] = {500'000, 50, 100};  // a day
inline constexpr int kContributionPerGold = 5, kExpPerGold = 10;

struct Worship {
    int coin, price;
    int bg, exp;  // contribution, and the guild's experience
    int itemId, expItem;
};
inline constexpr Worship kWorships[] = {{g_COINS_MONEY, 20'000, 30, 30, 6018, 1},
                                        {g_COINS_GMONEY, 500, 80, 80, 6019, 1},
                                        {g_COINS_GMONEY, 2000, 320, 320, 6020, 1}};

inline constexpr int kShops = 3;
constexpr int guildLevelOfShop(int shop) { return 2 * shop - 1; }
constexpr int64_t refreshPrice(int refreshesDone) { return int64_t{10} << std::clamp(refreshesDone, 0, 40); }

inline constexpr int kContributionPerLearn = 10;
inline constexpr int kSilverPerLearn = 20'000;  // of cultivation, unless its item is used
inline constexpr int kPercentPerLevel = 2;
inline constexpr int kLifeSkillLevel = 40;
constexpr int reachableLifeSkillLevel(int playerLevel) {
    return playerLevel < kLifeSkillLevel ? 0 : std::min(8, (playerLevel - kLifeSkillLevel) / 5 + 1);
}

// An instant revival in the guild war; a missing pill is paid in gold.
inline constexpr int kRevivePill = 90009, kRevivePillPrice = 2;

}  // namespace vuro::GuildRules
