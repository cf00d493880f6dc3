/*
 * Moves a list by finger and wheel and checks where its content comes to rest and who receives the
 * touch. Dragging, coasting, springing back and the wheel's glide all act on the same content
 * offset, which the tests read before and after letting time pass. Rows, buttons, a nested strip
 * and a slider compete for the same touches, so several tests check what did not happen. Whole
 * drags go through pull, while the fling sends its steps singly to build up speed.
 */
#include "engine/widget/ListView.h"
#include "engine/widget/Slider.h"
#include "support/WidgetFixture.h"

namespace vuro {
namespace {

// Content of 1000 in a window of 300 gives offsets from -700 at the top to 0 at the bottom.
class ScrollViewTest : public WidgetFixture {
protected:
    // 300 high over ten rows of 100.
    ListView& list = dynamic_cast<ListView&>(show(R"({"type": "list", "size": [400, 300], "column": [
        {"repeat": 10, "name": "row{n}", "size": [400, 100], "row": [{"style": "button", "name": "btn{n}"}]}]})"));
    float offset() const { return list.getContentOffset().y; }
    // The pointer is over the second row as long as the list stands at the top.
    void turnWheel(float notches) { send({.kind = InputEvent::Kind::Wheel, .point = {300, 150}, .wheel = notches}); }
};

TEST_F(ScrollViewTest, ADragCancelsThePressedButtonAndATapBelongsToButtonOrRow) {
    std::string heard;
    list.find<Widget>("btn2")->onClick([&] { heard += "button "; });
    list.onSelect([&](size_t index, Node& entry) { heard += valueToString(index, entry.name(), " "); });
    EXPECT_EQ(offset(), -700);
    EXPECT_TRUE(isInsideList(*list.find("btn2")));
    EXPECT_FALSE(isInsideList(list));

    // A way of 8 still counts as a tap and clicks the button. One of 20 is a drag: it cancels the
    // press and moves the list by the full 20.
    pull({50, 150}, {50, 158});
    EXPECT_EQ(offset(), -700);
    pull({50, 150}, {50, 170});
    EXPECT_EQ(offset(), -680);
    // At -680 this point is 310 below the top of the content, which is entry 3. Names count from
    // 1, so it is called row4.
    tap({300, 10});
    EXPECT_EQ(heard, "button 3row4 ");
}

TEST_F(ScrollViewTest, AFlingCoastsAndAFingerThatCatchesItSelectsNothing) {
    list.onSelect([](size_t, Node&) { ADD_FAILURE(); });
    down({300, 50});
    for (int y : {80, 110, 140}) move({300, y});
    up({300, 140});
    game.frames(3);
    const float coasting = offset();
    // The finger itself moved the list by 90; the further 30 can only come from coasting.
    EXPECT_GT(coasting, -700 + 90 + 30);
    // The tap stops the list where it is and is used up by that, so no row is selected.
    tap({300, 150});
    game.wait(1);
    EXPECT_EQ(offset(), coasting);
}

TEST_F(ScrollViewTest, ItSpringsBackFromBeyondItsEndAndTheWheelStaysInside) {
    std::pair<float, float> moved;
    list.onMoved([&](float way, float beyond) { moved = {way, beyond}; });
    pull({300, 250}, {300, 50});
    // A pull of 200 past the end is reported as 100 beyond it: the list follows at half the way.
    EXPECT_EQ(moved, std::pair(-200.f, 100.f));
    game.wait(1);
    EXPECT_EQ(offset(), -700);
    // A notch is 80. From -540, 50 notches ask for 4000, which would end 3460 past the bottom; the
    // callback hears both numbers, but the list stops at 0. Beyond is positive past the top and
    // negative past the bottom.
    const std::tuple<float, float, std::pair<float, float>> turns[] = {
        {-2, -540, {160, 0}}, {-50, 0, {4000, -3460}}, {10, -700, {-800, 100}}};
    for (const auto& [notches, expected, told] : turns) {
        turnWheel(notches);
        EXPECT_EQ(moved, told);
        game.wait(1);
        EXPECT_EQ(offset(), expected);
    }
}

TEST_F(ScrollViewTest, ARefillKeepsThePlaceAsNearlyAsTheRowsAllow) {
    // Returns the distance from the top, since the offset itself changes with the number of rows.
    const auto refilled = [this](int rows) {
        list.clear();
        for (int row = 0; row < rows; ++row) list.append(make<Panel>(Size(400, 100)));
        return offset() - list.minOffset().y;
    };
    pull({300, 50}, {300, 250});
    game.wait(3);
    const float place = offset() + 700;
    EXPECT_GT(place, 0);
    EXPECT_EQ(refilled(12), place);
    // Four rows leave only 400 - 300 = 100 to scroll, and two leave nothing. The place wanted is
    // remembered all the same and returns with enough rows.
    EXPECT_EQ(refilled(4), 100);
    EXPECT_EQ(refilled(2), 0);
    EXPECT_EQ(refilled(12), place);
    list.jumpToTop();
    turnWheel(-3);
    // Refilling in the middle of the wheel's glide must not lose its goal of 3 * 80 = 240.
    refilled(11);
    game.wait(1);
    EXPECT_EQ(refilled(12), 240);
}

TEST_F(ScrollViewTest, TheWheelPassesItsOwnButtonsButNothingThatCoversIt) {
    const auto wheelScrolls = [this] {
        list.jumpToTop();
        turnWheel(-1);
        game.wait(1);
        return offset() != -700;
    };
    // The row under the pointer takes touches itself, but it belongs to the list and so does not
    // hold up the wheel.
    list.find<Widget>("row2")->setTouchEnabled(true);
    EXPECT_TRUE(wheelScrolls());
    Widget& mask = show(R"({"size": [800, 600], "touch": true})");
    EXPECT_FALSE(wheelScrolls());
    mask.setTouchEnabled(false);
    EXPECT_TRUE(wheelScrolls());
    // A bare node that merely listens for touches also covers the list.
    game.scene().add(make())->addTouchListener({});
    EXPECT_FALSE(wheelScrolls());
}

TEST_F(ScrollViewTest, TheFirstWayOfADragDecidesBetweenListStripAndSlider) {
    const auto build = [](std::string_view json) { return buildLayout(parseJson(json).value()); };
    auto* strip = dynamic_cast<ScrollView*>(list.find("row2")->add(
        build(R"({"type": "scroll", "direction": "horizontal", "size": [400, 100], "row": [{"size": [900, 100]}]})")));
    auto* slider = dynamic_cast<Slider*>(list.find("row3")->add(build(R"({"style": "slider"})")));

    // Mostly sideways, so the strip takes the drag and the list stays.
    pull({300, 150}, {200, 170});
    EXPECT_EQ(strip->getContentOffset().x, -100);
    // This pull goes further up than across, yet the slider under the finger keeps it.
    pull({20, 20}, {140, 200});
    EXPECT_EQ(slider->percent(), 50);
    EXPECT_EQ(offset(), -700);
    pull({300, 150}, {280, 250});
    EXPECT_EQ(strip->getContentOffset().x, -100);
    EXPECT_EQ(offset(), -600);
}

TEST_F(ScrollViewTest, ShortContentStandsAtTheTopAndACloneScrollsItsOwn) {
    // Cloned before the list is emptied: the copy must have ten entries of its own.
    const auto copy = list.cloneAs<ListView>();
    list.clear();
    // A single row of 40 stands at the upper edge of the window, not at the bottom where offset 0
    // would put it.
    EXPECT_EQ(list.append(make<Panel>(Size(400, 40)))->worldBox().top(), 300);
    copy->jumpToBottom();
    ASSERT_EQ(copy->entries().size(), 10u);
    EXPECT_EQ(copy->entries().back()->worldBox().y, 0);
}

}  // namespace
}  // namespace vuro
