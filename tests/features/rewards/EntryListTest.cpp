/*
 * Checks the reward hub's entry list without a running game: its order, its division into tabs,
 * the red marks and when the award button is lit. The functions work on one shared state, so the
 * calls within a test build on each other and can't be reordered freely.
 */
#include <gmock/gmock.h>

#include "model/rewards/HubTabs.h"

namespace vuro {
namespace {

using namespace RewardHub;
using testing::ElementsAre;

std::vector<int> typesOf(const std::vector<HubEntry>& entries) {
    std::vector<int> types;
    for (const HubEntry& entry : entries) types.push_back(entry.type);
    return types;
}

TEST(HubEntries, AreOrderedByTheirKeysAndSplitIntoTabs) {
    EXPECT_THAT(typesOf(btnListData()), ElementsAre(1, 29, 34));
    // The key 1000 moves 29 from second place to behind 61. After the reset below it stands first,
    // so the key doesn't outlive a reset.
    setSortKey(29, 1000);
    for (const int type : {82, 90, 61, 80, 60, 2, 7}) addAwardType(type, false);
    // Type and data id together make an entry: id 5 stands beside the plain 7, while adding the
    // same pair again changes neither title nor red mark.
    addAwardType(7, true, 5, "second");
    addAwardType(7, false, 5, "ignored");
    EXPECT_THAT(typesOf(btnListData()), ElementsAre(7, 7, 2, 1, 34, 60, 61, 29, 80, 82, 90));
    EXPECT_EQ(btnListData()[0].title, "累充奖励");
    EXPECT_EQ(btnListData()[1].title, "second");

    EXPECT_THAT(typesOf(entriesOfTab(kRecommendTab)), ElementsAre(60, 61));
    EXPECT_THAT(typesOf(entriesOfTab(kWelfareTab)), ElementsAre(1, 34, 80, 82));
    EXPECT_THAT(typesOf(entriesOfTab(kDiscountTab)), ElementsAre(7, 7, 2, 29));
    EXPECT_TRUE(isTabRed(kDiscountTab));
    EXPECT_FALSE(isTabRed(kWelfareTab));

    reset();
    addAwardType(6, false);
    EXPECT_THAT(typesOf(btnListData()), ElementsAre(29, 6, 1, 34));
}

TEST(HubEntries, WordsLightTheAwardButtonOnce) {
    addAwardType(12, true, 3);
    updateAwardTypeRed(12, false, 3);
    EXPECT_TRUE(isAwardBtnLit()) << "until the hub has been opened";
    updateAwardTypeRed(12, true, 3);
    // Puts the button out although the entry is still red; the tab keeps its mark.
    setOneTimeFlag();
    EXPECT_FALSE(isAwardBtnLit());
    EXPECT_TRUE(isTabRed(kWelfareTab));

    setItemDraw(8);
    addAwardType(10, true, 8);
    updateAwardTypeRed(10, false, 8);
    EXPECT_TRUE(isAwardBtnLit()) << "a red wheel has armed it again";
    setOneTimeFlag();

    setMenuRed(true);
    EXPECT_TRUE(isAwardBtnLit());
}

}  // namespace
}  // namespace vuro
