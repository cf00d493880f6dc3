/*
 * Tries out the small pastimes of the world, from fishing to gathering herbs. Some are started by
 * calling the server's function, others by clicking an object on the map. The client is then
 * watched for texts, buttons and fights, while the server's role shows what was paid, bought or
 * used up.
 */
#include "server/features/world/Pastimes.h"

#include "Outing.h"
#include "core/state/FightState.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/items/Items.h"
#include "ui/page/UIManager.h"
#include "world/click/ObjectClicks.h"

namespace vuro {
namespace {

constexpr int kMap = 5100;

class Pastimes : public Outing {
protected:
    server::Player& player() { return game.server.player(); }
};

TEST_F(Pastimes, FishBiteFiveTimesADay) {
    for (int catches = 0; catches < 5; ++catches) {
        server::goFishing(player());
        ASSERT_TRUE(game.isTold("垂钓中"));
        ASSERT_TRUE(game.waitUntil([&] { return game.seesText("钓上来的竟是"); }, 10));
        game.wait(4);
    }
    // The sixth try of the day is turned away; the five above have used up the allowance.
    server::goFishing(player());
    EXPECT_TRUE(game.isTold("明天再来"));
}

TEST_F(Pastimes, ALampTakesIncenseThatCanBeBought) {
    role().coins[g_COINS_COIN] = 500;
    server::lightLamp(player());
    ASSERT_TRUE(game.isTold("祈福香不足，是否立即购买？"));
    game.tap("btn_sure");
    ASSERT_TRUE(game.waitFor("btnBuy"));
    game.tap("btnBuy");
    // The purchase has to reach the server's bag before the lamp is tried again, since lightLamp()
    // looks for the incense there. The second try uses it up, which brings the count back to 0.
    ASSERT_TRUE(game.waitUntil([&] { return server::countOf(role(), 6018) == 1; }));
    server::lightLamp(player());
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("点燃成功"); }, 10));
    EXPECT_EQ(server::countOf(role(), 6018), 0);
}

TEST_F(Pastimes, ALetterIsPaidForWhenItHasArrived) {
    const int64_t silver = role().coinsOf(g_COINS_MONEY);
    server::carryLetter(player());
    ASSERT_TRUE(game.waitUntil([&] { return role().coinsOf(g_COINS_MONEY) == silver + 1000; }, 60));
    EXPECT_EQ(MapManager::mMapId, 1101);
}

TEST_F(Pastimes, ALockedChestTakesAKeyThatCanBeBought) {
    role().coins[g_COINS_COIN] = 500;
    game.server.world.transfer(player(), server::freePlaceNear({1002, {84, 86}}));
    awaitMap(1002);
    // Looked up afresh at every call, because the object is expected to vanish: a pointer kept
    // from before the click could dangle.
    const auto chest = [] { return ObjectManager::getNpc(151008); };
    ASSERT_TRUE(chest());
    game.shot("outings/chest");
    ObjectManager::clickObject(chest());
    ASSERT_TRUE(game.waitFor("btnBuy", 20));
    game.tap("btnBuy");
    EXPECT_TRUE(game.waitUntil([&] { return !chest(); }, 10));
    EXPECT_EQ(server::countOf(role(), 4008), 0);
}

TEST_F(Pastimes, TheLastMapOfTheOutlawsWakesAGuard) {
    for (const int runs : {1, 1, 1, 7}) {  // they drop a map every third time, and the day's last another
        // The reward is worked out before the runs are counted, so rewardForRuns() still sees the
        // earlier total. The batches add up to 10 runs: the 3rd, 6th and 9th give a map each and
        // the 10th one more, which makes the 4 awaited below.
        server::grant(player(), server::rewardForRuns(role(), server::kOutlawHunt, runs));
        server::countActivity(player(), server::kOutlawHunt, runs);
    }
    ASSERT_TRUE(game.waitUntil([] { return BackpackData::getCountByItemId(kMap) == 4; }));
    UIManager::showUI("BackpackUI");
    // Using the first map by hand also has to close the backpack. The other three come up one
    // after the other through opBtn, and the fight is awaited after the last of them.
    TreasureMap::useItem(BackpackData::getItemOidByIdPos(kMap, g_ITEM_POSITION_POCKET));
    EXPECT_FALSE(UIManager::isShow("BackpackUI"));
    for (int next = 2; next <= 4; ++next) {  // each is offered
        ASSERT_TRUE(game.waitFor("opBtn", 60)) << next;
        game.tap("opBtn");
    }
    EXPECT_TRUE(game.waitUntil([] { return fightState().inFight; }, 60));
    EXPECT_EQ(server::countOf(role(), kMap), 0);
}

TEST_F(Pastimes, AHerbIsGatheredOnce) {
    game.server.world.transfer(player(), server::freePlaceNear({1002, {70, 48}}));
    awaitMap(1002);
    const auto herb = [] { return ObjectManager::getNpc(151002); };
    ASSERT_TRUE(herb());
    game.shot("outings/herb");
    ObjectManager::clickObject(herb());
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("采集中"); }, 20));
    EXPECT_TRUE(game.waitUntil([&] { return !herb(); }, 10));

    // Gathering may yield either of two items, so the test goes on with the one that was found.
    // Had neither arrived, count would be 0 and the wait for a smaller number would fail.
    const int found = server::countOf(role(), 3101) > 0 ? 3101 : 3011;
    const int64_t count = server::countOf(role(), found);
    NetSendScript("JB_FB_C2S_2", Value::table({{"p1", found}}));
    EXPECT_TRUE(game.waitUntil([&] { return server::countOf(role(), found) < count; })) << "the apothecary takes it";
}

}  // namespace
}  // namespace vuro
