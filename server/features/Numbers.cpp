#include "config/shop/EnergyConf.h"
#include "config/shop/VipLvConf.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/items/Gear.h"
#include "server/features/pay/Vip.h"

namespace vuro::server {

namespace {

// The last point of energy that came by itself, or 0 while the bar is full.
struct Recovery {
    int64_t lastAt = 0;
    SAVED_AS("energyRecovery", lastAt)
};

// What has come since the last look is added first.
void sendEnergy(Player& player) {
    Role& role = player.role;
    int64_t& lastAt = role.state<Recovery>().lastAt;
    const int64_t now = wallSeconds(), missing = EnergyConf::fullAt(role.level) - role.energy;
    if (missing <= 0) {
        lastAt = 0;
    } else if (lastAt == 0 || lastAt > now) {
        lastAt = now;
    } else {
        const int64_t points = (now - lastAt) / EnergyConf::secondsAPoint;
        lastAt += points * EnergyConf::secondsAPoint;
        role.energy += int(std::min(points, missing));
    }
    player.send(S2C_ENERGY, Value::table({{"energy", role.energy}, {"energyLastUpdate", lastAt}}));
}

struct EnergyPurchases {
    std::string day;
    int count = 0;
    SAVED_AS("energyPurchases", day, count)
};

int energyPurchasesToday(const Role& role) {
    const auto& purchases = role.state<EnergyPurchases>();
    return purchases.day == today() ? purchases.count : 0;
}

void sendEnergyPurchases(Player& player) { player.script("s2c_energy_buycount", energyPurchasesToday(player.role)); }

void buyEnergy(Player& player, const Value&) {
    Role& role = player.role;
    const int purchase = energyPurchasesToday(role) + 1;
    if (refuseToSell(player, VIP_POWER, purchase - 1)) return;
    if (role.energy + EnergyConf::maxEnergy > EnergyConf::maxBuyEnergy) return player.notice("体力已达上限");
    const Goods price = Goods::coin(g_COINS_COIN, EnergyConf::getNeedGoldByCount(purchase));
    if (!trade(player, price, {.energy = EnergyConf::maxEnergy})) return;
    role.state<EnergyPurchases>() = {today(), purchase};
}

void sendCoins(const Player& player) {
    Value purse = Value::table();
    for (int kind = g_COINS_COIN; kind <= g_COINS_BIND_COIN; ++kind) {
        purse.set(std::to_string(kind), player.role.coinsOf(kind));
    }
    player.send(S2C_COINS, purse);
}

void sendVip(const Player& player) {
    const Role& role = player.role;
    player.script(
        "updateVipInfo",
        Value::table({{"lv", role.vip}, {"p", vipPoints(role)}, {"ap", VipLvConf::rechargeNeeded(role.vip + 1)}}));
}

// What the fighting power is made of.
Value partsOf(int64_t power, const Role& role) {
    const auto worn = role.state<Belongings>().where([](const ItemRecord& item) { return isWornByRole(item.pos); });
    const int64_t level = attributesAt(role.level, role.job).degree();
    const int64_t gear = attributesAt(role.level, role.job, bonusesOf(worn)).degree() - level;
    return Value::table({{"level", level}, {"gear", gear}, {"other", power - level - gear}});
}

}  // namespace

void sendAbility(const Player& player) {
    Value record = attributesOf(player.server, player.role).record();
    record.set("oid", player.role.oid()).set("dpa", partsOf(record["degree"].toInt64(), player.role));
    player.send(S2C_ABILITY, record);
}

void registerNumbers(Server& server) {
    server.onScript("buyEnergy", buyEnergy);
    server.playerReady.connect(sendExperience);
    for (const auto send : {sendCoins, sendVip}) server.publish(send);
    server.publish(sendEnergy);
    server.publish(sendEnergyPurchases, "c2s_energy_buycount");
    server.publish(sendAbility);
}

}  // namespace vuro::server
