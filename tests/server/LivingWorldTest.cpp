/*
 * Plays through a world with inhabitants: doors, links, dungeons, services of NPCs and wandering
 * creatures. One player is in the world from the start, and a second enters where a test needs a
 * witness. A change of map takes two steps, the request and then the client's word that the map is
 * loaded, and tests that go on acting afterwards have to send both. What the players receive piles
 * up until it is forgotten, so counts and first entries depend on when that was last done.
 */
#include <gmock/gmock.h>

#include "base/Clock.h"
#include "config/world/maps/MapInfoConf.h"
#include "config/world/maps/MazeConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "engine/map/PathFinder.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/guild/Guilds.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

constexpr int kTown = 1001, kWilds = 1002, kInn = 1101, kDungeon = 2003;

class LivingWorld : public testing::Test {
protected:
    LivingWorld() {
        stopClocksAtNoon();
        server.options.inhabited = true;
        anna.enter();
    }

    // Answers with the records of all on that map.
    Value visit(Peer& peer, int mapId) {
        // The peer must already be in the world, since it is taken out and entered anew to make
        // the server send the full list. Forgetting before and after keeps older messages out of
        // that list and leaves the test a blank record.
        server.world.remove(*server.world.find(peer.role().charid));
        peer.role().place = *server::entranceOf(mapId);
        peer.forget();
        peer.enter();
        const Value objects = peer.received(S2C_ADDOBJECT_ALL).at(0);
        peer.forget();
        return objects;
    }

    // Answers with the NPC's object id.
    int64_t talkTo(int npcId) {
        anna.send(C2S_TALKTO, Value::table({{"id", npcId}}));
        return anna.receivedScripts("clear_btn").back()["npc_oid"].toInt64();
    }

    void ask(std::string_view service, int64_t npc) {
        anna.script(service, Value::table({{"oid", npc}}));
        anna.agree();
    }
    static void knock(Peer& peer, int64_t index) {
        peer.send(C2S_CHANGEMAP, Value::table({{"index", index}, {"dir", 2}}));
    }

    TestServer server;
    Peer anna{server, "anna"}, bert{server, "bert"};
};

TEST_F(LivingWorld, ADoorOpensOnlyForWhoStandsInIt) {
    bert.enter();
    visit(bert, kWilds);
    // The index of a door names the map being left, not the one behind it. The first knock fails
    // because anna is not at the door, the second because she stands there but names the inn.
    knock(anna, kTown);
    anna.walkTo({131, 155});
    knock(anna, kInn);
    EXPECT_EQ(anna.role().place.mapId, kTown);

    anna.forget();
    knock(anna, kTown);
    knock(anna, kTown);
    anna.script("c2s_task_transfer", Value::table({{"id", kInn}}));
    ASSERT_THAT(anna.received(S2C_NEWMAP), SizeIs(1)) << "requests count only on a loaded map";
    EXPECT_EQ(anna.role().place.mapId, kWilds);
    // Her place changed with the request already, but bert is told of her only after this.
    anna.send(C2S_CHANGEMAP_OK);
    EXPECT_EQ(bert.received(S2C_ADDOBJECT).at(0)[g_OBJ_OID].toInt64(), anna.oid());

    anna.walkTo({40, 8});
    knock(anna, kWilds);
    EXPECT_EQ(bert.received(S2C_DELOBJECT).at(0)[g_OBJ_OID].toInt64(), anna.oid());
}

TEST_F(LivingWorld, LinksLeadToFreeGroundOnKnownMapsOnly) {
    for (const int refused : {0, -1, 4711, 2003, 2049, server::kCampWarMap, server::kGuildMap, MazeConf::kMapId}) {
        anna.send(C2S_CHANGEMAP, Value::table({{"index", refused}, {"dir", 3}, {"type", 1}}));
        EXPECT_EQ(anna.role().place.mapId, kTown) << refused;
    }
    // For a link the index is the map to go to. Each arrival must be confirmed, or the next
    // request would not count.
    for (const MapRow& map : MapInfoConf::data()) {
        if (map.type == MapRow::kHouse || server::isInstance(map.id) || map.id == server::kGuildMap) continue;
        anna.send(C2S_CHANGEMAP, Value::table({{"index", map.id}, {"dir", 3}, {"type", 1}}));
        anna.send(C2S_CHANGEMAP_OK);
        const auto [mapId, cell] = anna.role().place;
        EXPECT_EQ(mapId, map.id);
        EXPECT_FALSE(server::blocksOf(mapId).isBlocked(cell)) << map.id;
    }
}

TEST_F(LivingWorld, EachHasTheDungeonToHimself) {
    bert.enter();
    visit(bert, kDungeon);
    const Value seen = visit(anna, kDungeon);
    for (const Value& object : seen.items()) EXPECT_NE(object[g_OBJ_TYPE], OBJECT_HUMAN);
    EXPECT_THAT(bert.received(S2C_ADDOBJECT), IsEmpty());

    // The way out leads to the wilds, although visit put her here without passing through them.
    // Leaving a second time does nothing, so there is still one S2C_NEWMAP in all.
    anna.script("c2s_instance_leave");
    anna.send(C2S_CHANGEMAP_OK);
    EXPECT_EQ(anna.role().place.mapId, kWilds);
    anna.script("c2s_instance_leave");
    EXPECT_THAT(anna.received(S2C_NEWMAP), SizeIs(1));
}

