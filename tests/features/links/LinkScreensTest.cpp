#include "core/state/CrossServer.h"
#include "features/chat/ChatLines.h"
#include "features/links/Linked.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/gates/OpenFunctions.h"
#include "model/tasks/MissionData.h"

namespace vuro {
namespace {

using namespace testing;
using LinkScreens = Linked;
using ScreenKeys = Linked;

// Listens to the member that the expected line names.
void listenFor(const std::string& call) {
    const size_t dot = call.find('.');
    CallLog::listen(call.substr(0, dot), call.substr(dot + 1, call.find('(') - dot - 1));
}

TEST_F(LinkScreens, HandTheirPartsToTheWindow) {
    setLevel(80);
    openFunctions().open(g_OpenFunFORGE);
    const std::pair<const char*, Texts> cases[] = {
        {"ui_ExchangeUI_5_105", {"ExchangeUI.showUIById(5,105)"}},
        {"ui_KFHDBaseUI_3_1010000007", {"KFHDBaseUI.showKFHDByType(3,1010000007)"}},
        {"ui_KFHDBaseUI_x", {"KFHDBaseUI.showKFHDByType(0,)"}},
        {"ui_MallUI_103", {"MallUI.showMallUI(103)"}},
        {"ui_MallUI_1e3", {"MallUI.showMallUI()"}},
        {"ui_MountFly_201", {"MountFly.setMountById(201)"}},
        {"ui_EquipForging_1", {"EquipForging.showUIByItemUseUrl(1)"}},
        {"ui_EquipForging_1_2", {"EquipForging.showUIByItemUseUrl(1,2)"}},
        {"ui_MarketType_1__3", {"Market.searchItemByType(1,0,3,0,0,0)"}},
        {"ui_StarGeneralShopUI_402", {"StarGeneralShopUI.showBuyPetByPetId(402,true,9)"}},
        {"ui_StarGeneralUI_1_3", {"SummonBeastUI.showTab(1,3)"}},
        {"ui_StarGeneralUI_1_3_2", {"SummonBeastUpgradeUI.selectItemIndex(2)", "SummonBeastUI.showTab(1,3)"}},
        {"ui_StarGeneralUI_2_3_2", {"SummonBeastUI.showTab(2,3)"}},
        {"ui_SignRewardsUI", {"RewardUI.showRewardByType(1)"}},
        {"ui_RewardUI_7_18050401", {"RewardUI.showRewardByType(7,18050401)"}},
        {"activity_1", {"KavremorZhiLuUI.gotoKavremorZhiLu()"}},
    };
    for (const auto& [link, calls] : cases) {
        for (const std::string& call : calls) listenFor(call);
        EXPECT_TRUE(FuncKey::goTo(link, "", 9));
        EXPECT_EQ(CallLog::take(), calls) << link;
    }

    listenFor("YjlcTwoRewardUI.Show()");
    HomeShortcuts::setHomeBtnData(HomeShortcuts::kPermanentRechargeGroup, {.btnType = 51, .id = 2});
    HomeShortcuts::ShowHomeBtnData();
    FuncKey::goTo("ui_RewardUI_7_18050401");
    EXPECT_THAT(CallLog::take(), ElementsAre("YjlcTwoRewardUI.Show()"));
}

TEST_F(LinkScreens, OpenARegisteredWindowOrNothing) {
    const std::pair<const char*, Texts> cases[] = {
        {"ui_SystemSetUp", {"SystemSetUp"}},
        {"ui_ItemSourceTips_104", {"ItemSourceTips"}},
        {"ui_MallUI_103", {"MallUI"}},
        {"ui_heroBookMain", {"HeroBookMain"}},
        {"ui_PetEquipDevelopUI", {}},
        {"ui_ItemSourceTips", {}},
        {"ui_ItemSourceTips_99999999999", {}},
        {"ui_JrdjdhUI", {}},
        {"ui_../../NoSuchWindow", {}},
        {"ui_", {}},
        {"ui", {}},
        {"unknown_SystemSetUp", {}},
    };
    for (const auto& [link, windows] : cases) {
        EXPECT_TRUE(FuncKey::goTo(link)) << link;
        EXPECT_EQ(takeWindows(), windows) << link;
    }
    EXPECT_THAT(game.takeNotices(), IsEmpty());

    ChatLines::getInstance().curChannel = factionChannel;
    for (const char* link : {"ui_ChatPanel_5", "ui_ChatPanel_nowhere", "ui_ChatPanel_"}) {
        FuncKey::goTo(link);
        EXPECT_EQ(ChatLines::getInstance().curChannel, worldChannel) << link;
    }
    FuncKey::goTo("ui_BuyVitalityTips");
    EXPECT_TRUE(game.waitFor("btnBuyVitality"));
}

TEST_F(LinkScreens, AGateRefusesWithItsNoticeAndOpensAtItsLevel) {
    const struct {
        const char *link, *notice;
        int level = 0;
        const char* window = nullptr;
    } cases[] = {
        {"ui_FactionBoss", "你还没有帮派，请先加入帮派"},
        {"ui_FactionJiTian", "你还没有帮派，请先加入帮派"},
        {"ui_EquipForging", "该功能40级开放"},
        {"ui_BabyUI_2", "你还没有宝贝，无法使用！"},
        {"ui_SummonSkillChange", "该功能还未开放！"},
        {"ui_DaLaBaChatUI", "40级后才可以使用喇叭功能"},
        {"ui_Market", "45级开放市场功能", 45, "Market"},
        {"ui_StoneInlay", "52级开启装备镶嵌功能！", 52, "StoneInlay"},
        {"ui_StoneCompose", "52级开放星石合成功能", 52, "StoneCompose"},
        {"ui_MountFly", "主角达到80级才开放飞行坐骑", 80, "MountFly"},
    };
    for (const auto& each : cases) {
        setLevel(std::max(each.level - 1, 1));
        EXPECT_FALSE(FuncKey::goTo(each.link)) << each.link;
        EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr(each.notice)));
        EXPECT_THAT(takeWindows(), IsEmpty()) << each.link;
        game.wait(4);  // the same notice isn't shown twice at a time
        if (!each.window) continue;
        setLevel(each.level);
        EXPECT_TRUE(FuncKey::goTo(each.link));
        EXPECT_THAT(takeWindows(), ElementsAre(each.window));
    }
    EXPECT_THAT(sent("c2s_faction_pray_info"), IsEmpty());
}

