#include "features/home/HomeUI.h"

#include <set>

#include "core/constants/Functions.h"
#include "engine/world/SceneManager.h"
#include "features/chat/ChatLines.h"
#include "features/entry/InWorld.h"
#include "features/home/HomeButtons.h"
#include "features/home/HomeState.h"
#include "features/login/LoginFlow.h"
#include "model/gates/OpenFunctions.h"
#include "model/guild/GuildWar.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/StoryTaskData.h"
#include "network/Protocol.h"
#include "server/features/tasks/Tasks.h"
#include "support/CallLog.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "world/click/DelayedTask.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/BattleHud.h"
#include "world/player/ObjectManager.h"
#include "world/team/Team.h"

namespace vuro {
namespace {

using namespace testing;

constexpr int kCrane = 201;

Node& child(std::string_view path) {
    Node* const found = HomeUI::get()->getChild(path);
    if (!found) throw std::runtime_error(valueToString("no widget ", path));
    return *found;
}

// One widget of each part of the screen.
std::string partsShown(const Game& game) {
    std::string shown;
    for (const auto& [part, widget] : {std::pair{"head", "btnRole"},
                                       {" chat", "btnChat"},
                                       {" row", "btnPet"},
                                       {" plate", "txtMapName"},
                                       {" tasks", "tabTask"},
                                       {" top", "btnChest"}}) {
        if (game.sees(widget)) shown += part;
    }
    return shown;
}

void sayMapType(InWorld& game, int type) { game.sayScript("s2c_instance_info", Value::table({{"type", type}})); }

void holdTasks() {
    for (const int id : {1001, 2001}) StoryTaskData::store({.taskID = id});
}

TEST(HomeUI, HasEveryWidgetThatIsLookedUpAndNoNameTwice) {
    const InWorld game;
    for (const char* path :
         {"PanelHead__btnStarFight", "PanelHead__imgFightTips", "PanelHead__PanelPet",
          "PanelMap__PanelTopBtn__btnActivity", "PanelMap__PanelBtn", "PanelMap__PanelOpen", "PanelMap__btnChest",
          "PanelMap__btnPvp", "PanelMap__btnPk", "PanelIcon__PanelV__PV__btnTask", "PanelIcon__btnBackpack",
          "PanelIcon__btnTempBack", "PanelChat__clippingChatPanel__chatPanel__btnChat",
          "PanelChat__clippingChatPanel__chatPanel__btnFriend", "ScrollTask", "reconnectUI__btnReturnLogin"})
        EXPECT_TRUE(HomeUI::get()->getChild(path)) << path;
    EXPECT_TRUE(child("btnStarFight").child(1999952));
    for (const std::string_view name : Home::mFightPanelBtnList) EXPECT_TRUE(child("PanelMap").find(name));
    for (const auto& set : {Home::HomeBtnList(), Home::MoreBtnList()}) {
        for (const std::string_view name : set) EXPECT_TRUE(child("PanelIcon").find(name));
    }

    std::set<std::string> names;
    const std::function<void(const Node&)> check = [&](const Node& node) {
        const bool unnamed = node.name().empty() || node.name() == "scrollContent";
        EXPECT_TRUE(unnamed || names.insert(node.name()).second) << node.name();
        EXPECT_FALSE(node.tag() >= 1000 && node.tag() <= 100'000) << node.name() << " would pass for a task";
        for (const Node* below : node.children()) check(*below);
    };
    check(*HomeUI::get());
}

class HomeOnScreen : public TestWithParam<std::pair<int, int>> {};

TEST_P(HomeOnScreen, NoButtonLeavesTheWindowOrCoversAnother) {
    const auto [width, height] = GetParam();
    InWorld game({.draw = true, .frame = Size(width, height)});
    holdTasks();
    for (const auto show : {Home::showLabaBtn, Home::showBangChatBtn, Home::setTempBackBtnStatus, Home::showHeroBtn,
                            Home::showFBBtn, Home::SetHongBaoBtn})
        show(true);
    openFunctions().setOpen(
        std::array{g_OpenFunSK, g_OpenFunBP, g_OpenFunHD, g_OpenFunMOUNT, g_OpenFunFORGE, g_OpenFunQX});
    Home::setOpenBtnIcon(8);
    Home::setPetHead(1000113);
    Home::setPetLevel(12);
    server::Player& player = game.server.player();
    player.role.coins = {{g_COINS_COIN, 99'999}, {g_COINS_MONEY, 98'765'432}};
    OwnPlayer::getInstance().mMeInfo.mVip = 15;
    OwnPlayer::getInstance().setRoleName("踏雪无痕大侠");
    game.wait(2);
    game.shot(valueToString("home/", width));

    std::map<std::string, Rect> boxes;
    for (const char* name : {"btnFB", "btnFoldRow", "btnFoldMap", "btnFoldTask", "ScrollTask"})
        boxes[name] = child(name).worldBox();
    for (const HomeButton& button : homeButtons()) {
        if (button.window.empty()) {
            EXPECT_FALSE(game.sees(button.btnname)) << button.btnname << " leads nowhere";
        } else if (button.btnname == "btnHongBao") {
            EXPECT_FALSE(game.sees(button.btnname)) << "it shows in fights";
        } else if (button.set != HomeButton::Set::More) {
            EXPECT_TRUE(game.sees(button.btnname)) << button.btnname;
            boxes[std::string(button.btnname)] = child(button.btnname).worldBox();
        }
    }
    const Rect window({}, Director::windowSize());
    for (const auto& [name, box] : boxes) {
        EXPECT_TRUE(box.x >= 0 && box.y >= 0 && box.right() <= window.right() && box.top() <= window.top()) << name;
        for (const auto& [other, otherBox] : boxes)
            EXPECT_FALSE(name < other && box.intersects(otherBox)) << name << " and " << other;
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, HomeOnScreen,
                         Values(std::pair(1280, 720), std::pair(1560, 720), std::pair(1024, 768)));

TEST(HomeUI, ATapOnAPlateDoesNotReachTheGroundBelow) {
    InWorld game;
    game.wait(2);
    for (const char* name : {"txtRoleName", "txtGold", "txtMapName"}) game.touch(child(name).worldBox().center());
    const Rect tasks = child("ScrollTask").worldBox();
    game.touch({tasks.center().x, tasks.top() - 10});
    game.wait(1);
    EXPECT_THAT(game.server.received(C2S_WALKTO), IsEmpty());

    game.touch(tasks.center());  // below the last card
    game.wait(1);
    EXPECT_THAT(game.server.received(C2S_WALKTO), Not(IsEmpty()));
}

TEST(HomeUI, ShowsWhatTheMapTheBattleAndTheWindowsLeave) {
    InWorld game;
    const std::string whole = "head chat row plate tasks top";
    const std::pair<int, std::string> kByType[] = {{5, whole},
                                                   {7, "head chat row plate tasks"},
                                                   {3, "head chat row plate"},
                                                   {1001, "head chat row plate top"},
                                                   {15, whole},
                                                   {0, whole}};
    for (const auto& [type, parts] : kByType) {
        sayMapType(game, type);
        BasePage::CloseAll();
        game.wait(0.2);
        EXPECT_EQ(partsShown(game), parts) << type;
    }

    Home::showPlayerStatus(true, 4);
    EXPECT_TRUE(game.sees("txtMatching"));
    MapManager::EnterFighting(false);
    EXPECT_EQ(partsShown(game), "head chat");
    EXPECT_FALSE(game.sees("txtMatching")) << "it lies over the fight";
    MapManager::EnterFighting(true);
    EXPECT_EQ(partsShown(game), whole);

    Home::hideHome();
    EXPECT_EQ(partsShown(game), "head");
    Home::hideStageHome();
    EXPECT_EQ(partsShown(game), "");
    Home::showHome();

    game.tap("btnSetUp");
    game.wait(0.2);
    EXPECT_EQ(partsShown(game), "head chat");
    UIManager::closeUI("SystemSetUp");
    game.wait(0.2);
    EXPECT_EQ(partsShown(game), whole);
}

TEST(HomeUI, EveryButtonOpensAWindowOrSaysWhyNot) {
    InWorld game;
    for (const HomeButton& button : homeButtons()) {
        if (!game.sees(button.btnname) || button.btnname == "chatStrip" || button.btnname == "PanelPet") continue;
        game.tap(button.btnname);
        game.wait(0.3);  // some ask the server first
        const bool answered = UIManager::isShow(button.window) || !game.takeNotices().empty();
        EXPECT_TRUE(answered) << button.btnname;
        BasePage::CloseAll();
        game.wait(0.2);
    }
}

TEST(HomeUI, AFunctionAppearsWhenItIsOpenedAndItsLevelIsReached) {
    InWorld game;
    openFunctions().reset();
    EXPECT_FALSE(Home::CheckOpenInfo("btnSkill"));
    for (const int withoutButton : {0, g_OpenFunQH}) game.sayScript("S6", Value::table({{"id", withoutButton}}));
    EXPECT_FALSE(TipsLayer::Instance().showOpenBtnFlag);

    game.sayScript("S6", Value::table({{"id", g_OpenFunSK}}));
    EXPECT_TRUE(TipsLayer::Instance().showOpenBtnFlag);
    game.wait(3);
    EXPECT_TRUE(game.sees("btnSkill"));

    Home::setBtnInfoByKey("btnPvp", 2);
    EXPECT_FALSE(game.sees("btnPvp"));
    game.say(S2C_EXP_LEVEL, Value::table({{"1", game.oid()}, {"2", 2}}));
    EXPECT_TRUE(game.sees("btnPvp"));
}

TEST(HomeUI, TheNextFeatureTakesTheFreeColumnOfTheSecondRow) {
    const InWorld game;
    Home::setOpenIconPosIndex(3);
    Home::setOpenBtnIcon(987'654);  // has no picture of its own
    const Vec2 origin = child("PanelBtn").position(), middle = child("PanelOpen").position();
    EXPECT_FLOAT_EQ(middle.x - origin.x, -182 + 2.5 * 78);
    EXPECT_FLOAT_EQ(middle.y - origin.y, -39);
}

TEST(HomeUI, ListsTasksGoalsAndTheTeam) {
    InWorld game;
    holdTasks();
    EXPECT_TRUE(game.seesText("黑衣女子"));
    EXPECT_GT(HomeUI::get()->find(2001)->position().y, HomeUI::get()->find(1001)->position().y) << "the story first";

    // A change elsewhere on the screen must not take the entry from under a finger.
    const Weak<Node> entry = HomeUI::get()->find(1001);
    Home::showLabaBtn(true);
    ASSERT_TRUE(entry);
    int actedOn = 0;
    const auto listener = StoryTaskData::events().acting.subscribe([&](int id) { actedOn = id; });
    const Vec2 middle = entry->worldBox().center();
    game.touch(middle);
    EXPECT_EQ(std::exchange(actedOn, 0), 1001);

    // Nor does a message: it waits until the finger has gone.
    Hands::finger(InputEvent::Kind::TouchBegan, middle);
    game.sayScript("S7", Value::table({{"1", 2001}, {"del", 1}}));
    Hands::finger(InputEvent::Kind::TouchEnded, middle);
    game.frames();
    EXPECT_EQ(actedOn, 1001);
    game.wait(0.2);
    EXPECT_FALSE(HomeUI::get()->find(2001));
    holdTasks();

    GuildWar::SetTaskData(json(R"({"43": [5, 5, 1]})"));
    sayMapType(game, 15);
    BasePage::CloseAll();
    game.sayScript("s2c_lilian_ins_trace", Value::table({{"text", "第二关"}}));
    EXPECT_TRUE(game.seesText("抢夺龙虎"));
    EXPECT_TRUE(game.seesText("第二关"));
    game.travel({1002, {40, 16}});
    EXPECT_FALSE(game.seesText("抢夺龙虎"));
    EXPECT_FALSE(game.seesText("第二关"));

    game.tap("tabTeam");
    EXPECT_TRUE(game.seesText("尚未加入队伍"));
    Team::getInstance().setTeamMember(json(R"([{"oid": 7, "name": "叶小满", "level": 9, "job": 2}])"));
    EXPECT_EQ(game.textOf("txtMemberName"), "叶小满");
    Home::setTaskInfo(true);
    EXPECT_TRUE(game.seesText("黑衣女子"));
}

TEST(HomeUI, TheStripKeepsThreeLines) {
    const InWorld game;
    for (const char* text : {"第一句", "第二句", "第三句", "第四句"})
        ChatLines::getInstance().addMsgData({.type = std::string(worldChannel), .msg = text, .sys = true});
    EXPECT_FALSE(game.seesText("第一句"));
    EXPECT_TRUE(game.seesText("第二句"));
    EXPECT_TRUE(game.seesText("第四句"));
}

TEST(HomeUI, TheStripCutsNoLine) {
    InWorld game({.draw = true});
    const Node& strip = *Home::getChild("chatLines");
    const std::string twoLines = "这一句话很长很长，长得一行怎么也放不下，只好再起一行接着说下去";
    for (const std::string& text : {twoLines, twoLines + "#12", twoLines, std::string("短")}) {
        ChatLines::getInstance().addMsgData({.type = std::string(worldChannel), .msg = text, .sys = true});
        const float top = strip.worldBox().top();
        for (const Node* line : strip.children()) {
            for (const Node* piece : line->innerChildren()) {
                const Rect box = piece->worldBox();
                EXPECT_TRUE(box.top() <= top + 0.1f || box.y >= top - 0.1f) << box.y << " to " << box.top();
            }
        }
    }
    EXPECT_GT(strip.height(), 60);
    game.shot("chat-strip");
}

TEST(HomeUI, TheFlyButtonComesWithAFlyingMount) {
    const InWorld game;
    ObjectRiding& riding = ObjectManager::getSelfObject()->riding();
    riding.SetMount(kCrane);
    EXPECT_TRUE(game.sees("btnMountFly"));
    riding.SetMount(0);
    EXPECT_FALSE(game.sees("btnMountFly"));
}

TEST(HomeUI, OnlyTheFightingPetsLevelIsShown) {
    InWorld game;
    game.say(S2C_PET_INFO, Value::table({{"oid", 77}, {"id", 101}, {"level", 4}}));
    game.say(S2C_PET_FIGHT, Value::table({{"oid", 77}}));
    game.say(S2C_EXP_LEVEL, Value::table({{"1", 77}, {"2", 5}}));
    game.say(S2C_EXP_LEVEL, Value::table({{"1", 78}, {"2", 9}}));
    EXPECT_EQ(game.textOf("txtPetLevel"), "5");
}

TEST(HomeUI, BringsTheGauntletsScoresAfterABattle) {
    InWorld game;
    sayMapType(game, 2);
    MapManager::EnterFighting(false);
    game.sayScript("s2c_faction_cg_info", Value::table({{"ts", 5}, {"ms", 9}}));
    EXPECT_FALSE(UIManager::isShow("PointStaticsUI"));
    MapManager::EnterFighting(true);
    EXPECT_TRUE(UIManager::isShow("PointStaticsUI"));
}

TEST(HomeUI, ADelayedTaskWaitsForTheEndOfABattle) {
    Game game;
    std::string ran;
    DelayCallTask([&] { ran += "replaced"; }, 1);
    DelayCallTask([&] { ran += "kept"; }, 1);
    SceneManager::SetInFight(true);
    game.wait(2);
    EXPECT_EQ(ran, "");
    SceneManager::SetInFight(false);
    resumeDelayedTask();
    game.wait(2);
    EXPECT_EQ(ran, "kept");
}

TEST(HomeUI, AnEndedTaskStaysInTheListUntilTheNextOneComes) {
    InWorld game;
    StoryTaskData::store({.taskID = 1001});
    game.frames();
    StoryTaskData::remove(1001);
    game.frames(3);
    EXPECT_TRUE(game.sees("homeTask1001"));
    EXPECT_FALSE(game.seesText("暂无任务"));
    StoryTaskData::store({.taskID = 2001});
    game.frames();
    EXPECT_TRUE(game.sees("homeTask2001") && !game.sees("homeTask1001"));
    StoryTaskData::remove(2001);
    game.wait(0.3);
    EXPECT_TRUE(game.seesText("暂无任务"));
}

TEST(HomeUI, SaysNothingOfTheRoleBeforeTheServerHasToldIt) {
    OnlineGame game;
    game.server.service<server::Story>().told = true;
    game.server.options.startLevel = 30;
    game.enterWorld();
    setLoginWin();
    game.signIn("程远山");
    game.tap("btnEnter");
    const auto isComplete = [&] {
        EXPECT_EQ(game.sees("btnPet"), game.sees("btnFaction")) << "one would slip under the finger";
        EXPECT_FALSE(game.seesText("暂无任务"));
        if (game.sees("txtVitality")) EXPECT_NE(game.textOf("txtVitality"), "0/149");
        return game.sees("btnPet") && game.seesText("120/149");
    };
    EXPECT_TRUE(game.waitUntil(isComplete));
    game.server.cut();
    game.wait(0.1);
    game.setSlow(true);
    game.wait(0.5);
    EXPECT_FALSE(game.seesText("暂无任务")) << "on a slow link, either";
    game.setSlow(false);
    EXPECT_TRUE(game.waitUntil(isComplete));

    game.server.options.startLevel = 60;
    setLoginWin();
    game.enterWorld("闲人");
    EXPECT_TRUE(game.seesText("暂无任务"));
    game.server.cut("闲人");
    EXPECT_TRUE(game.waitUntil([&] { return !game.seesText("暂无任务"); }));
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("暂无任务"); }));
}

TEST(HomeUI, VitalityIsBoughtForGoldOnceADay) {
    InWorld game({.draw = true});
    const auto buy = [&] {
        game.tap("btnVitality");
        ASSERT_TRUE(game.waitFor("btnBuyVitality"));
        game.shot("home/vitality");
        game.tap("btnBuyVitality");
        EXPECT_TRUE(game.seesText("50元宝"));
        game.tap("btn_sure");
        game.wait(0.5);
    };
    buy();
    EXPECT_EQ(game.textOf("txtVitality"), "240/120");
    EXPECT_FALSE(game.sees("btnBuyVitality"));
    game.takeNotices();

    game.tap("btnVitality");
    game.tap("btnBuyVitality");
    EXPECT_THAT(game.takeNotices(), ElementsAre("今天不能再购买了，VIP1可以买更多次"));
    EXPECT_FALSE(game.sees("btn_sure")) << "nothing is offered that can't be had";
    EXPECT_EQ(game.textOf("txtGold"), "50");
}

}  // namespace
}  // namespace vuro
