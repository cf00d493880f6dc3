#include "features/activities/ActivityGame.h"
#include "features/battle/results/BattleResults.h"
#include "features/story/stage.h"

namespace vuro {
namespace {

constexpr int kCampWar = 2001;
const Value kStartNotice = Value::table({{"1", kCampWar}, {"2", ActivityNotice::kStarted}});

TEST(Reminder, NoneComesForWhatIsDoneForTheDay) {
    ActivityGame game;
    game.say("S41", kStartNotice);
    game.touchAtOnce(Hands::findOnScreen("btn_sure")->worldBox().center());
    EXPECT_TRUE(UIManager::isShow("ActivityTipsUI")) << "a tap that was on its way is no answer";
    game.click("btn_cancel");
    server::countActivity(game.server.player(), kCampWar);
    EXPECT_TRUE(game.waitUntil([] { return Activities::getActivityDataById(kCampWar)->count == 1; }));
    game.say("S41", kStartNotice);
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
}

TEST(Reminder, ItWaitsUntilTheVerdictIsRead) {
    ActivityGame game(60);
    s2c_showBattleResultUI(kPlainFight, Value::table({{"status", 1}}));
    game.say("S41", kStartNotice);
    game.wait(3);
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
    game.click("btnOk");
    game.wait(1.5);
    EXPECT_TRUE(UIManager::isShow("ActivityTipsUI"));
}

TEST(Reminder, ItLiesOverNoCutSceneNorQuestion) {
    ActivityGame game(60);
    game.say("S41", kStartNotice);
    ASSERT_TRUE(stage::init(201));
    ASSERT_TRUE(game.waitFor("btnSkipStory"));
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
    game.click("btnSkipStory");
    ASSERT_TRUE(game.waitFor("btn_sure", 3)) << "it comes anew";
    game.click("btn_cancel");

    game.say("Confirm_Ui", Value::table({{"text", "…"}, {"ret_fn", "c2s_confirm"}}));
    game.say("S41", kStartNotice);
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
    game.click("btn_sure");
    game.wait(2.5);
    EXPECT_TRUE(UIManager::isShow("ActivityTipsUI"));
}

}  // namespace
}  // namespace vuro
