#include "base/Json.h"
#include "core/audio/AudioMananger.h"
#include "core/audio/DRAudioEngine.h"
#include "core/constants/Objects.h"
#include "engine/Tap.h"
#include "engine/world/SceneManager.h"
#include "features/entry/InWorld.h"
#include "features/friends/PrivateChats.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "world/looks/ObjectEffects.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TipsLayer& layer() { return TipsLayer::Instance(); }

std::vector<Node*> shownOn(std::string_view subLayer) { return layer().child(subLayer)->children(); }

bool holdsText(const Node& node, std::string_view part) {
    const auto* widget = dynamic_cast<const Widget*>(&node);
    if (widget && widget->text().find(part) != std::string::npos) return true;
    return std::ranges::any_of(node.children(), [part](const Node* child) { return holdsText(*child, part); });
}

TEST(FloatingMessages, ComeInBatchesOneUnderTheOther) {
    Game game;
    for (int number = 0; number < 10; ++number) layer().showNoticeMsg(valueToString("消息", number));
    game.wait(0.5);
    const std::vector<Node*> batch = shownOn("tipsLayer");
    ASSERT_EQ(batch.size(), 6u);
    const float pitch = batch[0]->position().y - batch[1]->position().y;
    EXPECT_GE(pitch, 27);
    EXPECT_FLOAT_EQ(batch[0]->position().y + pitch / 2, 360 + 200);
    EXPECT_TRUE(game.seesText("消息5"));
    EXPECT_FALSE(game.seesText("消息6"));

    game.wait(2.2);
    ASSERT_EQ(shownOn("tipsLayer").size(), 4u);
    EXPECT_FLOAT_EQ(shownOn("tipsLayer")[0]->position().y + pitch / 2, 360 + 160);
    EXPECT_TRUE(game.seesText("消息9"));
    game.wait(2);
    EXPECT_THAT(shownOn("tipsLayer"), IsEmpty());

    for (int number = 0; number < 5; ++number) layer().showNoticeMsg_1("经验", {.allowDuplicate = true});
    game.wait(0.5);
    ASSERT_EQ(shownOn("tipsLayer_1").size(), 4u);
    EXPECT_FLOAT_EQ(shownOn("tipsLayer_1")[3]->position().x, 330 / 2);
}

TEST(FloatingMessages, OnlyATextThatStillWaitsCountsAsADuplicate) {
    InWorld game;
    layer().showNoticeMsg("甲");
    layer().showNoticeMsg("甲");
    EXPECT_THAT(game.takeNotices(), ElementsAre("甲"));
    layer().showNoticeMsg("甲", {.allowDuplicate = true});
    EXPECT_THAT(game.takeNotices(), ElementsAre("甲"));
    game.wait(2.2);
    layer().showNoticeMsg("甲");
    EXPECT_THAT(game.takeNotices(), ElementsAre("甲"));
}

TEST(FloatingMessages, WaitForTheTaskAndLevelUpEffectsInTurn) {
    InWorld game;
    const auto shines = [] { return ObjectManager::getSelfObject()->effects().getEffect(g_Effect_LEVEL_UP); };
    layer().showTaskFinish();
    game.wait(0.5);
    layer().showMyLevelUp();
    layer().showNoticeMsg("压后的消息");
    game.wait(0.9);
    EXPECT_FALSE(shines());
    game.wait(0.3);
    EXPECT_TRUE(shines());
    game.wait(2.2);
    EXPECT_FALSE(holdsText(layer(), "压后的消息"));
    game.wait(0.5);
    EXPECT_TRUE(holdsText(layer(), "压后的消息"));
}

