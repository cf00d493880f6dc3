/*
 * Plays a new role through its first story tasks and checks what a newcomer meets on the way. One
 * run draws the game and photographs each new combination of task and topmost window, the other
 * checks when shortcuts appear on the home screen.
 */
#include "features/shortcuts/HomeShortcuts.h"
#include "features/story/stage.h"
#include "journey/Traveller.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

// Leaves a picture of each window that a newcomer meets, task by task, in shots/journey.
TEST(JourneyWatched, TheFirstMinutesAreDrawn) {
    Traveller player({.draw = true});
    player.enterAsNewRole();
    std::set<std::string> seen;
    // The traveller calls this at the start of a turn, before it taps anything, so a window is
    // seen before it is answered.
    player.look = [&] {
        const auto& pages = BasePage::openPages();
        const std::string view =
            valueToString(player.storyTask(), "-", pages.empty() ? "map" : pages.back()->GetClassName());
        // insert() reports true for a new view alone, so a view gets one picture. The set already
        // counts it by then, which makes the first number 11.
        if (!g_ShowStage && seen.insert(view).second)
            player.game.shot(valueToString("journey/", 10 + seen.size(), "-", view));
    };
    player.playUntilTask(20101);
    EXPECT_THAT(seen, testing::IsSupersetOf({"20130-StoryTaskNpcUI", "2009-PetSelect", "17508-NpcFightConfirm"}));
}

TEST(JourneyPaced, ShortcutsComeToTheHomeScreenOneAfterTheOther) {
    Traveller player;
    player.enterAsNewRole();
    player.game.wait(2);
    EXPECT_THAT(HomeShortcuts::mBtnData(), testing::ElementsAre(testing::Key(80))) << "the online rewards alone";
    EXPECT_TRUE(player.game.seesText("欢迎踏上封神之路"));
    player.playUntilTask(20101);
    EXPECT_TRUE(player.game.waitFor("iconBtn60", 60)) << "the seven days, after a cut-scene";
    EXPECT_FALSE(player.game.sees("iconBtn6") || player.game.sees("iconBtn7")) << "recharge events";
}

}  // namespace
}  // namespace vuro
