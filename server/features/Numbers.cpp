#include "server/features/Numbers.h"

#include "base/Clock.h"
#include "config/rewards/EnergyConf.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

struct Attribute {
    const char* key;
    int base, perLevel;
    int weight;  // in the fighting power
};

constexpr Attribute kAttributes[] = {
    {"LI", 9, 1, 0},     {"TI", 9, 1, 0},   {"MIN", 9, 1, 0},   {"NAI", 9, 1, 0}, {"XIN", 9, 1, 0}, {"HP", 180, 20, 0},
    {"MHP", 180, 20, 1}, {"JN", 90, 10, 0}, {"MJN", 90, 10, 1}, {"GJ", 36, 4, 5}, {"FS", 36, 4, 5}, {"JS", 18, 2, 4},
    {"JR", 18, 2, 4},    {"LQ", 18, 2, 4},  {"MZ", 100, 0, 0},  {"SB", 5, 0, 0},
};

constexpr int kPointsPerVipLevel = 100;

std::string today() { return Clock::formatLocalTime("%F", Clock::wall()); }

int energyPurchasesToday(const Role& role) {
    const Value& purchases = role.data["energyPurchases"];
    return purchases["day"].toText() == today() ? purchases["count"].toInt() : 0;
}

void sendEnergyPurchases(Player& player, const Value& /*request*/ = {}) {
    player.script("s2c_energy_buycount", energyPurchasesToday(player.role));
}

// Once a day, and once more for each VIP level.
void buyEnergy(Player& player, const Value&) {
    Role& role = player.role;
    const int purchase = energyPurchasesToday(role) + 1;
    if (purchase > role.vip + 1) return player.notice("今日购买次数已用完");
    if (role.energy + EnergyConf::maxEnergy > EnergyConf::maxBuyEnergy) return player.notice("体力已达上限");
    if (!pay(player, g_COINS_COIN, EnergyConf::getNeedGoldByCount(purchase), "元宝不足")) return;
    role.energy += EnergyConf::maxEnergy;
    role.data.set("energyPurchases", Value::table({{"day", today()}, {"count", purchase}}));
    sendEnergy(player);
    sendCoins(player);
    sendEnergyPurchases(player);
}

}  // namespace

void sendCoins(const Player& player) {
    Value purse = Value::table();
    for (int kind = g_COINS_COIN; kind <= g_COINS_BIND_COIN; ++kind) {
        const auto held = player.role.coins.find(kind);
        purse.set(std::to_string(kind), held == player.role.coins.end() ? 0 : held->second);
    }
    player.send(S2C_COINS, purse);
}

void sendExperience(const Player& player) {
    const Role& role = player.role;
    player.send(S2C_EXP_LEVEL, Value::table({{"1", role.oid()}, {"2", role.level}, {"3", role.exp}}));
}

void sendEnergy(const Player& player) {
    player.send(S2C_ENERGY, Value::table({{"energy", player.role.energy},
                                          {"energyLastUpdate", static_cast<int64_t>(Clock::wall())}}));
}

void sendVip(const Player& player) {
    const int points = player.role.vip * kPointsPerVipLevel;
    player.script("updateVipInfo",
                  Value::table({{"lv", player.role.vip}, {"p", points}, {"ap", points + kPointsPerVipLevel}}));
}

void sendAbility(const Player& player) {
    Value record = Value::table({{"oid", player.role.oid()}});
    int64_t degree = 0;
    for (const Attribute& attribute : kAttributes) {
        const int64_t amount = attribute.base + int64_t{attribute.perLevel} * player.role.level;
        record.set(attribute.key, amount);
        degree += amount * attribute.weight;
    }
    player.send(S2C_ABILITY, record.set("degree", degree));
}

bool pay(Player& player, int coin, int price, std::string_view refusal) {
    int64_t& purse = player.role.coins[coin];
    if (purse < price) {
        player.notice(refusal);
        return false;
    }
    purse -= price;
    return true;
}

void registerNumbers(Server& server) {
    server.onScript("c2s_energy_buycount", sendEnergyPurchases);
    server.onScript("buyEnergy", buyEnergy);
    for (const auto send : {sendAbility, sendExperience, sendCoins, sendEnergy, sendVip})
        server.playerReady.connect(send);
}

}  // namespace vuro::server
