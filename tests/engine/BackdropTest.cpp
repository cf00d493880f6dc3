/*
 * Checks that what lies under a dimming mask is drawn seldom while it stands still, yet in each
 * frame once it moves, fades or shows through. Painted nodes count their draws, Director::step
 * runs the frames, and pixels read back from the renderer prove that the saved draws do not change
 * the picture.
 */
#include "engine/scene/Backdrop.h"

#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/text/TextNode.h"
#include "support/Game.h"

namespace vuro {
namespace {

// Counts its draws, which tells a frame that drew the node from one that left it out.
class Painted final : public Node {
public:
    using Node::Node;
    Color color;
    int times = 0;

private:
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override {
        ++times;
        renderer.fillRect(Rect({}, size()), toWindow, tinted(color, tint));
    }
};

TEST(Backdrops, AreDrawnSeldomWhileTheyStandStillAndPicturesAreExact) {
    const Game game({.start = Game::Start::Engine, .draw = true, .frame = {400, 200}});
    Node& world = *game.scene().add(make<Node>(Director::windowSize()));
    Node& windows = *game.scene().add(make<Node>(Director::windowSize()), 1);
    Painted& town = *world.add(make<Painted>(Size(400, 200)));
    Painted& mask = *windows.add(make<Painted>(Size(400, 200)));
    Painted& window = *windows.add(make<Painted>(Size(100, 100)));
    mask.color = kBlack;
    mask.setOpacity(180);
    // Runs the frames and returns how often the town was drawn in them. The window above the mask
    // must be drawn each time, whatever is saved below it.
    const auto frames = [&](int count, const std::function<void()>& before = {}) {
        const int townBefore = town.times, windowBefore = window.times;
        for (int i = 0; i < count; ++i) {
            if (before) before();
            Director::step(Director::kFrameSeconds);
        }
        EXPECT_EQ(window.times - windowBefore, count);
        return town.times - townBefore;
    };
    // x = 300 is outside the window, which is 100 wide, so this pixel shows the town through the
    // mask.
    const auto townPixel = [] { return Director::display()->renderer().readPixels().at(300, 100); };

    EXPECT_EQ(frames(20), 20) << "nothing is known to be a mask";
    Backdrop::addMask(mask);
    EXPECT_EQ(frames(15), 15) << "it may still be on its way";
    // Five draws in 40 frames are one in eight, so the eight frames run after the colour change
    // below are long enough to include a regular redraw.
    EXPECT_EQ(frames(40), 5);

    const Color lit = townPixel();
    town.color = Color{200, 0, 0};
    Director::drawFrame();
    const Color red = townPixel();
    EXPECT_NE(red, lit);
    frames(8);
    // The comparison is exact: showing the town without drawing it may not shift the colour by a
    // single step.
    EXPECT_EQ(townPixel(), red);

    EXPECT_EQ(frames(20, [&] { world.setX(world.position().x + 1); }), 20) << "it scrolls";
    EXPECT_EQ(frames(20, [&] { town.setOpacity(town.opacity() - 1); }), 20) << "it fades";
    // Gives the town time to count as still again after the fade, as the first 15 frames did.
    frames(15);
    EXPECT_LT(frames(20), 10);
    mask.setOpacity(70);
    EXPECT_EQ(frames(20), 20) << "all can be seen through it";
    mask.setOpacity(180);
    // This hides the window along with the mask. The frames helper expects the window to be drawn,
    // so the steps are run by hand here.
    windows.setVisible(false);
    const int before = town.times;
    for (int i = 0; i < 20; ++i) Director::step(Director::kFrameSeconds);
    EXPECT_EQ(town.times - before, 20) << "no mask is shown";
}

TEST(Backdrops, WhatChangesAboveThemShowsAtOnce) {
    const Game game({.start = Game::Start::Engine, .draw = true, .frame = {400, 200}});
    Node& windows = *game.scene().add(make<Node>(Director::windowSize()));
    Painted& mask = *windows.add(make<Painted>(Size(400, 200)));
    mask.color = kBlack;
    Backdrop::addMask(mask);
    TextNode& text = *windows.add(make<TextNode>("0", 40));
    text.setPosition({200, 100});
    for (int i = 0; i < 20; ++i) Director::step(Director::kFrameSeconds);

    const auto picture = [] { return Director::display()->renderer().readPixels().pixels; };
    auto last = picture();
    for (int number = 1; number < 40; ++number) {  // digits of one width, whose room in the atlas is taken again
        text.setText(std::to_string(number % 10));
        Director::step(Director::kFrameSeconds);
        const auto shown = picture();
        EXPECT_NE(shown, last) << number;
        last = shown;
        // An extra frame after each third number makes the changes fall at differing points of the
        // redraw rhythm.
        if (number % 3 == 0) Director::step(Director::kFrameSeconds);
    }
}

}  // namespace
}  // namespace vuro
