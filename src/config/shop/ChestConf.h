#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"
#include "core/constants/Functions.h"
#include "core/constants/Player.h"

// The three treasure chests.
namespace vuro::ChestConf {

inline constexpr int kSilver = 1, kGold = 2, kJade = 3;

struct Row {
    int box = 0;
    std::string_view gold;  // the currency's name
    int coin = 0;           // and its g_COINS_…
    int64_t onegold = 0, tengold = 0;
    int many = 10;                 // the draws that `tengold` buys
    int oneType = 0, tenType = 0;  // what "treasure_drawBox" asks for
    int maxcnt = 0;                // free draws a day; 0: no limit but the wait
    int times = 0;                 // seconds between free draws; 0: there are none
    std::string_view tskey;        // of that countdown on the wire
    int function = 0, vip = 0;     // what opens it: a g_OpenFun…, or the VIP privilege
};

inline constexpr Row config[] = {
    {kSilver, "银币", g_COINS_MONEY, 10000, 90000, 10, 1, 2, 10, 600, "silver", g_OpenFunBYBX},
    {kGold, "元宝", g_COINS_COIN, 288, 2590, 10, 4, 6, 0, 172800, "gold", g_OpenFunHJBX},
    {.box = kJade,
     .gold = "元宝",
     .coin = g_COINS_COIN,
     .onegold = 400,
     .tengold = 400,
     .many = 5,
     .oneType = 7,
     .tenType = 7,
     .vip = 1},
};
static_assert(Table::isNumbered(config, &Row::box));

constexpr const Row* getConig(int box) { return Table::numbered(config, box); }

}  // namespace vuro::ChestConf
