/*
 * Plays the maze as a player would, then tests its block data alone. The first test enters through
 * an NPC's service, checks that the layout outlasts a new login, and walks the found path to the
 * exit for money. The second feeds a small hand-made map record to MapManager and reads the result
 * back through SceneManager and the floor node.
 */
#include "Outing.h"
#include "config/world/maps/MazeConf.h"
#include "engine/map/DRMapManager.h"
#include "network/NetSend.h"
#include "world/map/MazeTiles.h"

namespace vuro {
namespace {

constexpr int kMonk = 140008;
constexpr Cell kExit{MazeConf::kExitX, MazeConf::kExitY};

using Maze = Outing;

Path wayOut(const BaseObject& walker) {
    return findPath(SceneManager::map().blocks, walker.position(), centerOf(kExit));
}

TEST_F(Maze, IsWalkedToItsEndForAReward) {
    takeFirstServiceOf(kMonk);
    awaitMap(MazeConf::kMapId);
    game.shot("outings/maze");
    const Path way = wayOut(me());
    ASSERT_FALSE(way.empty());
    EXPECT_FALSE(me().GotoPos(kExit.x, kExit.y)) << "no single tap solves it";
    NetSendScript("L_C2S_M_1001", Value::table({{"code", 2}}));
    EXPECT_TRUE(game.isTold("这里没有传送点"));

    relogin();
    awaitMap(MazeConf::kMapId);
    ASSERT_EQ(wayOut(me()), way);

    const int64_t money = role().coinsOf(g_COINS_MONEY);
    for (int steps = 0; steps < 400 && MapManager::mMapId == MazeConf::kMapId; ++steps) {
        if (Path rest = wayOut(me()); !rest.empty()) {
            // One go covers at most 600 pixels: a way of 1000 loses its last 400, one of 450 stays
            // whole, because the max keeps the cut from turning negative.
            shortenPath(me().position(), rest, std::max(pathLength(me().position(), rest) - 600, 0.f));
            me().GotoPxPos(rest.back());
        }
        game.wait(2);
    }
    awaitMap(kTown);
    EXPECT_EQ(role().coinsOf(g_COINS_MONEY), money + 320'000);
    EXPECT_TRUE(game.seesText("今天还有2次奖励")) << "the verdict outlives the way out";
    EXPECT_EQ(DRMapManager::getInstance().child("fixmovetileTag"), nullptr);
}

TEST(MazeBlocks, OpenTheirCellsAndGetAFloorWithinTheMap) {
    Game game;
    ASSERT_TRUE(SceneManager::getInstance().loadFitMap("map/bangpai/bangpai.map", 0, 0, 64, 32));
    MapManager::mapInfo = EnterMapRecord{.mgpasswidth = 2, .mgpassheight = 2, .mgpasstile = 77};
    // The count of 8 is needed because the literal holds zero bytes and would otherwise end after
    // its first one. A 1 at index i shows up below as a wall in column i % 4, row i / 4.
    MapManager::setMapBlockData(std::string("\1\0\0\1\0\0\1\1", 8) + std::string(100, '\0'));

    std::string walls;
    for (int i = 0; i < 8; ++i) walls += SceneManager::IsBlock(i % 4, i / 4) ? 'X' : '.';
    EXPECT_EQ(walls, "X..X..XX");
    const std::vector<Node*> tiles = DRMapManager::getInstance().child("fixmovetileTag")->children();
    ASSERT_EQ(tiles.size(), 1u);
    EXPECT_EQ(std::tuple(tiles[0]->order(), tiles[0]->position(), tiles[0]->anchor()),
              std::tuple(4, Vec2(0, 32), Vec2(0, 1)));
}

}  // namespace
}  // namespace vuro
