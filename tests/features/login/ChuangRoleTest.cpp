/*
 * Checks that a ChuangRole keeps its figure when it changes body, and that scale sets the figure's
 * opacity.
 */
#include "features/login/windows/ChuangRole.h"

#include "support/Game.h"
#include "ui/figure/Figure.h"

namespace vuro {
namespace {

TEST(ChuangRole, KeepsItsModelForAnotherBodyAndFadesWithItsScale) {
    Game game;
    ChuangRole& item = *game.scene().add(make<ChuangRole>());
    item.init(1);
    const Figure* model = item.pp;
    item.init(14);
    EXPECT_EQ(item.pp, model);
    EXPECT_EQ(item.childCount(), 2);
    // Opacity is 144 times the scale, capped at 255: 1.5 gives 216, and 2 would give 288.
    for (const auto& [scale, opacity] : {std::pair{1.f, 144}, {1.5f, 216}, {2.f, 255}}) {
        item.setRoleScale(scale);
        EXPECT_EQ(model->opacity(), opacity);
    }
}

}  // namespace
}  // namespace vuro
