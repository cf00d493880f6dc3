// What a full guild may cost.
#include "Measures.h"
#include "engine/widget/Widget.h"
#include "model/guild/Guild.h"
#include "support/Game.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

TEST(Limits, TwoHundredMembersAreSortedAndRedrawn) {
    Game game;
    MemberList members;
    // The factors scatter the values, so the list does not arrive sorted: the first levels are 51,
    // 82 and 33. Since 77 shares no factor with 200, no name occurs twice.
    for (int i = 1; i <= 200; ++i) {
        members.push_back({.id = i,
                           .name = valueToString("帮众", i * 77 % 200),
                           .level = 20 + i * 31 % 80,
                           .job = 1 + i % 6,
                           .ttcontri = i * 7919 % 5000,
                           .post = 1 + i % 5,
                           .online = i % 3 == 0,
                           .time = 1'700'000'000 + i * 613 % 200 * 1000});
    }
    // The page is opened first, so setMembers has rows to redraw and the limit covers them.
    ASSERT_TRUE(UIManager::showUI("FactionMember"));
    expectBelow(1.25, instructionsOf([&] { Guild::setMembers(members); }), "to take in and draw 200 members");
    for (const char* column : {"sortPanel_1", "sortPanel_4", "sortPanel_2"}) {
        // Looked up before counting, and for each column anew.
        auto* head = dynamic_cast<Widget*>(Hands::findOnScreen(column));
        expectBelow(0.84, instructionsOf([&] { head->fire(TouchPhase::Ended); }), "to sort them by a column");
    }
    // The last column sorted by is the level, and 20 is the lowest that the formula gives, for
    // members 80 and 160.
    EXPECT_EQ(game.textOf("unit1__txtLevel"), "20级");
}

}  // namespace
}  // namespace vuro
