/*
 * Checks that lists keep their scroll place when the models announce changes, and that they call
 * themselves empty only after the server has answered. For the first, scrollAll moves a window's
 * lists to their end and notes how far that was, changeAll fires the signals, and placeOf is
 * compared with the note. The second slows the connection and looks at the texts before and after
 * the answer.
 */
#include "app/SampleRole.h"
#include "engine/widget/ScrollView.h"
#include "features/arena/Arena.h"
#include "features/chest/ChestData.h"
#include "features/guild/skills/GuildSkills.h"
#include "features/team/TeamBoard.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildBoss.h"
#include "model/guild/GuildChallenge.h"
#include "model/guild/GuildLeague.h"
#include "model/guild/GuildWar.h"
#include "model/items/BackpackData.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/GiftStates.h"
#include "model/rewards/RewardHub.h"
#include "model/social/FriendData.h"
#include "model/social/MailData.h"
#include "model/tasks/MissionData.h"
#include "model/tasks/StoryTaskData.h"
#include "model/tasks/TaskData.h"
#include "support/OnlineGame.h"
#include "support/Shares.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

const int kShares = sharesFor("res/layouts", 200);

// As the server's messages do, one after the other.
void changeAll() {
    for (Signal<>* changed : {
             &StoryTaskData::events().changed,        &taskData().changed,
             &MissionData::events().rowsChanged,      &BackpackData::events().changed,
             &PetInfoData::getInstance().listChanged, &OwnPlayer::getInstance().numbersChanged,
             &OwnPlayer::getInstance().coinsChanged,  &FriendData::getInstance().changed,
             &MailData::getInstance().changed,        &RewardHub::events().changed,
             &RewardHub::events().shownChanged,       &Guild::events().recordChanged,
             &Guild::events().membersChanged,         &Guild::events().applicantsChanged,
             &Guild::events().contributionChanged,    &GuildBoss::events().rankingChanged,
             &GuildChallenge::events().prizesChanged, &GuildLeague::events().rankingChanged,
             &GuildWar::events().campsChanged,        &GuildSkills::events().changed,
             &Activities::events().listsChanged,      &Arena::getInstance().changed,
             &TeamBoard::getInstance().changed,       &ChestData::events().changed,
         })
        (*changed)();
}

float rangeOf(const ScrollView& list) { return (list.maxOffset() - list.minOffset()).length(); }
// Distance from the list's start, which is the minimum offset for a vertical list and the maximum
// for a horizontal one. With offsets from -300 to 0, a vertical list at 0 and a horizontal one at
// -300 both give 300, the full range.
float placeOf(const ScrollView& list) {
    return (list.getContentOffset() - (list.isVertical() ? list.minOffset() : list.maxOffset())).length();
}

// The list is held weakly, so that one destroyed while its window refills reads as null instead of
// dangling.
struct Scrolled {
    Weak<ScrollView> list;
    float place;
};

void scrollAll(const Node& node, std::vector<Scrolled>& scrolled) {
    for (Node* child : node.children()) {
        auto* list = dynamic_cast<ScrollView*>(child);
        // A list with less than 1 to scroll has no place to lose; hidden nodes are left out with
        // all they hold.
        if (!child->isVisible() || (list && rangeOf(*list) < 1)) continue;
        if (!list) {
            // Only what is not a list is searched further, so a list nested in a scrolling one is
            // not moved.
            scrollAll(*child, scrolled);
        } else {
            list->jumpToBottom();
            scrolled.push_back({list, rangeOf(*list)});
        }
    }
}

using EveryList = testing::TestWithParam<int>;

TEST_P(EveryList, KeepsItsPlaceWhenItIsFilledAnew) {
    Game game;
    size_t count = 0;
    const std::vector<std::string> names = Registry::instance().windowNames();
    for (size_t index = GetParam(); index < names.size(); index += kShares) {
        SCOPED_TRACE(names[index]);
        GameScene::Instance().clearToReLogin();
        dressSampleRole();
        BasePage* page = GetPageInst(names[index]);
        page->showSample();
        game.frames(3);
        if (!page->bg()) continue;
        std::vector<Scrolled> scrolled;
        scrollAll(*page->bg(), scrolled);
        count += scrolled.size();
        changeAll();
        game.frames(3);
        if (!page->IsShow()) continue;
        for (const auto& [list, place] : scrolled) {
            ASSERT_TRUE(list) << "a new one has taken its place";
            // The list may be shorter now: noted at 300 and with a range of 120 left, it should
            // stand at 120, while a new range of 450 leaves it at 300.
            EXPECT_NEAR(placeOf(*list), std::min(place, rangeOf(*list)), 1) << list->name() << list->parent()->name();
        }
    }
    // Without this an instance whose windows hold no scrolling list would pass without having
    // checked anything.
    EXPECT_GT(count, 0u);
}

INSTANTIATE_TEST_SUITE_P(Share, EveryList, testing::Range(0, kShares));

TEST(Lists, SayThatThereIsNothingOnlyOnceTheServerHasAnswered) {
    OnlineGame game;
    game.server.options.startLevel = 60;
    game.enterWorld();
    for (const auto& [window, nothing] : {std::pair("TeamCreateUI", "暂时没有队伍"), {"ChallengeUI", "还没有战报"}}) {
        game.setSlow(true);
        UIManager::showUI(window);
        game.wait(0.5);
        // Until the answer is there, neither the text for an empty list nor the remaining
        // challenges may show, as the client cannot know them yet.
        EXPECT_FALSE(game.seesText(nothing) || game.seesText("剩余挑战次数"));
        game.setSlow(false);
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText(nothing); }));
    }
    // ChallengeUI was opened last, so it is its count that is read here.
    EXPECT_EQ(game.textOf("timesTxt"), "剩余挑战次数：5");
}

}  // namespace
}  // namespace vuro
