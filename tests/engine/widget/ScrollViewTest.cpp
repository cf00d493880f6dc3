#include "engine/widget/ListView.h"
#include "engine/widget/Slider.h"
#include "support/WidgetFixture.h"

namespace vuro {
namespace {

class ScrollViewTest : public WidgetFixture {
protected:
    // 300 high over ten rows of 100.
    ListView& list = dynamic_cast<ListView&>(show(R"({"type": "list", "size": [400, 300], "column": [
        {"repeat": 10, "name": "row{n}", "size": [400, 100], "row": [{"style": "button", "name": "btn{n}"}]}]})"));
    float offset() const { return list.getContentOffset().y; }
};

TEST_F(ScrollViewTest, ADragCancelsThePressedButtonAndATapBelongsToButtonOrRow) {
    std::string heard;
    list.find<Widget>("btn2")->onClick([&] { heard += "button "; });
    list.onSelect([&](size_t index, Node& entry) { heard += valueToString(index, entry.name(), " "); });
    EXPECT_EQ(offset(), -700);
    EXPECT_TRUE(isInsideList(*list.find("btn2")));
    EXPECT_FALSE(isInsideList(list));

    pull({50, 150}, {50, 158});
    EXPECT_EQ(offset(), -700);
    pull({50, 150}, {50, 170});
    EXPECT_EQ(offset(), -680);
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
    EXPECT_GT(coasting, -700 + 90 + 30);
    tap({300, 150});
    game.wait(1);
    EXPECT_EQ(offset(), coasting);
}

TEST_F(ScrollViewTest, ItSpringsBackFromBeyondItsEndAndTheWheelStaysInside) {
    float atRelease = 0;
    list.onTouch([&](Widget&, TouchPhase phase) { atRelease = phase == TouchPhase::Ended ? list.overscroll() : 0; });
    pull({300, 250}, {300, 50});
    EXPECT_EQ(atRelease, 100);
    game.wait(1);
    EXPECT_EQ(offset(), -700);
    for (const auto& [notches, expected] : {std::pair{-2.f, -540.f}, {-50.f, 0.f}}) {
        send({.kind = InputEvent::Kind::Wheel, .point = {300, 150}, .wheel = notches});
        game.wait(1);
        EXPECT_EQ(offset(), expected);
    }
}

TEST_F(ScrollViewTest, TheWheelPassesItsOwnButtonsButNothingThatCoversIt) {
    const auto wheelScrolls = [this] {
        list.jumpToTop();
        send({.kind = InputEvent::Kind::Wheel, .point = {300, 150}, .wheel = -1});
        game.wait(1);
        return offset() != -700;
    };
    list.find<Widget>("row2")->setTouchEnabled(true);
    EXPECT_TRUE(wheelScrolls());
    Widget& mask = show(R"({"size": [800, 600], "touch": true})");
    EXPECT_FALSE(wheelScrolls());
    mask.setTouchEnabled(false);
    EXPECT_TRUE(wheelScrolls());
    game.scene().add(make())->addTouchListener({});
    EXPECT_FALSE(wheelScrolls());
}

TEST_F(ScrollViewTest, TheFirstWayOfADragDecidesBetweenListStripAndSlider) {
    const auto build = [](std::string_view json) { return buildLayout(parseJson(json).value()); };
    auto* strip = dynamic_cast<ScrollView*>(list.find("row2")->add(
        build(R"({"type": "scroll", "direction": "horizontal", "size": [400, 100], "row": [{"size": [900, 100]}]})")));
    auto* slider = dynamic_cast<Slider*>(list.find("row3")->add(build(R"({"style": "slider"})")));

    pull({300, 150}, {200, 170});
    EXPECT_EQ(strip->getContentOffset().x, -100);
    pull({20, 20}, {140, 200});
    EXPECT_EQ(slider->percent(), 50);
    EXPECT_EQ(offset(), -700);
    pull({300, 150}, {280, 250});
    EXPECT_EQ(strip->getContentOffset().x, -100);
    EXPECT_EQ(offset(), -600);
}

TEST_F(ScrollViewTest, ShortContentStandsAtTheTopAndACloneScrollsItsOwn) {
    const auto copy = list.cloneAs<ListView>();
    list.clear();
    EXPECT_EQ(list.append(make<Panel>(Size(400, 40)))->worldBox().top(), 300);
    copy->jumpToBottom();
    ASSERT_EQ(copy->entries().size(), 10u);
    EXPECT_EQ(copy->entries().back()->worldBox().y, 0);
}

}  // namespace
}  // namespace vuro
