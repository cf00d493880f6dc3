/*
 * Checks timed callbacks on the main loop and work done on other threads. Scheduler entries run
 * inside update, with the time the test passes in. Background jobs run on workers, and their
 * results reach the main thread in a later step: Background::settle waits for the work, while the
 * fixture's settle also delivers.
 */
#include <atomic>
#include <thread>

#include "base/Guard.h"
#include "base/Utf8.h"
#include "engine/Background.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using SchedulerTest = Sandbox;
using BackgroundTest = Sandbox;

TEST_F(SchedulerTest, FiresOnceAFrameAndDoesNotCatchUp) {
    int calls = 0;
    const auto handle = Scheduler::every(1, [&] { ++calls; });
    for (int frame = 0; frame < 29; ++frame) Scheduler::update(1.0 / 30);
    EXPECT_EQ(calls, 0);
    Scheduler::update(1.0 / 30);
    EXPECT_EQ(calls, 1);
    // 100 seconds give one call, not 100, and the surplus is dropped, so the half second after it
    // gives none.
    Scheduler::update(100);
    Scheduler::update(0.5);
    EXPECT_EQ(calls, 2);
    Scheduler::cancel(handle);
}

TEST_F(SchedulerTest, EntriesMayAddCancelAndThrowDuringAPass) {
    std::string order;
    Scheduler::Handle first = 0, second = 0, added = 0;
    // The first pass yields "ac": this entry cancels itself and the second, and the third still
    // runs after the throw. The added entry waits for the next pass, which yields "cn".
    first = Scheduler::everyFrame([&](double) {
        Scheduler::cancel(first);
        Scheduler::cancel(second);
        added = Scheduler::everyFrame([&](double) { order += 'n'; });
        order += 'a';
        throw std::runtime_error("broken");
    });
    second = Scheduler::everyFrame([&](double) { order += 'b'; });
    const auto third = Scheduler::everyFrame([&](double) { order += 'c'; });
    const int errors = reportedErrorCount();
    Scheduler::update(0);
    Scheduler::update(0);
    EXPECT_EQ(order, "accn");
    EXPECT_EQ(reportedErrorCount(), errors + 1);
    Scheduler::cancel(third);
    Scheduler::cancel(added);
}

TEST_F(BackgroundTest, CompletesOnceOnTheMainThreadAlsoAfterAFailure) {
    std::vector<int> results;
    const auto collect = [&, main = std::this_thread::get_id()](int result) {
        EXPECT_EQ(std::this_thread::get_id(), main);
        results.push_back(result);
    };
    const int errors = reportedErrorCount();
    Background::load([] { return 7; }, collect);
    // A job that throws still completes, with the value 0, and its error is reported once.
    Background::load([]() -> int { throw std::runtime_error("broken"); }, collect);
    ASSERT_TRUE(Background::settle());
    EXPECT_TRUE(results.empty());
    settle();
    EXPECT_THAT(results, testing::UnorderedElementsAre(7, 0));
    EXPECT_EQ(reportedErrorCount(), errors + 1);
}

TEST_F(BackgroundTest, SettleWaitsForPendingWork) {
    // A Pending counts as unfinished work for as long as it lives. With a limit of 0, settle
    // answers at once.
    auto pending = std::make_unique<Background::Pending>();
    EXPECT_FALSE(Background::settle(0));
    pending.reset();
    EXPECT_TRUE(Background::settle(0));
}

TEST_F(BackgroundTest, NoWorkerRunsOnIntoTheEndOfTheProgram) {
    static std::atomic<int> finished;
    constexpr int kJobs = 8;
    for (int job = 0; job < kJobs; ++job) {
        // Each valid text adds 1 from a worker thread, hence the atomic. A million bytes keep jobs
        // busy or queued when stop is called, which must let all eight finish.
        Background::run([] { finished += utf8::isValid(std::string(1'000'000, 'x')); }, nullptr);
    }
    const Background::Pending transfer;  // is not waited for
    Director::stop();
    EXPECT_EQ(finished, kJobs);
}

}  // namespace
}  // namespace vuro
