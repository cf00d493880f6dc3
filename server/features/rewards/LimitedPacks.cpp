// Packs that are on sale once, for some hours from the moment a role has their level.
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"
#include "server/features/rewards/Rewards.h"

namespace vuro::server {
namespace {

constexpr int64_t kSecondsOnSale = 2 * 60 * 60;

struct Pack {
    int id, level, price, icon;
    std::string name, discount, pictures;
    std::vector<ItemAmount> items;
};

// The discount is on what the goods cost one by one.
const Pack kPacks[] = {
    {1, 20, 27, 1, "限时礼包", "3", "bg_qihun|text_di1dang", {{609, 10}, {106, 10}, {10000, 100'000}}},
    {2, 45, 39, 3, "豪华礼包", "2.5", "bg_shenbing|text_di2dang", {{605, 3}, {5101, 2}, {104, 1}, {3002, 10}}},
};

struct Offers {
    std::map<int, int64_t> endOfPack;
    SAVED_AS("limitedPacks", endOfPack)
};

Claim claimOf(const Pack& pack) { return {valueToString("limitedPack", pack.id)}; }

bool isOnSale(const Role& role, const Pack& pack) {
    const auto& ends = role.state<Offers>().endOfPack;
    return ends.contains(pack.id) && wallSeconds() < ends.at(pack.id) && !isClaimed(role, claimOf(pack));
}

bool startOffers(Role& role) {
    bool any = false;
    for (const Pack& pack : kPacks) {
        if (role.level >= pack.level)
            any |= role.state<Offers>().endOfPack.try_emplace(pack.id, wallSeconds() + kSecondsOnSale).second;
    }
    return any;
}

void sendPacks(Player& player, int packToOpen = 0) {
    Value list = Value::list();
    for (const Pack& pack : kPacks) {
        if (!isOnSale(player.role, pack)) continue;
        const int opens = pack.id == packToOpen;
        list.append(Value::table({{"1", pack.id},
                                  {"2", pack.level},
                                  {"4", pack.price},
                                  {"5", pack.id},
                                  {"10", player.role.state<Offers>().endOfPack[pack.id]},
                                  {"100", recordItems(pack.items)},
                                  {"200", pack.name + "|" + pack.discount},
                                  {"201", pack.name},
                                  {"202", pack.icon},
                                  {"203", valueToString(pack.id, "|", pack.pictures, "|", opens)}}));
    }
    player.script("ltl_s2c_msg_1", list);
}

void buy(Player& player, const Value& request) {
    const Pack* pack = std::ranges::find(kPacks, request["1"].toInt(), &Pack::id);
    if (pack == std::end(kPacks) || !isOnSale(player.role, *pack)) return player.notice("礼包已经下架了");
    if (payClaim(player, claimOf(*pack), {.items = pack->items}, Goods::coin(g_COINS_COIN, pack->price)))
        sendPacks(player);
}

}  // namespace

void showLimitedPacks(Player& player) {
    const Pack* pack = std::ranges::find_if(kPacks, [&](const Pack& each) { return isOnSale(player.role, each); });
    pack == std::end(kPacks) ? player.notice("限时礼包在20级和45级时上架，每次只卖两小时")
                             : sendPacks(player, pack->id);
}

void registerLimitedPacks(Server& server) {
    for (const Pack& pack : kPacks) mustBeOfUse(pack.items);
    const HubRecords& records = server.service<HubRecords>();
    server.playerReady.connect([&records](Player& player) {
        if (!records.announced) return;
        startOffers(player.role);
        sendPacks(player);
    });
    server.levelRose.connect([&records](Player& player, int) {
        if (records.announced && startOffers(player.role)) sendPacks(player);
    });
    server.onScript("ltl_c2s_msg_1", buy);
}

}  // namespace vuro::server
