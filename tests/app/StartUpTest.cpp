/*
 * Each test brings up a Game in some state of starting and checks what the client shows or has
 * set. They cover the splash, the wiping of downloads, the repair dialog, a paused client and a
 * start function that throws. Time passes through the game's waits or single steps of the
 * Director, and errors that a test causes itself are declared with expectErrors().
 */
#include "base/Guard.h"
#include "core/Features.h"
#include "core/Settings.h"
#include "core/platform/JavaGameInterface.h"
#include "core/state/Startup.h"
#include "engine/io/Files.h"
#include "support/Game.h"
#include "support/Loopback.h"

namespace vuro {
namespace {

TEST(StartUp, ShowsTheSplashForHalfASecondAndThenEnters) {
    Game game({.start = Game::Start::Splash, .draw = true, .frame = {2340, 1080}});
    // The two waits lie on either side of the half second: 0.4 is before it, and 0.4 + 0.2 = 0.6
    // after it.
    game.wait(0.4);
    EXPECT_TRUE(game.sees("layerStartGame"));
    EXPECT_NE(game.scene().find(1001), nullptr);
    EXPECT_FALSE(startup().G_ENTERMAIN);
    game.shot("splash");
    game.wait(0.2);
    EXPECT_TRUE(startup().G_ENTERMAIN);
    EXPECT_FALSE(game.sees("layerStartGame"));
    EXPECT_EQ(startup().g_iScreenUIType, 1);
    EXPECT_EQ(startup().g_Scale, 1);
}

TEST(StartUp, BrokenChannelWipesTheDownloadsAndNothingElse) {
    const auto prepare = [] {
        settings().g_OtherLoginChannel = "broken";
        // One file inside the download folder and one beside it, so that the checks can tell a
        // wipe of the downloads from a wipe of the whole writable folder.
        Files::write(Files::createDownloadDir() + "/res/stale.txt", "old");
        Files::write(Files::writableFolder() + "/kept.txt", "mine");
    };
    Game game({.frame = {960, 540}, .prepare = prepare});
    EXPECT_FALSE(Files::exists("stale.txt"));
    EXPECT_TRUE(Files::exists(Files::writableFolder() + "/kept.txt"));
    EXPECT_EQ(settings().g_GiftChannel, "99998");
    EXPECT_EQ(startup().g_FightScale, 0.75);
}

TEST(StartUp, AnErrorBeforeTheMainEntryOpensTheRepairDialogWhoseButtonQuits) {
    // Answers every request with 404, so the repair has nothing to work with. Declared before the
    // game, and so destroyed after it.
    const loopback::Server web = loopback::web([](auto&) { return loopback::httpReply("", 404); });
    const auto prepare = [&web] {
        settings().g_VersionFileUrl = web.url("/Api/");
        settings().recoverPublicKey = "any";
    };
    Game game({.start = Game::Start::Splash, .draw = true, .prepare = prepare});
    reportError("the start", "broken");
    game.expectErrors(1);
    game.wait(2);
    EXPECT_TRUE(game.seesText("正在尝试修复"));
    // While the attempt runs there is no button yet; it belongs to the failure.
    EXPECT_FALSE(game.sees("box__btnConfirm"));
    ASSERT_TRUE(game.waitUntil([&game] { return game.seesText("修复失败"); }, 20));
    game.shot("repair");
    // Checked before the tap, so that the quitting below can only come from the button.
    EXPECT_FALSE(Director::isQuitting());
    game.tap("box__btnConfirm");
    EXPECT_TRUE(Director::isQuitting());
}

TEST(StartUp, AMinimisedClientIsPausedAndRunsOnWithoutDrawing) {
    struct Probe : Node {
        void draw(Renderer&, const Transform&, Color) override { ++drawn; }
        int drawn = 0;
    };
    Game game({.draw = true, .frame = {320, 180}});
    Probe& probe = *game.scene().add(make<Probe>());
    // Paused comes first because `drawn` is never reset: it must still be 0 after that step, and
    // exactly 1 after the resumed one. The timer has to fire in both.
    for (const bool paused : {true, false}) {
        bool ran = false;
        probe.after(0, [&] { ran = true; });
        Director::inject({paused ? InputEvent::Kind::Paused : InputEvent::Kind::Resumed});
        Director::step(Director::kFrameSeconds);
        EXPECT_TRUE(ran);
        EXPECT_EQ(probe.drawn, paused ? 0 : 1);
        EXPECT_EQ(JavaGameInterface::bInPause, paused);
    }
}

TEST(StartUp, FailingStartIsReportedAndTheNextOneRuns) {
    Game game({.start = Game::Start::Engine});
    Features features(Registry::instance());
    bool started = false;
    // The failing function goes first, so `started` turns true only if the run goes on past the
    // exception.
    features.start([] { throw std::runtime_error("broken feature"); });
    features.start([&] { started = true; });
    features.runStarts();
    EXPECT_TRUE(started);
    game.expectErrors(1);
}

}  // namespace
}  // namespace vuro
