// The rows of the tasks beside the main story.

#include "config/tasks/StoryTaskConf.h"
#include "core/constants/Items.h"

namespace vuro {
namespace {

using Row = StoryTaskRow;

constexpr int kJiangZiya = 140001, kLiJing = 140012, kDivineStone = 605;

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
            .taskWeight = 45,
            .tasklevel = -1,
            .action = "npc_140072",
            .money = 24000 * stars * stars,
            .rewards = {{0, stars == 3 ? kDivineStone : kChallengeToken, 1}}};
}

constexpr Row kRows[] = {
    {.taskId = 30000,
     .taskName = "[日常]西岐山任务",
     .taskDes = "向#yellow姜子牙#white领差事",
     .taskDetail = "姜子牙有做不完的差事。每日前20件的经验最多，十件便抵一级。",
     .taskClass = kSideTaskClass,
     .firstNpcId = kJiangZiya,
     .taskTalkid = 30000},
    mountain(30001, "[西岐山]寻人", 30002, "军中伤药不多了。替老夫去问问#red孙郎中</color>，新药几时能配好。"),
    mountain(30002, "[西岐山]战斗", 30003, "运药的车在北门叫#red山贼</color>劫了。连伤兵的药也抢！去把它追回来。"),
    buying(mountain(30003, "[西岐山]寻物", 30004,
                    "药追回来了，守门的卫兵却等不及煎药。先带一份#red回春散</color>来，商会有卖。")),
    mountain(30004, "[西岐山]使用物品", 30005,
             "卫兵说，打伤他的不是山贼，是莲塘边的一团#red妖气</color>。带上这面令旗，去布一座迷阵困住它。"),
    bringingSnow(mountain(30005, "[西岐山]祈雪", 30006,
                          "阵中困住的是一只旱魃，今冬无雪，都是它闹的！快去请#red慧明</color>师父一同祈雪。")),
    counted(mountain(30006, "[西岐山]巡逻", 30041,
                     "好雪！地一湿，就藏不住脚印了。城里混进了朝歌的#red探子</color>，你去街上巡视一番。")),
    mountain(30041, "[西岐山]寻人", 30042,
             "脚印到城西就断了。那里的长明灯昨夜灭了一盏，三十年来头一回。去问问#red守灯人</color>。"),
    mountain(30042, "[西岐山]寻人", 30043,
             "灯是他自己吹的！灯下躲着个哭鼻子的探子，怕人瞧见。才十二岁，光着脚走了三百里。去问问#red钱掌柜</"
             "color>，可有合脚的棉鞋。"),
    mountain(30043, "[西岐山]战斗", 30044,
             "钱掌柜概不赊账，鞋是白送的。孩子一穿上就全招了：娘扣在城东的#red黑衣刺客</"
             "color>手里，画不出城防图就别想见她。去，接人！"),
    mountain(
        30044, "[西岐山]寻人", 30045,
        "娘儿俩抱着哭了半个时辰，老夫的袖子也湿了。总得有个住处：去问问#red周管家</color>，他家老爷的空院子，借不借。"),
    mountain(30045, "[西岐山]宣旨", 30046,
             "他说老爷吩咐过，不租也不借，可没说不许有人替他把灯点上。好个周管家！军中还缺人手，去城北念一念#red募兵令<"
             "/color>，嗓门要大。"),
    mountain(30046, "[西岐山]寻人", 30047,
             "令一念完，头一个报名的是位八十岁的老丈。去问问#red王铁匠</color>，可有轻一些的盔甲。"),
    mountain(30047, "[西岐山]布阵", 30048,
             "那老丈竟是王铁匠的爹！年年报名，年年打一副新的。今年派他在城南站岗，就是风大。去他身后#red布一座阵</"
             "color>。就说是御敌，其实挡风。"),
    mountain(
        30048, "[西岐山]战斗", 30049,
        "阵里太暖和，招来一只#red灯笼怪</color>。它说是给老丈照个亮，顺便烤芋头，把草料也烤了！老丈舍不得赶，你去。"),
    mountain(30049, "[西岐山]寻人", 30050,
             "采莲丢了小木船，急得饭也不吃。#red小虎子</color>整日满街跑，去问问他瞧见没有。"),
    counted(mountain(30050, "[西岐山]巡逻", 30051,
                     "是他拿的。他写了封信放在船上，让水漂给出征的爹。莲塘的水哪里流得到军营……你沿塘边走一趟，把#"
                     "red小船</color>找回来，别叫他看见。")),
    mountain(30051, "[西岐山]寻人", 30052,
             "信上只有五个字：“爹，我吃饱了。”拿去给#red李靖</color>，问问他军中可有这个人。"),
    buying(mountain(30052, "[西岐山]寻物", 30053,
                    "李靖说，那是他帐前最不怕死的一个。读完信，怕了。他只托了一件事：孩子咳嗽，又怕苦。带份#red回春散</"
                    "color>来，老夫给他兑上蜜。")),
    mountain(30053, "[西岐山]战斗", 30054,
             "蜜罐叫一只#red小狐狸</"
             "color>抱走了，还留下一张欠条：“弟弟也咳嗽，开春就还。”去讨一半回来。欠条别撕，字写得不错。"),
    bringingSnow(mountain(30054, "[西岐山]祈雪", 30001,
                          "雪太薄，孩子们的雪人还没有头。再去求求#red慧明</color>师父，多下一个时辰，就说是军务。")),
    {.taskId = kArmyDuty,
     .taskName = "[支线]军中差遣",
     .taskDes = "替#yellow李靖#white办理军务",
     .taskDetail = "大军将发，李靖正缺人手。",
     .schedule = "n/5",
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
