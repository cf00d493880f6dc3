// The rows of the tasks that two events of the reward hub list.

#include "config/tasks/StoryTaskConf.h"
#include "core/constants/Tasks.h"

namespace vuro {
namespace {

using Row = StoryTaskRow;

constexpr int kLifeWinner = g_TaskType_RenShengYingJia, kGrowWithMe = g_TaskType_BanWoChengZhang;
constexpr int kBelowAllOthers = 900;

struct Goal {
    std::string_view text, schedule, action;
};

constexpr Row task(int id, int taskClass, std::string_view name, const Goal& goal, int money,
                   SmallList<Row::Reward, 6> rewards) {
    return {.taskId = id,
            .taskName = name,
            .taskDes = goal.text,
            .taskDetail = goal.text,
            .schedule = goal.schedule,
            .taskClass = taskClass,
            .taskWeight = kBelowAllOthers + id % 100,
            .tasklevel = -1,
            .action = goal.action,
            .money = money,
            .rewards = rewards,
            .skipAutoTask = Row::kNeverDriven};
}

constexpr Row kRows[] = {
    task(46001, kLifeWinner, "[赢家]崭露头角", {"角色升到30级", "n/30", "ui_ActivityUI"}, 5000, {{0, 609, 3}}),
    task(46002, kLifeWinner, "[赢家]义结金兰", {"加入一个帮派", "", "ui_FactionList"}, 8000, {{0, 3008, 2}}),
    task(46003, kLifeWinner, "[赢家]名动一方", {"角色升到50级", "n/50", "ui_ActivityUI"}, 12000, {{0, 3002, 2}}),
    task(46004, kLifeWinner, "[赢家]威震天下", {"角色升到70级", "n/70", "ui_ActivityUI"}, 20000,
         {{0, 3002, 5}, {0, 5101, 1}}),
    task(46101, kGrowWithMe, "[成长]小试身手", {"完成3个任务", "n/3", "npc_140001"}, 3000, {{0, 301, 5}}),
    task(46102, kGrowWithMe, "[成长]勤学苦练", {"一天的活跃度达到20", "n/20", "ui_ActivityUI"}, 6000, {{0, 302, 5}}),
    task(46103, kGrowWithMe, "[成长]渐入佳境", {"完成20个任务", "n/20", "npc_140001"}, 10000, {{0, 5100, 2}}),
    task(46104, kGrowWithMe, "[成长]独当一面", {"完成50个任务", "n/50", "npc_140001"}, 20000,
         {{0, 303, 3}, {0, 5101, 1}}),
};

}  // namespace

std::span<const StoryTaskRow> StoryTaskConf::eventTasks() { return kRows; }

}  // namespace vuro
