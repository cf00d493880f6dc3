#include "base/Json.h"
#include "config/combat/PetsConf.h"
#include "core/constants/Player.h"
#include "core/state/Startup.h"
#include "engine/Tap.h"
#include "engine/widget/Panel.h"
#include "support/Game.h"
#include "ui/kit/Builders.h"
#include "ui/kit/ClickListenerFactory.h"
#include "ui/kit/ColorTheme.h"
#include "ui/kit/Placement.h"
#include "ui/kit/Pointers.h"
#include "ui/kit/ProgressBars.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/Timeouts.h"
#include "ui/kit/TouchHelpers.h"
#include "ui/kit/Tween.h"
#include "ui/kit/baseFunc.h"
#include "ui/list/GridList.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using Kind = InputEvent::Kind;

class Kit : public testing::Test {
protected:
    Kit() { GameScene::run(); }

    void hold(double seconds) {
        Hands::finger(Kind::TouchBegan, {10, 10});
        game.wait(seconds);
        Hands::finger(Kind::TouchEnded, {10, 10});
        game.frames();
    }

    Game game{{.start = Game::Start::Engine, .frame = {1560, 720}}};
    Widget& widget = *sceneLayer(Layer::HomeLayer).add(make<Panel>(Size(100, 60)));
    std::vector<int> calls;
};

TEST_F(Kit, PlacesInsideTheSafeAreaOfAWideScreen) {
    startup().g_iScreenUIType = 1;
    setSafeAreaByUIType();
    widget.setSize({1280, 720});
    const std::pair<int, float> cases[] = {
        {g_UIPOSTYPE_TOPLEFT, 65}, {g_UIPOSTYPE_BOTTOMRIGHT, 215}, {g_UIPOSTYPE_CENTER, 140}};
    for (const auto& [posType, x] : cases) {
        Func::setWindowPosBySafeArea(&widget, posType, true);
        EXPECT_EQ(widget.position(), Vec2(x, 0));
    }
    Func::setWinUiPosition(widget, g_UIPOSTYPE_TOPRIGHT, true);
    EXPECT_EQ(widget.position(), Vec2(280, 0));
}

TEST_F(Kit, OneBadgeStandsInTheCornerAndTheHighlightGoesByItself) {
    Func::AddRedCircle(&widget, {10, -5});
    Func::SetTargetRedAnimate(&widget, false, false, {.alignType = 22});
    game.frames(3);
    ASSERT_EQ(widget.childCount(), 2u);
    const Rect dot = widget.child(Func::kRedCircleTag)->boundingBox();
    EXPECT_EQ(Vec2(dot.right(), dot.top()), Vec2(110, 55));
    Func::SetTargetRedAnimate(&widget, true);
    EXPECT_EQ(widget.childCount(), 1u);
    Func::SetRedCircle(&widget, false);
    EXPECT_EQ(widget.childCount(), 0u);
}

TEST_F(Kit, TellsTapsFromLongPressesAndDrags) {
    using namespace ClickListenerFactory;
    widget.onTouch(newTimeSensitiveListener([&](Widget&) { calls.push_back(0); },
                                            [&](Widget&, TouchType type) { calls.push_back(int(type)); }));
    hold(0.3);
    hold(0.8);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre(0, 1, 2));

    widget.onTouch(
        wrapListenerForAvoidTriggerWhenRoll([&](Widget&, TouchPhase phase) { calls.push_back(int(phase)); }));
    game.drag({10, 10}, {60, 10}, 20);
    EXPECT_TRUE(calls.empty());
    hold(0.1);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre(int(TouchPhase::Began), int(TouchPhase::Ended)));

    baseFunc::setTouchTickEvent(&widget, [&] { calls.push_back(1); });
    hold(1.1);
    game.wait(1);
    EXPECT_EQ(calls.size(), 2u);
}

TEST_F(Kit, ADoubleTapCountsOnceWhereItHasChangedSomething) {
    widget.onClick([&] { calls.push_back(1); });
    Widget& other = *sceneLayer(Layer::HomeLayer).add(make<Panel>(Size(100, 60)));
    other.setPosition({300, 0});
    other.onClick([&] { calls.push_back(2), lastTapCountsOnce = true; });
    for (const Vec2 place : {Vec2(10, 10), {15, 12}, {310, 10}, {315, 12}, {10, 10}}) game.touchAtOnce(place);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre(1, 1, 2, 1));
    game.touchAtOnce({310, 10}), game.touch({310, 10});
    EXPECT_THAT(calls, ElementsAre(2, 2));
}

