#pragma once

#include <string_view>

namespace vuro {

// Class = job number / 2, rounded up.
inline constexpr int g_ITEM_TONG_YONG = 0;  // every class
inline constexpr int g_ITEM_JIAN_XIA = 1;   // 剑客
inline constexpr int g_ITEM_SHU_SHI = 2;    // 术士
inline constexpr int g_ITEM_SHE_SHOU = 3;   // 射手
inline constexpr int g_ITEM_YI_SHENG = 4;   // 医生
inline constexpr int g_ITEM_DAO_SHI = 5;    // 道士
// By job number; there is no job 0.
inline constexpr std::string_view g_ROLE_JOB_NAME_DATA[] = {
    "", "天兵", "天兵", "赤焰", "赤焰", "羽芒", "羽芒", "清弦", "清弦", "策士", "策士", "武师", "武师", "巫灵", "巫灵"};
inline constexpr int g_PLAYER_XING_SHEN_TYPE = 2;  // star-god rank; hero is 1

// Currencies; on the wire the texts "1" to "9".
inline constexpr int g_COINS_COIN = 1;  // gold
inline constexpr int g_COINS_MONEY = 2;
inline constexpr int g_COINS_GMONEY = 3;     // gold coins
inline constexpr int g_COINS_PRPOINT = 4;    // points
inline constexpr int g_COINS_XMPOINT = 5;    // points
inline constexpr int g_COINS_XYP = 6;        // points
inline constexpr int g_COINS_SP = 7;         // points
inline constexpr int g_COINS_TFD = 8;        // points
inline constexpr int g_COINS_BIND_COIN = 9;  // bound gold

// Columns of the VIP table.
inline constexpr int VIP_LEVEL = 1;
inline constexpr int VIP_SWEEP = 2;         // sweep for diamonds
inline constexpr int VIP_SWEEP_BY_ONE = 3;  // sweep of ten
inline constexpr int VIP_POWER = 4;         // energy purchases
inline constexpr int VIP_COPPER = 5;        // money-jar uses
inline constexpr int VIP_SKILL_COUNT = 6;   // skill-point purchase
inline constexpr int VIP_ARENA_COUNT = 7;   // arena purchases
inline constexpr int VIP_ELITE_RESET = 8;   // elite resets
inline constexpr int VIP_SHOP_2_OPEN = 9;   // travelling merchant
inline constexpr int VIP_SHOP_3_OPEN = 10;  // mystery merchant
inline constexpr int VIP_BOX = 11;          // jade box
inline constexpr int g_VIP_BOX = VIP_BOX;
inline constexpr int VIP_SKILL_CEIL = 12;  // skill-point cap
inline constexpr int VIP_REEL = 13;        // free sweep tickets
inline constexpr int VIP_FACTION = 14;     // may found a guild

// Player limits.
inline constexpr int g_MAX_VIP = 15;
inline constexpr int g_MAX_VITALITY = 120;
inline constexpr int g_MaxLevel = 150;

}  // namespace vuro