TEST_F(LivingWorld, AServiceIsGivenOnceByWhoOfferedItAndForItsPrice) {
    constexpr int kMerchant = 140003, kSmith = 140004, kInnkeeper = 140020;
    auto& coins = anna.role().coins;
    coins = {{g_COINS_COIN, 25}, {g_COINS_MONEY, 0}};
    const int64_t merchant = talkTo(kMerchant);
    // The smith does not offer this service, and the merchant's offer lapsed when she talked to
    // the smith, so neither request may bring silver.
    ask("c2s_npc_change_gold", talkTo(kSmith));
    ask("c2s_npc_change_gold", merchant);
    EXPECT_EQ(coins[g_COINS_MONEY], 0);

    ask("c2s_npc_change_gold", talkTo(kMerchant));
    ask("c2s_npc_change_gold", merchant);
    EXPECT_EQ(coins[g_COINS_MONEY], 100'000);
    // An exchange costs 10 gold. The one before left 15 of 25, the first here leaves 5, and the
    // second is refused for want of gold.
    for (int i = 0; i < 2; ++i) ask("c2s_npc_change_gold", talkTo(kMerchant));
    EXPECT_EQ(coins[g_COINS_COIN], 5);
    EXPECT_EQ(coins[g_COINS_MONEY], 200'000);

    anna.forget();
    anna.send(C2S_TALKTO, Value::table({{"id", kInnkeeper}}));
    EXPECT_THAT(anna.received(S2C_NPC_FUNC_END), IsEmpty()) << "she is on another map";
    visit(anna, kInn);
    anna.role().energy = 3;
    for (int i = 0; i < 2; ++i) ask("c2s_npc_rest", talkTo(kInnkeeper));
    EXPECT_EQ(anna.role().energy, g_MAX_VITALITY);
    EXPECT_EQ(coins[g_COINS_MONEY], 199'800);
    // Energy is lowered again to show that the rest is refused for the day, and not merely because
    // she was fully rested.
    anna.role().energy = 3;
    ask("c2s_npc_rest", talkTo(kInnkeeper));
    EXPECT_EQ(anna.role().energy, 3) << "one night a day";

    // 721 seconds hold two full steps of 360, so 3 becomes 5. Later an hour is worth ten points,
    // but 119 stops at 120. The heartbeat is what makes the server reckon it.
    Clock::setWall(Clock::wall() + 2 * 360 + 1);
    anna.send(C2S_HEARBEAT);
    EXPECT_EQ(anna.role().energy, 5) << "a point every six minutes";
    anna.role().energy = 119;
    Clock::setWall(Clock::wall() + 3600);
    anna.send(C2S_HEARBEAT);
    EXPECT_EQ(anna.role().energy, 120);
}

TEST_F(LivingWorld, TheCapitalHasNoDoorButAFreeWayBack) {
    constexpr int kGuide = 140052, kPriest = 140002;
    // With an empty purse, both journeys can only succeed if they are free.
    anna.role().coins = {};
    ask("c2s_npc_go_capital", talkTo(kGuide));
    anna.send(C2S_CHANGEMAP_OK);
    ASSERT_EQ(anna.role().place.mapId, 1003);
    ask("c2s_npc_go_town", talkTo(kPriest));
    EXPECT_EQ(anna.role().place.mapId, kTown);
}

TEST_F(LivingWorld, AllWhoWanderDoSoOnGroundThatThePlayerCanReach) {
    constexpr int kFirstFind = 151001, kLastFind = 151008;  // herbs, bundles and chests lie still
    for (const int mapId : {kTown, kWilds, 1003, kInn, kDungeon}) {
        SCOPED_TRACE(mapId);
        const BlockGrid& blocks = server::blocksOf(mapId);
        const Vec2 entrance = centerOf(server::entranceOf(mapId)->cell);
        std::map<int64_t, Cell> places;
        std::map<int64_t, std::string> idle;
        const Value objects = visit(anna, mapId);
        for (const Value& object : objects.items()) {
            const Cell cell{object[g_OBJ_X].toInt(), object[g_OBJ_Y].toInt()};
            const std::string name = object[g_OBJ_NAME].toText();
            // An empty path means unreachable, so an object on the entrance cell itself is let
            // through beforehand.
            EXPECT_TRUE(cell == cellAt(entrance) || !findPath(blocks, entrance, centerOf(cell)).empty()) << name;
            const int id = object[g_OBJ_ID].toInt();
            if (NpcInfoConf::getDataById(id) || (id >= kFirstFind && id <= kLastFind)) continue;
            const int64_t oid = object[g_OBJ_OID].toInt64();
            // Whoever is already walking when listed is noted at the goal of that walk, because
            // the next one has to start there.
            places[oid] = {object[g_OBJ_EX].toInt(cell.x), object[g_OBJ_EY].toInt(cell.y)};
            idle[oid] = name;
        }
        ASSERT_THAT(places, testing::Not(IsEmpty()));

        for (int second = 0; second < 100; ++second) {
            Clock::advance(1);
            anna.send(C2S_HEARBEAT);
        }
        // Each walk must begin where the same creature's last one ended. An oid that was not noted
        // above, such as that of an NPC, makes at() throw and the test fail.
        for (const Value& walk : anna.received(S2C_WALKTO)) {
            const Cell from{walk["x"].toInt(), walk["y"].toInt()}, to{walk["ex"].toInt(), walk["ey"].toInt()};
            EXPECT_FALSE(blocks.isBlocked(to));
            EXPECT_EQ(std::exchange(places.at(walk["oid"].toInt64()), to), from) << "it jumps";
            idle.erase(walk["oid"].toInt64());
        }
        // Any name left here belongs to a creature that took no walk in the whole 100 seconds.
        EXPECT_THAT(idle, IsEmpty());
    }
}

}  // namespace
}  // namespace vuro
