#include "config/items/ItemsConf.h"
#include "config/tasks/ZdfbConf.h"
#include "support/Game.h"
#include "ui/tips/tips.h"

namespace vuro {
namespace {

TEST(TeamDungeonTip, ShowsEveryRowAndOnlyTheTitleWithoutOne) {
    Game game({.draw = true});
    for (const ZdfbConf::Row& row : ZdfbConf::getData()) {
        ASSERT_TRUE(tips::show("zdfb_tips", {}, {row.id, row.difficulty}));
        game.wait(0.5);
        EXPECT_EQ(game.textOf("myname"), row.name);
        for (size_t at = 0; at < row.rewards.size(); at += 2)
            EXPECT_TRUE(ItemsConf::getItemsDataByItemId(row.rewards[at])) << row.name;
    }
    game.shot("tips/team-dungeon");

    ASSERT_TRUE(tips::show("zdfb_tips", {}, {1, 9}));
    game.wait(0.5);
    EXPECT_FALSE(game.seesText("幽冥洞府（"));
}

}  // namespace
}  // namespace vuro
