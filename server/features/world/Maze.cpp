// A maze that is dug anew at each entry; who finds its exit is rewarded a few times a day.

#include <algorithm>
#include <random>

#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "config/world/maps/MazeConf.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Outings.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"
#include "server/net/Connection.h"

namespace vuro::server {

namespace {

using namespace MazeConf;

constexpr int kByDoor = 2, kExitReach = 6;
constexpr int kRewardsADay = 3, kMoneyALevel = 4000;

struct MazeVisits {
    int seed = 0;  // of the maze that he is in
    std::string day;
    int rewards = 0;
    SAVED_AS("maze", seed, day, rewards)
};

void dig(BlockGrid& blocks, Cell room, std::mt19937& dice) {
    blocks.set(room, 0);
    Cell ways[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    std::ranges::shuffle(ways, dice);
    for (const auto [x, y] : ways) {
        const Cell next{room.x + 2 * x, room.y + 2 * y};
        if (!blocks.contains(next) || !blocks.isBlocked(next)) continue;
        blocks.set({room.x + x, room.y + y}, 0);
        dig(blocks, next, dice);
    }
}

void sendWalls(Player& player) {
    if (player.role.place.mapId != kMapId || !player.connection) return;
    BlockGrid blocks(kColumns, kRows, BlockGrid::kWall);
    std::mt19937 dice(static_cast<unsigned>(player.role.state<MazeVisits>().seed));
    dig(blocks, {1, 1}, dice);
    std::string cells;
    for (int y = 0; y < kRows * kBlockCells; ++y) {
        for (int x = 0; x < kColumns * kBlockCells; ++x)
            cells += char(blocks.isBlocked({x / kBlockCells, y / kBlockCells}));
    }
    player.connection->sendText(S2C_MAP_BLOCK, cells);
}

void reward(Player& player) {
    MazeVisits& visits = player.role.state<MazeVisits>();
    if (isNewDay(visits.day)) visits.rewards = 0;
    if (visits.rewards >= kRewardsADay) return player.notice("你走出了迷阵，今日的奖励已经领完");
    const int64_t exp = expConf::barOf(player.role.level) / 50, money = kMoneyALevel * player.role.level;
    const Goods prize = Goods::coin(g_COINS_MONEY, money) + Goods{.exp = expTaken(player.role, exp)};
    if (!grant(player, prize)) return;
    ++visits.rewards;
    const int left = kRewardsADay - visits.rewards;
    const std::string rest = left > 0 ? valueToString("今天还有", left, "次奖励") : "今天的奖励已经领完";
    showSuccess(player, "走出了八卦迷阵，" + rest, prize);
}

void onExit(Player& player, const Value& request) {
    const auto [mapId, cell] = player.role.place;
    if (request["code"].toInt() != kByDoor || !isFree(player) || mapId != kMapId) return;
    if (!areNear(cell, {kExitX, kExitY}, kExitReach)) return player.notice("这里没有传送点");
    player.server.world.transfer(player, exitOf(kMapId));
    reward(player);
}

}  // namespace

void enterMaze(Player& player) {
    player.role.state<MazeVisits>().seed = Random::between(1, 1'000'000'000);
    player.server.world.transfer(player, {kMapId, {kStartX, kStartY}});
    player.notice("迷阵的出口在最东边");
}

void registerMaze(Server& server) {
    server.world.arrived.connect(sendWalls);
    server.onScript("L_C2S_M_1001", onExit);
}

}  // namespace vuro::server