TEST(Notices, NewsWaitsForTheReaderAndTheAnswerToHisTapDoesNot) {
    const struct {
        const char* what;
        void (*begin)();
        void (*end)();
    } cases[] = {
        {"a verdict", [] { UIManager::showUI("ChallengeWin"); }, [] { UIManager::closeUI("ChallengeWin"); }},
        {"a talk", [] { UIManager::showUI("NpcTalkUI"); }, [] { UIManager::closeUI("NpcTalkUI"); }},
        {"an ordinary window", [] { UIManager::showUI("BackpackUI"); }, [] { UIManager::closeUI("BackpackUI"); }},
        {"a question", [] { layer().showWarning("是否继续？"); }, [] { tips::close(); }},
        {"a tip", [] { tips::show("VitalityTips"); }, [] { tips::close(); }},
        {"a fight", [] { SceneManager::SetInFight(true); }, [] { SceneManager::SetInFight(false); }},
        {"a lesson in a window",
         [] {
             tips::layer().add(make(), 0, GameScene::kTutorialMaskTag);
             UIManager::showUI("SkillsUI");
         },
         [] {
             tips::layer().removeChild(GameScene::kTutorialMaskTag);
             UIManager::closeUI("SkillsUI");
         }},
    };
    InWorld game;
    const Node& banners = *layer().child("tipsEffectLayer");
    const Node& gains = *layer().child("tipsLayer_1");
    for (const auto& [what, begin, end] : cases) {
        SCOPED_TRACE(what);
        const bool isFight = what == std::string_view("a fight"),
                   isLesson = what == std::string_view("a lesson in a window");
        layer().showNoticeMsg("刚来的消息", {.isNews = true});
        ASSERT_TRUE(game.waitUntil([] { return holdsText(layer(), "刚来的消息"); }));
        layer().showMyLevelUp();
        layer().showNoticeMsg("先来的消息", {.isNews = true});
        begin();
        game.wait(0.2);
        layer().showNoticeMsg("随后的消息", {.isNews = true});
        layer().showNoticeMsg_1("任务的收获");
        game.wait(4);
        EXPECT_FALSE(banners.isOnScreen());
        EXPECT_FALSE(holdsText(layer(), "的消息"));
        EXPECT_EQ(gains.isOnScreen(), isLesson);

        layer().showNoticeMsg("同伴复活了", {.ofFight = true});
        takeTap({});
        game.frames(1);
        layer().showNoticeMsg("银两不足");
        layer().showNoticeMsg("爱宠升级了", {.isNews = true});
        layer().showNoticeMsg_1("买到一件");
        game.wait(0.3);
        EXPECT_TRUE(holdsText(layer(), "银两不足") && holdsText(layer(), "爱宠升级了"));
        EXPECT_NE(gains.isOnScreen() && holdsText(gains, "买到一件"), isFight);
        end();
        game.frames(2);
        EXPECT_EQ(holdsText(layer(), "同伴复活了"), !isFight);
        game.wait(0.6);
        EXPECT_TRUE(banners.isOnScreen() && banners.childCount() > 0);
        game.wait(2.5);
        for (const char* text : {"刚来的消息", "先来的消息", "随后的消息"})
            EXPECT_TRUE(holdsText(layer(), text)) << text;
        game.wait(3);
    }
}

TEST(Notices, ASeriesOfFightsTellsWhatEachHasBroughtAndKeepsTheBannerForItsEnd) {
    InWorld game;
    const Node& banners = *layer().child("tipsEffectLayer");
    SceneManager::SetInFight(true);
    game.wait(0.2);
    layer().showMyLevelUp();
    game.wait(2);
    SceneManager::SetInFight(false);
    layer().showNoticeMsg_1("获得银两");
    game.frames(3);
    EXPECT_FALSE(banners.isOnScreen()) << "it flashes up";
    SceneManager::SetInFight(true);
    layer().showNoticeMsg("还剩三次");
    game.wait(0.5);
    EXPECT_TRUE(layer().child("tipsLayer_1")->isOnScreen() && holdsText(layer(), "获得银两"));
    EXPECT_TRUE(holdsText(layer(), "还剩三次"));
    EXPECT_FALSE(banners.isOnScreen());
    SceneManager::SetInFight(false);
    game.wait(0.7);
    EXPECT_TRUE(banners.isOnScreen());
}

