/*
 * Builds all rows of the event at compile time from two compact tables, the group levels and the
 * tasks. They lie in one array: the points row, then the groups, then the tasks by id. The
 * accessors return views of this array and copy nothing, so they depend on that layout. The array
 * is constant, and pointers into it stay valid for the whole run.
 */
#include "config/activities/MuBiaoFuLiConf.h"

#include <array>
#include <iterator>

#include "config/Table.h"

namespace vuro::MuBiaoFuLiConf {
namespace {

struct Goal {
    std::string_view name;
    std::string_view before, after;  // its text, around the target
    std::string_view url;
};

constexpr Goal kJoin{"加入帮派", "加入", "个帮派", "ui_FactionList"};
constexpr Goal kLevel{"主角升级", "主角达到", "级"};
constexpr Goal kLogin{"累计登陆", "累计登陆", "天"};
constexpr Goal kSkill{"提升技能", "任一技能达到", "级", "ui_SkillsUI"};
constexpr Goal kFriends{"广交好友", "拥有", "位好友", "ui_FriendsList"};
constexpr Goal kErrands{"西岐任务", "完成", "个西岐任务", "npc_140001"};
constexpr Goal kGuildTasks{"帮派任务", "完成", "次帮派任务", "npc_200117"};
constexpr Goal kBoss{"帮派BOSS", "挑战", "次帮派BOSS", "ui_FactionBoss"};
constexpr Goal kDonate{"帮派捐献", "向帮派捐献", "次", "ui_FactionContribute"};
constexpr Goal kArena{"竞技场", "在竞技场获胜", "次", "ui_ChallengeUI"};
constexpr Goal kDemons{"降妖除魔", "完成", "次降妖除魔", "npc_140012"};
constexpr Goal kOutlaws{"惩凶除恶", "缉拿", "名凶徒", "npc_140005"};
constexpr Goal kChests{"开启宝箱", "开启", "次宝箱", "ui_Chest"};
constexpr Goal kActive{"活跃江湖", "单日活跃度达到", "点", "ui_ActivityUI"};
constexpr Goal kTrial{"曜穹异境", "通过曜穹异境第", "关", "npc_140003"};
constexpr Goal kTraining{"帮派修炼", "任一修炼达到", "级", "ui_FactionDiscipline"};
constexpr Goal kPetSkills{"召唤兽技能", "拥有", "只至少7个技能的召唤兽", "ui_StarGeneralUI_2_3"};

// It carries no id, because the id is the task's place in kTasks, counted from 1. New tasks go at
// the end, whatever their group: an insertion would renumber those after it.
struct Task {
    int group;
    Goal goal;
    int target, points = 1;
    SmallList<Award, 5> awards;  // none: the usual ones, by its points
};

// Indexed by group number - 1. The number of levels also sets the number of group rows, and so
// where the tasks begin.
constexpr int kGroupLevels[] = {20, 30, 40, 45, 50, 55, 60};

// clang-format off
constexpr Task kTasks[] = {
    {1, kJoin, 1, 1, {{8000, 1}, {10065, 1}}}, {1, kSkill, 10}, {1, kChests, 1}, {1, kFriends, 1}, {1, kErrands, 10, 2},
    {1, kLevel, 30, 1, {{100003, 1}, {10018, 1}, {103, 1}}},

    {2, kGuildTasks, 10, 1, {{10018, 1}, {10065, 1}, {103, 1}}}, {2, kSkill, 20}, {2, kErrands, 20}, {2, kBoss, 1},
    {2, kDonate, 1}, {2, kArena, 1}, {2, kDemons, 10}, {2, kOutlaws, 5}, {2, kActive, 40}, {2, kLevel, 40, 2},

    {3, kSkill, 30}, {3, kErrands, 30}, {3, kGuildTasks, 15}, {3, kBoss, 2}, {3, kDonate, 3}, {3, kArena, 3},
    {3, kDemons, 20}, {3, kOutlaws, 10}, {3, kChests, 10}, {3, kFriends, 5}, {3, kActive, 60, 2}, {3, kLevel, 45, 2},

    {4, kSkill, 40}, {4, kErrands, 40}, {4, kTraining, 1}, {4, kArena, 5, 2}, {4, kLogin, 2, 1, {{10042, 5}, {10065, 2}}},
    {4, kDemons, 40, 2}, {4, kActive, 80, 2}, {4, kLevel, 50, 2},

    {5, kSkill, 45}, {5, kErrands, 60}, {5, kGuildTasks, 30}, {5, kBoss, 6}, {5, kTrial, 3, 1, {{880, 2}, {10014, 1}}},
    {5, kLogin, 3}, {5, kTraining, 3, 2}, {5, kArena, 10, 2}, {5, kDemons, 60, 2}, {5, kOutlaws, 30, 2},
    {5, kActive, 100, 2}, {5, kLevel, 55, 2},

    {6, kLogin, 5}, {6, kErrands, 80}, {6, kSkill, 50, 2}, {6, kTrial, 5, 2}, {6, kTraining, 4, 2}, {6, kArena, 20, 2},
    {6, kLevel, 60, 2},

    {7, kLogin, 7, 2}, {7, kErrands, 120, 2}, {7, kGuildTasks, 60, 2}, {7, kBoss, 12, 2}, {7, kDonate, 15, 2},
    {7, kDemons, 120, 2}, {7, kOutlaws, 60, 2}, {7, kChests, 50, 2}, {7, kSkill, 60, 3}, {7, kTraining, 6, 3},
    {7, kArena, 30, 3}, {7, kLevel, 65, 3},

    {2, kChests, 5}, {2, kFriends, 3}, {2, kLogin, 1}, {4, kGuildTasks, 20, 2}, {6, kDemons, 90, 2},
    {7, kPetSkills, 1, 3, {{60042, 2}}},
};
// clang-format on

constexpr size_t kGroups = std::size(kGroupLevels), kFirstTask = 1 + kGroups;

// Group 3 takes level 40, so its name reads "40级" and its tab pictures end in "btn_40ji_00.png"
// and "btn_40ji_01.png".
constexpr Row groupRow(int group) {
    const int level = kGroupLevels[group - 1];
    const auto tab = [level](std::string_view state) {
        return RowText("godui/kaiFuHuoDong/muBiaoFuLi/btn_", level, state);
    };
    return {.cType = kGroup,
            .group = group,
            .level = level,
            .name = {"", level, "级"},
            .desc = "0",
            .weight = group,
            .icons = {tab("ji_00.png"), tab("ji_01.png")}};
}

// This is evaluated at compile time, so a task with a group outside 1 to 7 stops the build.
constexpr auto kRows = [] {
    std::array<Row, kFirstTask + std::size(kTasks)> rows;
    // Thresholds and awards pair up by position: 20 points go with ten of item 628, 100 points
    // with one of item 11124. The points of all 73 tasks add up to 112.
    rows[0] = {.cType = kPoints,
               .name = "积分奖励",
               .desc = "<color=0x630c00ff><size=22>完成目标得积分",
               .jiFenList = {20, 40, 60, 80, 100},
               .awardList = {{628, 10}, {951, 1}, {18002, 1}, {958, 1}, {11124, 1}}};
    for (size_t group = 1; group <= kGroups; ++group) rows[group] = groupRow(static_cast<int>(group));

    // Points one row before the first task, so that tasks[1] is rows[8]. Offset 0 is the last
    // group's row, which is why the id is raised before it is used.
    Row* const tasks = &rows[kFirstTask - 1];  // by id
    int id = 0, listed[kGroups] = {};
    for (const auto& [group, goal, target, points, awards] : kTasks) {
        ++id;
        // The level is the group's, not the goal's: the level task of group 1 has level 20 and
        // target 30. The weight counts up within the group, so the chest task with id 68 gets
        // weight 11 in group 2.
        tasks[id] = {.cType = kTask,
                     .id = id,
                     .group = group,
                     .level = kGroupLevels[group - 1],
                     .name = {goal.name},
                     .desc = {goal.before, target, goal.after},
                     .weight = ++listed[group - 1],
                     .jifen = points,
                     .totalCnt = target,
                     .url = goal.url,
                     .awardList = awards};
        // A task worth 2 points gives two each of items 3002 and 106.
        if (awards.empty()) tasks[id].awardList = {{3002, points}, {106, points}};
    }
    // Ids 32 and 33 both belong to group 4 and leave the loop with weights 4 and 5. Trading the
    // weights moves them in the list while their ids stay as they are.
    std::swap(tasks[32].weight, tasks[33].weight);  // the easy login goal stands before the arena's
    return rows;
}();

}  // namespace

std::span<const Row> data() { return kRows; }
const Row& getJiFenData() { return kRows[0]; }
std::span<const Row> getGroupData() { return data().subspan(1, kGroups); }
std::span<const Row> getTaskData() { return data().subspan(kFirstTask); }
const Row* getTaskInfoById(int id) { return Table::numbered(getTaskData(), id); }

}  // namespace vuro::MuBiaoFuLiConf
