// The three shops that sell for contribution. Each role has its own stock, renewed at midnight or for a price.
#include "config/guild/GuildRules.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {

namespace {

// Nine and fourteen share no factor, so fourteen rounds pass before the same show comes again.
// Nine places in a row of fourteen also never show one entry twice.
constexpr int kGoodsShown = 9, kGoodsKnown = 14;

struct Good {
    int id, price, count = 1;
};

// clang-format off
constexpr Good kGoods[GuildRules::kShops][kGoodsKnown] = {
    {{301, 10, 5}, {302, 10, 5}, {5041, 20}, {90001, 15, 2}, {90002, 15, 2}, {106, 30, 2}, {609, 40}, {3011, 30},
     {8000, 40}, {3008, 40}, {4013, 40}, {5100, 60}, {25002, 60}, {25102, 60}},
    {{303, 60}, {5041, 90, 5}, {611, 80, 5}, {612, 80, 5}, {613, 80, 5}, {614, 80, 5}, {90007, 60, 2}, {200, 200},
     {615, 80, 5}, {616, 80, 5}, {103, 100}, {3002, 150, 5}, {25204, 200}, {25304, 200}},
    {{5041, 160, 10}, {611, 240, 20}, {612, 240, 20}, {613, 240, 20}, {605, 300}, {614, 240, 20}, {5101, 360},
     {90012, 150, 2}, {106, 260, 20}, {615, 240, 20}, {616, 240, 20}, {104, 320}, {25208, 900}, {25308, 900}}};
// clang-format on

struct GuildShopStock {
    std::string day;
    int refreshes = 0;                  // paid for today
    int round = 0;                      // decides what is on show
    // A serial is a place on show, not an item id, so these numbers hold for the current round
    // only.
    std::map<int, std::set<int>> sold;  // serial numbers by shop
    SAVED_AS("guildShop", day, refreshes, round, sold)

    const Good& good(int shop, int serial) const {
        // Each round starts nine goods further on and wraps round the row. In round 1 of shop 1,
        // serial 1 is index 9, item 3008, and serial 6 is (9 + 5) % 14 = 0, item 301. Shop and
        // serial count from 1, so callers check them first.
        return kGoods[shop - 1][(round * kGoodsShown + serial - 1) % kGoodsKnown];
    }
    // Turns all three shops at once, since they share the round, and forgets the sales, whose
    // serials now stand for other goods.
    void renew() {
        round = (round + 1) % kGoodsKnown;
        sold.clear();
    }
};

// The renewal is done here on demand: the first call on a new day sets the count of paid refreshes
// back and turns the goods.
GuildShopStock& stockOf(Player& player) {
    GuildShopStock& stock = player.role.state<GuildShopStock>();
    if (isNewDay(stock.day)) {
        stock.refreshes = 0;
        stock.renew();
    }
    return stock;
}

bool isShop(int shop) { return shop >= 1 && shop <= GuildRules::kShops; }

void onInfo(Player& player, Guild&, const Value& request) {
    const int shop = request["type"].toInt();
    if (!isShop(shop)) return;
    GuildShopStock& stock = stockOf(player);
    Value rows = Value::table();
    for (int serial = 1; serial <= kGoodsShown; ++serial) {
        const Good& good = stock.good(shop, serial);
        // The four values stand in the order that keys gives below; the last is 0 once sold, else
        // 1.
        rows.set(valueToString(serial),
                 Value::list({good.id, good.price, good.count, stock.sold[shop].contains(serial) ? 0 : 1}));
    }
    player.script("s2c_faction_shop_info",
                  Value::table({{"type", shop},
                                {"rftm", nextMidnight()},
                                {"rfcnt", stock.refreshes},
                                {"keys", Value::table({{"id", 0}, {"price", 1}, {"cnt", 2}, {"stock", 3}})},
                                {"value", rows}}));
}

void onBuy(Player& player, Guild& guild, const Value& request) {
    const int shop = request["type"].toInt(), serial = request["sn"].toInt();
    if (!isShop(shop) || serial < 1 || serial > kGoodsShown) return player.notice("没有这件商品");
    if (const int needed = GuildRules::guildLevelOfShop(shop); guild.level < needed)
        return player.notice(valueToString("帮派到达", needed, "级才能购买"));
    // Asked before stockOf, which would renew the goods silently: the serial would then buy
    // another good than the one the player saw. The renewal is left to the next call of stockOf.
    if (player.role.state<GuildShopStock>().day != today()) {
        player.notice("商店已经刷新了");
        return player.script("s2c_faction_shop_rfsh");
    }
    GuildShopStock& stock = stockOf(player);
    if (stock.sold[shop].contains(serial)) return player.notice("这件商品已经卖完了");
    const Good& good = stock.good(shop, serial);
    if (refuse(player, objectionToBubble(player.role, good.id))) return;
    const Goods items = Goods::item(good.id, good.count);
    // Whatever can refuse comes before the payment: the || spends contribution only when the items
    // raise no objection.
    if (refuse(player, objectionTo(player, {}, items)) || !spendContribution(player, good.price)) return;
    grant(player, items);
    stock.sold[shop].insert(serial);
}

void onRefresh(Player& player, Guild&, const Value&) {
    // Fetched first, because a new day sets refreshes to 0 and with it the price. The price goes
    // by the refreshes paid for before this one.
    GuildShopStock& stock = stockOf(player);
    if (!spendContribution(player, GuildRules::refreshPrice(stock.refreshes))) return;
    ++stock.refreshes;
    stock.renew();
    player.script("s2c_faction_shop_rfsh");
}

}  // namespace

void openGuildShop(Player& player) {
    if (requireGuild(player)) player.script("s2cShowUiFn", Value::table({{"uikey", "FactionShop"}}));
}

void registerGuildShop(Server& server) {
    for (const auto& shop : kGoods) {
        for (const Good& good : shop) mustBeOfUse(ItemAmount{good.id});
    }
    onGuildQuery(server, "c2s_faction_shop_info", onInfo);
    onGuildScript(server, "c2s_faction_shop_buy", onBuy);
    onGuildScript(server, "c2s_faction_shop_rfsh", onRefresh);
}

}  // namespace vuro::server
