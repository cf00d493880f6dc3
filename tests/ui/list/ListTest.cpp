/*
 * Drives two scrolling lists with taps and pulls and reads back indexes and pixel positions. The
 * grid fixture empties the scene, builds a list of 80 by 80 items and collects what its callbacks
 * report, while the other fixture builds a list that fetches numbered children from a callback.
 * Screen y grows upwards, so row 0 has the highest y.
 */
#include <set>

#include "engine/widget/Label.h"
#include "support/WidgetFixture.h"
#include "ui/list/GridList.h"
#include "ui/list/KMListView.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using enum ScrollDirection;

class GridListTest : public WidgetFixture {
protected:
    // Clears the scene but not selected, made or cells, so a test that builds several lists has to
    // reset what it compares.
    TableViewWrap& list(ListData data, int rows, int cols, ScrollDirection direction = Vertical) {
        game.scene().removeChildren();
        return *InitMTV(
            game.scene(), std::move(data), rows, cols, 80, 80,
            [this](TableViewCell&, Vec2, int index) { selected.push_back(index); },
            [this](TableViewCell& cell, int, int itemIndex, int) {
                cells.insert(cell.geti64CreateId());
                made.push_back(itemIndex);
            },
            direction);
    }

    std::vector<int> selected, made;
    std::set<int64_t> cells;
};

TEST_F(GridListTest, AGridOf210ScrollsUnderTheFingerWithTheSameCells) {
    TableViewWrap& view = list(210, 4, 5);
    EXPECT_EQ(made.size(), 20u);
    // The view is 4 * 80 = 320 high, so y 120 is in row 2 from the top and x 120 in column 1: 2 *
    // 5 + 1 + 1 = 12.
    tap({120, 120});
    // Four pulls of 210 add up to 840, which takes the top of row 10 from 320 - 800 = -480 to 360.
    for (int round = 0; round < 4; ++round) pull({200, 20}, {200, 230});
    EXPECT_EQ(view.cellAtIndex(10)->worldBox().top(), 360);
    tap({390, 300});
    while (view.getContentOffset().y < -200) pull({200, 20}, {200, 300});
    view.jumpToBottom();
    tap({390, 10});
    EXPECT_THAT(selected, ElementsAre(12, 55, 210));
    // Four rows fit and a fifth shows in mid-scroll, so five row cells serve the 42 rows. A row
    // out of view has no cell.
    EXPECT_EQ(cells.size(), 5u);
    EXPECT_EQ(view.cellAtIndex(10), nullptr);
}

TEST_F(GridListTest, TapsReportTheIndexOfTheirKindOfList) {
    struct Case {
        int count, rows, cols;
        ScrollDirection direction;
        Vec2 point;
        std::vector<int> expected;
    };
    // Lists with one item across the scroll direction report from 0, grids from 1. A vertical grid
    // fills row by row, a horizontal one column by column, and a tap on an empty slot reports
    // nothing.
    const Case cases[] = {
        {5, 5, 1, Vertical, {40, 200}, {2}},   {5, 1, 4, Horizontal, {100, 40}, {1}},
        {7, 3, 3, Vertical, {0, 200}, {1}},    {7, 3, 3, Vertical, {80, 200}, {1}},
        {7, 3, 3, Vertical, {100, 40}, {}},    {2, 3, 3, Vertical, {40, 40}, {}},
        {9, 2, 3, Horizontal, {100, 40}, {4}}, {9, 2, 3, Horizontal, {100, 160}, {3}},
        {0, 3, 3, Vertical, {40, 200}, {}},
    };
    for (const Case& row : cases) {
        selected.clear();
        list(row.count, row.rows, row.cols, row.direction);
        tap(row.point);
        EXPECT_EQ(selected, row.expected) << "case " << &row - cases;
    }
}

