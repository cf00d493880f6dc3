#include "features/activities/ActivityGame.h"

namespace vuro {
namespace {

constexpr int kCampWar = 2001;

TEST(Reminder, NoneComesForWhatIsDoneForTheDay) {
    ActivityGame game;
    const Value startNotice = Value::table({{"1", kCampWar}, {"2", ActivityNotice::kStarted}});
    game.say("S41", startNotice);
    EXPECT_TRUE(UIManager::isShow("ActivityTipsUI"));
    game.click("btn_cancel");
    server::countActivity(game.server.player(), kCampWar);
    EXPECT_TRUE(game.waitUntil([] { return Activities::getActivityDataById(kCampWar)->count == 1; }));
    game.say("S41", startNotice);
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
}

}  // namespace
}  // namespace vuro
