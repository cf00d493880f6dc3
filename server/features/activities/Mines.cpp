// Mines open with the role's level, explore for some hours, and yield bound gold, silver, and ores to those who know
// them.
#include "config/guild/LifeSkillConf.h"
#include "config/world/activities/MineConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

constexpr int kStart = 2, kCollect = 3, kAsk = 4;
constexpr int kIdle = 1, kExploring = 2, kFinished = 3;
constexpr int64_t kShownLonger = 2;                                        // seconds, by the client
constexpr int kExpEachYield = 10, kOresEachYield = 3, kSilverALevel = 50;  // of the role

struct MineWorks {
    int level = 1, exp = 0, expToday = 0;
    std::string day;
    std::map<int, int64_t> ends;  // of the mines that aren't idle; 0 once it has come
    SAVED_AS("mines", level, exp, expToday, day, ends)

    const MineIncomeRow& row() const { return *MineIncomeConf::getInfo(std::clamp(level, 1, topLevel())); }
    int64_t exploringSeconds() const { return row().spend * 3600; }
    int stateOf(int mine) const { return !ends.contains(mine) ? kIdle : ends.at(mine) == 0 ? kFinished : kExploring; }
    static int topLevel() { return MineIncomeConf::data().back().level; }

    // After the clock was set back, no mine takes longer than a whole exploration.
    void followClock() {
        for (auto& [mine, end] : ends)
            end = end <= wallSeconds() ? 0 : std::min(end, wallSeconds() + exploringSeconds());
    }
};

// A player who collects from all mines at once sends a request for each, and is told the sum.
struct OreSales {
    std::map<int64_t, int64_t> silver;  // by character id
};

void tellSales(Server& server) {
    for (const auto& [charid, silver] : std::exchange(server.service<OreSales>().silver, {})) {
        if (const Player* player = server.world.find(charid))
            player->notice(valueToString("矿工还卖了碎矿，交来", silver, "银两"));
    }
}

void sendMines(Player& player) {
    MineWorks& works = player.role.state<MineWorks>();
    works.followClock();
    Value mines = Value::table();
    for (int mine = 1; mine <= MineInfoConf::getMineNum(player.role.level); ++mine) {
        const int64_t end = std::max<int64_t>(valueAt(works.ends, mine) - kShownLonger, 0);
        mines.set(std::to_string(mine), Value::table({{"1", mine}, {"2", works.stateOf(mine)}, {"3", end}}));
    }
    const int expToday = works.day == today() ? works.expToday : 0;
    if (!mines.empty())
        player.script("SQKD_S2C_1",
                      Value::table({{"1", works.level}, {"2", works.exp}, {"5", expToday}, {"3", mines}}));
}

void collect(Player& player, MineWorks& works, int mine) {
    if (works.stateOf(mine) != kFinished) return player.notice("这个矿洞没有可以领取的收益。");
    const Goods ores = gatheredBy(player.role, LifeSkillConf::kOreGathering, kOresEachYield);
    const int silver = kSilverALevel * player.role.level;
    if (!grant(player, Goods::coin(g_COINS_BIND_COIN, works.row().income) + Goods::coin(g_COINS_MONEY, silver) + ores))
        return;
    player.server.service<OreSales>().silver[player.role.charid] += silver;
    works.ends.erase(mine);
    if (isNewDay(works.day)) works.expToday = 0;
    works.expToday += kExpEachYield;
    works.exp = std::min(works.exp + kExpEachYield, works.row().maxexp);
    if (works.exp < works.row().maxexp || works.level >= MineWorks::topLevel()) return;
    works.exp = 0;
    player.notice(valueToString("矿洞升到了", ++works.level, "级"));
}

void onRequest(Player& player, const Value& request) {
    MineWorks& works = player.role.state<MineWorks>();
    const int code = request["code"].toInt(), mine = request["dong_id"].toInt();
    works.followClock();
    if (code == kAsk) sendMines(player);
    if ((code != kStart && code != kCollect) || mine < 1 || mine > MineInfoConf::getMineNum(player.role.level)) return;
    if (code == kCollect) collect(player, works, mine);
    if (code == kStart) works.ends.try_emplace(mine, wallSeconds() + works.exploringSeconds());
}

}  // namespace

void registerMines(Server& server) {
    server.onScript("SQKD_C2S_1", onRequest);
    server.publish(sendMines);
    server.ticked.connect([&server] { tellSales(server); });
}

}  // namespace vuro::server