TEST(Notices, WhoRiseTogetherHaveOneFanfareWhichWaitsWithThePicture) {
    Game game;
    AudioMananger::getInstance().setCloseAudio(false);
    const auto fanfares = [] {
        int count = 0;
        DRAudioEngine::forEachChannel(DRAudioEngine::ChannelType::EFFECT, [&](const DRAudioEngine::Channel& channel) {
            count += channel.soundFile == "sound/ui/levelUp.mp3";
        });
        return count;
    };
    UIManager::showUI("ChallengeWin");
    for (int risen = 0; risen < 3; ++risen) layer().playFanfare();
    game.wait(1);
    EXPECT_EQ(fanfares(), 0);
    UIManager::closeUI("ChallengeWin");
    game.wait(0.7);
    EXPECT_EQ(fanfares(), 1);
}

TEST(Notices, ANewRoleGetsNoneOfTheOldOnesAndNoPause) {
    Game game;
    UIManager::showUI("ChallengeWin");
    game.wait(0.2);
    layer().showMyLevelUp();
    layer().playFanfare();
    layer().showNoticeMsg_1("旧收获");
    layer().showNoticeMsg("旧消息");
    layer().showMoveingNoticeMsg("旧公告");
    layer().showMoveingLeftGlobalNoticeMsg("旧广播");
    GameScene::Instance().clearToReLogin();
    layer().showNoticeMsg("新消息");
    game.wait(0.3);
    EXPECT_TRUE(game.seesText("新消息"));
    EXPECT_FALSE(game.seesText("旧"));
    EXPECT_EQ(layer().child("tipsEffectLayer")->childCount(), 0u);
}

TEST(Announcements, TheBottomBarPutsUrgentOnesFirstAndDropsTheOldestOfTooMany) {
    Game game;
    layer().showMoveingNoticeMsg("[0]");
    layer().showMoveingNoticeMsg("[急1]", 0);
    for (int number = 1; number <= 49; ++number) layer().showMoveingNoticeMsg(valueToString("[", number, "]"));
    layer().showMoveingNoticeMsg("[急2]", 0);
    game.wait(1.5);
    for (const char* text : {"[急1]", "[急2]", "[1]", "[2]"}) {
        EXPECT_TRUE(game.seesText(text)) << text;
        game.wait(3);
    }
    layer().ResetEffectFlag();
    game.wait(3);
    EXPECT_THAT(shownOn("tipsMoveLayer"), IsEmpty());
}

TEST(Announcements, ABroadcastStartsWhenTheOneBeforeHasScrolledOut) {
    Game game;
    const struct {
        void (TipsLayer::*show)(std::string_view);
        double seconds;
    } kinds[] = {{&TipsLayer::showMoveingLeftGlobalNoticeMsg, 20},
                 {&TipsLayer::showMoveingLeftEffectGlobalNoticeMsg, 15}};
    for (const auto& [show, seconds] : kinds) {
        (layer().*show)("第\n一条");
        (layer().*show)("第二条");
        game.wait(seconds - 0.2);
        EXPECT_TRUE(game.seesText("第一条"));
        EXPECT_FALSE(game.seesText("第二条"));
        game.wait(0.4);
        EXPECT_FALSE(game.seesText("第一条"));
        EXPECT_TRUE(game.seesText("第二条"));
        game.wait(seconds);
        EXPECT_FALSE(game.seesText("第二条"));
    }
}

