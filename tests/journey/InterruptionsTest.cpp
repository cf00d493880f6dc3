// Quitting, or a cut link, never leaves the role stuck.

#include "features/battle/Fights.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/story/stage.h"
#include "journey/Traveller.h"
#include "model/tasks/StoryTaskData.h"
#include "server/features/Pets.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

// A point in the story at which to interrupt. Play starts at task from, stops when hasCome is
// true, and must get to task to after the interruption. hasCome is a plain function pointer, so
// its lambdas can't capture anything.
struct Moment {
    const char* name;
    int from, to;  // tasks
    bool (*hasCome)();
};

// GoogleTest finds this by the argument's type and prints the name in place of raw bytes.
void PrintTo(const Moment& moment, std::ostream* out) { *out << moment.name; }

// Each row runs once per kind of interruption, so eight rows make sixteen tests. A hasCome that is
// missed lets play run on until playUntil gives up with an exception.
constexpr Moment kMoments[] = {
    {"Talk", 2002, 2003, [] { return UIManager::isShow("StoryTaskNpcUI"); }},
    {"Story", 2003, 2005, [] { return g_ShowStage; }},
    {"TeachingFight", 2001, 2002, [] { return Fights::isShown(); }},
    {"WearingGuide", 2004, 2006, [] { return Guide::state().mForce; }},
    {"PetGuide", 2011, 16010, [] { return Guide::state().mForce && UIManager::isShow("SummonBeastUI"); }},
    {"SkillGuide", 2019, 17508, [] { return Guide::state().mForce && UIManager::isShow("SkillsUI"); }},
    {"PetChoice", 2009, 2011, [] { return UIManager::isShow("PetSelect"); }},
    {"Fight", 2008, 2009, [] { return Fights::isShown(); }},
};

class JourneyInterrupted : public testing::TestWithParam<Moment> {
protected:
    // Interrupts at the chosen moment and plays on to the later task by the usual taps, so a role
    // that got stuck shows up as an exception from playUntil.
    void goesOnAfter(void (Traveller::*interruption)()) {
        player.enterAtTask(GetParam().from);
        player.playUntil(GetParam().hasCome);
        (player.*interruption)();
        player.playUntilTask(GetParam().to);
        // playUntilTask goes by the server's ledger. This waits until the client's list has caught
        // up, so that the count below finds neither a leftover nor a double.
        player.playUntil([] { return StoryTaskData::holds(GetParam().to) && !g_ShowStage; });
        EXPECT_EQ(StoryTaskData::task().size(), 1u);
    }

    Traveller player;
};

TEST_P(JourneyInterrupted, ByACutLink) { goesOnAfter(&Traveller::cutLink); }
TEST_P(JourneyInterrupted, ByQuitting) { goesOnAfter(&Traveller::quitAndReturn); }

INSTANTIATE_TEST_SUITE_P(, JourneyInterrupted, testing::ValuesIn(kMoments));

// Stops the server for good, where cutLink() only cuts the connection. The button is tapped
// directly, because a turn of the traveller would follow the guide's finger first.
void expectWayOutOfALostLink(int taskId, bool (*hasCome)()) {
    Traveller player;
    player.enterAtTask(taskId);
    player.playUntil(hasCome);
    player.game.wait(0.6);
    player.game.server.stop();
    player.game.wait(5);
    player.game.tap("btnReturnLogin");
    EXPECT_TRUE(player.game.waitFor("editAccount"));
}

TEST(JourneyLeft, AGuideOnTheHomeScreenDoesNotBlockTheReconnectPanel) {
    expectWayOutOfALostLink(2019, [] { return Guide::state().mForce; });
}

TEST(JourneyLeft, ATeachingFightDoesNotBlockTheReconnectPanel) { expectWayOutOfALostLink(2001, Fights::isTeaching); }

TEST(JourneyLeft, TheBackKeyWorksDuringAStory) {
    Traveller player;
    player.enterAtTask(2003);
    // playUntil tests its condition before each turn, so it returns with the scene still running,
    // before a turn could skip it.
    player.playUntil([] { return g_ShowStage; });
    player.game.press(Key::Escape);
    player.game.wait(0.5);
    ASSERT_TRUE(g_ShowStage && player.game.sees("btnChange"));
    player.game.tap("btnChange");
    EXPECT_TRUE(player.game.waitFor("editAccount"));
}

TEST(JourneyResumed, ALessonsFingerIsThereAgainAlsoIfTheTeamWasShown) {
    Traveller player;
    player.enterAtTask(2019);
    player.playUntil([] { return Guide::state().mForce; });
    for (const auto interruption : {&Traveller::cutLink, &Traveller::quitAndReturn}) {
        // Chosen anew before each interruption, since the lesson can only go on if the return
        // brings the tasks back into view.
        Home::selectTab(Home::Tab::Team);
        (player.*interruption)();
        EXPECT_TRUE(player.game.waitUntil([] { return Guide::state().mForce; }));
    }
    player.playUntilTask(17508);

    BasePage::CloseAll();
    Home::selectTab(Home::Tab::Team);
    player.quitAndReturn();
    // The counterpart to the loop above: with no lesson waiting, the player's choice of tab is
    // kept.
    EXPECT_EQ(Home::taskTabSel(), Home::Tab::Team) << "nothing else needs the tasks";
}

TEST(JourneyResumed, ATaskThatEndedWhileTheLinkWasDownIsGone) {
    Traveller player;
    player.enterAtTask(2002);
    // Tells the client of a task that this test does not put into the server's ledger, so the two
    // disagree when the link is cut.
    player.game.server.player().script("S7", Value::table({{"1", 30020}}));
    player.game.wait(0.2);
    player.cutLink();
    // Asking for 2002 as well matters, because a list that was merely emptied would also lack
    // 30020.
    EXPECT_TRUE(player.game.waitUntil([] { return !StoryTaskData::holds(30020) && StoryTaskData::holds(2002); }, 30));
}

}  // namespace
}  // namespace vuro
