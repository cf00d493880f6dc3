// How soon something is on screen. Only the release build can tell.
#include "Measures.h"

#include "support/Game.h"

namespace vuro {
namespace {

TEST(Limits, TheFirstFrame) {
    Game game({.start = Game::Start::Splash, .draw = true});
    Director::step(Director::kFrameSeconds);
    Director::drawFrame();
    timespec sinceStart{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &sinceStart);
    expectBelow(250, double(sinceStart.tv_sec) * 1e3 + double(sinceStart.tv_nsec) / 1e6, "ms from the start");
}

}  // namespace
}  // namespace vuro
