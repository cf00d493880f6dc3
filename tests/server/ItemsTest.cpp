/*
 * Checks bag, shops and services by sending a player's messages to a test server and then reading
 * that player's role directly. The base fixture enters one player at a stopped noon. The richer
 * one built on it buys things, uses up what was bought and values the result in silver, so that a
 * purchase which pays for itself shows as a gain. Granting and paying also happen without a
 * message, straight on the server's player.
 */
#include "server/features/items/Items.h"

#include <gmock/gmock.h>

#include "config/items/PricesConf.h"
#include "config/items/market/SHItemConf.h"
#include "config/shop/ChestConf.h"
#include "core/func/Values.h"
#include "network/Protocol.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/Fight.h"
#include "server/features/items/Gear.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

constexpr int kBag = g_ITEM_POSITION_POCKET, kPotion = 301, kSword = 101200, kChallengeToken = 110;

std::pair<MessageCode, Value> script(const char* fn, const Value& data) {
    return {C2S_SCRIPT_DEAL, Value::table({{"fn", fn}, {"data", data}})};
}

struct Items : testing::Test {
    Items() {
        stopClocksAtNoon();
        peer.enter();
        peer.role().job = 1;
    }

    Belongings& own() { return peer.role().state<Belongings>(); }
    // Returns the greatest oid held, which is the new item's only if later oids are greater and
    // the grant opened a new stack. When the count spreads over several stacks, it is the last of
    // them.
    int64_t give(int itemId, int count = 1) {
        grant(server.player(), Goods::item(itemId, count));
        return own().items.rbegin()->first;
    }

    TestServer server;
    Peer peer{server, "路人甲"};
};

// Buys what can be had again and again, makes the most of it, and counts all in silver.
struct Merchant : Items {
    static constexpr int kPlainMap = 5100, kGreatMap = 5101;

    Merchant() { peer.role().level = kTopLevel; }

    // Only silver, gold and the recoveryPrice of the items count, so a prize paid in any other
    // coin adds nothing.
    int64_t wealth() {
        int64_t sum =
            peer.role().coinsOf(g_COINS_MONEY) + PricesConf::perGold(g_COINS_MONEY) * peer.role().coinsOf(g_COINS_COIN);
        for (const auto& [oid, item] : own().items)
            sum += int64_t{item.count} * ItemsConf::getItemsDataByItemId(item.id)->recoveryPrice;
        return sum;
    }

    void pause() {  // nobody is heard without one
        Clock::advance(1);
        peer.send(C2S_HEARBEAT);
    }

    // Plays any fight that the use starts to its end before returning. Forgetting comes after the
    // pause, so scripts read afterwards stem from this use alone.
    void use(int64_t oid) {
        pause();
        peer.forget();
        peer.send(C2S_ITEM_USE, Value::table({{"oid", oid}, {"count", 1}}));
        while (const auto fight = fightOf(server.player())) {
            // Before each round side 0 is healed and everyone else is cut to one point of life, so
            // that the fight goes quickly to side 0.
            for (auto& one : const_cast<std::deque<battle::Fighter>&>(fight->battle().fighters))
                one.attributes[Attr::HP] = one.side == 0 ? one.maxLife() : 1;
            peer.send(C2S_HEARBEAT);
            Clock::advance(31);
            server.poll();
        }
    }

    // Digs up a sample, and returns what the others would bring.
    int64_t digUp(int map) {
        // At most 100 maps are really dug up. Of 250, left is 150, and a sample gain of 2,000
        // returns 2,000 * 150 / 100 = 3,000. With 100 or fewer the result is 0 and nothing is
        // divided. A used map takes its own recoveryPrice out of wealth, so the result is net and
        // may be added to the maps still held.
        const int count = countOf(peer.role(), map), left = std::max(count - 100, 0);
        const int64_t before = wealth();
        while (countOf(peer.role(), map) > left) {
            const int64_t oid = own().where([&](const ItemRecord& item) { return item.id == map; }).front().oid;
            use(oid);
            // The first use names a spot, the role is put there without walking, and the second
            // use digs. If no spot was named, the loop looks at the count again before it goes on.
            const auto ways = peer.receivedScripts("S2");
            if (ways.empty()) continue;
            peer.role().place = {ways[0]["mapid"].toInt(), {ways[0]["x"].toInt(), ways[0]["y"].toInt()}};
            use(oid);
        }
        return left > 0 ? (wealth() - before) * left / (count - left) : 0;
    }

