/*
 * Runs the text widgets on an engine without the rest of the game and checks their layout, touch
 * area, animation and timers. The fixture starts a new engine for each test and does not draw. The
 * gallery at the end turns drawing on, places the widgets at fixed points and looks for them in a
 * screenshot, so its coordinates and those of its checks must change together.
 */
#include <gmock/gmock.h>

#include "core/func/Strings.h"
#include "engine/render/Image.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/text/TextNode.h"
#include "engine/widget/ScrollView.h"
#include "support/Game.h"
#include "ui/text/EmoteSprite.h"
#include "ui/text/MarkupRichText.h"
#include "ui/text/PlayerStatus.h"
#include "ui/text/RichItems.h"
#include "ui/text/TimeLabel.h"
#include "ui/text/TxtImage.h"

namespace vuro {
namespace {

Game::Options engineOnly(bool draw = false) {
    Game::Options options;
    options.start = Game::Start::Engine;
    options.draw = draw;
    return options;
}

class TextWidgets : public testing::Test {
protected:
    Game game{engineOnly()};
    Node& scene = game.scene();
};

TEST_F(TextWidgets, ShortTextIsAlignedAndLongTextStartsAtTheTop) {
    const auto panel = make<Node>(Size(300, 100));
    const RichText2* placed = CreateRichItemInScrollView(panel.get(), "短", 21);
    // Text shorter than the panel is centred by half the space left beside it and starts at y 0.
    // The seven rows below are taller than the panel, so their top is set to its height of 100
    // instead.
    EXPECT_EQ(placed->position(), Vec2(placed->getLeftSpaceWidth() / 2, 0));
    const std::string_view tall = "1<br>2<br>3<br>4<br>5<br>6<br>7";
    EXPECT_FLOAT_EQ(CreateRichItemInScrollView(panel.get(), tall, 20)->boundingBox().top(), 100);

    ScrollView* view = scene.add(make<ScrollView>(Size(300, 100)));
    const RichText2* scrolled = CreateRichItemInScrollView(view, tall);
    EXPECT_EQ(view->innerSize(), scrolled->size());
    EXPECT_FLOAT_EQ(scrolled->worldBox().top(), view->worldBox().top());

    // Setting new text replaces the old child, and the inner size, which had grown to fit the tall
    // text, falls back to the size of the view.
    SetScrollViewRichText(view, "短");
    ASSERT_EQ(view->content().childCount(), 1u);
    EXPECT_EQ(view->innerSize(), view->size());
    EXPECT_FLOAT_EQ(view->content().children()[0]->worldBox().top(), view->worldBox().top());
}

TEST_F(TextWidgets, ARichItemIsTouchedOnlyWhereItIsWritten) {
    const auto item = make<RichItemNode>(600, 0, "点我");
    int taps = 0;
    // The background layer is what joins the scene, and moving the item has to move the touch area
    // with it.
    scene.add(item->bgLayer);
    item->setPosition({100, 100});
    item->addTouchEventListener([&](Widget&, TouchPhase phase) { taps += phase == TouchPhase::Ended; });
    game.touch({110, 110});
    // This point is 300 into an item 600 wide, yet beyond the two written characters, so the tap
    // does not count.
    game.touch({400, 110});
    EXPECT_EQ(taps, 1);
}

TEST_F(TextWidgets, EmoticonsLoopUnlessOneFrameIsAskedFor) {
    // Both an unknown emote and a frame number the emote does not have give an empty result.
    EXPECT_FALSE(createEmoteSpriteByEmoteId(28) || createEmoteSpriteByEmoteId(10, 5));
    const Sprite* moving = scene.add(createEmoteSpriteByIndex(1).sprite);
    const Sprite* still = scene.add(createEmoteSpriteByEmoteId(10, 2).sprite);
    EXPECT_NE(moving->frame().rect, still->frame().rect);
    game.wait(1.5);
    // The still sprite holds one frame of the emote, and after 1.5 seconds the moving one has come
    // to that same frame.
    EXPECT_EQ(moving->frame().rect, still->frame().rect);
}

TEST_F(TextWidgets, OldMarkupStacksRowsAndKeepsItsBoxWithoutText) {
    MarkupRichText* text = MarkupRichText::createMS(&scene, 200, 30, "<26|01>a<20|99>b<br><22|00>c");
    EXPECT_EQ(text->getRichTextHeight(), 52);
    // The box is shifted left by half its width, 200 / 2, and up by its own height. That height is
    // 52 here, more than the 30 passed in.
    EXPECT_EQ(text->position(), Vec2(-100, 52));
    EXPECT_EQ(text->children()[1]->position().y, 32);
    EXPECT_EQ(text->children()[1]->child<TextNode>(1)->color(), (Color{96, 250, 21}));
    // Empty text removes the rows but leaves the box at its last size.
    text->setRichTextTxt("");
    EXPECT_EQ(text->childCount(), 0u);
    EXPECT_EQ(text->size(), Size(200, 52));

    const RichText* emotes = RichText::createMS(&scene, 200, 30, "<20|00><f=10><f=28><20=f11><br>");
    EXPECT_EQ(emotes->getRichTextWidth(), 60);
    EXPECT_EQ(emotes->size(), Size(200, 45));
}

TEST_F(TextWidgets, DigitsCloseUpOverMissingGlyphs) {
    const auto digits = TxtImage::createMS("+1?5", "fightred", -2, TxtImage::Centre);
    // The question mark has no picture, so four characters make three children and the gap closes.
    ASSERT_EQ(digits->childCount(), 3u);
    // Exact centring of the visible digits would give 0. The sum is 2, the size of one gap,
    // because the spacing of -2 is also counted after the last digit.
    EXPECT_FLOAT_EQ(digits->children().front()->boundingBox().x + digits->children().back()->boundingBox().right(), 2);
    digits->setTxtImg("");
    EXPECT_EQ(digits->getImgSize(), Size());
}

TEST_F(TextWidgets, EveryLetterOfEveryStatusWordHopsAndHopsAgain) {
    PlayerStatus* word = scene.add(make<PlayerStatus>());
    for (int kind = 1; kind <= 15; ++kind) {
        word->resetImg(kind);
        ASSERT_GE(word->childCount(), 6u) << kind;
        // One step more than there are letters: with six letters the tags run 1 to 6 and then 1
        // again, which shows that the hopping starts over.
        for (size_t step = 0; step <= word->childCount(); ++step) {
            const Node* letter = word->child(static_cast<Node::Tag>(step % word->childCount() + 1));
            ASSERT_TRUE(letter && game.waitUntil([&] { return letter->position().y > 0; }, 0.5)) << kind;
        }
    }
    word->resetImg(16);
    EXPECT_EQ(word->childCount(), 0u);
}

TEST_F(TextWidgets, ACountDownEndsOnceAndNeverShowsZero) {
    // Both labels share ends, adding 1 or 10, so the final 11 means that each end callback ran
    // exactly once. The last second calls the tick and the end but leaves the text at 00:00:01.
    int ticks = 0, ends = 0;
    const TimeLabel* label = scene.add(TimeLabel::create(
        3, "count", [&] { ++ticks; }, [&] { ++ends; }, true));
    EXPECT_EQ(label->text(), "00:00:03");
    game.wait(2.5);
    EXPECT_EQ(ends, 0);
    scene.add(TimeLabel::create(
        0, "none", {}, [&] { ends += 10; }, true));
    game.wait(3);
    EXPECT_EQ(label->text(), "00:00:01");
    EXPECT_EQ(ticks, 3);
    EXPECT_EQ(ends, 11);
}

TEST_F(TextWidgets, ARemovedCountDownStopsItsOwnTimerOnly) {
    int ticks = 0;
    // Both labels use the same timer name. Removing the first must leave the timer of the second
    // running, and its own callback must not be called.
    TimeLabel* first = scene.add(TimeLabel::create(
        9, "shared", [] { FAIL(); }, {}, true));
    TimeLabel* second = scene.add(TimeLabel::create(
        9, "shared", [&] { ++ticks; }, {}, true));
    first->remove();
    game.wait(1.5);
    second->remove();
    game.wait(2);
    EXPECT_EQ(ticks, 1);
}

TEST(TextGallery, DrawsEveryKindOfText) {
    Game game(engineOnly(true));
    Node& scene = game.scene();
    const auto place = [&](const Ref<Node>& node, float x, float y) {
        node->setPosition(x, y);
        return scene.add(node);
    };
    place(make<ColorLayer>(Color{40, 70, 66}, scene.size()), 0, 0);
    createRichtext(scene)->setPosition(30, 640);
    // The typed part is escaped before it is joined to the coloured name. Converting the whole
    // string then colours the name, while the typed size tag and #red appear as plain text.
    const std::string typed = escapeChatText("<size=90>#red你好#100");
    place(CreateRichItem(400, 0, ToNewRichStr(ChatColorChange("#cc005少侠#ccend：" + typed, 1))), 30, 560);
    SetPanelRichText(place(make<ColorLayer>(Color{243, 231, 203}, Size(400, 90)), 30, 440),
                     "纸上的正文<br>#blue第二行#175");
    const std::string_view old =
        "<26|05>烈焰斩<br><20|00>对敌方单体造成<20|01>120%<20|00>的伤害，并有几率使其<20|03>眩晕";
    MarkupRichText::createMS(place(make<Node>(), 180, 280), 300, 100, old);
    RichText::createMS(place(make<Node>(), 30, 140), 300, 100,
                       Func::explainFace("今天天气不错#12一起去巡逻吧，少侠#101走起").text);
    for (float y = 670;
         const char* folder : {"fight", "fightred", "fightgreen", "fightblue", "fightyellow", "fightts"}) {
        place(TxtImage::createMS("+-0123456789", folder, -2, TxtImage::Centre), 750, y);
        y -= 70;
    }
    for (int kind = 1; kind <= 15; ++kind) {
        const auto word = make<PlayerStatus>();
        word->createImg(kind);
        place(word, 1140, 720.f - 45.f * static_cast<float>(kind));
    }
    place(TimeLabel::create(3725, "gallery", {}, {}, true), 750, 200);
    game.wait(0.4);

    const Image picture = Image::load(game.shot("texts")).value();
    // Counts the places where a pixel differs from its right neighbour, so plain background gives
    // 0 and letters give many. It reads one column beyond the box, which must still lie inside the
    // picture.
    const auto inkIn = [&](int left, int bottom, int width, int height) {
        // Picture rows count from the top and scene y from the bottom, hence the flip.
        const auto pixel = [&](int x, int y) { return picture.at(x, picture.height - 1 - y); };
        int count = 0;
        for (int y = bottom; y < bottom + height; ++y) {
            for (int x = left; x < left + width; ++x) count += pixel(x, y) != pixel(x + 1, y);
        }
        return count;
    };
    constexpr int kLeastInk = 100;
    for (const int y : {640, 560, 480, 280, 140}) EXPECT_GT(inkIn(35, y, 290, 45), kLeastInk) << "the text at " << y;
    for (int y = 670; y > 300; y -= 70) EXPECT_GT(inkIn(650, y - 15, 200, 30), kLeastInk) << "the digits at " << y;
    for (int y = 675; y > 0; y -= 45) EXPECT_GT(inkIn(1080, y - 15, 120, 30), kLeastInk) << "the word at " << y;
    EXPECT_GT(inkIn(680, 180, 140, 40), kLeastInk) << "the time";
    // An area with nothing in it has to give 0, which shows that the counts above come from the
    // text and not from the background.
    EXPECT_EQ(inkIn(500, 20, 400, 100), 0);
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

}  // namespace
}  // namespace vuro