TEST(ServerNotices, EachKindGoesToItsDisplayAndItsChatChannel) {
    constexpr char kMiddle[] = "tipsLayer", kLeft[] = "tipsLayer_1", kBar[] = "tipsMoveLayer",
                   kTop[] = "tipsMoveLeftGolbalLayer", kDecorated[] = "tipsMoveLeftEffectGolbalLayer";
    const auto system = [](int type) { return Value::table({{"type", type}, {"data", "要闻"}}); };
    const auto global = [](Value type) { return Value::table({{"tiptype", 1}, {"showtype", type}, {"text", "要闻"}}); };
    const struct {
        MessageCode code;
        Value payload;
        std::string display, channel, text = "要闻";
    } cases[] = {
        {S2C_NOTICE, Value::table({{"id", 4096}}), kMiddle, "9", "银两不足"},
        {S2C_NOTICE, Value::table({{"id", "4111"}}), kMiddle, "9", "errorid:0x100f"},
        {S2C_NOTICE, Value::table({{"id", "x"}}), "", "", "errorid"},
        {S2C_SYSTEM_MSG, system(0), kMiddle, "9"},
        {S2C_SYSTEM_MSG, system(1), kBar, "system"},
        {S2C_SYSTEM_MSG, system(2), "", "system"},
        {S2C_SYSTEM_MSG, system(4), kDecorated, "system"},
        {S2C_SYSTEM_MSG, system(6), "", ""},
        {S2C_SYSTEM_MSG, Value::table({{"data", "要闻"}}), "", ""},
        {S2C_SYSTEM_MSG_ME, system(0), kMiddle, "9"},
        {S2C_SYSTEM_MSG_ME, system(1), kBar, "9"},
        {S2C_SYSTEM_MSG_ME, system(2), "", "9"},
        {S2C_SYSTEM_MSG_ME, system(4), "", ""},
        {S2C_SYSTEM_MSG_ME, system(6), kLeft, "9"},
        {S2C_GLOBAL_NOTICE, global(1), kTop, ""},
        {S2C_GLOBAL_NOTICE, global(2), "", "system"},
        {S2C_GLOBAL_NOTICE, global(3), kDecorated, ""},
        {S2C_GLOBAL_NOTICE, global({}), kBar, ""},
        {S2C_GLOBAL_NOTICE, Value::table({{"showtype", 1}, {"text", "要闻"}}), "", ""},
    };
    InWorld game;
    game.wait(5);
    std::string channels;
    const Subscription chat =
        TipsLayer::events().chatEcho.subscribe([&](const ChatEcho& line) { channels += line.type; });
    for (const auto& [code, payload, display, channel, text] : cases) {
        SCOPED_TRACE(valueToString(static_cast<int>(code), " ", toJson(payload)));
        game.say(code, payload);
        game.wait(0.2);
        for (const char* name : {kMiddle, kLeft, kBar, kTop, kDecorated})
            EXPECT_EQ(holdsText(*game.scene().find(name), text), display == name) << name;
        EXPECT_EQ(std::exchange(channels, ""), channel);
        layer().clearMoveingLeftGlobalNoticeMsg();
        layer().clearMoveingLeftEffectGlobalNoticeMsg();
        if (!display.empty()) game.wait(3.2);
    }

    game.say(S2C_GM_MSG, Value::table({{"1", "你好"}}));
    ASSERT_TRUE(PrivateChats::find(PrivateChats::systemId));
    EXPECT_EQ(PrivateChats::find(PrivateChats::systemId)->lines.back().msg, "你好");
}

TEST(HomeFlights, ANewFunctionsIconBlocksTouchesUntilItHasLandedOnItsButton) {
    InWorld game;
    layer().showOpenBtn("btnPet", "home/row/btnPet.png", 1);
    game.wait(1);
    const Weak<Node> button = game.scene().find("btnPet");
    EXPECT_EQ(button->opacity(), 1);
    game.tap("btnPet");
    EXPECT_THAT(game.takeNotices(), IsEmpty());
    EXPECT_THAT(BasePage::openPages(), IsEmpty());
    EXPECT_TRUE(layer().showOpenBtnFlag);
    game.wait(1.5);
    EXPECT_FALSE(layer().showOpenBtnFlag);
    EXPECT_EQ(button->opacity(), 255);
}

TEST(HomeFlights, OneThatWaitsLeavesItsButtonInSight) {
    InWorld game;
    layer().showOpenBtn("btnPet", "home/row/btnPet.png", 1);
    game.wait(1);
    const Weak<Node> button = game.scene().find("btnPet");
    UIManager::showUI("NpcTalkUI");
    game.frames(2);
    EXPECT_EQ(button->opacity(), 255);
    Func::AddRedCircle(button);
    UIManager::closeUI("NpcTalkUI");
    game.wait(0.7);
    EXPECT_EQ(button->opacity(), 1);
    game.wait(1.5);
    EXPECT_EQ(button->opacity(), 255);
    EXPECT_EQ(button->child(Func::kRedCircleTag)->opacity(), 255);
}

}  // namespace
}  // namespace vuro
