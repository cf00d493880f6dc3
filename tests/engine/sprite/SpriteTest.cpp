/*
 * Puts small nodes into the fixture's scene, draws them and checks single pixels or the rectangle
 * around all inked ones. A test places a node, lets time pass with advance if something moves,
 * calls shoot and then compares; a later change to the node shows up only after another shoot.
 * Scene and picture belong to the fixture, so nodes placed in one test stand side by side in the
 * same picture. Pixel positions count upward from the lower left, rectangles inside a texture
 * downward from its upper left. The plist test works on plain strings and needs no scene.
 */
#include "engine/render/DrawingTest.h"

#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/DrawNode.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/NineSlice.h"
#include "engine/sprite/ParticleSystem.h"
#include "engine/sprite/Plist.h"
#include "engine/sprite/ProgressTimer.h"

namespace vuro {
namespace {

using SpriteTest = DrawingTest;
using ParticleTest = DrawingTest;

TEST_F(SpriteTest, ShowsItsTextureRectangle) {
    // The picture is red at the upper left, green at the upper right, blue at the lower left and
    // white at the lower right, so a few pixels tell how it was turned, mirrored or shifted.
    const TexturePtr texture = textureOf(quarters(20, 20));
    // The fraction of 0.4 must neither blur nor move the picture: column 9 stays pure red, 10 pure
    // green, and column 20 is already black.
    place(make<Sprite>(texture), {0.4, 0});
    // A negative height that starts from the lower edge reads the rows backwards, so red comes to
    // lie at the bottom and white at the top.
    place(make<Sprite>(texture), {30, 0})->setTextureRect({0, 20, 20, -20});
    // The rectangle is larger than the 20 by 20 texture. The sprite still takes its size from it
    // and covers columns 60 to 109.
    place(make<Sprite>(texture), {60, 0})->setTextureRect({0, 0, 50, 40});
    place(make<Sprite>(texture), {120, 0})->setFlippedX(true);
    place(make<Sprite>(texture), {150, 0})->setColorMatrix(kGreyMatrix);
    shoot();
    expectPixels({{9, 10, kRed}, {10, 10, kGreen}, {9, 9, kBlue}, {19, 0, kWhite}, {20, 0, kBlack}});
    expectPixels({{35, 5, kRed}, {45, 15, kWhite}});
    expectPixels({{65, 35, kRed}, {109, 35, kGreen}, {65, 0, kBlue}, {109, 0, kWhite}, {110, 0, kBlack}});
    // Red turns into its brightness in the grey matrix: 0.299 * 255 is about 76 in each channel.
    expectPixels({{125, 15, kGreen}, {135, 15, kRed}, {155, 15, {76, 76, 76}}});
}

TEST_F(SpriteTest, SheetsRestoreTrimmedAndTurnedFramesAndStayWhileShown) {
    addFile("t/page.png", quarters(20, 40).toPng());
    // The keys hold what a hand-made reader easily gets wrong: a key inside a comment, an escaped
    // ampersand in a name, and a second frame that leaves out offset and sourceSize. The page is
    // named relative to the sheet's own folder.
    addFile("t/sheet.plist", R"(<?xml version="1.0"?><plist version="1.0"><dict><key>frames</key><dict>
        <!-- <key>x</key> -->
        <key>a&amp;b.png</key><dict><key>frame</key><string>{{0,0},{10,20}}</string><key>rotated</key><false/>
            <key>offset</key><string>{5,-5}</string><key>sourceSize</key><string>{30,40}</string></dict>
        <key>turned.png</key><dict><key>frame</key><string>{{0,0},{40,20}}</string><key>rotated</key><true/></dict>
        </dict><key>metadata</key><dict><key>textureFileName</key><string>page.png</string></dict></dict></plist>)");
    // The leading res/ does not count: the file was added as t/sheet.plist, and its page is found
    // below as t/page.png.
    ASSERT_TRUE(SpriteFrameCache::addSheet("res/t/sheet.plist"));
    EXPECT_EQ(place(make<Sprite>("a&b.png"))->size(), Size(30, 40));
    place(make<Sprite>("turned.png"), {100, 0});
    shoot();
    // The 10 by 20 cutting is centred in its 30 by 40 source and then moved by the offset. Across
    // that is (30 - 10) / 2 + 5 = 15, upward (40 - 20) / 2 - 5 = 5, so it covers 15 to 24 and 5 to
    // 24.
    expectPixels({{15, 5, kRed}, {24, 24, kRed}, {14, 5, kBlack}, {15, 4, kBlack}, {24, 25, kBlack}});
    // A rotated frame gives its upright size, 40 by 20, but takes up 20 by 40 on the page. Turning
    // it back counter-clockwise brings the page's green upper right corner to the upper left.
    expectPixels({{105, 15, kGreen}, {135, 15, kWhite}, {105, 5, kRed}, {135, 5, kBlue}});

    // Both sprites are still in the scene, so their frames have to survive this sweep.
    KMResourceManager::removeUnusedResource();
    EXPECT_TRUE(SpriteFrameCache::find("turned.png"));
    scene->removeChildren();
    advance(0);
    KMResourceManager::removeUnusedResource();
    EXPECT_FALSE(TextureCache::find("t/page.png"));
    // After the sweep the sheet must really be read again; a note that it was loaded once before
    // would leave its frames missing.
    ASSERT_TRUE(SpriteFrameCache::addSheet("t/sheet.plist"));
    EXPECT_TRUE(SpriteFrameCache::find("turned.png"));
}

TEST(PlistTest, RefusesDamagedFiles) {
    // The deep nesting has to be refused without using up the stack. The other inputs are an empty
    // string, a dict that ends after its key, a value without a key, and a closing tag that does
    // not match.
    std::string deep = "<plist>";
    for (int i = 0; i < 100000; ++i) deep += "<array>";
    for (const std::string& xml : {std::string(), deep, std::string("<plist><dict><key>a</key>"),
                                   std::string("<plist><dict><real>1</real></dict></plist>"),
                                   std::string("<plist><array><real>1</string></array><!--")}) {
        EXPECT_TRUE(parsePlist(xml).isNothing()) << xml.substr(0, 60);
    }
}

TEST_F(SpriteTest, NineSliceKeepsItsCornersUntilTheyDoNotFit) {
    Image framed(30, 30, kRed);
    // Paints the middle 10 by 10 green, so the stretched part can be told from the red border.
    for (int i = 0; i < 100; ++i) framed.at(10 + i % 10, 10 + i / 10) = kGreen;
    NineSlice* node = place(make<NineSlice>(textureOf(framed)));
    const auto greenish = [](Color c) { return c.g > 100; };
    node->setSize({100, 60});
    shoot();
    // With borders of 10 on each side the middle grows to 100 - 20 by 60 - 20.
    EXPECT_EQ(inked(greenish), Rect(10, 10, 80, 40));

    // Two borders of 10 do not fit into a width of 10. The node must still fill exactly its box,
    // and the middle vanishes.
    node->setSize({10, 60});
    shoot();
    EXPECT_EQ(inked(), Rect(0, 0, 10, 60));
    EXPECT_TRUE(inked(greenish).empty());

    node->setSize({100, 60});
    // Now the part that stretches is a 4 by 4 piece of the red border. The green square lies in
    // the fixed lower left corner, 22 wide and 24 high, and so keeps its size and place.
    node->setCaps({22, 2, 4, 4});  // in the upper right corner
    shoot();
    EXPECT_EQ(inked(greenish), Rect(10, 10, 10, 10));
}

TEST_F(SpriteTest, ColorLayersFadeAndBordersDoNotOverlapThemselves) {
    place(make<ColorLayer>(kRed.withAlpha(128), Size(20, 20)));
    // Opacity replaces the alpha given in the color instead of being multiplied with it, or this
    // layer would stay invisible.
    place(make<ColorLayer>(kRed.withAlpha(0), Size(20, 20)), {20, 0})->setOpacity(255);
    // The border is centred on the edge: 4 wide on an edge at 110, it covers 108 to 111. Sides and
    // corner must both show 128 green, since a corner painted twice would be brighter. At 111 it
    // lies over the blue filling, so both colors mix.
    place(make<DrawNode>(), {100, 0})->drawRect({10, 10, 40, 40}, kBlue, 4, kGreen.withAlpha(128));
    shoot();
    expectPixels({{5, 5, {128, 0, 0}},
                  {25, 5, kRed},
                  {130, 30, kBlue},
                  {108, 8, {0, 128, 0}},
                  {108, 30, {0, 128, 0}},
                  {111, 11, {0, 128, 127}},
                  {107, 30, kBlack}});
}

TEST_F(SpriteTest, ProgressUncoversThePictureWithoutSqueezingIt) {
    ProgressTimer* timer = place(make<ProgressTimer>(textureOf(quarters(40, 40))));
    timer->runAction(act::progressFromTo(1, 0, 100));
    // 37.5 percent of a full turn is 135 degrees clockwise from the top. The pixel at (38, 10)
    // lies at about 117 degrees and shows, the one at (25, 2) at about 162 and does not.
    advance(0.375);
    shoot();
    expectPixels({{38, 38, kGreen}, {38, 10, kWhite}, {25, 2, kBlack}, {10, 30, kBlack}});
    // As a bar the same 37.5 percent uncovers 15 of 40 columns from the left, so column 15 is the
    // first black one.
    timer->setRadial(false);
    shoot();
    expectPixels({{2, 38, kRed}, {2, 10, kBlue}, {15, 2, kBlack}, {30, 30, kBlack}});
    // Values above 100 count as 100.
    timer->setPercentage(250);
    shoot();
    expectPixels({{21, 38, kGreen}, {19, 38, kRed}, {38, 1, kWhite}});

    timer->setBar({0, 1}, {0, 1});
    timer->setPercentage(25);
    shoot();
    EXPECT_EQ(inked(), Rect(0, 30, 40, 10));
    // Row 31 is near the lower end of the visible strip. It is red because the strip shows the
    // picture's own top; a whole picture squeezed into it would be blue here.
    expectPixels({{5, 31, kRed}});
}

TEST_F(SpriteTest, AnAnimationShowsEachFrameForItsTime) {
    // The widths 1, 2 and 3 tell which frame is showing.
    const std::vector<SpriteFrame> frames{textureOf(Image(1, 1)), textureOf(Image(2, 2)), textureOf(Image(3, 3))};
    Sprite* sprite = place(make<Sprite>());
    sprite->runAction(act::animate(frames, 0.1));
    place(make<Sprite>())->runAction(act::animate({}, 0.1));
    // Steps of 0.045 avoid the frame changes at 0.1 and 0.2. The last frame stays after the end at
    // 0.3.
    for (const float width : {1, 1, 2, 2, 3, 3, 3, 3}) {
        advance(0.045);
        EXPECT_EQ(sprite->width(), width);
    }
    EXPECT_FALSE(sprite->hasActions());
}

TEST_F(ParticleTest, AFileDescribesABurstThatFallsAndThenRemovesItself) {
    std::string xml = "<plist><dict><key>textureFileName</key><string>dot.png</string>";
    // A finish size of -1 means that the size does not change, so the particle is still 10 wide
    // when it is measured.
    for (const auto& [key, value] : std::initializer_list<std::pair<std::string, double>>{{"maxParticles", 5},
                                                                                          {"duration", 0.25},
                                                                                          {"particleLifespan", 1.25},
                                                                                          {"angle", 0},
                                                                                          {"speed", 50},
                                                                                          {"gravityy", -80},
                                                                                          {"startParticleSize", 10},
                                                                                          {"finishParticleSize", -1},
                                                                                          {"startColorRed", 1},
                                                                                          {"startColorAlpha", 1},
                                                                                          {"finishColorBlue", 1},
                                                                                          {"finishColorAlpha", 1}}) {
        xml += "<key>" + key + "</key><real>" + numberText(value) + "</real>";
    }
    addFile("t/burst.plist", xml + "</dict></plist>");
    addFile("t/dot.png", Image(4, 4, kWhite).toPng());
    EXPECT_FALSE(ParticleSystem::load("t/dot.png"));
    // Held weakly, so the test does not keep the node alive and can see it go.
    const Weak<ParticleSystem> burst = place(ParticleSystem::load("t/burst.plist"), {20, 80});
    burst->setRemoveWhenFinished(true);
    for (int i = 0; i < 5; ++i) advance(0.25);
    shoot();
    // The particle appears at the end of the first step and is 1 second old here. It went 50 * 1
    // to the right and fell 80 * 1 * 1 / 2 = 40; adding up whole steps with the new speed would
    // give 50. At 1 / 1.25 = 0.8 of its life the color is 20 percent red and 80 percent blue.
    EXPECT_EQ(inked(), Rect(65, 35, 10, 10));
    expectPixels({{70, 40, {51, 0, 204}}});
    advance(0.25);
    EXPECT_FALSE(burst.get());
}

TEST_F(ParticleTest, CirclingParticlesStayBehindAMovingEmitter) {
    const ParticleSettings settings{.totalParticles = 1,
                                    .emissionRate = 100,
                                    .life = {10},
                                    .startSize = {4},
                                    .mode = ParticleSettings::Mode::Radius,
                                    .startRadius = {20},
                                    .rotatePerSecond = {90}};
    ParticleSystem* ring = place(make<ParticleSystem>(settings, textureOf(Image(4, 4, kWhite))), {50, 50});
    // This step only brings the particle into being. The next one turns it by exactly a quarter,
    // which puts it left of the centre.
    advance(0.1);
    advance(1);
    ring->setPosition(150, 50);
    shoot();
    // The emitter is at 150 by now, but the particle still circles around (50, 50), where it was
    // born.
    EXPECT_EQ(inked(), Rect(28, 48, 4, 4));
    ring->settings().followsEmitter = true;
    // Stopping ends the supply only: the living particle makes another quarter turn, now below the
    // moved emitter. Starting again drops it.
    ring->stop();
    advance(1);
    shoot();
    EXPECT_EQ(inked(), Rect(148, 28, 4, 4));
    ring->start();
    EXPECT_EQ(ring->particleCount(), 0u);
}

TEST_F(ParticleTest, SnowFallsWithoutAPicture) {
    place(make<ParticleSystem>(ParticleSettings::snow(100)), {100, 100});
    for (int i = 0; i < 40; ++i) advance(0.1);
    shoot();
    EXPECT_GT(inked().width, 100);
    EXPECT_LT(inked().y, 70);
}

}  // namespace
}  // namespace vuro
