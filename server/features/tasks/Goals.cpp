// Achievements and daily goals.

#include <set>

#include "config/tasks/TaskConf.h"
#include "core/constants/Tasks.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Generals.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Tasks.h"

namespace vuro::server {

namespace {

constexpr int kLastLevelGoal = 3, kLastGeneralGoal = 6, kLastGearGoal = 9, kStoneGoal = 10, kFightGoal = 1001;
constexpr int kGreenStars = 2, kBlue = 2;
constexpr int kUnderWay = 0, kClaimable = 1, kGone = -1;

struct Goals {
    std::set<int> claimed;
    std::string day;
    int tasksDone = 0, fightsWon = 0;
    std::map<int, int> best;  // by achievement: what was reached once stays reached
    SAVED_AS("goals", claimed, day, tasksDone, fightsWon, best)
};

Goods rewardOf(const GoalRow& goal) { return withCurrenciesAsCoins(Goods::listed(goal.reward)); }

// What an earlier day has earned and nobody has fetched comes by mail.
Goals& goalsOf(Player& player) {
    Goals& goals = player.role.state<Goals>();
    if (isNewDay(goals.day)) {
        const GoalRow& fights = *TaskConf::getDataById(kFightGoal);
        if (goals.fightsWon >= fights.max && !goals.claimed.contains(kFightGoal))
            sendMail(
                player.server, player.role,
                {"每日目标", valueToString("你有“", fights.name, "”的奖励忘了领取，随信附上。"), rewardOf(fights)});
        goals.fightsWon = 0;
        goals.claimed.erase(kFightGoal);
    }
    return goals;
}

int countItems(const Role& role, bool (*counts)(const ItemRecord&, const ItemRow&)) {
    return static_cast<int>(std::ranges::count_if(role.state<Belongings>().items, [=](const auto& entry) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(entry.second.id);
        return row && counts(entry.second, *row);
    }));
}

int measured(Player& player, const GoalRow& goal) {
    const Role& role = player.role;
    if (goal.id <= kLastLevelGoal) return role.level;
    if (goal.id <= kLastGeneralGoal)
        return static_cast<int>(
            std::ranges::count_if(generalsOf(role), [](const General& one) { return one.row->star >= kGreenStars; }));
    if (goal.id <= kLastGearGoal)
        return countItems(role, [](const ItemRecord& item, const ItemRow& row) {
            return row.isEquipment() && item.quality >= kBlue;
        });
    if (goal.id == kStoneGoal)
        return countItems(role, [](const ItemRecord&, const ItemRow& row) { return row.type == g_ITEM_TYPE_XING_SHI; });
    return goal.id == g_TASK_DAILY ? goalsOf(player).tasksDone : goalsOf(player).fightsWon;
}

int progressOf(Player& player, const GoalRow& goal) {
    const int now = measured(player, goal);
    if (goal.mtype != g_TASK_TYPE_CHENG_JIU) return now;
    std::map<int, int>& best = goalsOf(player).best;
    if (now > valueAt(best, goal.id)) best[goal.id] = now;
    return valueAt(best, goal.id);
}

int stateOf(Player& player, const GoalRow& goal) {
    if (goalsOf(player).claimed.contains(goal.id)) return kGone;
    return progressOf(player, goal) >= goal.max ? kClaimable : kUnderWay;
}

Value progressRow(Player& player, const GoalRow& goal) {
    return Value::table({{"i", goal.id}, {"p", progressOf(player, goal)}, {"s", stateOf(player, goal)}});
}

void sendGoals(Player& player) {
    Value base = Value::list(), daily = Value::list();
    for (const GoalRow& goal : TaskConf::data())
        (goal.mtype == g_TASK_TYPE_RI_CHANG ? daily : base).append(progressRow(player, goal));
    player.script("s2cTaskList", Value::table({{"base", base}, {"daily", daily}}));
}

void onClaim(Player& player, const Value& request) {
    const GoalRow* goal = TaskConf::getDataById(request["taskID"].toInt64());
    if (!goal || stateOf(player, *goal) != kClaimable) return player.notice("还不能领取这个奖励");
    if (!grant(player, rewardOf(*goal))) return;
    if (goal->id == g_TASK_DAILY) {
        goalsOf(player).tasksDone -= goal->max;
    } else {
        goalsOf(player).claimed.insert(goal->id);
    }
    player.notice("领取成功");
}

}  // namespace

void registerGoals(Server& server) {
    server.onScript("sendTaskPrize", onClaim);
    Story& story = server.service<Story>();
    server.publish(sendGoals, "sendTaskList");
    story.taskFightWon.connect([](Player& player) { ++goalsOf(player).fightsWon; });
    story.handedIn.connect([](Player& player, int) { ++goalsOf(player).tasksDone; });
}

}  // namespace vuro::server
