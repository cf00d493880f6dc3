// What a day brings in experience, in per cent of a level: who does every activity as often as it pays, and spends a
// day's energy on stages, beside the 100 that each task of the story brings.
//
//     build/bench_days
//
// It fails when a day of this outruns the story, or when the levels after the story's end take minutes.
#include <cstdio>

#include "base/Log.h"
#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "config/shop/EnergyConf.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "server/features/Numbers.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fight.h"
#include "server/features/contests/Contests.h"
#include "server/features/guild/Guilds.h"
#include "server/features/guild/Roster.h"
#include "server/features/tasks/Ledger.h"
#include "server/features/tasks/Tasks.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace server;

constexpr int kStoryEnds = 60, kLastLevel = 80;
constexpr double kMostInTheStory = 650, kMostAfterwards = 800;  // a day; an hour of the story brings over a thousand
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

struct Row {
    std::string_view name;
    void (*run)(Champion&);
};

constexpr Row kRows[] = {
    {"town errands", townErrand},
    {"demon hunts", demonHunt},
    {"outlaws", errand<kOutlawHunt>},
    {"phantoms", errand<1009>},
    {"star fiends", errand<kStarFiends>},
    {"wine pool", errand<kWinePool>},
    {"sword array", errand<kSwordArray>},
    {"other realm", errand<kOtherRealm>},
    {"generals' gauntlet", errand<kGeneralsGauntlet>},
    {"academy", [](Champion& one) { finishErrand(one.player(), 1030); }},
    {"picture quiz", pictureQuiz},
    {"inner demons", innerDemon},
    {"guild errands", [](Champion& one) { startGuildErrand(one.player()); }},
    {"guild bandits", errand<kGuildBandits>},
    {"wild beasts", wildBeast},
    {"stages, by energy", stages},
};

// Of the level, in per cent. A run may have several stages, and pays at its end.
double runOnce(Champion& one, const Row& row, int level) {
    Role& role = one.role();
    role.level = level;
    role.exp = 0;
    for (int stage = 0; stage < kMostStages && role.exp == 0 && role.level == level; ++stage) {
        row.run(one);
        one.server.settle();
        one.win();
    }
    double levels = double(role.exp) / double(expConf::barOf(role.level));
    for (; role.level > level; --role.level) ++levels;
    return 100 * levels;
}

double allDay(Champion& one, const Row& row, int level) {
    const double first = runOnce(one, row, level);
    double sum = first;
    for (int runs = 1; runs < kMostRuns && first > 0; ++runs) {
        const double more = runOnce(one, row, level);
        if (more < first / 3) break;
        sum += more;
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
    std::map<const Row*, std::vector<double>> table;
    for (int level = 20; level <= kLastLevel; level += 10) {
        stopClocksAtNoon();
        Champion one(level);
        levels.push_back(level);
        sums.push_back(0);
        for (const Row& row : kRows) sums.back() += table[&row].emplace_back(allDay(one, row, level));
    }
    print("level", levels);
    for (const Row& row : kRows) print(row.name, table[&row]);
    print("a whole day", sums);
    bool holds = true;
    for (size_t i = 0; i < levels.size(); ++i)
        holds &= sums[i] <= (levels[i] < kStoryEnds ? kMostInTheStory : kMostAfterwards);
    if (!holds) std::puts("BAD: that is too fast");
    return holds ? 0 : 1;
}
