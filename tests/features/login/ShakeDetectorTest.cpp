/*
 * Feeds made-up accelerations to the detector and compares the kinds of movement it reports, in
 * order.
 */
#include "features/login/ShakeDetector.h"

#include "support/Game.h"

namespace vuro {
namespace {

using enum ShakeKind;
using testing::ElementsAre;

struct Shaking : testing::Test {
    // With a closingKind, the callback closes the detector from inside its own call, after noting
    // that kind.
    void open(std::optional<ShakeKind> closingKind = {}) {
        openAccelerometer(
            game.scene(),
            [this, closingKind](ShakeKind kind, auto&&...) {
                kinds.push_back(kind);
                if (kind == closingKind) closeAccelerometer(game.scene());
            },
            1);
    }
    void feel(std::initializer_list<double> magnitudes, double pause = 0.1) {
        for (const double z : magnitudes) {
            accelerometer()(0, 0, z, 0);
            game.wait(pause);
        }
    }

    Game game{{.start = Game::Start::Engine}};
    std::vector<ShakeKind> kinds;
};

TEST_F(Shaking, RestMovementAndSwingsAreEachToldOnce) {
    open();
    open();  // replaces the first
    feel({1, 1, 1}, 0.6);
    // Two peaks of 2.5 with a 1 between them are two shakes, but the movement starts once.
    feel({2, 2.5, 1, 2.5, 1});
    EXPECT_THAT(kinds, ElementsAre(HeldStill, StillForAWhile, MovementStarted, Shake, Shake));
}

TEST_F(Shaking, ACallbackMayCloseTheDetector) {
    open(Shake);
    // The first 2.5 closes the detector, so the later readings add nothing.
    feel({1, 2.5, 1, 1, 1, 2.5}, 2);
    EXPECT_THAT(kinds, ElementsAre(HeldStill, MovementStarted, Shake));
}

}  // namespace
}  // namespace vuro
