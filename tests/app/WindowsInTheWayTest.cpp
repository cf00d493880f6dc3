/*
 * These tests open the registered windows one by one with sample content and then let something
 * else take the screen: a fight, another window or a lost link. The fixture's forEach() does the
 * opening and passes on just the windows that really show, and each test says what must become of
 * them. The game and its role are shared by all windows of one test, so forEach() closes what is
 * open before the next.
 */
#include "app/SampleRole.h"
#include "features/battle/Fights.h"
#include "features/entry/InWorld.h"
#include "ui/page/BasePage.h"
#include "ui/page/PlaceholderPage.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"
#include "world/map/BattleHud.h"

namespace vuro {
namespace {

using testing::UnorderedElementsAre;

// Joins the texts in the order of the tree, each followed by a bar: a label "Gold" with a child
// "12" gives "Gold|12|". A hidden node leaves out everything below it.
std::string textsOf(const Node& node) {
    if (!node.isVisible()) return "";
    const auto* widget = dynamic_cast<const Widget*>(&node);
    std::string all = widget && !widget->text().empty() ? widget->text() + "|" : "";
    for (const Node* child : node.children()) all += textsOf(*child);
    return all;
}

// Every window of a role in the world, one after the other, as something else takes the screen.
class OpenWindow : public testing::Test {
protected:
    // `game` is a member and so is already built when this body dresses the role.
    OpenWindow() { dressSampleRole(); }

    void forEach(const std::function<void(BasePage&)>& meet) {
        constexpr std::string_view kBeforeTheWorld[] = {"Login", "ServerPanel", "CreateRole"};
        for (const std::string& name : Registry::instance().windowNames()) {
            // Left out are names without a page, placeholders and the windows that belong before
            // the world.
            BasePage* page = GetPageInst(name);
            if (!page || dynamic_cast<PlaceholderPage*>(page) || std::ranges::count(kBeforeTheWorld, name) > 0)
                continue;
            SCOPED_TRACE(name);
            // What the last window left open would otherwise lie over this one or be counted as
            // its own.
            BasePage::CloseAll();
            tips::close();
            page->showSample();
            game.frames(3);
            // A window may decline to open with the sample; then there is nothing to test.
            if (page->IsShow()) meet(*page);
        }
    }

    InWorld game;
};

TEST_F(OpenWindow, MakesRoomForAFight) {
    std::vector<std::string> thereAgain;
    forEach([&](BasePage& page) {
        Fights::events().began();
        MapManager::EnterFighting(false);
        // A window may stay open as long as it isn't on the screen, so both are asked.
        EXPECT_FALSE(page.IsShow() && page.bg()->isOnScreen()) << "it lies over the fight";
        Fights::events().began();  // the next one comes before the client has shown this to its end
        MapManager::EnterFighting(true);
        Fights::events().ended();
        game.wait(page.GetClassName() == "ActivityTipsUI" ? 3 : 0.1);  // it lets the verdict be read first
        // Gathered over all windows and compared once at the end. The matcher counts repeats, so a
        // window that returned twice, or while another was being tested, would fail too.
        for (const BasePage* open : BasePage::openPages()) thereAgain.push_back(open->GetClassName());
    });
    EXPECT_THAT(thereAgain, UnorderedElementsAre(
                                // opened by the player
                                "ChallengeUI", "ChatPanel", "EscortLogUI", "EscortUI", "FactionBoss",
                                "FactionChallengeUI", "MissionUI",
                                // parts of the place, unless it is another
                                "ActivityTipsUI", "DemonsInfoUI", "HouseJiaJuMove", "HouseZCList", "QuickUseTipsUI",
                                "QuickUseUI", "TaskProgress"));
}

TEST_F(OpenWindow, ComesBackAsItWasOrNotAtAll) {
    forEach([&](BasePage& page) {
        if (!page.isStackPage()) return;
        const auto coverAndReturn = [&] {
            // Chest is the window that covers the others, so it needs a different one to be
            // covered itself.
            uisys::winUI::showUI(page.GetClassName() == "Chest" ? "TaskUI" : "Chest");
            game.frames(3);
            uisys::winUI::back();
            game.wait(0.5);
            return page.IsShow() ? textsOf(*page.bg()) : "";
        };
        const std::string texts = coverAndReturn();  // now with the server's numbers
        EXPECT_EQ(page.IsShow(), page.comesBack());
        // The second return is compared with the first, not with the sample, whose texts may
        // differ from what the server sends.
        if (page.IsShow()) EXPECT_EQ(coverAndReturn(), texts);
    });
}

// Each takes seconds, so a sample will do.
TEST_F(OpenWindow, IsGoneOnceTheLinkIsBack) {
    constexpr int kOneIn = 15;
    int number = 0;
    forEach([&](BasePage& page) {
        // Only windows that did open are counted: the 15th, the 30th and so on.
        if (++number % kOneIn != 0) return;
        game.takeStages();
        game.server.cut();
        // An ASSERT leaves just this lambda, so a link that doesn't return within 60 seconds fails
        // for this window and the next one is still tried.
        ASSERT_TRUE(
            game.waitUntil([&] { return game.server.received(C2S_CLIENT_STAT).size() >= kAllStages.size(); }, 60));
        game.wait(0.5);
        EXPECT_FALSE(page.IsShow());
        EXPECT_TRUE(game.sees("btnBackpack")) << "something lies over the home screen";
    });
}

}  // namespace
}  // namespace vuro
