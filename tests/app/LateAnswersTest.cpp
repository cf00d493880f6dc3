/*
 * Taps buttons whose answer opens something and checks that nothing opens if the window has been
 * closed or a fight has begun by then. LateAnswer::after does one such tap over a slowed
 * connection, with a hook before the tap and one while the answer is under way, and whatIsOpen
 * then puts what is on screen into a string, empty for nothing.
 */
#include "features/battle/Fights.h"
#include "features/guild/GuildGame.h"
#include "server/features/battle/Fight.h"
#include "ui/page/BasePage.h"
#include "ui/tips/tips.h"

namespace vuro {
namespace {

struct Act {
    const char *window, *button;  // its answer opens something
};

// An empty window name means that the button is tapped without opening a window first.
constexpr Act kActs[] = {
    {"ChallengeUI", "lineUpBtn"}, {"BabyFeed", "btnUse10"},  {"", "btnVitality"}, {"", "btnChest"},
    {"Chest", "btnTen"},          {"HongBaoQHB", "btnGrab"},
};

std::string whatIsOpen() {
    std::string names = tips::getCurShowTips() ? "a tip " : "";
    for (const BasePage* page : BasePage::openPages()) {
        if (page->bg()->isOnScreen() && !page->isOverlay()) names += page->GetClassName() + " ";
    }
    return names;
}

class LateAnswer : public testing::Test {
protected:
    // Says what is open once the answer to the tap has come.
    std::string after(const Act& act, const std::function<void()>& before, const std::function<void()>& meanwhile) {
        tips::close();
        BasePage::CloseAll();
        if (*act.window) game.open(act.window);
        game.wait(1);
        // Slow from before the first hook until after the second, so that what they do comes ahead
        // of the answer.
        game.setSlow(true);
        before();
        game.tap(act.button);
        game.wait(0.7);
        meanwhile();
        game.setSlow(false);
        game.wait(1.5);
        return whatIsOpen();
    }

    GuildGame game;
};

TEST_F(LateAnswer, OpensNothingForWhoHasClosedTheWindowOrFightsByNow) {
    game.give(server::Goods::coin(g_COINS_MONEY, 1'000'000));
    Peer& leader = game.joinGuild();
    leader.role().coins[g_COINS_COIN] = 75;
    for (int packet = 0; packet < 3; ++packet) leader.script("c2s_hongbao_send", Value::table({{"type", 1}}));
    const auto nothing = [] {};
    const auto attack = [&] { server::fightMonsters(game.server.player(), {10001}); };
    const auto close = [&] { game.tap("btnClose"); };
    EXPECT_EQ(after({"MissionUI", "btnNext"}, nothing, close), "");
    for (const Act& act : kActs) {
        SCOPED_TRACE(act.button);
        if (*act.window) EXPECT_EQ(after(act, nothing, close), "");

        EXPECT_EQ(after(act, attack, nothing), "");
        ASSERT_TRUE(Fights::isShown());
        // The fight has to be over and off the screen before the next round, which is to start
        // without one.
        server::fightOf(game.server.player())->giveUp(game.server.player());
        ASSERT_TRUE(game.waitUntil([] { return !Fights::isShown(); }));
        game.wait(1);

        // The counterpart: undisturbed, the tap must leave something other than just its own
        // window, such as "ChallengeUI ", or the empty results above would prove nothing.
        EXPECT_NE(after(act, nothing, nothing), *act.window ? valueToString(act.window, " ") : "");
    }
}

}  // namespace
}  // namespace vuro
