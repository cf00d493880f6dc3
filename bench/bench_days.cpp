// What a day brings in experience, in per cent of a level: who does every activity as often as it pays, and spends a
// day's energy on stages, beside the 100 that each task of the story brings.
//
//     build/bench_days
//
// It also tells the silver. It fails when a day of this outruns the story, when the levels after the story's end take
// minutes, when what takes long pays no better by the minute than what is done at once, or when a cart, which drives by
// itself, makes it look poor.
#include <cstdio>

#include "base/Log.h"
#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "config/shop/EnergyConf.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "config/world/maps/MazeConf.h"
#include "network/Protocol.h"
#include "server/features/Outings.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fight.h"
#include "server/features/contests/Contests.h"
#include "server/features/guild/Guilds.h"
#include "server/features/guild/Roster.h"
#include "server/features/guild/war/Match.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"
#include "server/features/tasks/Tasks.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace server;

constexpr int kStoryEnds = 60, kLastLevel = 80;
constexpr double kMostInTheStory = 650, kMostAfterwards = 800;  // a day; an hour of the story brings over a thousand
constexpr double kLong = 3;                                     // minutes
constexpr double kLeastBesideACart = 0.3;                       // of its silver by the minute
constexpr int kMostRuns = 100, kMostStages = 8;

// One who wins every fight at the first blow.
struct Champion {
    TestServer server;
    Peer peer{server, "勤快人"};

    explicit Champion(int level) {
        server.options.inhabited = true;
        server.service<Story>().told = true;
        server.options.startLevel = level;
        peer.enter();
        role().state<battle::AutoFight>().on = true;
        if (level >= 20) admit(server, *guildsOf(server, role().serverid).front(), memberFor(role()));
    }

    Player& player() { return server.player(); }
    Role& role() { return peer.role(); }

    void win() {
        while (const auto fight = fightOf(player())) {
            for (auto& one : const_cast<std::deque<battle::Fighter>&>(fight->battle().fighters))
                one.attributes[Attr::HP] = one.side == 0 ? one.maxLife() : 1;
            Clock::advance(31);
            server.poll();
        }
    }
};

template <int Activity>
void errand(Champion& one) {
    startErrand(one.player(), Activity);
}

// After the story NPCs hand out tasks in place of the menu's errand.
void townErrand(Champion& one) {
    if (!hasFinishedStory(one.role())) return errand<kTownErrands>(one);
    tasks::acceptMountainErrand(one.player());
    for (const tasks::Plan* plan : tasks::heldPlans(one.player())) {
        if (plan->row().taskClass != kMountainTaskClass) continue;
        tasks::reachGoal(one.player(), *plan);
        if (tasks::heldPlan(one.player(), plan->id)) tasks::handIn(one.player(), *plan);
        return;
    }
}

// With double points for as many as there are.
void demonHunt(Champion& one) {
    one.peer.script("c2s_lockDoubleExpPoints", Value::table({{"op", 0}}));
    huntDemon(one.player());
}

void innerDemon(Champion& one) {
    enterTrial(one.player());
    fightInnerDemon(one.player());
}

void pictureQuiz(Champion& one) {
    one.peer.script("c2s_getQuestions");
    for (int i = 0; i < 10; ++i) one.peer.script("c2s_answerQuestion", Value::table({{"idx", i}, {"answer", 1}}));
}

// The last stage that the role's level has reached, for what energy comes back in a day and a night at the inn.
void stages(Champion& one) {
    static Role* tired = nullptr;
    Role& role = one.role();
    if (std::exchange(tired, &role) != &role)
        role.energy = 24 * 3600 / EnergyConf::secondsAPoint + EnergyConf::fullAt(role.level);
    std::map<int, int> stars;
    for (const MissionRow& row : MissionEntryConf::data()) stars[row.index] = 3;
    role.states.restore(role.states.saved().set("campaign", Value::table({{"stars", toSaved(stars)}})));
    const int chapter = std::clamp(role.level / 9, 1, ChapterConf::maxChap);
    const int last = ChapterConf::missionsOf(*ChapterConf::getDataById(chapter), g_MISSION_INDEX_NORMAL).back();
    one.peer.script("missionSweep", Value::table({{"id", last}, {"times", 1}}));
}

