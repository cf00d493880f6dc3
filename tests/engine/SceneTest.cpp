/*
 * Exercises the scene tree: finding and placing nodes, running actions and timers, and handing out
 * touches. The fixture starts an engine without drawing, builds trees of named boxes and collects
 * the phases they hear in one list, whose order is then compared. Time moves only when a test asks
 * for frames, at 30 a second, so positions can be worked out exactly.
 */
#include "core/KMTimer.h"
#include "engine/scene/Away.h"
#include "support/Game.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class Scene : public testing::Test {
protected:
    // Boxes lie at their parent's origin unless moved, so they overlap and one touch at (5, 5)
    // meets them together.
    Node* box(Node& parent, std::string name, int order = 0) {
        return parent.add(make<Node>(Size(100, 100)), order, name);
    }

    // Notes every phase that the node hears, as "name:phase".
    void listen(Node* node, TouchListener listener = {}, bool claims = true) {
        const auto note = [this, node](const char* phase) {
            return [this, node, phase](Touch&) { heard.push_back(node->name() + phase); };
        };
        // A began or ended handler passed in replaces the noting one, and then claims has no
        // effect. The cancelled handler is always the noting one.
        if (!listener.began)
            listener.began = [claims, began = note(":began")](Touch& touch) { return began(touch), claims; };
        if (!listener.ended) listener.ended = note(":ended");
        listener.cancelled = note(":cancelled");
        node->addTouchListener(listener);
    }

    // Must be declared before root, which is initialised from its scene.
    Game game{{.start = Game::Start::Engine}};
    Node& root = game.scene();
    std::vector<std::string> heard;
};

TEST_F(Scene, WindowIsAtMost720HighAndKeepsTheFramesShape) {
    // A height of 1080 shrinks to 720, so the width becomes 2340 * 720 / 1080 = 1560. A frame of
    // 540 is below the limit and keeps its size.
    EXPECT_EQ(Director::windowSizeForFrame({2340, 1080}), Size(1560, 720));
    EXPECT_EQ(Director::windowSizeForFrame({2560, 1440}), Size(1280, 720));
    EXPECT_EQ(Director::windowSizeForFrame({960, 540}), Size(960, 540));
}

TEST_F(Scene, ShortTimerFiresOnceInALongFrame) {
    int fired = 0;
    // Five intervals of 0.02 fit into each step of 0.1, yet the two steps together give one call.
    KMTimer::startTimer("tick", 0.02, [&] { ++fired; });
    Director::step(0.1);
    Director::step(0.1);
    EXPECT_EQ(fired, 1);
    KMTimer::killTimer("tick");
}

TEST_F(Scene, FindsByTagNameAndPath) {
    Node* first = box(root, "a");
    Node* deep = box(*box(*first, "between"), "b");
    Node* second = box(root, "b");
    deep->setTag(7);
    second->setTag(7);
    // A tag finds the direct child before the deeper node. A name is searched depth first, so "b"
    // is met inside "a" before the later sibling. A path may skip levels, as "a__b" does with
    // "between", but a node does not find itself.
    EXPECT_EQ(root.find(7), second);
    EXPECT_EQ(root.find("b"), deep);
    EXPECT_EQ(root.find("a__b"), deep);
    EXPECT_EQ(root.find("b__a"), nullptr);
    EXPECT_EQ(first->find("a"), nullptr);
    EXPECT_EQ(first->clone()->find("between__b")->tag(), 7);
}

TEST_F(Scene, PointsFollowAnchorScaleAndClockwiseRotation) {
    Node* node = box(root, "node");
    node->setAnchor({0.5, 0.5});
    node->setPosition(300, 200);
    node->setScale(2);
    node->setRotation(90);
    // The point is 50 above the anchor; scaled it is 100 above, and a clockwise quarter turn puts
    // it 100 to the right: (300 + 100, 200).
    const Vec2 topMiddle = node->toWorld({50, 100});
    EXPECT_NEAR(topMiddle.x, 400, 0.01);
    EXPECT_NEAR(topMiddle.y, 200, 0.01);
    EXPECT_TRUE(node->contains({390, 290}));
    // At scale 0 the node has no area, so not even its own anchor point is inside.
    node->setScale(0);
    EXPECT_FALSE(node->contains({300, 200}));
}

TEST_F(Scene, NullChildAndCycleAreReportedErrors) {
    Node* outer = box(root, "outer");
    const Ref<Node> held = outer->shared_from_this();
    EXPECT_EQ(root.add(Ref<Node>()), nullptr);
    // Outer already holds inner, so adding it below inner would close a ring. The call returns
    // null and leaves the tree as it was.
    EXPECT_EQ(box(*outer, "inner")->add(held), nullptr);
    game.expectErrors(2);
}

TEST_F(Scene, ActionStartsNextFrameAndCarriesTimeThroughASequence) {
    Node* node = box(root, "node");
    root.addTouchListener({.ended = [&](Touch&) {
        node->runAction(act::sequence({act::delay(0.05), act::moveBy(1, {300, 0})}));
    }});
    // The action starts in the frame after the touch. Three frames are 0.1 s: 0.05 goes to the
    // delay and the other 0.05 moves the node 300 * 0.05 = 15.
    game.touch({1, 1});
    game.frames(3);
    EXPECT_NEAR(node->position().x, 15, 0.01);
    game.wait(1);
    EXPECT_EQ(node->position().x, 300);
    EXPECT_FALSE(node->hasActions());
}

