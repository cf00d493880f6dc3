// The rows of the tasks beside the main story.

#include "config/tasks/StoryTaskConf.h"

namespace vuro {
namespace {

using Row = StoryTaskRow;

constexpr int kJiangZiya = 140001, kLiJing = 140012, kChallengeToken = 110, kDivineStone = 605;
constexpr int kMountainTrial = 17521, kArmyDuty = 30010;

constexpr Row errand(int id, std::string_view name, int taskClass, int giver, int nextId) {
    return {.taskId = id,
            .taskName = name,
            .taskClass = taskClass,
            .taskCancel = 1,
            .taskWeight = 10 * taskClass,
            .lastNpcId = giver,
            .talkAutoSelect = name,
            .money = 3000,
            .nextTaskId = {nextId, taskClass == kMountainTaskClass ? kMountainTrial : kArmyDuty}};
}

constexpr Row mountain(int id, std::string_view name, int nextId, std::string_view order) {
    Row row = errand(id, name, kMountainTaskClass, kJiangZiya, nextId);
    row.acceptNpcId = kJiangZiya;
    row.acceptTalk = order;
    return row;
}

constexpr Row army(int id, std::string_view name, std::string_view goal = {}, std::string_view action = {}) {
    Row row = errand(id, name, kArmyTaskClass, kLiJing, id + 1);
    row.taskDes = row.taskDetail = goal;
    row.action = action;
    return row;
}

constexpr Row buying(Row row) {
    row.taskType = Row::kBuysItem;
    return row;
}

constexpr Row counted(Row row) {
    row.schedule = "n/5";
    return row;
}

constexpr Row bringingSnow(Row row) {
    row.finishEffect = "snow";
    return row;
}

constexpr Row schoolChallenge(int stars, std::string_view name) {
    return {.taskId = kFirstSchoolChallenge + stars - 1,
            .taskName = name,
            .taskDes = "找#yellow散宜生#white开始挑战",
            .taskDetail = "战胜同门高手即可完成；一旦落败，任务即告失败。",
            .taskClass = kSideTaskClass,
            .taskCancel = 1,
            .taskWeight = 45,
            .tasklevel = -1,
            .action = "npc_140072",
            .money = 50000 * stars,
            .rewards = {{0, stars == 3 ? kDivineStone : kChallengeToken, 1}}};
}

constexpr Row kRows[] = {
    {.taskId = 30000,
     .taskName = "[日常]西岐山任务",
     .taskDes = "向#yellow姜子牙#white领差事",
     .taskDetail = "姜子牙有做不完的差事。每日前20件的经验最多，每件抵得上一级的一成。",
     .taskClass = kSideTaskClass,
     .firstNpcId = kJiangZiya,
     .taskTalkid = 30000},
    mountain(30001, "[西岐山]寻人", 30002, "军中伤药不多了。替老夫去问问#red孙郎中</color>，新药几时能配好。"),
    mountain(30002, "[西岐山]战斗", 30003, "运药的车在北门叫#red山贼</color>劫了。连伤兵的药也抢！去把它追回来。"),
    buying(mountain(30003, "[西岐山]寻物", 30004,
                    "药追回来了，守门的卫兵却等不及煎药。先带一份#red回春散</color>来，商会有卖。")),
    mountain(30004, "[西岐山]使用物品", 30005,
             "卫兵说，打伤他的不是山贼，是莲塘边的一团#red妖气</color>。带上这些物资，去布一座迷阵困住它。"),
    bringingSnow(mountain(30005, "[西岐山]祈雪", 30006,
                          "阵中困住的是一只旱魃，今冬无雪，都是它闹的！快去请#red慧明</color>师父一同祈雪。")),
    counted(mountain(30006, "[西岐山]巡逻", 30001,
                     "好雪！雪地藏不住脚印。城里混进了朝歌的#red探子</color>，你去街上巡视一番。")),
    {.taskId = kArmyDuty,
     .taskName = "[支线]军中差遣",
     .taskDes = "替#yellow李靖#white办理军务",
     .taskDetail = "大军将发，李靖正缺人手。",
     .schedule = "n/2",
     .taskClass = kSideTaskClass,
     .taskCancel = 1,
     .taskWeight = 35,
     .tasklevel = 45,
     .firstNpcId = kLiJing,
     .taskTalkid = kArmyDuty,
     .finishTalk = "李总兵托我带话：军务办得利落，多谢少侠。",
     .taskChick = kArmyTaskClass,
     .money = 5000,
     .rewards = {{0, 303, 2}}},
    army(30011, "[军务]寻宠"),
    army(30012, "[军务]寻药"),
    army(30013, "[军务]寻书"),
    army(30014, "[军务]寻盔"),
    army(30015, "[军务]寻装备"),
    army(30016, "[军务]布阵"),
    army(30017, "[军务]宣旨"),
    army(30018, "[军务]驮兽", "买一头#yellow野猪#white给#yellow李靖", "ui_StarGeneralShopUI_200"),
    army(30019, "[军务]收集", "到关卡中为#yellow李靖#white收集军需", "ui_FromMission_item_3101"),
    {.taskId = 30020,
     .taskName = "[支线]厉兵秣马",
     .taskDes = "升到#yellow80级",
     .taskDetail = "伐纣之前，还须多加历练。",
     .taskClass = kSideTaskClass,
     .taskWeight = 50,
     .tasklevel = -1,
     .taskTuiJian = {80, 1009}},
    schoolChallenge(1, "[挑战]一星职业挑战"),
    schoolChallenge(2, "[挑战]二星职业挑战"),
    schoolChallenge(3, "[挑战]三星职业挑战"),
};

}  // namespace

std::span<const StoryTaskRow> StoryTaskConf::errands() { return kRows; }

}  // namespace vuro