TEST_F(GridListTest, UpdateKeepsTheRowsInViewWhileSomeAreLeft) {
    std::vector<int> items(20);
    TableViewWrap& view = list(&items, 4, 1);
    const auto topOf = [&](int cell) { return std::round(view.cellAtIndex(cell)->worldBox().top()); };
    // This index counts from 1 and cellAtIndex from 0, so 11 brings cell 10 to the top edge at
    // 320.
    SetMTVContentOffsetByIndex(&view, 11);
    items.resize(30);
    view.Update();
    EXPECT_EQ(topOf(10), 320);
    view.Update(10);
    // The rows that were in view are gone, so the last one rests on the bottom edge, with its top
    // at 80.
    EXPECT_EQ(topOf(9), 80);
    view.Update(8);
    EXPECT_EQ(topOf(7), 80) << "no blank below the last";
    view.Update(2);
    EXPECT_EQ(topOf(0), 320);
    view.Update(30);
    EXPECT_EQ(topOf(0), 320);
    SetMTVContentOffsetByIndex(&view, 29);
    EXPECT_EQ(topOf(29), 80);
    SetMTVContentOffsetByIndex(&view, 0);
    view.AddListener(&TableEvents::cellSize, [](int) { return CellExtent{100, 380}; });
    view.Update();
    EXPECT_EQ(topOf(1), 220);
}

TEST_F(GridListTest, WithoutCallbacksItLabelsItemsAndATapRemovesOne) {
    struct Item {
        std::string txt;
    };
    std::vector<Item> items{{"a"}, {"b"}, {"c"}, {"d"}};
    TableViewWrap* view = InitMTV(game.scene(), &items, 3, 3, 80, 80, {}, {});
    EXPECT_EQ(view->cellAtIndex(1)->childCount(), 1u);
    tap({100, 200});
    EXPECT_EQ(view->maxCeil, 1);
    EXPECT_EQ(dynamic_cast<Label*>(view->cellAtIndex(0)->children()[1])->text(), "c");
}

TEST_F(GridListTest, TheSecondFormFillsItsParentAndMayBeRemovedInItsTap) {
    Widget& parent = show(R"({"size": [300, 200]})");
    const auto select = [&](int index, TableViewCell&, Vec2) {
        selected.push_back(index);
        parent.remove();
    };
    InitMTV2(parent, 3, 2, 2, 80, 80, select, [&](TableViewCell&, int item, int, int) { made.push_back(item); });
    tap({250, 190});
    tap({100, 190});
    EXPECT_THAT(made, ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(selected, ElementsAre(2));
}

class KMListViewTest : public WidgetFixture {
protected:
    KMListView& list(int count, ScrollDirection direction = Vertical) {
        auto* view = KMListView::create(show(R"({"size": [500, 500]})"), {95, 95}, direction, {},
                                        [count](int number) { return number <= count ? make<Node>() : nullptr; });
        view->initData(count);
        return *view;
    }
};

TEST_F(KMListViewTest, ADragOfAFullStepMovesTheWindow) {
    KMListView& view = list(20);
    EXPECT_EQ(view.getChildByMyTag(8)->position().y, -300);
    // Items are 100 apart, so a pull of 150 passes one whole step: item 1 leaves, and item 9
    // stands at 400 - 800 + 150 = -250.
    pull({50, 100}, {50, 250});
    view.initData(20, 21);
    view.resetData(20, 15);
    EXPECT_EQ(view.startchildid, 2);
    EXPECT_EQ(view.getChildByMyTag(1), nullptr);
    EXPECT_EQ(view.getChildByMyTag(9)->position().y, -250);
    view.resetData(20, 9);
    EXPECT_EQ(view.getChildByMyTag(1)->position().y, 400);
}

TEST_F(KMListViewTest, ItSnapsBackToWhereItsItemsCanBeSeen) {
    KMListView &few = list(3), &many = list(20), &across = list(20, Horizontal);
    many.initData(20, 13);
    // The one diagonal pull reaches the horizontal list as -150, giving item 9 an x of 800 - 150 =
    // 650 and leaving y at 0.
    pull({450, 20}, {300, 480});
    game.wait(0.3);
    EXPECT_NEAR(few.getChildByMyTag(3)->position().y, 200, 0.01);
    EXPECT_NEAR(many.getChildByMyTag(20)->position().y, 0, 0.01);
    EXPECT_EQ(across.getChildByMyTag(9)->position(), Vec2(650, 0));
}

}  // namespace
}  // namespace vuro
