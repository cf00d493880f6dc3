#include "features/links/ScreenKeys.h"

#include <algorithm>

#include "base/Log.h"
#include "config/rewards/OtherKindsConf.h"
#include "core/constants/Items.h"
#include "core/constants/Missions.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/links/Link.h"
#include "features/missions/MissionScreens.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/RewardTypes.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/OpenBy.h"
#include "ui/page/OpenPages.h"
#include "ui/page/uisys.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/ResultTips.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

namespace {

using Action = std::function<void(const Value& request)>;
using UIManager::callUIFunction;

constexpr int kScoreGate = 11;
constexpr int kCatalogueTab = 4;

// Their key is their name, and they take no argument.
constexpr std::string_view kPlainWindows[] = {"AnswerUI",       "ChallengeUI",      "JBYntdUI",    "KavremorZhiLuUI",
                                              "KuaFuLeader",    "KuaFuTTSUI",       "LeiTaiInput", "PetEquipForgingUI",
                                              "QingLvHBUI",     "QingRenJie_HBUI",  "RanseCBUI",   "RanseZQUI",
                                              "ResolveEquipUI", "TianGangMiZangUI", "TrainingUI"};

int ownLevel() { return OwnPlayer::getInstance().getSelfLevel(); }

void nothing(const Value&) {}

Action help(std::string_view key) {
    return [key](const Value&) { Func::showHelpDescByKey(key); };
}

Action guildHelp(int id) {
    return [id](const Value&) { showHelpText(id); };
}

Action dungeons(int kind) {
    return [kind](const Value&) { FbEnterData::show(kind); };
}

Action fromLevel(int level, std::string_view notice, Action open) {
    return [=](const Value& request) {
        if (allowedOrTell(ownLevel() >= level, notice)) open(request);
    };
}

void openChapter(const Value& request) {
    MissionData::checkMaxMission();
    const Value& tab = request["tabIndex"];
    if (tab != 1 && tab != 2) return;
    const int highest = tab == 1 ? MissionData::state().maxNormalChap : MissionData::state().maxEliteChap;
    MissionData::show(request["chap"].toInt(highest), tab == 1 ? g_MISSION_INDEX_NORMAL : g_MISSION_INDEX_ELITE, false,
                      request["checkpoints"].maybeInt());
}

void openStage(const Value& request) {
    const Value stage = Value::table({{"chapType", request["tabIndex"].maybeInt()},
                                      {"chap", request["chap"].maybeInt()},
                                      {"num", request["checkpoints"].maybeInt()}});
    MissionData::getAllMissionInfo(unlessAnotherOpens([stage] { uisys::winUI::showUI("MissionInfoUI", stage); }));
}

void showProgressBar(const Value& request) {
    if (NpcProgressBar* bar = tips::show<NpcProgressBar>(Vec2())) bar->progressStart(request["msg"].toText());
}

void openSchoolChallenge(const Value& request) { callUIFunction("SchoolChallengeUI", "showWith", request["tabIndex"]); }

void askToJoinThree(const Value& request) {
    tips::ask(
        {.text = ChatColorChange(request["tabIndex"].toText(), 1), .onSure = [] { NetSendScript("ZYTZ_join_three"); }});
}

void openHouseTasks(const Value&) {
    UIManager::closeUI("SHBuyUI");
    openBy("HouseTaskList", "Show");
}

void handInDumplings(const Value&) {
    const std::function<void(int64_t)> send = [](int64_t oid) {
        NetSendScript("c2s_dwj_cmt", Value::table({{"1", oid}}));
    };
    openBy("CommitTaskItemUI", "showCommitItemByType", g_ITEM_TYPE_67, Value::opaque(send));
}

void openScores(const Value&) {
    const auto refusal = OtherKindsConf::refusalAt(kScoreGate, ownLevel());
    if (allowedOrTell(!refusal, refusal.value_or(""))) openBy("StarGeneralScoreUI", "ShowByNpc");
}

void openPetCatalogue(const Value& request) {
    UIManager::closeUI("SummonBeastUI");
    openBy("SummonBeastUI", "showTab", kCatalogueTab);
    callUIFunction("SummonBeastUI", "setSelectStarGeneralByPetId", request["tabIndex"].maybeInt());
}

void askFestivalGoods(const Value& request) { openBy("JrdjdhUI", "askGoodsData", request["tabIndex"]); }

struct ScreenKey {
    std::string_view key;
    Action open;
};

const ScreenKey kScreenKeys[] = {
    {"npcShowHeartDemonUI", nothing},
    {"PetList", nothing},
    {"SummonSkillChange", nothing},
    {"XingShenMoBaiTouPiaoUI", nothing},

    // Help texts
    {"HeroConvention", help("HeroConvention")},
    {"TslsHelp", help("TslsHelp")},
    {"HuanTaskHelp", help("HuanTaskHelp")},
    {"MarryHelp", help("MarryHelp")},
    {"FightActivityDesc", help("FightActivityDesc")},
    {"ZYTZ_about", help("SchoolChallenge")},
    {"YXTZ_about", help("YingXiongTiaoZhanDesc")},
    {"ZMWD_about", help("ZhenMoWeiDaoDesc")},
    {"GQ_about", help("GuoQingDesc")},
    {"JRLB_about", help("JieRiLiBaoDesc")},
    {"CDA_about", help("JDCDesc")},
    {"DLD_about", help("DaLuanDouDesc")},
    {"MS_2", help("MarryFPHelp")},
    {"MS_3", help("MarryFightHelp")},
    {"CWB_About", help("WorldBossDesc")},
    {"shenXingTaiBaoAbout", help("ShenXingTaiBaoDesc")},
    {"QMJ2", help("QingMingJieDesc")},
    {"LDJ_about", help("LaoDongJieDesc")},
    {"LDJ_HS_about", help("LaoDongJieLanDuoDesc")},
    {"XST_About", help("XingShenTaDesc")},
    {"BPBHH_about", help("BPBHHDesc")},
    {"JBS_about", guildHelp(58)},
    {"KuaFuHelpUI", guildHelp(52)},

    // Rankings
    {"FightActivitySeniority", opening("RankUI", "showRank", 10)},
    {"ZYTZ_rank", opening("RankUI", "showRank", 12)},
    {"yingXiongTiaoZhanRankUI", opening("RankUI", "showRank", 13)},
    {"shenXingTaiBaoRank", opening("RankUI", "showRank", 17)},
    {"QMJ1", opening("JRHDRankUI", "Show")},
    {"StarGeneralScoreUI", openScores},

    // Shops and rewards
    {"ExchangeUI", [](const Value& request) { openBy("ExchangeUI", "Show", request["tabIndex"].maybeInt()); }},
    {"CDA_DuiHUan", opening("ExchangeUI", "Show", 6)},
    {"DuiHuan_zhiYeDaTiaoZhan", opening("ExchangeUI", "Show", 5)},
    {"JBS_duihuan", opening("KuaFuJBSDH", "askGoodsData", 14)},
    {"ZQJ_LD", askFestivalGoods},
    {"ExchangeItemUI", askFestivalGoods},
    {"BuyJrdjUI", opening("BuyItemByMoneyUI", "c2s_zqj_qst_item")},
    {"DWJXianRouGouMai", opening("BuyItemByMoneyUI", "dwj_item")},
    {"WorldBossShopUI", opening("WorldBossShopUI", "c2s_wbs_info")},
    {"redeem", opening("ExchangeCodeUI", "Show")},
    {"hydhdIndex",
     [](const Value& request) { openBy("RewardUI", "showRewardByType", RewardType::hydhdIndex, request["tabIndex"]); }},

    // Tasks
    {"NpcProgressBar", showProgressBar},
    {"NpcFightConfirm", [](const Value&) { StoryTaskData::showNpcFightConfirmUI(); }},
    {"TeachingFight", [](const Value& request) { showTeachingFight(request["id"].maybeInt()); }},
    {"caiquan", [](const Value& request) { openBy("TaskMoraUI", "showByNpcId", request["npc_id"]); }},
    {"dati", opening("TaskPuzzleUI", "Show")},
    {"DWJZongZiShangJiao", handInDumplings},
    {"JB_LianYao", opening("CommitTaskItemUI", "showCommitItemByType", kAlchemyGoods)},

    // Fights and events
    {"MissionUI", openChapter},
    {"MissionInfoUI", openStage},
    {"npcShowTreasureUI", dungeons(FbEnterData::kTreasure)},
    {"npcShowPurgatoryUI", dungeons(FbEnterData::kPurgatory)},
    {"ZdfbUI", opening("zdfb_rkui", "Show")},
    {"Chanllenge", opening("ChallengeUI", "Show")},
    {"npcShowConvoyUI", opening("EscortUI", "Show")},
    {"FightActivityUI", opening("FightActivityMate", "showUI", true)},
    {"ActivityMate", opening("FightActivityMate", "showUI", true)},
    {"CampUI", opening("CampUI", "requestShow")},
    {"FactionBoss",
     [](const Value&) {
         if (needsGuild()) openBy("FactionBoss", "Show");
     }},
    {"s2c_ZYTZ_select", openSchoolChallenge},
    {"ZYTZ_three", askToJoinThree},
    {"LeiTaiUI",
     [](const Value& request) { openBy("LeiTaiUI", "ShowPanelByType", int64_t{request["tabIndex"].toInt()} + 1); }},
    {"CDA_Video", [](const Value& request) { openBy("JDCVideoUI", "showUI", request["tabIndex"]); }},
    {"KuaFuDLDTTUI", opening("KuaFuDLDTTUI", "askData")},
    {"KuaFuZhanDui", opening("KuaFuZhanDui", "ShowById")},
    {"JrdtUI", opening("JrdtUI", "askJrdtData")},
    {"YxdtUI", opening("YxdtUI", "askJrdtData")},
    {"JBQxqlUI", opening("JB_QxqlUI", "Show")},

    // The role, its pets and its items
    {"RanseWQUI", fromLevel(50, "百变神武功能50级开放", opening("RanseWQUI", "Show"))},
    {"RanseUI", fromLevel(26, "染色功能26级开放", opening("RanseUI", "Show"))},
    {"ZYGLY_OP_1", fromLevel(60, "60级才能更换职业", opening("ChangeJobUI", "Show"))},
    {"ZYGLY_OP_2", fromLevel(60, "60级更换职业后才能使用星石转换功能",
                             [](const Value& request) { openBy("StoneChange", "setDataAndShow", request["count"]); })},
    {"PetTuJian", openPetCatalogue},
    {"PetGiveUpUI", opening("SummonBeastUI", "showGiveUpPetUI")},
    {"SummonBeastCombinUI", opening("SummonBeastCombinUI", "showSummonBeastCombinUI")},
    {"PetEquipResolveUI", opening("PetDecomposeUI", "Show")},
    {"ItemsMakeUI", opening("ItemsMakeUI", "showUI", 1)},
    {"DWJZongZiZhiZuo", opening("ItemsMakeUI", "showUI", 2)},
    {"EquipUpStarUI", opening("EquipUpStarUI", "showUI", true)},
    {"EquipDownStarUI", opening("EquipDownStarUI", "showUI", true)},
    {"ShiPinSXUI", opening("ShiPinUI", "showUI", 1)},
    {"ShiPinXLUI", opening("ShiPinUI", "showUI", 2)},

    // The house
    {"house_task", openHouseTasks},
    {"house_list", opening("HouseList", "Show")},
    {"house_glf", opening("HouseYJMoney", "Show")},
    {"buy_house", opening("HouseBuy", "Show")},
    {"house_forniture", opening("HouseShop", "Show")},
};

}  // namespace

void s2cShowUiFn(const Value& request) {
    if (!request.has("uikey")) return;
    const std::string key = request["uikey"].toText();
    if (const ScreenKey* row = std::ranges::find(kScreenKeys, key, &ScreenKey::key); row != std::end(kScreenKeys))
        return row->open(request);
    if (std::ranges::count(kPlainWindows, key) > 0) return openBy(key, "Show");
    if (!UIManager::showUI(key)) cclogex("uikey:", key);
}

}  // namespace vuro
