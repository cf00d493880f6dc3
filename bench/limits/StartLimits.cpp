// How soon something is on screen.
#include "Measures.h"
#include "support/Game.h"

namespace vuro {
namespace {

TEST(Limits, TheFirstFrame) {
    Game game({.start = Game::Start::Splash, .draw = true});
    Director::step(Director::kFrameSeconds);
    Director::drawFrame();
    expectBelow(880, instructions(), "until the first frame");
}

}  // namespace
}  // namespace vuro
