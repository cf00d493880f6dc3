#include "config/combat/ExpConf.h"
#include "core/func/UserSettings.h"
#include "features/links/Linked.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/gates/OpenFunctions.h"
#include "server/Goods.h"

namespace vuro {
namespace {

using namespace testing;
using namespace GameFunctionOpen;
using Gates = Linked;

TEST_F(Gates, TellWhyOnlyWhenAskedTo) {
    setLevel(44);
    EXPECT_FALSE(checkOpenMarket() || checkOpenFactionDiscipline() || checkOpenMount());
    EXPECT_THAT(game.takeNotices(), IsEmpty());
    EXPECT_FALSE(checkOpenFactionDiscipline(true) || checkOpenMount(true) || checkOpenActivity(true));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("等级达到45级开放帮派修炼功能！"),
                                                HasSubstr("25级开放坐骑功能"), HasSubstr("功能尚未开启！")));
    setLevel(45);
    openFunctions().open(g_OpenFunMOUNT);
    EXPECT_TRUE(checkOpenMarket(true) && checkOpenFactionDiscipline(true) && checkOpenMount(true));
    EXPECT_THAT(game.takeNotices(), IsEmpty());
}

TEST_F(Gates, TheHistoryOfAnnouncementsSurvivesDamage) {
    for (const char* damaged :
         {"do local ret={[1]=run()} return ret end", R"(do local ret={[1]="1"} return ret end)", "1,2"}) {
        setUserString("openfuninfo", damaged);
        EXPECT_THAT(getHistoryFun(), IsEmpty()) << damaged;
    }
    for (const int id : {1, 8}) addOpenFun(id);
    EXPECT_EQ(getUserString("openfuninfo"), "do local ret={[1]=1,[2]=8} return ret end");
    setLevel(18);
    for (const int next : {2, 7}) {
        ASSERT_TRUE(getOpenFun());
        EXPECT_EQ(getOpenFun()->id, next);
        addOpenFun(next);
    }
    EXPECT_FALSE(getOpenFun());
}

TEST(GatesPlayed, ARisingRoleGetsItsButtonsAndKeepsThemAtTheNextLogin) {
    InWorld game({.draw = true});
    const auto riseTo = [&](int level) {
        server::Player& player = game.server.player();
        while (player.role.level < level)
            server::grant(player, {.exp = expConf::getPlayerMaxExp(player.role.level).value()});
        game.wait(1.1);
    };
    riseTo(9);
    EXPECT_FALSE(game.sees("btnSkill") || game.sees("btnActivity") || game.sees("btnFaction"));
    riseTo(10);
    game.shot("links/unlock");
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("技能：")));
    game.wait(3);
    EXPECT_TRUE(game.sees("btnSkill"));
    EXPECT_FALSE(game.sees("btnActivity") || game.sees("btnLaba"));

    riseTo(50);
    game.wait(5);
    EXPECT_THAT(game.takeNotices(), AllOf(Contains(HasSubstr("帮派：")), Not(Contains(HasSubstr("坐骑：")))));
    const auto seesAll = [&] { return game.sees("btnActivity") && game.sees("btnFaction") && game.sees("btnLaba"); };
    EXPECT_TRUE(seesAll());

    game.server.cut();
    ASSERT_TRUE(game.waitFor("reconnectUI"));
    EXPECT_TRUE(game.waitUntil([&] { return !game.sees("reconnectUI") && seesAll(); }, 30));
    EXPECT_TRUE(checkOpenWing() && openFunctions().GetOpenFun(g_OpenFunQH));
}

}  // namespace
}  // namespace vuro
