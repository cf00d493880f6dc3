#include "config/activities/ActivityConf.h"

#include "config/Table.h"
#include "config/world/RowText.h"
#include "core/constants/Activities.h"

namespace vuro {
namespace {

constexpr int kAnyTeam = 0, kGuildBossIndex = 19;
constexpr std::string_view kToGuildSteward = "npc_200117";

struct Face {
    std::string_view icon, rewardTypeIcon;
    ActivityRow::Rewards reward;
    std::string_view link, desc;
};

constexpr auto kLevelLines = Table::make<61>([](int level) { return RowText("达到", level, "级"); });

constexpr ActivityRow activity(int id, std::string_view name, int level, int teamType, const Face& face) {
    return {.id = id,
            .name = name,
            .level = level,
            .weight = 100 + level / 10,
            .index = level,
            .teamType = teamType,
            .rwxsTxt = teamType == teamType_danRen  ? "单人"
                       : teamType == teamType_zuDui ? "组队"
                                                    : "单人/组队",
            .djxsTxt = kLevelLines[static_cast<size_t>(level)],
            .descContent = face.desc,
            .icon = face.icon,
            .rewardTypeIcon = face.rewardTypeIcon,
            .shape = 13,
            .dumpUrl = face.link,
            .reward = face.reward};
}

constexpr ActivityRow counted(ActivityRow row, int times, int points) {
    row.totalCnt = times;
    row.perHyValue = points;
    row.totalHyValue = times * points;
    return row;
}

constexpr ActivityRow daily(int id, std::string_view name, int level, int teamType, int times, int points,
                            const Face& face) {
    ActivityRow row = counted(activity(id, name, level, teamType, face), times, points);
    row.tuiJianNum = row.totalHyValue / 5;
    row.openDesc = "全天开启";
    row.hdsjTxt = "全天";
    return row;
}

// `hours` ends with the span of the day, as "周日22:00-23:00".
constexpr ActivityRow timed(int id, std::string_view name, int level, int teamType, std::string_view hours, int points,
                            const Face& face) {
    ActivityRow row = counted(activity(id, name, level, teamType, face), 1, points);
    row.type = ActivityRow::kTimed;
    row.openTime = hours.substr(hours.size() - 11, 5);
    row.openDesc = "开启";
    row.hdsjTxt = hours;
    return row;
}

// The timetable gives it an hour, but it can be joined at any other too.
constexpr ActivityRow anyTime(ActivityRow row) {
    row.hdsjTxt = "全天";
    return row;
}

constexpr ActivityRow announced(std::string_view started, ActivityRow row) {
    row.tipsDesc3 = started;
    row.tipsTime3 = 30;
    return row;
}

constexpr ActivityRow ofGuild(ActivityRow row) {
    row.factionFlag = 1;
    return row;
}

constexpr ActivityRow ranked(int weight, int index, int recommendation, int recommendedCount, ActivityRow row) {
    row.weight = weight;
    row.index = index;
    row.tuiJianNum = recommendation;
    row.taskTuiJianCnt = recommendedCount;
    return row;
}

constexpr ActivityRow kRows[] = {
    {.id = -1000,
     .name = "0",
     .type = ActivityRow::kLivenessChests,
     .weight = 101,
     .rwxsTxt = "0",
     .openTime = "0",
     .openDesc = "0",
     .hdsjTxt = "0",
     .djxsTxt = "0",
     .descContent = "0",
     .icon = "0",
     .dumpUrl = "0",
     .tipsDesc1 = "0",
     .tipsDesc2 = "0",
     .tipsDesc3 = "0",
     .reward = {5001, 103, 6379, 10018, 6089}},
    ranked(99, 1, 4, 0,
           timed(1, "曜穹之路", 40, teamType_danRen, "开服前七天20:00-21:00", 0,
                 {"500085", "icon_exp", {10000, 626, 10018, 10004}, "", "与实力相近的侠士捉对较量，按战绩排名领奖。"})),
    daily(1001, "西岐任务", 20, teamType_danRen, 20, 1,
          {"500002", "icon_exp", {10004, 10000}, "npc_140001", "替姜子牙跑腿办事。每天的前20个任务经验最多。"}),
    ofGuild(ranked(102, kGuildBossIndex, 2, 0,
                   daily(1003, "帮派boss", 20, teamType_danRen, 2, 5,
                         {"500000",
                          "icon_banggong",
                          {10005, 10006},
                          "ui_FactionBoss",
                          "与帮众轮番挑战帮派BOSS，造成的伤害越高，奖励越多。"}))),
    daily(1005, "竞技场", 20, teamType_danRen, 5, 3,
          {"500005", "icon_money", {10000, 10011}, "ui_ChallengeUI", "挑战其他侠士的队伍，获胜即可取得对方的名次。"}),
    daily(1009, "剿灭幻魔", 35, kAnyTeam, 3, 5,
          {"500009", "icon_exp", {10004, 103}, "activity_1009", "幻魔在野外现身，找到它们，为民除害。"}),
    daily(1010, "诛仙剑阵", 40, kAnyTeam, 1, 10,
          {"500021",
           "icon_stone",
           {10004, 613},
           "npc_140032",
           "四口仙剑高悬阵门，连破四关方有奖励，可得升星用的龙睛石。"}),
    ofGuild(announced("帮派闯关已经开始，是否前往？",
                      anyTime(timed(1013, "帮派闯关", 50, kAnyTeam, "周六22:00-23:00", 10,
                                    {"500014",
                                     "icon_banggong",
                                     {10005, 10004},
                                     kToGuildSteward,
                                     "帮众合力积累积分，达到目标即可领奖并进入下一关。"})))),
    daily(1014, "降妖除魔", 20, kAnyTeam, 20, 1,
          {"500015", "icon_exp", {10004, 10000}, "npc_140012", "奉李靖之命捉拿妖魔。领取双倍点数后经验加倍。"}),
    ofGuild(daily(1016, "帮派任务", 20, teamType_danRen, 10, 1,
                  {"500016", "icon_banggong", {10005, 10004}, kToGuildSteward, "为帮派出力，获得帮贡，每天10次。"})),
    daily(1017, "惩凶除恶", 26, teamType_danRen, 10, 1,
          {"500020", "icon_cangbaotu", {5100, 10000}, "npc_140005", "替官府缉拿凶徒，有机会缴获藏宝图。"}),
    ranked(105, 2, 4, 2,
           daily(1019, "酒池肉林", 48, teamType_zuDui, 2, 5,
                 {"500023", "icon_exp", {10004, 627}, "npc_140518", "结伴潜入酒池肉林，除掉蛊惑君王的妖孽。"})),
    daily(1022, "曜穹异境", 50, kAnyTeam, 1, 10,
          {"500017",
           "icon_stone",
           {612, 103, 10004},
           "npc_140003",
           "异境层层设险，连过三关方有奖励，可得升星用的凤瞳石。"}),
    daily(1027, "斩将曜穹", 35, kAnyTeam, 1, 10,
          {"500011", "icon_stone", {611, 103, 10004}, "npc_140037", "一路过关斩将，连胜五将登上曜穹台，方有奖励。"}),
    daily(
        1030, "问道书院", 25, kAnyTeam, 1, 10,
        {"500047", "icon_exp", {10004, 10000}, "npc_140001", "书院先生连出八题，同伴轮流作答，答错超过三题便告失败。"}),
    daily(1041, "每日分享", 20, teamType_danRen, 1, 0,
          {"500041", "icon_money", {10000}, "", "把你的江湖见闻分享给朋友。"}),
    daily(1042, "挑战地煞", 60, teamType_zuDui, ActivityRow::kNoLimit, 0,
          {"500042",
           "icon_stone",
           {10004, 613},
           "",
           "地煞星下凡，实力非同小可，请结伴前往。每天的前10场奖励最多，首胜另得龙睛石。"}),
    announced("阵营战已经开始，是否前往？",
              anyTime(timed(2001, "阵营战", 30, teamType_danRen, "周三21:00-22:00", 10,
                            {"500031",
                             "icon_money",
                             {10000, 10011},
                             "ui_CampUI",
                             "商周两军对垒。为你的阵营赢得积分，先达到目标的一方获胜。每天的第一轮奖励最多。"}))),
    timed(2002, "排位赛", 40, teamType_danRen, "周六、日21:00-22:00", 0,
          {"500032", "icon_money", {10000, 10011}, "", "带领星将与召唤兽争夺段位，每月为一个赛季。"}),
    ranked(102, 20, 0, 0,
           announced("曜穹奇缘已经开始，是否前往答题？",
                     anyTime(timed(2003, "曜穹奇缘", 40, teamType_danRen, "每天11:00-23:00", 10,
                                   {"500033",
                                    "icon_exp",
                                    {10004, 10000},
                                    "ui_AnswerUI",
                                    "认一认三界的人物与灵兽，答对有奖，还可以求助三次。"})))),
    timed(2004, "英雄大会", 50, teamType_zuDui, "周一、五21:00-23:00", 0,
          {"500034", "icon_exp", {10004, 609}, "", "天下英雄组队切磋，按积分论高下。"}),
    ofGuild(announced(
        "强盗闯进了帮派，是否回去迎敌？",
        anyTime(timed(
            2008, "帮派强盗", 20, kAnyTeam, "每天13:00-14:00", 5,
            {"500038", "icon_banggong", {10005, 10004}, kToGuildSteward, "强盗闯进了帮派，叫上帮众把他们赶出去。"})))),
    ofGuild(announced("帮派联赛已经开始，是否前往？",
                      anyTime(timed(2009, "帮派联赛", 45, kAnyTeam, "周二、四21:00-22:00", 10,
                                    {"500039",
                                     "icon_banggong",
                                     {10005, 10006},
                                     "ui_FactionFightDZ",
                                     "两帮对阵，攻破兵线，击败对方的统帅。每天的第一场奖励最多。"})))),
    ofGuild(announced(
        "齐心协力已经开始，是否前往？",
        anyTime(timed(2010, "齐心协力", 20, kAnyTeam, "周日22:00-23:00", 10,
                      {"500040", "icon_banggong", {10005, 10004}, kToGuildSteward, "集合帮派伙伴，一同完成任务。"})))),
    timed(2011, "角斗场", 40, teamType_danRen, "周日19:00-20:00", 0,
          {"500043", "icon_money", {10000, 609}, "", "独自入场，胜者留下，看谁站到最后。"}),
    timed(2012, "世界BOSS", 30, kAnyTeam, "每天12:00-12:30", 0,
          {"500044", "icon_money", {10000, 609}, "", "全服侠士共讨首领，按伤害排名领奖。"}),
    timed(2021, "心机大冒险", 30, teamType_danRen, "每天12:00-13:00", 0,
          {"500045", "icon_exp", {10004}, "", "是进是退，猜中别人的心思才能得利。"}),
    ofGuild(daily(
        2022, "帮派挑战", 35, teamType_danRen, ActivityRow::kNoLimit, 0,
        {"500046", "icon_banggong", {10005}, "ui_FactionChallenge", "十五道难关各有玄机，通关的帮众越多，奖励越多。"})),
};
static_assert(Table::isSorted(kRows));
static_assert(kRows[0].type == ActivityRow::kLivenessChests);

}  // namespace

std::span<const ActivityRow> ActivityConf::data() { return kRows; }

const ActivityRow* ActivityConf::getDataById(int id) { return Table::find(kRows, id); }

const ActivityRow& ActivityConf::livenessChests() { return kRows[0]; }

}  // namespace vuro
