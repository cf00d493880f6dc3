/*
 * Carries out exchanges between a player and the game: coins, items, experience and energy go one
 * way as the price and the other way as the reward. trade first asks objectionTo, and only a trade
 * without objection changes the role, so the later steps can subtract without checking again.
 * Items pass through the server's itemKeeper, and experience through changeExperience, which also
 * raises the level and sends the news. Sums made with add stop at the limits of their type.
 */
#include "server/Goods.h"

#include <algorithm>
#include <limits>

#include "config/combat/ExpConf.h"
#include "config/items/ItemsConf.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/GoldFlow.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

// A sum that doesn't fit stays at the limit.
template <class T>
void add(T& sum, T more) {
    // The builtin stores the wrapped result even when it reports an overflow, so the sum is
    // overwritten. The sign of the addend tells which limit was passed.
    if (__builtin_add_overflow(sum, more, &sum)) {
        sum = more > 0 ? std::numeric_limits<T>::max() : std::numeric_limits<T>::min();
    }
}

// A negative price would pass every test for having enough and then pay the player, so both sides
// of a trade must be free of negative amounts.
bool isSound(const Goods& goods) {
    return goods.exp >= 0 && goods.energy >= 0 &&
           std::ranges::all_of(goods.coins, [](const auto& coin) { return coin.second >= 0; }) &&
           std::ranges::all_of(goods.items, [](const ItemAmount& item) { return item.count >= 0; });
}

// Drops only the empty entries. Unlike summedUp it keeps repeated ids apart.
std::vector<ItemAmount> itemsGiven(const Goods& reward) {
    std::vector<ItemAmount> items = reward.items;
    std::erase_if(items, [](const ItemAmount& item) { return item.count == 0; });
    return items;
}

// At the top level the bar fills and stays full.
void raiseLevel(Role& role) {
    // One gain can pass several levels. If two levels need 100 and 150, 270 points raise the role
    // by two and leave 20.
    for (;; ++role.level) {
        const int64_t needed = expConf::getPlayerMaxExp(role.level).value_or(0);
        if (role.level >= kTopLevel) role.exp = std::min(role.exp, needed);
        if (role.level >= kTopLevel || role.exp < needed) return;
        role.exp -= needed;
    }
}

void changeExperience(Player& player, int64_t change) {
    Role& role = player.role;
    const int before = role.level;
    add(role.exp, change);
    raiseLevel(role);
    sendExperience(player);
    // The new experience has been sent by now; the rest is for a changed level only. levelRose
    // comes last and gets the old level, so it can tell how many were gained.
    if (role.level == before) return;
    player.show(S2C_LEVEL_UP, Value::table({{"oid", role.oid()}}));
    if (player.visible)
        player.server.world.tellOnlookers(player, S2C_EXP_LEVEL,
                                          Value::table({{"oid", role.oid()}, {"level", role.level}}));
    player.server.levelRose(player, before);
}

}  // namespace

std::string_view coinName(int kind) {
    switch (kind) {
        case g_COINS_COIN: return "元宝";
        case g_COINS_MONEY: return "银两";
        case g_COINS_GMONEY: return "金币";
        case g_COINS_SP: return "技能点";
        case g_COINS_BIND_COIN: return "绑定元宝";
        // Every kind without a case of its own is called points.
        default: return "积分";
    }
}

// Entries with the same id become one, so a price that lists 2 and 3 of an item is checked and
// taken as 5, not as two demands that the same pieces could meet.
std::vector<ItemAmount> summedUp(const std::vector<ItemAmount>& items) {
    std::map<int, int> counts;
    for (const ItemAmount& item : items) {
        if (item.count > 0) add(counts[item.id], item.count);
    }
    return Goods::listed(counts).items;
}

std::string inWords(const Goods& goods) {
    std::string line;
    // Hides the summing add of this file within the function. It puts the separator before each
    // part except the first.
    const auto add = [&line](const auto&... words) { line += valueToString(line.empty() ? "" : "、", words...); };
    if (goods.exp > 0) add(goods.exp, "经验");
    for (const auto& [kind, amount] : goods.coins) {
        if (amount > 0) add(amount, coinName(kind));
    }
    for (const ItemAmount& item : goods.items) {
        if (const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id)) add(row->name, "×", item.count);
    }
    return line;
}