void wildBeast(Champion& one) {
    constexpr int kStrongest = 10020;
    fightMonsters(one.player(), {kStrongest});
}

void maze(Champion& one) {
    enterMaze(one.player());
    one.player().watching = true;
    one.role().place.cell = {MazeConf::kExitX, MazeConf::kExitY};
    one.peer.script("L_C2S_M_1001", Value::table({{"code", 2}}));
}

void treasureMap(Champion& one) {
    constexpr int kMap = 5100;
    grant(one.player(), Goods::item(kMap));
    for (const auto& [oid, item] : one.role().state<Belongings>().items) {
        if (item.id == kMap) return one.peer.send(C2S_ITEM_USE, Value::table({{"oid", oid}, {"count", 1}}));
    }
}

void schoolChallenge(Champion& one) {
    one.peer.script("ZYTZ_join", Value::table({{"p1", 3}}));
    fightSchoolChallenge(one.player());
}

void wait(Champion& one, int seconds) {
    one.player().watching = true;
    for (; seconds > 0; seconds -= 2) Clock::advance(2), one.server.poll();
}

// The next above him on the ladder.
void arena(Champion& one) {
    const int rank = one.role().states.saved()["arena"]["rank"].toInt(100);
    one.peer.script("c2s_pkranking_fight", Value::table({{"rank", rank - 1}}));
}

// The free cargo, whose owner leaves its guards to themselves.
void cart(Champion& one) {
    one.peer.script("c2s_addConvoy", Value::table({{"quality", 1}}));
    wait(one, 240);
}

void robbery(Champion& one) {
    constexpr int64_t kRichCart = 900'000'000'002;
    one.peer.script("c2s_getConvoyList");
    wait(one, 20);  // it is safe at first
    one.peer.script("c2s_robConvoy", Value::table({{"charid", kRichCart}}));
}

void campDuel(Champion& one) {
    enterCampWar(one.player());
    wait(one, 2);
    one.peer.script("cw_join", Value::table({{"op", 1}}));
    wait(one, 10);
}

void guildLeague(Champion& one) {
    one.server.world.transfer(one.player(), kStartPlace);
    wait(one, 2);
    one.peer.script("CFM_C2S_ENTER");
    wait(one, Match::kPreparation + 2);
    using enum WarUnit::Kind;
    for (const auto kind : {Guard, General, Commander}) {
        Match* match = matchOf(one.player());
        if (!match) return;
        for (size_t side = 0; side < 2; ++side)
            match->attack(one.player(),
                          Match::kFirstUnitOid + (&match->field.unitOf(kind, int(side)) - match->field.units.data()));
        one.win();
    }
}

struct Row {
    std::string_view name;
    double minutes;  // that a run takes
    void (*run)(Champion&);
};

constexpr Row kRows[] = {
    {"town errands", 1, townErrand},
    {"demon hunts", 1, demonHunt},
    {"outlaws", 1, errand<kOutlawHunt>},
    {"phantoms", 1.5, errand<1009>},
    {"star fiends", 1.5, errand<kStarFiends>},
    {"wine pool", 1.5, errand<kWinePool>},
    {"sword array", 5, errand<kSwordArray>},
    {"other realm", 4, errand<kOtherRealm>},
    {"generals' gauntlet", 6, errand<kGeneralsGauntlet>},
    {"academy", 2, [](Champion& one) { finishQuiz(one.player(), 1030); }},
    {"picture quiz", 2, pictureQuiz},
    {"inner demons", 1.5, innerDemon},
    {"guild errands", 1, [](Champion& one) { startGuildErrand(one.player()); }},
    {"guild bandits", 1, errand<kGuildBandits>},
    {"wild beasts", 1, wildBeast},
    {"stages, by energy", 1, stages},
    {"arena", 2, arena},
    {"school challenge", 3, schoolChallenge},
    {"maze", 3, maze},
    {"treasure maps", 0.5, treasureMap},
    {"carts", 3, cart},
    {"robberies", 1, robbery},
    {"camp war's duels", 1.5, campDuel},
    {"guild league", 10, guildLeague},
};

