#include "server/features/Numbers.h"

#include "base/Clock.h"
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

void registerNumbers(Server& server) {
    for (const auto send : {sendAbility, sendExperience, sendCoins, sendEnergy, sendVip})
        server.playerReady.connect(send);
}

}  // namespace vuro::server
