#include "core/Channel.h"
#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "core/state/CrossServer.h"
#include "core/state/GlobalValues.h"
#include "core/state/Session.h"
#include "engine/platform/KMGameInterface.h"
#include "features/entry/InWorld.h"
#include "features/quiz/QuizEvent.h"
#include "network/Protocol.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

TEST(Exit, EscapeAsksAndThePlayerPlaysOnOrQuits) {
    InWorld game;
    g_globalValues.lastPressKeyTime = 0;
    game.press(Key::Escape);
    EXPECT_GT(g_globalValues.lastPressKeyTime, 0);
    EXPECT_TRUE(game.sees("btnExit"));
    for (const InputEvent::Kind kind : {InputEvent::Kind::Text, InputEvent::Kind::Wheel}) {
        g_globalValues.lastPressKeyTime = 0;
        Director::inject({.kind = kind});
        game.frames();
        EXPECT_GT(g_globalValues.lastPressKeyTime, 0);
    }
    game.press(Key::Escape);
    EXPECT_FALSE(game.sees("btnExit")) << "a second Escape takes it back";
    game.press(Key::Escape);
    game.tap("btnContinue");
    EXPECT_FALSE(game.sees("btnExit"));

    game.press(Key::Escape);
    game.tap("btnExit");
    game.tap("btnContinue");
    game.press(Key::Escape);
    EXPECT_TRUE(game.sees("btnExit")) << "a quit can't be taken back";
    EXPECT_EQ(game.server.received(C2S_QUIT).size(), 1u);
    EXPECT_FALSE(Director::isQuitting());
    EXPECT_TRUE(game.waitUntil(Director::isQuitting, 1));
}

TEST(Exit, QuittingHandsInWhatOpenWindowsHaveGathered) {
    InWorld game;
    QuizEvent::setData({.ids = {1}});
    for (const char* window : {"AnswerUI", "HomeChatSetupUI"}) UIManager::showUI(window);
    game.tap("dqCheckBox");
    game.press(Key::Escape);
    size_t claims = 0;
    game.server.requestCame.connect([&](int64_t, MessageCode code, const Value&) {
        if (code == C2S_QUIT) claims = game.server.receivedScripts("c2s_getQuestionReward").size();
    });
    game.tap("btnExit");
    game.frames(2);
    EXPECT_EQ(claims, 1u);
    EXPECT_EQ(getUserString("homeChatSetUpData"), "1,1,1,1,0,0,0,0");
}

TEST(Exit, SwitchingLeadsToTheLoginAndAnotherAccountEnters) {
    InWorld game;
    game.press(Key::Escape);
    game.tap("btnChange");
    game.wait(3);
    EXPECT_EQ(game.server.received(C2S_QUIT).size(), 1u);
    EXPECT_TRUE(uisys::winUI::isShowUI("Login"));
    EXPECT_FALSE(game.sees("btnChange") || tips::getCurShowTips() || session().g_QuitGame || Director::isQuitting());
    EXPECT_FALSE(ObjectManager::getSelfObject());
    game.enterWorld("方采薇");
    EXPECT_EQ(ObjectManager::myName(), "方采薇");
}

TEST(Exit, TheWindowsCloseButtonAsksOnceAndThenQuits) {
    Game game;
    const auto close = [&] {
        Director::inject({.kind = InputEvent::Kind::CloseButton});
        game.frames(2);
    };
    close();
    EXPECT_TRUE(game.sees("btnExit"));
    EXPECT_FALSE(Director::isQuitting());
    game.tap("btnContinue");
    close();
    EXPECT_FALSE(Director::isQuitting());
    close();
    EXPECT_TRUE(Director::isQuitting());
}

TEST(Exit, ACrossServerEventWarnsFirst) {
    InWorld game;
    crossServer().g_KUAFU_SEV = true;
    const auto quitOnMapOfType = [&](int type) {
        MapManager::mapInfo->typeinfo = type;
        game.press(Key::Escape);
        game.tap("btnExit");
    };
    for (const auto& [type, warning] : {std::pair(31, "正在跨服大乱斗中"), {5, "失去参赛资格"}}) {
        quitOnMapOfType(type);
        EXPECT_TRUE(game.seesText(warning));
        game.tap("btn_cancel");
        EXPECT_FALSE(session().g_QuitGame || game.sees("btnExit"));
    }
    quitOnMapOfType(27);
    EXPECT_TRUE(std::exchange(session().g_QuitGame, false));
    game.wait(0.5);
    game.press(Key::Escape);
    quitOnMapOfType(31);
    game.tap("btn_sure");
    EXPECT_TRUE(session().g_QuitGame);
}

TEST(Exit, AChannelMayBringItsOwnDialogOrForbidSwitching) {
    Game game;
    settings().g_GameOtherLogin = true;
    settings().g_OtherLoginChannel = g_OtherLogin_fusionAndroid;
    KMGameInterface& bridge = KMGameInterface::getInstance();
    bridge.setAnswers(Value::table({{"isSDKSupport,exit", "true"}, {"getCurrChannel", g_OtherLogin_NUBIA}}));
    game.press(Key::Escape);
    EXPECT_EQ(bridge.recorded().back().name, "showQuit");
    EXPECT_FALSE(game.sees("btnExit"));
    TipsLayer::Instance().showExitUI(true);
    EXPECT_TRUE(game.sees("btnExit"));
    EXPECT_FALSE(game.sees("btnChange"));
}

TEST(Exit, ThePlatformsExitEventClosesTheWindowStackButNotTheLogin) {
    OnlineGame game({.start = Game::Start::Login});
    const auto raise = [&](int event) {
        NativeResponse::getInstance().raise(event, "");
        game.frames(2);
    };
    ASSERT_TRUE(game.waitUntil([] { return uisys::winUI::isShowUI("Login"); }));
    raise(1);
    EXPECT_FALSE(game.sees("btnExit"));
    raise(0);
    EXPECT_TRUE(uisys::winUI::isShowUI("Login"));
    game.tap("btnContinue");

    game.enterWorld();
    ASSERT_TRUE(uisys::winUI::showUI("Target"));
    Node& home = *uisys::home::getUiWithKey("HomeUI");
    home.setVisible(false);
    raise(0);
    EXPECT_FALSE(uisys::winUI::getShowUI());
    EXPECT_TRUE(home.isVisible() && game.sees("btnExit"));
}

}  // namespace
}  // namespace vuro
