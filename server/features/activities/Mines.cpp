// Mines open with the role's level, explore for some hours, and yield bound gold, and ores to those who know them.
#include "config/guild/LifeSkillConf.h"
#include "config/world/activities/MineConf.h"
#include "server/Server.h"
#include "server/features/Numbers.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

constexpr int kStart = 2, kCollect = 3, kAsk = 4;
constexpr int kIdle = 1, kExploring = 2, kFinished = 3;
constexpr int kExpEachYield = 10, kOresEachYield = 3;

struct MineWorks {
    static constexpr char kSavedAs[] = "mines";
    int level = 1, exp = 0, expToday = 0;
    std::string day;
    std::map<int, int64_t> ends;  // of the mines that aren't idle; 0 once it has come
    SAVED_FIELDS(level, exp, expToday, day, ends)

    const MineIncomeRow& row() const { return *MineIncomeConf::getInfo(std::clamp(level, 1, topLevel())); }
    int64_t exploringSeconds() const { return row().spend * 3600; }
    int stateOf(int mine) const { return !ends.contains(mine) ? kIdle : ends.at(mine) == 0 ? kFinished : kExploring; }
    static int topLevel() { return MineIncomeConf::data().back().level; }
};

// True when something has changed. After the clock was set back, no mine takes longer than a whole exploration.
bool followClock(MineWorks& works) {
    bool changed = false;
    for (auto& [mine, end] : works.ends) {
        const int64_t due = end <= wallSeconds() ? 0 : std::min(end, wallSeconds() + works.exploringSeconds());
        changed |= std::exchange(end, due) != due;
    }
    return changed;
}

void sendMines(Player& player, const char* message, int first, int last) {
    MineWorks& works = player.role.state<MineWorks>();
    Value mines = Value::table();
    for (int mine = first; mine <= last; ++mine) {
        const int64_t end = works.ends.contains(mine) ? works.ends[mine] : 0;
        mines.set(std::to_string(mine), Value::table({{"1", mine}, {"2", works.stateOf(mine)}, {"3", end}}));
    }
    const int expToday = works.day == today() ? works.expToday : 0;
    player.script(message, Value::table({{"1", works.level}, {"2", works.exp}, {"5", expToday}, {"3", mines}}));
}

void sendAllMines(Player& player) {
    if (const int open = MineInfoConf::getMineNum(player.role.level); open > 0)
        sendMines(player, "SQKD_S2C_1", 1, open);
}

void collect(Player& player, MineWorks& works, int mine) {
    if (works.stateOf(mine) != kFinished) return player.notice("这个矿洞没有可以领取的收益。");
    const Goods ores = gatheredBy(player.role, LifeSkillConf::kOreGathering, kOresEachYield);
    if (!grant(player, Goods::coin(g_COINS_BIND_COIN, works.row().income) + ores)) return;
    works.ends.erase(mine);
    if (std::exchange(works.day, today()) != today()) works.expToday = 0;
    works.expToday += kExpEachYield;
    works.exp = std::min(works.exp + kExpEachYield, works.row().maxexp);
    if (works.exp < works.row().maxexp || works.level >= MineWorks::topLevel()) return;
    works.exp = 0;
    player.notice(valueToString("矿洞升到了", ++works.level, "级"));
}

void onRequest(Player& player, const Value& request) {
    MineWorks& works = player.role.state<MineWorks>();
    const int code = request["code"].toInt(), mine = request["dong_id"].toInt();
    if (followClock(works) || code == kAsk) sendAllMines(player);
    if ((code != kStart && code != kCollect) || mine < 1 || mine > MineInfoConf::getMineNum(player.role.level)) return;
    if (code == kCollect) collect(player, works, mine);
    if (code == kStart) works.ends.try_emplace(mine, wallSeconds() + works.exploringSeconds());
    sendMines(player, "SQKD_S2C_2", mine, mine);
}

}  // namespace

void registerMines(Server& server) {
    server.onScript("SQKD_C2S_1", onRequest);
    server.levelRose.connect([](Player& player, int before) {
        if (MineInfoConf::getMineNum(before) != MineInfoConf::getMineNum(player.role.level)) sendAllMines(player);
    });
    server.playerStarted.connect([](Player& player) { followClock(player.role.state<MineWorks>()); });
    server.ticked.connect([&server, lookedAt = int64_t{0}]() mutable {
        if (std::exchange(lookedAt, wallSeconds()) == wallSeconds()) return;
        for (Player* player : server.world.players()) {
            if (player->started && followClock(player->role.state<MineWorks>())) sendAllMines(*player);
        }
    });
}

}  // namespace vuro::server
