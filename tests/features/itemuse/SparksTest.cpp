#include "support/Game.h"
#include "ui/effects/particleEffect.h"

namespace vuro {
namespace {

using namespace particleEffect;
using testing::ElementsAre;

TEST(Sparks, TwoRunRoundTheBorderFromOppositeCornersAndEndAfterTheirLaps) {
    Game game;
    Node& widget = *game.scene().add(make<Node>());
    int done = 0;
    runParticleRect(&widget, 1, Rect(0, 0, 9, 9), 150, true, 0, 2);
    runParticleRect(&widget, 1, Rect(0, 0, 150, 10), 150, true, 2, 2, [&] { ++done; });
    EXPECT_EQ(widget.childCount(), 2u);
    game.wait(1);  // the short side takes half a second
    EXPECT_NEAR(widget.child(tagId)->position().x, 75, 6);
    EXPECT_NEAR(widget.child(tagId)->position().y, 10, 0.1);
    EXPECT_NEAR(widget.child(tagId2)->position().y, 0, 0.1);
    game.wait(5.3);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(isNodeParticleRunning(&widget));

    runParticleRound(&widget, 1, {}, 50, 150, true, 0, 3);
    game.wait(2.09 / 4);
    EXPECT_NEAR(widget.child(tagId)->position().y, 50, 1);
    runParticleRound(&widget, 1, {}, 50, 150);
    EXPECT_FALSE(widget.child(tagId2));
}

TEST(Sparks, AShowerReleasesItsSpritesAndTellsHowItEnded) {
    Game game;
    Node& owner = *game.scene().add(make<Node>());
    std::vector<StopStatus> ends;
    const StopCallback note = [&](const Value&, const Value&, StopStatus status) { ends.push_back(status); };
    const Value rain = Value::table({{"particleId", "rain"},
                                     {"showRectW", 400},
                                     {"showRectH", 300},
                                     {"createNumber", 20},
                                     {"beginPosType", 6},
                                     {"ySpeed", -50},
                                     {"validTime", 2},
                                     {"callback", Value::opaque(note)},
                                     {"textureList", Value::list({"res/particle/particle_move2.png"})}});
    EXPECT_FALSE(showMoveParticle(&owner, Value(rain).set("showRectW", 1)));
    EXPECT_FALSE(showMoveParticle(&owner, Value(rain).set("textureList", Value::list({"../secret.png"}))));
    EXPECT_TRUE(showMoveParticle(&owner, Value(rain).set("createNumber", 1e12)));
    EXPECT_EQ(owner.children().at(0)->childCount(), 1000u);

    EXPECT_TRUE(showMoveParticle(&owner, rain));
    game.wait(1.05);
    EXPECT_EQ(std::ranges::count_if(owner.children().at(0)->children(), &Node::isVisible), 10);
    game.wait(1.1);
    EXPECT_THAT(ends, ElementsAre(StopStatus::Failed, StopStatus::Replaced, StopStatus::Expired));
    EXPECT_EQ(owner.childCount(), 0u);
}

}  // namespace
}  // namespace vuro
