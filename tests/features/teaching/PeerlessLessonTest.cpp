/*
 * Plays the scripted lesson fights through the real client and checks how many taps each scenario
 * needs. The tests start a scenario with testFight and let follow dismiss the speeches and touch
 * whatever the finger points at until the fight closes. The count of those touches is the main
 * result. The last test needs no game: it computes the rounds directly and looks at the hit points
 * they leave.
 */
#include "features/battle/Fights.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/guide/TipBubble.h"
#include "features/teaching/peerless/Lesson.h"
#include "features/teaching/peerless/LessonMarks.h"
#include "features/teaching/peerless/ShowNodouble.h"
#include "network/Protocol.h"
#include "support/OnlineGame.h"

namespace vuro {
namespace {

using namespace ShowNodouble;

class PeerlessLesson : public testing::Test {
protected:
    PeerlessLesson() : game({.draw = true}) { game.enterWorld(); }

    // Answers the number of taps on what the finger pointed at.
    int follow(int scenario, const std::set<int>& pictured) {
        int taps = 0;
        // At most 400 turns, so a lesson that is stuck fails on the check below instead of hanging
        // the test.
        for (int turn = 0, drawn = 0; turn < 400 && Fights::isShown(); ++turn) {
            game.wait(1);
            const int step = lesson().guidestep;
            // The exchange comes last in the condition, so a step is noted as drawn only when its
            // tip is on screen and a picture of it is wanted. A step that lasts several turns is
            // thus taken once.
            if (game.scene().find(guidetipstag) && pictured.contains(step) && std::exchange(drawn, step) != step)
                game.shot(valueToString("teaching/peerless", scenario, "_", step));
            if (game.sees("speech")) game.tap("speech");
            const Node* panel = combatUI().Layer;
            if (const Node* finger = panel ? panel->child(fingertag) : nullptr) game.touch(finger->toWorld({})), ++taps;
        }
        EXPECT_FALSE(Fights::isShown() || isRunning());
        EXPECT_THAT(game.server.received(C2S_SELWSSKILLS), testing::IsEmpty());
        return taps;
    }

    OnlineGame game;
};

TEST_F(PeerlessLesson, TheOpeningPlaysByItselfAndTheViewerEndsByTheAutoButton) {
    testFight(kOpening);
    EXPECT_EQ(follow(kOpening, {}), 0);
    game.tap("btnSkipTalk");
    testFight(kViewer);
    game.wait(1);
    game.shot("teaching/peerless4");
    game.tap("fightbtn__auto");
    EXPECT_FALSE(Fights::isShown());
}

TEST_F(PeerlessLesson, TheDuelTakesThreeTapsAndTheStrikeCostsWhatItsTipSays) {
    testFight(kDuel);
    game.wait(1);
    EXPECT_EQ(game.textOf("icon1001__count"), "2");
    EXPECT_EQ(follow(kDuel, {1, 2, 3, 4, 5, 7}), 3);
}

TEST_F(PeerlessLesson, TheFullLessonTakesItsSeventeenTapsAndNoOthers) {
    testFight(kFullLesson);
    game.wait(1);
    // Both parts are touched while the lesson is still at step 1, and neither touch may move it
    // on.
    for (const char* early : {"icon1005", "fight"}) game.touch(overlayPart(early)->worldBox().center());
    EXPECT_EQ(lesson().guidestep, 1);
    EXPECT_EQ(follow(kFullLesson, {2, 7}), 17);
}

TEST(PeerlessRounds, AJobWithoutAStrikeOfItsOwnPlaysTheRest) {
    HpBook book;
    book.enter(1, 5000, 5000);
    const Rounds rounds = Init(kFullLesson, 2, book);
    EXPECT_EQ(MakeTestFightResult(rounds, 3, 2).size(), 9);
    EXPECT_EQ(MakeTestFightResult(rounds, 3, 5).size(), 8);
    // Fighter 1 entered with 5000, and the rounds made above leave 1950. A negative loss heals:
    // 1950 + 9000 would be 10950, so the 5000 expected next is the upper limit given on entering.
    EXPECT_EQ(book.GetNewCurrHp(1, 0), 1950);
    EXPECT_EQ(book.GetNewCurrHp(1, -9000), 5000);
}

}  // namespace
}  // namespace vuro
