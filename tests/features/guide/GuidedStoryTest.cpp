/*
 * Plays the early story as an obedient player would and checks which guides it sets off. A turn of
 * act() makes at most one move, and playUntil() repeats turns until the wanted task is reached,
 * while pointed counts by task how often a guide showed where to tap. The tests compare those
 * counts with the guides the server recorded as finished and the commands it received. The
 * constructor marks the story as told on the server, so that must come before enterWorld().
 */
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatState.h"
#include "features/guide/Guide.h"
#include "features/guide/GuideMarks.h"
#include "features/guide/Highlight.h"
#include "features/guide/TouchLayer.h"
#include "features/home/Home.h"
#include "features/story/stage.h"
#include "model/tasks/StoryTaskData.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "server/Maps.h"
#include "server/features/Session.h"
#include "server/features/tasks/Tasks.h"
#include "support/OnlineGame.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsSupersetOf;

// A player who taps where the tutorial points, else what a window offers, else his task.
class GuidedStory : public testing::Test {
protected:
    GuidedStory() : game({.draw = true}) { game.server.service<server::Story>().told = true; }

    // The order of the branches is the priority: a stage hides the rest, a guide outranks an open
    // window, and the task list comes last.
    void act() {
        if (g_ShowStage) return stage::skip();
        if (const auto box = Guide::touchRules().guideRect) {
            const Node* mark = Guide::GetOldGuideByIdStep();
            // The count goes up before the picture is named, so the first hint on task 2001 is
            // number 11 and the fifth 15.
            game.shot(valueToString("guide/story", 10 + ++pointed[task()], "_", task()));
            return game.touch(mark ? mark->toWorld({}) : box->center());
        }
        for (const char* offer : {"btnindex1__btnSel", "btn_sure", "btnChoose", "speech", "opBtn"}) {
            if (game.sees(offer)) return game.tap(offer);
        }
        if (Fights::isShown()) {
            // A pet is commanded in the first bout only by one who hasn't left all to 自动.
            const std::string command = valueToString("cmd", combat().bout == 1 ? E_DEFENCE : E_AUTO);
            return game.sees(command) ? game.tap(command) : void();
        }
        const Node* entry = Hands::findOnScreen("ScrollTask");
        // The counter moves only when the task's entry is on screen, and the tap falls on the
        // fourth such turn, which leaves time for an earlier tap to take effect.
        if (entry && (entry = entry->find(Node::Tag{task()})) && ++idleTurns % 4 == 0)
            game.touch(entry->worldBox().center());
    }
    // Gives up after 900 turns of 0.6 seconds, about nine minutes of game time. Reaching the task
    // is not enough while a guide still points somewhere.
    void playUntil(int taskId) {
        for (int turn = 0; turn < 900 && (task() != taskId || Guide::touchRules().guideRect); ++turn) {
            act();
            game.wait(0.6);
        }
        ASSERT_EQ(task(), taskId);
    }
    int task() const { return StoryTaskData::task().empty() ? 0 : StoryTaskData::task().begin()->first; }
    const std::set<int>& finished() { return game.server.player().role.state<server::Unlocks>().finishedGuides; }

    OnlineGame game;
    std::map<int, int> pointed;  // how often, by task
    int idleTurns = 0;
};

TEST_F(GuidedStory, ANewcomerIsLedThroughEveryGuideUpToHisFirstRaisedSkill) {
    game.server.options.inhabited = true;
    game.enterWorld();
    ASSERT_TRUE(Guide::shownStep());
    Home::setTaskInfo();  // as any task record does
    game.wait(1);
    EXPECT_TRUE(Guide::messageBox()) << "gone unread";
    playUntil(17508);
    EXPECT_THAT(finished(), ElementsAre(2, 3, 4, 17));
    const auto isAuto = [](const Value& command) { return command["cmd_code"].toInt() == E_AUTO; };
    EXPECT_EQ(std::ranges::count_if(game.server.received(C2S_FIGHTCMD), isAuto), 2)
        << "it holds but for where commands were shown and given";
    using Count = std::pair<const int, int>;
    // A superset, as tasks that are not listed may have been pointed at too.
    EXPECT_THAT(pointed, IsSupersetOf({Count(20130, 1), Count(2001, 5), Count(2005, 1), Count(2008, 4), Count(2011, 3),
                                       Count(16010, 7), Count(2019, 3)}));
}

TEST_F(GuidedStory, TheSecondSkillGuideStartsAtATapOnItsTask) {
    game.server.options.startLevel = 11;
    game.enterWorld();
    server::jumpToStoryTask(game.server.player(), 20075);
    game.wait(1);
    // Having the task is not enough; the guide waits for the tap that act() makes on the entry.
    EXPECT_FALSE(Guide::shownStep());
    playUntil(17711);
    EXPECT_EQ(pointed[20075], 2);
}

TEST_F(GuidedStory, WhoCannotBeShownALessonComesToItsWindowAllTheSame) {
    game.server.options.startLevel = 11;
    game.enterWorld();
    server::Player& player = game.server.player();
    // Pays out exactly what he owns, which leaves no money for the lesson.
    server::pay(player, server::Goods::coin(g_COINS_MONEY, player.role.coinsOf(g_COINS_MONEY)));
    server::jumpToStoryTask(player, 20075);
    game.tap("homeTask20075");
    EXPECT_TRUE(game.waitFor("btnAllLevelUp"));
    game.shot("guide/unpaid");
    EXPECT_FALSE(Guide::shownStep());

    BasePage::CloseAll();
    server::grant(player, server::Goods::coin(g_COINS_MONEY, 300'000));
    // Now he has the money but stands on the camp war map, and the tap must still lead to the
    // window.
    game.server.world.transfer(player, server::entranceOf(server::kCampWarMap).value());
    game.wait(2);
    game.tap("homeTask20075");
    EXPECT_TRUE(game.waitFor("btnAllLevelUp"));
}

}  // namespace
}  // namespace vuro
