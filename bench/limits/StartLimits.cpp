// How soon something is on screen. Only the release build can tell.
#include "Measures.h"

#include "engine/render/Image.h"
#include "support/Game.h"

namespace vuro {
namespace {

TEST(Limits, TheFirstFrame) {
    Game game({.start = Game::Start::Splash, .draw = true});
    Director::step(Director::kFrameSeconds);
    Director::drawFrame();
    timespec sinceStart{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &sinceStart);
    const double taken = double(sinceStart.tv_sec) * 1e3 + double(sinceStart.tv_nsec) / 1e6;

    // Machines differ in speed: the quickest of many readings of one picture tells how much.
    double reading = taken;
    for (int i = 0; i < 40; ++i)
        reading = std::min(reading, millisecondsOf([] { ASSERT_TRUE(Image::load("godui/login/login.jpg")); }));
    std::printf("%.0f ms to the first frame, %.2f to read a picture\n", taken, reading);
    expectBelow(64, taken / reading, "readings of it until the first frame");
}

}  // namespace
}  // namespace vuro