TEST_F(Kit, IdleCountDownStartsOverAtATouchUntilItIsCancelled) {
    Func::setGlobalTimeout(
        3, [&] { calls.push_back(-1); }, [&](int left) { calls.push_back(left); });
    Func::setGlobalTimeout(50, [] { FAIL(); });
    game.wait(1.5);
    game.touch({500, 500});
    game.wait(10);
    game.touch({500, 500});
    Func::setGlobalTimeout();
    game.wait(10);
    EXPECT_THAT(calls, ElementsAre(3, 2, 3, 2, 1, 0, -1, 3));
}

TEST_F(Kit, TimersCountAndReplaceAndClicksAreThrottled) {
    Func::AddTimer({"counting", 100, 3}, [&](const Func::TimerState& state) { calls.push_back(state.cnt); });
    for (const int number : {70, 71})
        Func::setNodeTimeOut(
            widget, 1, [this, number] { calls.push_back(number); }, 7);
    game.wait(2);
    EXPECT_THAT(calls, ElementsAre(1, 2, 3, 71));

    EXPECT_TRUE(Func::checkClickTime(50));
    game.frames(2);
    EXPECT_FALSE(Func::checkClickTime(50));
    game.frames(2);
    EXPECT_TRUE(Func::checkClickTime(50));
}

TEST_F(Kit, ArrowAndFocusFrameCallOnceWhenTheyArrive) {
    AddTouchProc(widget, {}, [&] { calls.push_back(1); });
    game.frames(19);
    EXPECT_TRUE(calls.empty());
    game.frames(5);
    EXPECT_EQ(widget.childCount(), 0u);
    ClickMe(widget, {100, 100}, {50, 50}, 5, [&] { calls.push_back(2); });
    ClickMe(widget, {900, 400}, {50, 50}, 5, [&] { calls.push_back(3); });
    const Node* emitter = AddRoundEffect(&widget, 10, 40, 100);
    game.wait(2.6);
    EXPECT_THAT(calls, ElementsAre(1, 3));
    EXPECT_LT(emitter->position().length(), 0.1) << "one lap closes the track";
}

TEST_F(Kit, ThemeIsOffAsShippedAndReachesAListCellExactlyOnce) {
    TableViewWrap* list = InitMTV(widget, 9, 2, 2, 30, 30, {}, {});
    const auto timesThemed = [list] {
        int times = 0;
        for (const Node* node = list->cellAtIndex(0); node; node = node->parent()) times += !!node->colorMatrix();
        return times;
    };
    ChangeNewColorTmp(&widget);
    EXPECT_EQ(timesThemed(), 0);
    testerTheme() = {"switchcolor", 235};
    list->Update();
    EXPECT_EQ(timesThemed(), 1);
    ChangeNewColorTmp(&widget);
    EXPECT_EQ(timesThemed(), 1) << "the page was themed after its list";
    list->Update();
    EXPECT_EQ(timesThemed(), 1) << "the list was filled inside a themed page";
}

TEST_F(Kit, ARawListenerHearsOnlyFarMovesInsideAndEveryRelease) {
    using namespace ClickListenerFactory;
    using enum TouchPhase;
    std::vector<TouchPhase> phases;
    setListenerForWidget(widget,
                         wrapListenerForScaleWidget([&](Widget&, TouchPhase phase) { phases.push_back(phase); }, 0.9f));
    game.touch({300, 10});
    Hands::finger(Kind::TouchBegan, {10, 10});
    for (const float x : {18.f, 19.f, 300.f}) {
        Hands::finger(Kind::TouchMoved, {x, 10});
        game.frames();
    }
    EXPECT_FLOAT_EQ(widget.scale().x, 0.9f);
    Hands::finger(Kind::TouchEnded, {300, 10});
    game.frames();
    EXPECT_FLOAT_EQ(widget.scale().x, 1);
    EXPECT_THAT(phases, ElementsAre(Began, Moved, Ended));
}

TEST_F(Kit, AModalLayerBlocksEvenWhatIsDrawnAboveIt) {
    widget.onClick([&] { calls.push_back(1); });
    Node* modal = sceneLayer(Layer::HomeLayer).add(CreateModleLayer(), -1);
    game.touch({10, 10});
    EXPECT_TRUE(calls.empty());
    modal->remove();
    game.touch({10, 10});
    EXPECT_THAT(calls, ElementsAre(1));
}

