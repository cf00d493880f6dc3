#include "config/rewards/GrowthFundConf.h"
#include "config/shop/PayShopConf.h"
#include "server/Server.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/pay/Shop.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

using GrowthFundConf::czjjId;
using GrowthFundConf::kRows;
using GrowthFundConf::Row;

struct Fund {
    bool bought = false;
    SAVED_AS("growthFund", bought)
};

Claim claimOf(const Row& row) { return {valueToString("growthFund", row.level)}; }

void sendFund(Player& player) {
    const Role& role = player.role;
    Value levels = Value::table();
    for (const Row& row : kRows)
        levels.set(valueToString(row.level), isClaimed(role, claimOf(row)) ? 2 : role.level >= row.level);
    player.script("CZJJ_S2C_1", Value::table({{valueToString(czjjId), ownsGrowthFund(role) ? levels : Value(0)}}));
}

void offerFund(Player& player) {
    if (!std::ranges::all_of(kRows, [&](const Row& row) { return isClaimed(player.role, claimOf(row)); }))
        sendFund(player);
}

void claimLevel(Player& player, const Value& request) {
    const Row* row = Table::find(kRows, request["p2"].toInt(), &Row::level);
    if (request["p1"].toInt() != czjjId || !row) return player.notice("无法领取");
    if (!ownsGrowthFund(player.role)) return player.notice("请先购买成长基金");
    if (player.role.level < row->level) return player.notice("还没达到领取条件");
    if (payClaim(player, claimOf(*row), Goods::item(GrowthFundConf::kItem, row->count))) sendFund(player);
}

}  // namespace

bool ownsGrowthFund(const Role& role) { return role.state<Fund>().bought; }

void grantGrowthFund(Player& player) { player.role.state<Fund>().bought = true; }

void registerGrowthFund(Server& server) {
    sellForMoney(server, {.id = 401,
                          .group = PaidGoods::GrowthFund,
                          .price = GrowthFundConf::kPrice,
                          .gold = PayShopConf::kGoldPerYuan * GrowthFundConf::kPrice,
                          .name = "成长基金",
                          .desc = "30级至80级，分九次返还8280绑定元宝。每个角色限购一次。",
                          .pic = "xiangou",
                          .left = [](const Role& role) { return int(!ownsGrowthFund(role)); },
                          .deliver = grantGrowthFund});
    publish(server, offerFund, "CZJJ_C2S_1");
    server.onScript("CZJJ_C2S_2", claimLevel);
}

}  // namespace vuro::server
