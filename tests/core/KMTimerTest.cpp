/*
 * Drives named timers with hand-made frames and compares the numbers of the frames in which
 * callbacks ran. frames() raises the counter before it updates the scheduler, so a callback
 * records the frame it runs in, counted from 1. The first frame a timer sees adds no elapsed time,
 * which the expected numbers depend on.
 */
#include "core/KMTimer.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "base/Guard.h"
#include "engine/Scheduler.h"

namespace vuro {
namespace {

using namespace KMTimer;
using testing::ElementsAre;

class KMTimerTest : public testing::Test {
protected:
    // A repeating timer left behind would call into the destroyed fixture through note.
    void TearDown() override {
        killTimerGroup("");
        killTimerGroup("group");
    }

    void frames(int count, double delta) {
        for (int i = 0; i < count; ++i) {
            ++frame;
            Scheduler::update(delta);
        }
    }

    int frame = 0;
    std::vector<int> fired;
    Callback note = [this] { fired.push_back(frame); };
};

TEST_F(KMTimerTest, KeepsItsGridAndNeverCatchesUp) {
    // Elapsed time is 0.105 at frame 4, 0.21 at 7 and 0.56 at 8, where the skipped 0.3 and 0.4 are
    // not made up. Frame 10 reaches 0.63 and fires for the grid point 0.6, though just 0.07 after
    // the last call.
    startTimer("tick", 0.1, note);
    frames(7, 0.035);
    frames(1, 0.35);
    frames(2, 0.035);
    EXPECT_THAT(fired, ElementsAre(4, 7, 8, 10));
}

TEST_F(KMTimerTest, OnlyTheLeastDelayFiresInTheFirstFrame) {
    delayCall("", 0, note);
    delayCall("", 0.02, note);
    frames(3, 0.1);
    EXPECT_THAT(fired, ElementsAre(1, 2));
}

TEST_F(KMTimerTest, CountsLoops) {
    // Zero loops count as one, and a negative number fires in each of the six frames.
    for (const auto& [loops, fires] : {std::pair{0, 1u}, {1, 1u}, {3, 3u}, {-5, 6u}}) {
        fired.clear();
        setTimer("x", 0, loops, note);
        frames(6, 0.1);
        EXPECT_EQ(fired.size(), fires) << loops;
    }
}

TEST_F(KMTimerTest, StartKeepsARunningTimerAndSetReplacesIt) {
    startTimer("x", 0, note);
    EXPECT_EQ(startTimerAndTrigger("x", 5, [] { FAIL(); }), "x");
    frames(1, 0.1);
    // An empty callback starts nothing but still removes the old timer, so frame 2 adds no entry.
    EXPECT_EQ(setTimer("x", 0, 1, nullptr), "");
    frames(1, 0.1);
    EXPECT_THAT(fired, ElementsAre(1));
}

TEST_F(KMTimerTest, CallbacksMayKillResetAndFail) {
    const int errors = reportedErrorCount();
    // The replaced "reset" waits until frame 2, while the entry for frame 1 comes from "self". The
    // exception is counted and the timers after it still run.
    delayCall("first", 0, [&] {
        EXPECT_FALSE(isTimerActive("first"));
        killTimer("killed");
        delayCall("reset", 0, note);
        throw std::runtime_error("broken");
    });
    delayCall("killed", 0, [] { FAIL(); });
    delayCall("reset", 0, [] { FAIL(); });
    // The lambda uses its captured this after killing its own timer, so the callback has to
    // outlive its removal.
    startTimer("self", 0, [this] {
        killTimer("self");
        note();
    });
    frames(3, 0.1);
    EXPECT_THAT(fired, ElementsAre(1, 2));
    EXPECT_EQ(reportedErrorCount(), errors + 1);
}

TEST_F(KMTimerTest, APausedGroupFiresOnceOnResumingAndKeepsItsGrid) {
    EXPECT_EQ(isTimerGroupNotPaused("group"), std::nullopt);
    setTimerGroupId(startTimer("", 1, note), "group");
    frames(1, 0.25);
    setTimerGroupPause("group");
    EXPECT_EQ(isTimerGroupNotPaused("group"), false);
    // Frame 14 stands at 3.25 seconds. Frame 15 makes a single call for the three missed, frame 17
    // at 4.0 is back on the grid, and the second 17 is the forced trigger.
    frames(13, 0.25);
    setTimerGroupPause("group", false);
    frames(3, 0.25);
    triggerAndCloseTimerGroupNow("group");
    EXPECT_THAT(fired, ElementsAre(15, 17, 17));
    EXPECT_FALSE(isTimerGroupActive("group"));
}

}  // namespace
}  // namespace vuro
