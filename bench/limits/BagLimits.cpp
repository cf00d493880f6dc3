// What a full bag may cost.
#include "Measures.h"
#include "base/Json.h"
#include "features/bag/BagGame.h"
#include "network/Dispatch.h"
#include "network/Protocol.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

// All cells of the bag, the warehouse, the temporary bag and the task items, with different items.
std::string fiveHundredRecords() {
    const auto rows = ItemsConf::data();
    Value records = Value::list();
    for (const auto& [pos, cells] : {std::pair(g_ITEM_POSITION_POCKET, maxBackNum),
                                     {g_ITEM_POSITION_STORE, maxStoreNum},
                                     {g_ITEM_POSITION_TEMP, maxTempBackNum},
                                     {g_ITEM_POSITION_TASK, maxTaskNum}}) {
        for (int grid = 1; grid <= cells; ++grid) {
            // The length so far runs on through all four places, so it serves as the index of the
            // item and, plus one, as the record's own id, while grid starts again at 1 in each
            // place.
            const ItemRow& row = rows[records.length() % rows.size()];
            records.append(
                server::wireRecord({int64_t(records.length()) + 1, row.id, row.stackMaxNum, row.type, pos, grid}));
        }
    }
    return toJson(records);
}

TEST(Limits, AFullBagOpens) {
    BagGame game(60);
    HandleGame({S2C_ITEM_INFO_ALL, fiveHundredRecords()});
    // Closes the bag and lets that settle before counting, so only showUI itself is measured, from
    // the same state each time.
    const auto open = [&] {
        UIManager::closeUI("BackpackUI");
        game.settle();
        return instructionsOf([] { EXPECT_TRUE(UIManager::showUI("BackpackUI")); });
    };
    expectBelow(16.5, open(), "to open a full bag the first time, which reads its pictures");
    expectBelow(10.8, open(), "to open it again");
    // Makes sure that the cheap opening really showed cells.
    EXPECT_NE(game.shownAt("PanelList__cell25"), kNothing);
}

TEST(Limits, FiveHundredItemRecordsRedrawAnOpenBagOnce) {
    BagGame game;
    game.click("btnBackpack");
    int redraws = 0;
    // Adds 1 for an event of the bag and 0 for the other three places, which the same message
    // fills.
    const Subscription counting =
        BackpackData::events().placeChanged.subscribe([&](int pos) { redraws += pos == g_ITEM_POSITION_POCKET; });
    // Made outside the measured work, so writing the JSON does not count.
    const std::string payload = fiveHundredRecords();
    expectBelow(18.5, instructionsOf([&] { HandleGame({S2C_ITEM_INFO_ALL, payload}); }), "to take in 500 records");
    // Lets later frames run first, so a second redraw that comes with them would be noticed.
    game.settle();
    EXPECT_EQ(redraws, 1);
    EXPECT_NE(game.shownAt("PanelList__cell25"), kNothing);
}

}  // namespace
}  // namespace vuro