Goods eitherGold(const Role& role, int64_t amount) {
    // The price is never split: with 60 bound gold, a price of 100 is asked wholly in gold.
    // Whether the role has that much is left to objectionTo.
    return Goods::coin(role.coinsOf(g_COINS_BIND_COIN) >= amount ? g_COINS_BIND_COIN : g_COINS_COIN, amount);
}

Goods Goods::operator+(const Goods& more) const {
    Goods sum = *this;
    for (const auto& [kind, amount] : more.coins) add(sum.coins[kind], amount);
    // Coins of one kind are merged, but items are only appended, so an id may occur twice in the
    // sum.
    sum.items.insert(sum.items.end(), more.items.begin(), more.items.end());
    add(sum.exp, more.exp);
    add(sum.energy, more.energy);
    return sum;
}

bool Goods::isEmpty() const {
    return exp == 0 && energy == 0 && std::ranges::all_of(coins, [](const auto& coin) { return coin.second == 0; }) &&
           std::ranges::all_of(items, [](const ItemAmount& item) { return item.count == 0; });
}

// At the top level only the room left in the bar is taken: with a bar of 1000 and 950 in it, an
// offer of 80 yields 50. The offer may not be negative, because std::clamp needs its bounds in
// order.
int64_t expTaken(const Role& role, int64_t offered) {
    return role.level < kTopLevel ? offered : std::clamp<int64_t>(expConf::barOf(role.level) - role.exp, 0, offered);
}

void sendExperience(const Player& player) {
    const Role& role = player.role;
    player.send(S2C_EXP_LEVEL, Value::table({{"1", role.oid()}, {"2", role.level}, {"3", role.exp}}));
}

// Returns the text of the first objection, or an empty one when the trade can go ahead. It changes
// nothing itself.
std::string objectionTo(const Player& player, const Goods& price, const Goods& reward) {
    const Role& role = player.role;
    if (!isSound(price) || !isSound(reward)) return "数量有误";
    for (const auto& [kind, amount] : price.coins) {
        if (role.coinsOf(kind) < amount) return valueToString(coinName(kind), "不足");
    }
    if (role.exp < price.exp) return "经验不足";
    if (role.energy < price.energy) return "体力不足";
    const auto taken = summedUp(price.items), given = itemsGiven(reward);
    // Trades without items end here and so work even when no itemKeeper hook is set. Trades with
    // items are refused in that case.
    if (taken.empty() && given.empty()) return {};
    const ItemKeeper& bag = player.server.itemKeeper;
    return bag.objection ? bag.objection(role, taken, given) : "背包暂未开放";
}

Goods withCurrenciesAsCoins(Goods goods) {
    static const std::map<int, int> kCoinOfItem{
        {10000, g_COINS_MONEY}, {10001, g_COINS_COIN}, {10011, g_COINS_GMONEY}, {10075, g_COINS_BIND_COIN}};
    // The items are moved out first, since the loop builds goods anew. 500 of item 10000 become
    // 500 coins of the kind g_COINS_MONEY, and other items are put back in their order.
    for (const ItemAmount& item : std::exchange(goods.items, {})) {
        const int* coin = findValue(kCoinOfItem, item.id);
        goods = goods + (coin ? Goods::coin(*coin, item.count) : Goods{.items = {item}});
    }
    return goods;
}

bool trade(Player& player, const Goods& price, const Goods& reward) {
    if (refuse(player, objectionTo(player, price, reward))) return false;
    player.stirred = true;
    Role& role = player.role;
    // objectionTo has shown that the role has each amount, so no balance falls below zero.
    for (const auto& [kind, amount] : price.coins) role.coins[kind] -= amount;
    for (const auto& [kind, amount] : reward.coins) add(role.coins[kind], amount);
    // Neither side is negative and the role can pay the price, so the difference fits and the
    // energy stays at zero or above.
    add(role.energy, reward.energy - price.energy);
    const auto taken = summedUp(price.items), given = itemsGiven(reward);
    if (!taken.empty() || !given.empty()) player.server.itemKeeper.exchange(player, taken, given);
    // Comes after coins, energy and items, so whatever reacts to a new level finds those settled.
    // Only the difference counts: a price of 30 and a reward of 100 give 70.
    if (const int64_t change = reward.exp - price.exp) changeExperience(player, change);
    // Bound gold is another kind of coin and does not count as spent.
    if (const int64_t gold = valueAt(price.coins, g_COINS_COIN); gold > 0)
        player.server.service<GoldFlow>().spent(player, gold);
    return true;
}

}  // namespace vuro::server