    // Bag and purse are reset first, so one purchase cannot colour the result of the next. A
    // negative result is a loss in silver.
    int64_t gainFrom(const std::function<void()>& buy) {
        own() = {};
        peer.role().coins = {{g_COINS_MONEY, 1'000'000'000}, {g_COINS_COIN, 1'000'000}};
        const int64_t before = wealth();
        pause();
        buy();
        // A purchase that took the price and gave nothing would otherwise pass as a proper loss.
        EXPECT_FALSE(own().items.empty());
        int64_t others = 0;
        for (const int map : {kPlainMap, kGreatMap}) others += digUp(map);
        // This follows the digging, so that pet gear found there is taken apart too.
        for (const ItemRecord& gear :
             own().where([](const ItemRecord& it) { return it.type == g_ITEM_TYPE_PET_EQUIP; }))
            pause(), peer.send(C2S_EQUIP_DECOMPOSE, Value::table({{"oid", gear.oid}}));
        return wealth() - before + others;
    }
};

TEST_F(Merchant, NothingThatCanBeHadWithoutLimitBringsMoreThanItCosts) {
    constexpr int kTimes = 50;
    const auto buy = [this](const char* shop, int id) {
        return gainFrom([&] { peer.script(shop, Value::table({{"id", id}, {"count", kTimes}})); });
    };
    for (const auto& [id, row] : SHItemConf::getTbData()) {
        if (SHItemConf::priceOf(id)) EXPECT_LT(buy("c2s_sh_buy", id), 0) << row.name;
    }
    peer.script("c2s_sc_goods");
    const Value goods = peer.receivedScripts("s2c_sc_all_goods").at(0);
    for (const Value& good : goods.items()) {
        const ItemRow& row = *ItemsConf::getItemsDataByItemId(good["id"].toInt());
        EXPECT_LE(row.recoveryPrice, good["price"].toInt() * PricesConf::perGold(g_COINS_MONEY)) << row.name;
    }
    // This map is worth what it digs up, which the comparison of prices above does not see, so it
    // is really bought and used.
    EXPECT_LT(buy("c2s_sc_buy", kGreatMap), 0);
    for (const auto service : {sellBabyGoods, forgePetEquipment}) {
        EXPECT_LT(gainFrom([&] {
                      for (int i = 0; i < kTimes; ++i) service(server.player());
                  }),
                  0);
    }
    for (const ChestConf::Row& chest : ChestConf::config) {
        peer.role().vip = 15;
        const int times = chest.coin == g_COINS_MONEY ? kTimes : 2;  // gold's prizes fill the bag
        EXPECT_LT(gainFrom([&] {
                      for (int i = 0; i < times; ++i)
                          pause(), peer.script("treasure_drawBox", Value::table({{"type", chest.tenType}}));
                  }),
                  0)
            << chest.gold;
    }
}

TEST_F(Items, RequestsThatAreNotRightChangeNothing) {
    const int64_t potion = give(kPotion, 5), staff = give(102200), greatSword = give(101209), purse = give(4011, 2);
    const auto put = [](int64_t oid, int from, int to, int page = 0) {
        return std::pair(C2S_ITEM_PUT,
                         Value::table({{"item_oid", oid}, {"from_pos", from}, {"to_pos", to}, {"to_sub_pos", page}}));
    };
    const auto some = [](MessageCode code, int64_t oid, int count) {
        return std::pair(code, Value::table({{"oid", oid}, {"count", count}}));
    };
    peer.role().coins[g_COINS_MONEY] = 1'000'000;
    // Several counts lie just past a limit: 6 of 5 potions, 3 of 2 purses, and kMostAtOnce + 1,
    // while the next test shows that kMostAtOnce itself is accepted.
    const std::pair<MessageCode, Value> requests[] = {
        put(potion, kBag, g_ITEM_POSITION_WILD),
        put(staff, kBag, g_ITEM_POSITION_WILD),
        put(greatSword, kBag, g_ITEM_POSITION_WILD),
        put(potion, g_ITEM_POSITION_STORE, kBag),
        put(potion, kBag, g_ITEM_POSITION_TEMP),
        put(potion, kBag, g_ITEM_POSITION_STORE, 2),
        some(C2S_ITEM_SELL, potion, 6),
        some(C2S_ITEM_SELL, potion, -1),
        some(C2S_ITEM_SELL, 404, 1),
        some(C2S_ITEM_USE, purse, 3),
        some(C2S_ITEM_USE, staff, 1),
        some(C2S_EQUIP_DECOMPOSE, potion, 1),
        {C2S_EXTEND_KNAPSACK, Value::table({{"pos", kBag}, {"count", 95}})},
        {C2S_ITEM_CLEARUP, Value::table({{"pos", g_ITEM_POSITION_STORE}, {"sub_pos", -1}})},
        script("L_C2S_M_29", Value::table({{"code", 1}, {"oid", staff}})),
        script("L_C2S_M_55", Value::table({{"code", 1}, {"pet_oid", 404}, {"equip_oid", staff}})),
        script("c2s_sc_buy", Value::table({{"id", 4011}, {"count", -5}})),
        script("c2s_sc_buy", Value::table({{"id", kSword}, {"count", 1}})),
        script("c2s_sc_buy", Value::table({{"id", kChallengeToken}, {"count", 1}})),
        script("c2s_sh_buy", Value::table({{"id", kPotion}, {"count", SHItemConf::kMostAtOnce + 1}})),
        script("c2s_exchange_money", Value::table({{"from", 1}, {"to", 1}, {"count", 1}})),
        script("c2s_exchange_money", Value::table({{"from", 1}, {"to", 2}, {"count", 101}})),
    };
    peer.send(requests[0].first, requests[0].second);
    peer.frames();  // with it came what the server had still to tell, and note
    // One snapshot serves the whole loop, so once a request does change something the later ones
    // are likely to fail as well. Look at the first payload reported.
    const Value before = peer.role().saved();
    for (const auto& [code, payload] : requests) {
        peer.forget();
        peer.send(code, payload);
        EXPECT_THAT(peer.received(S2C_SYSTEM_MSG_ME), testing::SizeIs(1)) << valueToOneStringEx(payload);
        EXPECT_TRUE(peer.role().saved() == before) << valueToOneStringEx(payload);
    }
}

TEST_F(Items, TheLeastIsExchangedAndTheMostIsSold) {
    peer.role().coins = {{g_COINS_COIN, 1}, {g_COINS_MONEY, 1'000'000}};
    for (const auto& [code, payload] :
         {script("c2s_exchange_money", Value::table({{"from", g_COINS_COIN}, {"to", g_COINS_GMONEY}, {"count", 1}})),
          script("c2s_sh_buy", Value::table({{"id", kPotion}, {"count", SHItemConf::kMostAtOnce}}))})
        peer.send(code, payload);
    peer.frames();
    EXPECT_EQ(peer.role().coinsOf(g_COINS_COIN), 0);
    EXPECT_GT(peer.role().coinsOf(g_COINS_GMONEY), 0);
    // The whole purchase has to lie on one stack, so kMostAtOnce must not exceed what a stack
    // holds.
    EXPECT_EQ(own().items.begin()->second.count, SHItemConf::kMostAtOnce);
}

TEST_F(Items, StacksFillUpAndWhatHasNoRoomIsRefusedWhole) {
    // 150 potions take two stacks and the 10 bound ones a third, as the two kinds do not mix.
    // Paying 70 takes those 10 and 60 others, which leaves 90 for one stack. Taking unbound ones
    // first would leave 80 and 10 on two.
    give(kPotion, 150);
    grant(server.player(), {.items = {{kPotion, 10, true}}});
    EXPECT_EQ(own().items.size(), 3u);
    pay(server.player(), Goods::item(kPotion, 70));  // the bound ones first
    peer.send(C2S_ITEM_CLEARUP, Value::table({{"pos", kBag}}));
    peer.frames();
    ASSERT_EQ(own().items.size(), 1u);
    EXPECT_EQ(own().items.begin()->second.count, 90);

    // Beside the potions there is room for 114 swords, and a refused grant adds not even a part.
    // Ten more potions would overflow the stack of 90 and find no free place, but in the trade the
    // sword paid makes room for them.
    EXPECT_FALSE(grant(server.player(), Goods::item(kSword, 115)));
    EXPECT_EQ(own().items.size(), 1u);
    EXPECT_TRUE(grant(server.player(), Goods::item(kSword, 114)));
    EXPECT_FALSE(grant(server.player(), Goods::item(kPotion, 10)));
    EXPECT_TRUE(trade(server.player(), Goods::item(kSword), Goods::item(kPotion, 10)));
}

TEST_F(Items, AWornPieceIsSwappedInAFullBagAndAllOfItIsSaved) {
    const auto wear = [&](int64_t oid) {
        peer.send(C2S_ITEM_PUT,
                  Value::table({{"item_oid", oid}, {"from_pos", kBag}, {"to_pos", g_ITEM_POSITION_WILD}}));
        peer.frames();
    };
    // The first sword is worn before the hundred arrive, so the last of these lies on grid 100.
    // Putting that one on must send the first back to the very grid it left.
    const int64_t first = give(kSword);
    wear(first);
    const int64_t last = give(kSword, 100);
    wear(last);
    EXPECT_EQ(own().items.at(first).grid, 100);
    EXPECT_NE(itemOf(peer.role(), last, g_ITEM_POSITION_WILD), nullptr);
    EXPECT_TRUE(Role::restored(peer.role().saved()).state<Belongings>().items == own().items);
}

}  // namespace
}  // namespace vuro::server