TEST_F(Scene, ForeverRunsOneCycleAFrameAndTimeScaleReachesTheSubtree) {
    int cycles = 0;
    // Three cycles of 0.01 s would fit into a frame, but one runs, which also keeps a loop of very
    // short actions from holding up a frame.
    box(root, "pump")->runAction(act::forever(act::sequence({act::delay(0.01), act::call([&] { ++cycles; })})));
    Node* fast = box(root, "fast");
    fast->setTimeScale(2);
    Node* runner = box(*fast, "runner");
    runner->runAction(act::moveTo(2, {100, 0}));
    game.frames(15);
    EXPECT_EQ(cycles, 15);
    EXPECT_NEAR(runner->position().x, 50, 0.01);
    // Away from the screen the subtree's time stands still, so 5 s change nothing. After the
    // return 15 frames add 25 instead of the earlier 50: time runs at plain speed, no longer at
    // the factor 2 set above.
    setAway(*fast, true);
    game.wait(5);
    EXPECT_FALSE(runner->isOnScreen());
    EXPECT_NEAR(runner->position().x, 50, 0.01);
    setAway(*fast, false);
    game.frames(15);
    EXPECT_NEAR(runner->position().x, 75, 0.01);
}

TEST_F(Scene, DetachPausesAndRemoveEnds) {
    int calls = 0;
    const Ref<Node> paused = make<Node>(), ended = make<Node>();
    for (const auto& node : {paused, ended}) box(*root.add(node), "child")->after(0.1, [&] { ++calls; });
    // Detaching keeps the child's timer for the next time the node is added; removing ends it for
    // good. The Refs keep both nodes alive in between, so one call comes after both are back.
    paused->detach();
    ended->remove();
    game.wait(1);
    EXPECT_EQ(calls, 0);
    root.add(paused);
    root.add(ended);
    game.wait(1);
    EXPECT_EQ(calls, 1);
}

TEST_F(Scene, NodeMayRemoveItselfOrItsParentInItsOwnActionOrTouch) {
    Node* parent = box(root, "parent");
    Node* actor = box(*parent, "actor");
    Node* touched = box(root, "touched");
    const Weak<Node> weakActor = actor, weakTouched = touched;
    const auto removeAndGoOn = [this](Node* victim, Node* self, std::string word) {
        // The victim has left the tree here, but self must stay alive until its callback returns,
        // since it is still used below. Once the frames are over nothing may hold it, which the
        // weak pointers check.
        victim->remove();
        self->setPosition(1, 1);
        heard.push_back(word);
    };
    actor->runAction(act::sequence({act::call([=] { removeAndGoOn(parent, actor, "action"); }),
                                    act::call([this] { heard.push_back("too late"); })}));
    listen(touched, {.began = [=](Touch&) { return removeAndGoOn(touched, touched, "touch"), true; }});
    game.touch({5, 5});
    game.frames(2);
    EXPECT_THAT(heard, ElementsAre("touch", "action"));
    EXPECT_FALSE(weakActor || weakTouched);
}

TEST_F(Scene, FailingActionIsDroppedAndOthersGoOn) {
    Node* node = box(root, "node");
    // Repeated each frame, the throw would be reported many times; one error shows that the action
    // was dropped after the first.
    node->runAction(act::forever(act::call([] { throw std::runtime_error("broken"); })));
    node->runAction(act::fadeOut(0.1));
    game.wait(0.2);
    EXPECT_EQ(node->opacity(), 0);
    game.expectErrors(1);
}

TEST_F(Scene, TouchesGoThroughTheDrawnOrderBackwards) {
    Node* deep = box(root, "deep");
    deep->setDepth(5);
    Node* later = box(root, "later");
    Node* behind = box(*deep, "behind", -1);
    behind->setDepth(1000);
    Node* hidden = box(root, "hidden", 9);
    hidden->setVisible(false);
    Node* clip = box(root, "clip", 9);
    clip->setClipping(true);
    for (Node* node : {deep, later, behind, box(*hidden, "x"), box(*clip, "y"), box(root, "high", 1)})
        listen(node, {}, false);
    listen(box(root, "first", -5), {.priority = -128}, false);
    // The touch is outside all the boxes: a listener is called wherever the finger is, unless it
    // is hidden or a clipping parent cuts it off. Nobody claims the touch, so it goes on. Priority
    // comes first, then order, then depth. The depth of 1000 counts just inside deep, and order -1
    // puts behind after its parent.
    game.touch({500, 500});
    EXPECT_THAT(heard, ElementsAre("first:began", "high:began", "deep:began", "behind:began", "later:began"));
}

TEST_F(Scene, SwallowedTouchStillReachesAListWhichMayTakeItOver) {
    listen(box(root, "below"));
    Node* list = box(root, "list");
    // The cell swallows the touch, so below hears nothing, but hearsChildren still lets the list
    // in. Once the finger moves, takeOver cancels the cell and the list alone gets the end.
    listen(list, {.moved = [](Touch& touch) { touch.takeOver(); }, .swallow = false, .hearsChildren = true});
    listen(box(*list, "cell"));
    game.touch({5, 5});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("cell:began", "list:began", "cell:ended", "list:ended"));
    game.drag({5, 5}, {5, 80});
    EXPECT_THAT(heard, ElementsAre("cell:began", "list:began", "cell:cancelled", "list:ended"));
}

TEST_F(Scene, HiddenNodeKeepsItsTouchAndAPauseCancelsIt) {
    Node* node = box(root, "node");
    listen(node);
    Hands::finger(InputEvent::Kind::TouchBegan, {5, 5});
    game.frames();
    node->setVisible(false);
    // The pause comes before the finger is lifted and ends the touch as cancelled, so the later
    // end is not heard as well.
    Director::inject({.kind = InputEvent::Kind::Paused});
    Hands::finger(InputEvent::Kind::TouchEnded, {5, 5});
    game.frames();
    EXPECT_THAT(heard, ElementsAre("node:began", "node:cancelled"));
}

}  // namespace
}  // namespace vuro