TEST_F(Kit, ACoolDownMarksItsEndAndSnowStopsByItself) {
    const Node* cooling = widget.add(createCDSprite("back.png", "shade.png", 1));
    ShowEffect("snow", &widget);
    game.wait(0.9);
    EXPECT_EQ(cooling->tag(), 1);
    EXPECT_EQ(widget.childCount(), 3u);
    game.wait(14.3);
    EXPECT_EQ(cooling->tag(), 2);
    EXPECT_TRUE(cooling->isVisible());
    EXPECT_EQ(widget.childCount(), 1u);
}

TEST_F(Kit, EveryPetHasItsOwnBadgeInEveryForm) {
    for (const PetRow& pet : PetsConf::data()) {
        const std::string ending = valueToString(PetsConf::getInfoByBodyid(pet.body)->petType, ".png");
        EXPECT_EQ(getIconByPMType(pet.body), "godui/pet/status_big" + ending);
        EXPECT_EQ(getIconByPMSmallType(pet.body, g_PLAYER_XING_SHEN_TYPE), "godui/pet/petTypepm2_" + ending);
    }
    EXPECT_EQ(getIconByPMSmallType(-5), "godui/pet/petTypepm1.png");
}

TEST_F(Kit, PulseOutlivesItsNodesAndTheLoadingBarStaysInItsBounds) {
    Node* mark = widget.add(make<Node>());
    Tween::fadeTo(widget, {mark});
    game.frames(3);
    EXPECT_EQ(mark->opacity(), 190);
    mark->remove();
    game.frames(3);

    const auto bar =
        make<ProgressBarPlus>("newui/base/progressBarBg.png", "newui/base/progressBar.png", 12, 30, 31, 320);
    for (const auto& [fraction, width] : {std::pair(0.0, 31), {0.5, 160}, {1.5, 320}}) {
        bar->setProgress(fraction);
        EXPECT_EQ(bar->children().back()->width(), width);
    }
}

TEST_F(Kit, BuildsButtonsLabelsAndSkillIcons) {
    AddButtons(widget, {200, 200}, {{.img1 = "skin/close.png", .tag = 4}},
               [&](Widget& item) { calls.push_back(int(item.tag())); });
    game.touch({200, 200});
    EXPECT_THAT(calls, ElementsAre(4));

    const LabelSpecs labels{{"round", {.txt = "1", .tag = 9}}};
    AddLables(widget, labels);
    UpdateLables(widget, labels, {{"round", "2"}, {"unknown", "x"}});
    EXPECT_EQ(widget.child<Widget>(9)->text(), "2");

    EXPECT_EQ(baseFunc::createSkillIconById(&widget, 987654)->path(), "res/skillIcon/0.png");
    EXPECT_FLOAT_EQ(baseFunc::createSkillIconById(&widget, -2, 0, {.scale = 0})->scale().x, 1.4f);
    EXPECT_EQ(baseFunc::createSkillIconById(&widget, 0), nullptr);
}

TEST(PackedNumbers, SplitIntoTheirParts) {
    EXPECT_EQ(baseFunc::numberToc4b(0x80FF0001), (Color{255, 0, 1, 128}));
    EXPECT_EQ(baseFunc::numberToc3b(0x7FFF8000), (Color{255, 128, 0}));
    EXPECT_THAT(baseFunc::numberToFourByteValue(-2), ElementsAre(255, 255, 255, 254));
    EXPECT_EQ(getHightLowBit(0x1'8001'0002), std::pair(0x8001, 2));
    for (const auto& [stars, grade] : {std::pair(0, CloakGrade{0, 0}), {8, {0, 8}}, {9, {1, 1}}, {16, {1, 8}}})
        EXPECT_EQ(ChangePFJieStar(stars), grade) << stars;
}

TEST(UpdateTable, MergesDeeplyAndByPosition) {
    Value record = *parseJson(R"({"slots":[1,2,3],"owner":5,"keep":1})");
    baseFunc::updateTable(record, *parseJson(R"({"slots":[7,8],"owner":{"name":"甲"}})"));
    EXPECT_EQ(toJson(record), R"({"slots":[7,8,3],"owner":{"name":"甲"},"keep":1})");
}

}  // namespace
}  // namespace vuro
