#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/constants/Items.h"
#include "server/Saved.h"

// The one way to take from a role and to give to it. All of it happens or none; the client is told either way.
//
//     if (!pay(player, Goods::coin(g_COINS_MONEY, 200) + Goods::item(301, 2))) return;
//     grant(player, {.exp = 500});
namespace vuro::server {

class Player;
struct Role;

struct ItemAmount {
    int id = 0;
    int count = 1;
    // Of what is given.
    bool bound = false;
    int quality = 0;  // 0: the one that the item usually has
    SAVED_FIELDS(id, count, bound, quality)
};

struct Goods {
    std::map<int, int64_t> coins;  // by g_COINS_…
    std::vector<ItemAmount> items;
    int64_t exp = 0;
    int energy = 0;
    SAVED_FIELDS(coins, items, exp, energy)

    static Goods coin(int kind, int64_t amount) { return {.coins = {{kind, amount}}}; }
    static Goods item(int id, int count = 1) { return {.items = {{id, count}}}; }
    static Goods listed(const auto& idsAndCounts, int times = 1) {  // of a table
        Goods goods;
        for (const auto& [id, count] : idsAndCounts) goods.items.push_back({id, count * times});
        return goods;
    }
    Goods operator+(const Goods& more) const;
    bool isEmpty() const;
};

std::string_view coinName(int kind);
std::vector<ItemAmount> summedUp(const std::vector<ItemAmount>& items);  // each kind once
std::string inWords(const Goods& goods);                                 // "200经验、100银两、藏宝图*2"
Goods withCurrenciesAsCoins(Goods goods);                                // in place of the items that stand for them

// False when the role lacks something or has no room, or an amount is negative; the player then sees why.
bool trade(Player& player, const Goods& price, const Goods& reward);
inline bool pay(Player& player, const Goods& price) { return trade(player, price, {}); }
inline bool grant(Player& player, const Goods& reward) { return trade(player, {}, reward); }

// What trade() would refuse with; empty when it would go through.
std::string objectionTo(const Player& player, const Goods& price, const Goods& reward = {});

void sendExperience(const Player& player);
int64_t expTaken(const Role& role, int64_t offered);  // at the top level a full bar takes no more

// The bag's part in a trade. Counts are above 0, and no id stands twice among what is taken.
struct ItemKeeper {
    using Items = const std::vector<ItemAmount>&;

    std::function<std::string(const Role&, Items taken, Items given)> objection;  // empty: none
    std::function<void(Player&, Items taken, Items given)> exchange;              // also tells the client
};

}  // namespace vuro::server
