/*
 * Enters the world, opens windows, notices and the loading screen, goes back to the login and
 * checks that nothing of it is left. The pages and window nodes counted before entering and the
 * objects counted just after are the yardstick. A second entry then has to end with as many
 * objects as the first.
 */
#include "core/KMTimer.h"
#include "core/Registry.h"
#include "core/state/RoleFlags.h"
#include "engine/world/SceneManager.h"
#include "features/login/LoginFlow.h"
#include "support/OnlineGame.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"
#include "ui/scene/LoadingLayer.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;

// Timers that may still run at the login. The check is for a subset, so one of them missing is no
// fault.
constexpr const char* kLifelongTimers[] = {"MapManager_initPlayerLight", "ObjectMng_tick", "TGameSocket_tick"};

std::vector<std::string> openPageNames() {
    std::vector<std::string> names;
    for (const BasePage* page : BasePage::openPages()) names.emplace_back(page->GetClassName());
    return names;
}

TEST(Relogin, LeavesNothingOfAGameInWhichEverythingWasOpen) {
    OnlineGame game({.start = Game::Start::Login});
    game.server.options.inhabited = true;
    const auto pagesAtFirst = openPageNames();
    const int windowNodesAtFirst = WinLayer::ChildTotal();
    game.enterWorld();
    game.wait(5);
    const size_t objectsAtFirst = ObjectMng::allObjects().size();

    for (const std::string& name : Registry::instance().windowNames()) {
        if (BasePage* page = GetPageInst(name)) page->showSample();
    }
    // The three texts share the words searched for below, so one search notices whichever is left.
    TipsLayer::Instance().showWarning("给上一个角色的问题");
    TipsLayer::Instance().showMoveingLeftGlobalNoticeMsg("给上一个角色的公告");
    TipsLayer::Instance().showNoticeMsg("给上一个角色的消息");
    game.wait(0.3);
    LoadingLayer::Instance().show();
    // This flag and the number below are set by hand as leftovers: the flag must be cleared at the
    // login, the number by the end of the second entry.
    roleFlags().g_newPlayer = true;
    SceneManager::getInstance().m_ulNotControlMove = 1;

    setLoginWin();
    game.frames();
    // Asked after the first frames and again 5 seconds later, so that neither a slow removal nor a
    // late arrival passes.
    EXPECT_FALSE(game.seesText("上一个角色"));
    game.wait(5);
    EXPECT_EQ(openPageNames(), pagesAtFirst);
    EXPECT_EQ(WinLayer::ChildTotal(), windowNodesAtFirst);
    EXPECT_FALSE(WinLayer2::HasChild());
    EXPECT_FALSE(game.seesText("上一个角色"));
    EXPECT_FALSE(game.seesText("加载资源"));
    EXPECT_THAT(ObjectMng::allObjects(), IsEmpty());
    EXPECT_FALSE(roleFlags().g_newPlayer);
    EXPECT_THAT(KMTimer::getTimerIdList(""), IsSubsetOf(kLifelongTimers));

    game.wait(35);  // the server keeps a role in the world for half a minute
    game.enterWorld("沈青禾");
    game.wait(5);
    EXPECT_EQ(ObjectMng::allObjects().size(), objectsAtFirst);
    EXPECT_EQ(SceneManager::getInstance().m_ulNotControlMove, 0);
}

}  // namespace
}  // namespace vuro
