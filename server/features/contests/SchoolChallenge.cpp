// The school challenge: a task of each difficulty a week, fought before the examiner.

#include "config/combat/JobConf.h"
#include "config/tasks/StoryTaskConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Contests.h"
#include "server/features/contests/Rivals.h"
#include "server/features/tasks/Ledger.h"
#include "server/features/tasks/Records.h"

namespace vuro::server {

namespace {

constexpr int kLeastLevel = 30, kTokensForRetake = 1;
constexpr int kRankedRivals = 9;
constexpr int kSeniorsLead[] = {-4, 0, 8};  // in levels, by difficulty
enum Status { Offered, Running, Succeeded, Failed };

struct Week {
    std::string week;
    std::map<int, bool> won;  // by each difficulty that has been taken
    int bestSeconds = 0;      // of a victory on the hardest; 0 without one
    SAVED_AS("schoolChallenge", week, won, bestSeconds)
};

// The number of a rival of that job.
int rivalOf(int job, int turn = 0) {
    const auto place = std::ranges::find(kPlayedJobs, job) - std::begin(kPlayedJobs);
    return int(place + turn * std::ssize(kPlayedJobs));
}

// Men and women of a school meet the same one, with the same star generals.
int seniorOf(int job) { return rivalOf(2 * jobClassOf(job)); }

const tasks::Plan& planOf(int difficulty) { return *tasks::planOf(kFirstSchoolChallenge + difficulty - 1); }

// 0 when he holds none.
int heldDifficulty(const Player& player) {
    for (int difficulty = 1; difficulty <= kHardestChallenge; ++difficulty) {
        if (tasks::heldPlan(player, planOf(difficulty).id)) return difficulty;
    }
    return 0;
}

Week& weekOf(Player& player) {
    Week& state = player.role.state<Week>();
    if (const std::string now = calendarWeek(); state.week != now) state = {now};
    return state;
}

Status statusOf(Player& player, int difficulty) {
    const auto& won = weekOf(player).won;
    if (heldDifficulty(player) == difficulty) return Running;
    return !won.contains(difficulty) ? Offered : won.at(difficulty) ? Succeeded : Failed;
}

bool refuseForLevel(Player& player) {
    return refuse(player, player.role.level < kLeastLevel ? valueToString(kLeastLevel, "级才能参加职业挑战") : "");
}

void join(Player& player, int difficulty) {
    if (difficulty < 1 || difficulty > kHardestChallenge) return;
    if (refuseForLevel(player)) return;
    if (heldDifficulty(player) != 0) return player.notice("请先完成已领取的挑战任务");
    if (statusOf(player, difficulty) != Offered) {
        if (difficulty != kHardestChallenge) return player.notice("本周不可以挑战");
        if (!pay(player, Goods::item(kChallengeToken, kTokensForRetake))) return;
    }
    weekOf(player).won[difficulty] = false;
    tasks::accept(player, planOf(difficulty));
    showSchoolChallenge(player);
}

// Another try at the hardest costs a token, so the client asks its player first.
void onJoin(Player& player, const Value& request) {
    const int difficulty = request["p1"].toInt();
    const bool again = difficulty == kHardestChallenge && heldDifficulty(player) == 0 &&
                       statusOf(player, kHardestChallenge) != Offered;
    if (!again) return join(player, difficulty);
    if (refuse(player, objectionTo(player, Goods::item(kChallengeToken, kTokensForRetake)))) return;
    const std::string question =
        valueToString("再次领取三星难度的挑战任务，需要消耗", kTokensForRetake, "个挑战令，是否继续？");
    player.script("s2cShowUiFn", Value::table({{"uikey", "ZYTZ_three"}, {"tabIndex", question}}));
}

void countFight(Player& player, const FightOutcome& outcome, int seconds) {
    const int difficulty = heldDifficulty(player);
    if (difficulty == 0) return;
    const bool won = outcome.wonBy(player.role.charid);
    Week& week = weekOf(player);
    if (week.won.contains(difficulty)) week.won[difficulty] = won;  // else it was taken last week
    int& best = week.bestSeconds;
    if (won && difficulty == kHardestChallenge) best = best == 0 ? seconds : std::min(best, seconds);
    if (won) {
        const tasks::Plan& plan = planOf(difficulty);
        const Goods reward = tasks::rewardOf(player.role, plan);  // it may raise his level
        tasks::reachGoal(player, plan);
        const bool isPaid = !tasks::heldPlan(player, plan.id);
        if (isPaid) showVerdict(player, "职业挑战胜利", reward);
        return;
    }
    tasks::drop(player, planOf(difficulty).id);
    player.notice(difficulty == kHardestChallenge ? "挑战失败，消耗挑战令可以再次领取三星难度"
                                                  : "挑战失败，这一难度下周才能再次领取");
}

}  // namespace

void showSchoolChallenge(Player& player) {
    const int held = heldDifficulty(player);
    const Value states = Value::list({statusOf(player, 1), statusOf(player, 2), statusOf(player, 3)});
    const Value state = Value::table(
        {{"need_item", kTokensForRetake}, {"task_id", held ? planOf(held).id : 0}, {"status_list", states}});
    player.script("s2cShowUiFn", Value::table({{"uikey", "s2c_ZYTZ_select"}, {"tabIndex", state}}));
}

void fightSchoolChallenge(Player& player) {
    const int difficulty = heldDifficulty(player);
    if (refuseForLevel(player)) return;
    if (difficulty == 0) return player.notice("请先领取挑战任务");
    const tasks::Plan& plan = planOf(difficulty);
    if (tasks::isReached(player, plan)) return void(tasks::handIn(player, plan));  // the reward had found no room
    const Rival senior{seniorOf(player.role.job), std::max(player.role.level + kSeniorsLead[difficulty - 1], 1),
                       difficulty + 1};
    startFight(player.server,
               {.sides = {partyOf(player.server, player.role), senior.party(player.server)},
                .ended = afterFight(player, [began = wallSeconds()](Player& fighter, const auto& outcome) {
                    countFight(fighter, outcome, std::max(int(wallSeconds() - began), 1));
                })});
}

// The week's quickest victories on the hardest: his own among those of stand-ins from his school.
void showSchoolRanking(Player& player) {
    const Role& role = player.role;
    const Week& state = weekOf(player);
    const int week = Value(state.week.substr(state.week.find('-') + 1)).toInt();
    std::multimap<int, Value> byTime;
    const auto add = [&](int64_t charid, const std::string& name, int level, int seconds, int64_t power) {
        byTime.emplace(seconds, Value::list({name, role.job, level, seconds, power, charid}));
    };
    for (int i = 0; i < kRankedRivals; ++i) {
        const int late = (47 * i + 31 * week) % 180;  // the quicker, the stronger
        const Rival rival{rivalOf(role.job, i), role.level - late / 20};
        add(0, rival.name(), rival.level, 60 + late, rival.party(player.server).front().attributes.degree());
    }
    if (state.bestSeconds > 0)
        add(role.charid, role.name, role.level, state.bestSeconds, attributesOf(player.server, role).degree());
    const Value rows = listOf(byTime, [](const auto& entry) { return entry.second; });
    const Value key = Value::table({{"name", 0}, {"body", 1}, {"level", 2}, {"time", 3}, {"degree", 4}, {"charid", 5}});
    player.script("s2c_ZYTZ_rank", Value::table({{"key", key}, {"value", rows}}));
}

void registerSchoolChallenge(Server& server) {
    server.onScript("ZYTZ_join", onJoin);
    server.onScript("ZYTZ_join_three", [](Player& player, const Value&) { join(player, kHardestChallenge); });
}

}  // namespace vuro::server