TEST_F(LinkScreens, ACrossServerRefusesEveryKind) {
    crossServer().g_KUAFU_SEV = true;
    for (const char* link : {"ui_SystemSetUp", "commit_npc_140003", "fun_faction"})
        EXPECT_FALSE(FuncKey::goTo(link, "", 5));
    EXPECT_THAT(game.takeNotices(), AllOf(Not(IsEmpty()), Each(HasSubstr("跨服竞技场禁止该操作"))));
    EXPECT_THAT(takeWindows(), IsEmpty());
    EXPECT_THAT(sent("c2s_task_client_set"), IsEmpty());
    EXPECT_THAT(sent("c2s_faction_map_in"), IsEmpty());
}

TEST_F(ScreenKeys, OpenTheirWindowFromTheirLevelOn) {
    const struct {
        const char* key;
        int level;
        Texts windows;
        const char* notice = nullptr;
    } cases[] = {
        {"RanseUI", 25, {}, "染色功能26级开放"},
        {"RanseUI", 26, {"RanseUI"}},
        {"RanseWQUI", 49, {}, "百变神武功能50级开放"},
        {"StarGeneralScoreUI", 39, {}, "等级不足40级，无法查看"},
        {"StarGeneralScoreUI", 40, {"StarGeneralScoreUI"}},
        {"ZYGLY_OP_1", 59, {}, "60级才能更换职业"},
        {"ZYGLY_OP_1", 60, {"ChangeJobUI"}},
        {"ZYGLY_OP_2", 59, {}, "60级更换职业后才能使用星石转换功能"},
        {"FactionBoss", 60, {}, "你还没有帮派，请先加入帮派"},
        {"house_forniture", 1, {"HouseShop"}},
        {"ZYTZ_about", 1, {"HellRuleUI"}},
        {"SystemSetUp", 1, {"SystemSetUp"}},
        {"SummonSkillChange", 1, {}},
        {"NoSuchWindow", 1, {}},
    };
    for (const auto& each : cases) {
        setLevel(each.level);
        game.sayScript("s2cShowUiFn", Value::table({{"uikey", each.key}}));
        EXPECT_EQ(takeWindows(), each.windows) << each.key;
        const Texts notices = game.takeNotices();
        ASSERT_EQ(notices.size(), each.notice ? 1u : 0u) << each.key;
        if (each.notice) {
            EXPECT_THAT(notices[0], HasSubstr(each.notice));
        }
    }
}

TEST_F(ScreenKeys, HandTheirFieldsOn) {
    const std::pair<const char*, Texts> cases[] = {
        {R"({"uikey": "LeiTaiUI"})", {"LeiTaiUI.ShowPanelByType(1)"}},
        {R"({"uikey": "LeiTaiUI", "tabIndex": 2})", {"LeiTaiUI.ShowPanelByType(3)"}},
        {R"({"uikey": "ZYTZ_rank"})", {"RankUI.showRank(12)"}},
        {R"({"uikey": "hydhdIndex", "tabIndex": 7})", {"RewardUI.showRewardByType(14,7)"}},
        {R"({"tabIndex": 2})", {}},
    };
    for (const auto& [request, calls] : cases) {
        for (const std::string& call : calls) listenFor(call);
        game.sayScript("s2cShowUiFn", json(request));
        EXPECT_EQ(CallLog::take(), calls) << request;
    }

    MissionData::state().maxEliteChap = 4;
    for (const char* request :
         {R"({"uikey": "MissionUI", "tabIndex": 1, "chap": "2", "checkpoints": 3})",
          R"({"uikey": "MissionUI", "tabIndex": "1"})", R"({"uikey": "MissionUI", "tabIndex": 2})"})
        game.sayScript("s2cShowUiFn", json(request));
    game.sayScript("npcShowPurgatoryUI", {});
    EXPECT_THAT(sent("sendMissionInfo"), ElementsAre(json(R"({"chap": 2})"), json(R"({"chap": 4})")));
    EXPECT_THAT(sent("sendPurgatoryDungeonList"), SizeIs(1));
}

TEST_F(ScreenKeys, AskBeforeJoiningAndRunTheNpcsBar) {
    game.sayScript("s2cShowUiFn", json(R"({"uikey": "ZYTZ_three", "tabIndex": "是否参加#cc005三人挑战#ccend？"})"));
    EXPECT_TRUE(game.seesText("是否参加"));
    EXPECT_FALSE(game.seesText("#cc005"));
    EXPECT_THAT(sent("ZYTZ_join_three"), IsEmpty());
    game.tap("btn_sure");
    EXPECT_THAT(sent("ZYTZ_join_three"), SizeIs(1));

    game.sayScript("s2cShowUiFn", json(R"({"uikey": "NpcProgressBar", "msg": "采药中"})"));
    EXPECT_EQ(game.textOf("labelTxt"), "采药中");
}

}  // namespace
}  // namespace vuro
