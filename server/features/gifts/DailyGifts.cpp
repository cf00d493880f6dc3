// What can be had anew every day: packs for gold, two free gifts, and the rewards of a card and of a VIP level.
#include "config/shop/PayShopConf.h"
#include "config/shop/VipConf.h"
#include "server/GoldFlow.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Cards.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

struct Pack {
    std::string_view name;
    int price, limit;
    ItemAmount item;
};

// By their numbers, from 0.
constexpr Pack kPacks[] = {
    {"每日免费礼包", 0, 1, {609, 2, true}}, {"灵兽礼包", 18, 3, {106, 10, true}},
    {"悟道礼包", 68, 2, {3002, 10, true}},  {"升星礼包", 198, 1, {613, 50, true}},
    {"神工礼包", 20, 1, {605, 3, true}},    {"每日免费奖励", 0, 1, {3008, 1, true}},
};

Claim packClaim(size_t index) { return {valueToString("dailyPack", index), today(), kPacks[index].limit}; }
Claim cardClaim() { return {"cardGold", today()}; }
Claim vipClaim() { return {"vipDaily", today()}; }

void sendPacks(Player& player) {
    Value counts = Value::table(), rows = Value::table();
    for (size_t index = 0; const Pack& pack : kPacks) {
        const std::string key = valueToString(index);
        counts.set(key, timesClaimed(player.role, packClaim(index++)));
        if (pack.price > 0)
            rows.set(key, Value::table({{"1", pack.name}, {"2", pack.price}, {"3", pack.limit}, {"4", pack.item.id}}));
    }
    player.script("L_S2C_M_1_2", Value::table({{"10001", counts}, {"10002", rows}}));
}

void takePack(Player& player, const Value& request) {
    const auto index = size_t(request["index"].toInt(-1));
    if (request["code"].toInt() != 1 || index >= std::size(kPacks)) return player.notice("无法领取");
    const Pack& pack = kPacks[index];
    const Goods price = pack.price > 0 ? eitherGold(player.role, pack.price) : Goods{};
    payClaim(player, packClaim(index), {.items = {pack.item}}, price);
}

void sendCardGold(Player& player) {
    const bool due = hasCard(player.role) && !isClaimed(player.role, cardClaim());
    player.script("s2c_pay_month_daily", Value::table({{"status", int(due)}, {"expire", cardsEnd(player.role)}}));
}

void takeCardGold(Player& player, const Value&) {
    if (!hasCard(player.role)) return player.notice("你还没有开通月卡或年卡");
    payClaim(player, cardClaim(), Goods::coin(g_COINS_COIN, PayShopConf::kMonthCardGold));
}

void sendVipReward(Player& player) {
    const bool due = VipConf::getReel(player.role.vip) > 0 && !isClaimed(player.role, vipClaim());
    player.script("s2c_vip_daily_rwd", Value::table({{"status", int(due)}}));
}

void takeVipReward(Player& player, const Value&) {
    const int count = VipConf::getReel(player.role.vip);
    if (count <= 0) return player.notice("VIP等级不足");
    payClaim(player, vipClaim(), Goods::item(kSweepTicket, count));
}

}  // namespace

void registerDailyGifts(Server& server) {
    for (const Pack& pack : kPacks) mustBeOfUse(pack.item);
    for (const auto send : {sendPacks, sendCardGold, sendVipReward}) publish(server, send);
    server.onScript("L_C2S_M_1004", takePack);
    server.onScript("pay_monthDaily", takeCardGold);
    server.onScript("vipGetDailyRwd", takeVipReward);
}

}  // namespace vuro::server