struct Gains {
    double levels = 0;  // in per cent
    double silver = 0;
    int runs = 0;
};

// A run may have several stages, and pays at its end.
Gains runOnce(Champion& one, const Row& row, int level) {
    Role& role = one.role();
    role.level = level;
    role.exp = 0;
    const int64_t purse = role.coinsOf(g_COINS_MONEY);
    const auto isPaid = [&] { return role.exp > 0 || role.level > level || role.coinsOf(g_COINS_MONEY) > purse; };
    for (int stage = 0; stage < kMostStages && !isPaid(); ++stage) {
        row.run(one);
        one.server.settle();
        one.win();
    }
    double levels = double(role.exp) / double(expConf::barOf(role.level));
    for (; role.level > level; --role.level) ++levels;
    return {100 * levels, double(role.coinsOf(g_COINS_MONEY) - purse), 1};
}

Gains allDay(Champion& one, const Row& row, int level) {
    const Gains first = runOnce(one, row, level);
    Gains sum = first;
    while (sum.runs < kMostRuns && (first.levels > 0 || first.silver > 0)) {
        const Gains more = runOnce(one, row, level);
        if (more.levels < first.levels / 3 || more.silver < first.silver / 3) break;
        sum = {sum.levels + more.levels, sum.silver + more.silver, sum.runs + 1};
    }
    return sum;
}

void print(std::string_view name, const std::vector<double>& cells) {
    std::printf("%-22.*s", static_cast<int>(name.size()), name.data());
    for (const double cell : cells) cell > 0 ? std::printf("%7.0f", cell) : std::printf("%7s", "-");
    std::puts("");
}

}  // namespace
}  // namespace vuro

int main() {
    using namespace vuro;
    Random::seed(1);
    Log::setConsole(false);
    std::vector<double> levels, sums;
    std::map<const Row*, std::vector<double>> experience, silver, silverAMinute;
    for (int level = 20; level <= kLastLevel; level += 10) {
        stopClocksAtNoon();
        Champion one(level);
        levels.push_back(level);
        sums.push_back(0);
        for (const Row& row : kRows) {
            const Gains gains = allDay(one, row, level);
            sums.back() += experience[&row].emplace_back(gains.levels);
            silver[&row].push_back(gains.silver / 1000);
            silverAMinute[&row].push_back(gains.silver / 1000 / gains.runs / row.minutes);
        }
    }
    const auto printAll = [&](std::string_view title, auto& table) {
        print(title, levels);
        for (const Row& row : kRows) print(row.name, table[&row]);
    };
    printAll("% of a LEVEL, at", experience);
    print("a whole day", sums);
    printAll("1000 SILVER, at", silver);
    printAll("SILVER A MINUTE, at", silverAMinute);
    bool holds = true;
    for (size_t i = 0; i < levels.size(); ++i)
        holds &= sums[i] <= (levels[i] < kStoryEnds ? kMostInTheStory : kMostAfterwards);
    if (!holds) std::puts("BAD: that is too fast");
    const Row& carts = *std::ranges::find(kRows, "carts", &Row::name);
    for (const Row& row : kRows) {
        for (size_t i = 0; i < levels.size() && row.minutes >= kLong; ++i) {
            const double pay = silverAMinute[&row][i];
            if (pay == 0 || pay >= kLeastBesideACart * silverAMinute[&carts][i]) continue;
            std::printf("BAD: at level %.0f nobody would do this beside carts: %s\n", levels[i], row.name.data());
            holds = false;
        }
    }
    for (size_t i = 0; i < levels.size(); ++i) {
        struct {
            double silver = 0, count = 0;
            double mean() const { return silver / count; }
        } kinds[2];
        for (const Row& row : kRows) {
            if (const double pay = silverAMinute[&row][i]; pay > 0)
                kinds[row.minutes >= kLong].silver += pay, ++kinds[row.minutes >= kLong].count;
        }
        if (kinds[1].mean() > kinds[0].mean()) continue;
        std::printf("BAD: at level %.0f long activities pay less silver a minute than short ones\n", levels[i]);
        holds = false;
    }
    return holds ? 0 : 1;
}
