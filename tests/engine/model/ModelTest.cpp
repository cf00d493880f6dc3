/*
 * Builds tiny glTF models as text, changes single passages of them, and checks loading, animation,
 * touch areas and drawing. Models starts an engine and writes the square model, and ModelPictures
 * adds real drawing, with at() rendering a frame and returning one pixel. A variant of the model
 * comes from squareWith() and reaches the disk through put(), whose path is then given to a sprite
 * or a reader. Models are cached by the engine, so the cache is emptied before each test.
 */
#include <cctype>

#include "base/Log.h"
#include "engine/io/Files.h"
#include "engine/model/Gltf.h"
#include "engine/model/KMAnimate3D.h"
#include "engine/model/KMSprite3D.h"
#include "engine/model/Light.h"
#include "engine/model/Model.h"
#include "engine/model/ModelCache.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "support/Game.h"

namespace vuro {
namespace {

using testing::ElementsAre;

// A red square of 40 points that stands on the origin, as a modelling program writes it: text with a file of
// numbers, no normals. The bone "hand" is 100 to the right; the clip lifts it by 60 in two seconds.
constexpr float kNumbers[] = {
    -20, 0,  0,   20, 0,  0,   20, 40, 0,  -20, 0, 0, 20, 40, 0, -20, 40, 0,                       // corners
    0,   2,  100, 0,  0,  100, 60, 0,                                                              // keys
    0,   1,  0,   0,  0,  1,   0,  0,  0,  1,   0, 0, 0,  1,  0, 0,   0,  1,  0, 0, 0,  1,  0, 0,  // joints
    .5,  .5, 0,   0,  .5, .5,  0,  0,  .5, .5,  0, 0, .5, .5, 0, 0,   .5, .5, 0, 0, .5, .5, 0, 0};
// The byte offsets follow the table above: 18 floats of corners end at 72, two times at 80, two
// positions at 104, and 24 floats each for joints and weights at 200 and 296. Adding a number
// there shifts all that follow. The skin is listed, but no node uses it until a test adds one to
// the mesh node.
constexpr std::string_view kSquare = R"({"asset": {"version": "2.0"},
  "nodes": [{"name": "hand", "matrix": [1,0,0,0, 0,1,0,0, 0,0,1,0, 100,0,0,1]}, {"name": "top", "mesh": 0, "children": [0]}],
  "meshes": [{"name": "square", "primitives": [{"attributes": {"POSITION": 0, "JOINTS_0": 3, "WEIGHTS_0": 4}, "material": 0}]}],
  "materials": [{"pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1]}}],
  "skins": [{"joints": [1, 0]}],
  "animations": [{"samplers": [{"input": 1, "output": 2}], "channels": [{"sampler": 0, "target": {"node": 0, "path": "translation"}}]}],
  "accessors": [{"bufferView": 0, "componentType": 5126, "count": 6, "type": "VEC3"},
    {"bufferView": 0, "byteOffset": 72, "componentType": 5126, "count": 2, "type": "SCALAR"},
    {"bufferView": 0, "byteOffset": 80, "componentType": 5126, "count": 2, "type": "VEC3"},
    {"bufferView": 0, "byteOffset": 104, "componentType": 5126, "count": 6, "type": "VEC4"},
    {"bufferView": 0, "byteOffset": 200, "componentType": 5126, "count": 6, "type": "VEC4"}],
  "bufferViews": [{"buffer": 0, "byteLength": 296}], "buffers": [{"uri": "numbers.bin", "byteLength": 296}]})";

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0};

// Overwrites a file of the same name. The lookups are forgotten so that the new file is found, but
// a model already in the cache is not touched.
std::string put(const std::string& name, std::string_view bytes) {
    EXPECT_TRUE(Files::write(Files::createDownloadDir() + "/res/test3d/" + name, bytes));
    Files::forgetLookups();
    return "res/test3d/" + name;
}

// Replaces only the first occurrence. If the passage is absent, replace() throws, so a change to
// the model's text cannot silently turn a test into one of the unchanged square.
std::string squareWith(std::string_view from, std::string_view to, std::string text = std::string(kSquare)) {
    return text.replace(text.find(from), from.size(), to);
}

class Models : public testing::Test {
protected:
    // Members are built in the order of their declaration: the engine runs before "square" is
    // written, and this body adds the numbers the model refers to.
    explicit Models(bool draw = false) : game({.start = Game::Start::Engine, .draw = draw, .frame = {400, 200}}) {
        put("numbers.bin", {reinterpret_cast<const char*>(kNumbers), sizeof kNumbers});
        ModelCache::removeAll();
    }

    KMSprite3D* standing(Vec2 place, const std::string& model) {
        KMSprite3D* sprite = game.scene().add(KMSprite3D::create(model));
        sprite->setPosition(place);
        return sprite;
    }

    Game game;
    const std::string square = put("square.c3b", kSquare);
};

class ModelPictures : public Models {
protected:
    ModelPictures() : Models(true) {}

    // Takes y from the bottom, as sprites do, and turns it round for the picture, whose rows run
    // from the top. The frame is drawn anew on each call.
    static Color at(int x, int y) {
        Director::drawFrame();
        const Image picture = Director::display()->renderer().readPixels();
        return picture.at(x, picture.height - 1 - y);
    }
};

// Allows a total difference of 6 over the three channels, for rounding while drawing.
MATCHER_P(Looks, color, "") { return abs(arg.r - color.r) + abs(arg.g - color.g) + abs(arg.b - color.b) <= 6; }

TEST_F(Models, FilesThatLieAreRefused) {
    // The untouched square must load, or the refusals below would prove nothing.
    ASSERT_TRUE(Gltf::readModel(square));
    // Each change breaks one promise. For instance, 600 corners need 7200 bytes where there are
    // 296, "indices" points at floating-point positions, and a hand with child 1 closes a circle,
    // since node 1 already has the hand as its child. The last path leads to the right file, but
    // by way of the parent folder.
    const std::pair<const char*, const char*> lies[] = {
        {R"("count": 6)", R"("count": 600)"},
        {R"("count": 6)", R"("count": 4)"},
        {R"("POSITION": 0)", R"("POSITION": 77)"},
        {R"("material": 0)", R"("material": 3)"},
        {R"("material": 0)", R"("indices": 2)"},
        {R"("bufferView": 0)", R"("bufferView": -1)"},
        {R"("byteLength": 296})", R"("byteLength": 9296})"},
        {R"("name": "hand")", R"("children": [1])"},
        {R"("children": [0])", R"("children": [5])"},
        {R"("mesh": 0)", R"("mesh": 0, "skin": 4)"},
        {"numbers.bin", "../test3d/numbers.bin"},
    };
    for (const auto& [from, to] : lies) EXPECT_FALSE(Gltf::readModel(put("bad.c3b", squareWith(from, to)))) << to;
    // Accessor 0 holds six values where the clip has two key times.
    EXPECT_FALSE(Gltf::readClip(put("bad.c3b", squareWith(R"("output": 2)", R"("output": 0)"))));
    EXPECT_FALSE(DRAnimation3D::create("res/test3d/none.c3b"));
    EXPECT_THAT(Log::collected(), testing::HasSubstr("none.c3b"));
}

TEST_F(Models, CutOrGarbledBinaryFilesDoNoHarm) {
    for (const char* path : {"res/res3d/weapon/1003000/body.c3b", "res/res3d/hair/1005000/run.c3b"}) {
        const std::string whole = Files::read(path).value();
        // Tries every offset in the first 24 bytes, every third up to 1800 and then every 211th,
        // so the front of the file is covered densely while the test stays short.
        for (size_t at = 0; at < whole.size(); at += at < 24 ? 1 : at < 1800 ? 3 : 211) {
            std::string garbled = whole;
            // A digit becomes a 9, which keeps text readable but makes its numbers wrong; any
            // other byte becomes one that is not valid in UTF-8.
            garbled[at] = std::isdigit(uint8_t(garbled[at])) ? '9' : char(0xFF);
            // The results are not checked, as a changed byte can still leave a legal file; the
            // readers only have to survive it. A shortened file, in contrast, must be refused at
            // every length tried.
            Gltf::readModel(put("bad.c3b", garbled));
            Gltf::readClip("res/test3d/bad.c3b");
            EXPECT_FALSE(Gltf::readModel(put("bad.c3b", whole.substr(0, at))));
        }
    }
}

TEST_F(Models, AClipMovesBonesAndPassesItsKeyFramesOnItsOwnSprite) {
    KMSprite3D *sprite = standing({}, square), *bystander = standing({}, square);
    std::vector<int> frames;
    sprite->keyFrameDisplayed.connect([&](int frame, const Value&) { frames.push_back(frame); });
    // The two sprites show the same model, so a key frame sent to the wrong one would show up
    // here.
    bystander->keyFrameDisplayed.connect([](int, const Value&) { FAIL(); });
    const auto height = [&] { return sprite->getAttachNode("hand")->placeInModel().origin().y; };

    auto animate = KMAnimate3D::createWithFrames(DRAnimation3D::create(square), 10);
    animate.setSpeed(2);
    // The clip counts ten frames, so frame 11 lies past its end and must not be reported.
    for (int frame : {5, 10, 11}) animate.setKeyFrameUserInfo(frame);
    int ends = 0;
    const Action pass = act::sequence({animate.action(), act::call([&] { ++ends; })});
    sprite->play(pass);
    // At double speed the clip of two seconds takes 30 game frames. Frame 5 of 10 is its middle
    // and falls on the 15th, when the hand has risen 30 of its 60; one game frame earlier nothing
    // may have been reported.
    game.frames(14);
    EXPECT_TRUE(frames.empty());
    game.frames(1);
    EXPECT_THAT(frames, ElementsAre(5));
    EXPECT_NEAR(height(), 30, 0.01);
    game.frames(15);
    EXPECT_THAT(frames, ElementsAre(5, 10));
    EXPECT_EQ(ends, 1);

    // The second action replaces the first before it can finish, so its closing call is not made
    // and "ends" stays at 1.
    sprite->play(pass);
    sprite->play(
        act::forever(KMAnimate3D::createWithTime(DRAnimation3D::createWithFrameRate(square, 60), 0.25).action()));
    // A quarter of the way up, reached at once without a game frame passing, and still held 40
    // frames later.
    EXPECT_NEAR(height(), 15, 0.01);
    game.frames(40);
    EXPECT_NEAR(height(), 15, 0.01);
    EXPECT_EQ(ends, 1);
}

TEST_F(Models, AFileOfManyAnimationsGivesTheOneOfItsName) {
    // The inserted text closes "idle", which moves the node "top", and leaves the start of "run"
    // open, so that the original animation of "hand" becomes its content.
    const std::string both = squareWith(R"("animations": [{)", R"("animations": [
      {"name": "idle", "samplers": [{"input": 1, "output": 2}], "channels": [{"sampler": 0, "target": {"node": 1, "path": "scale"}}]},
      {"name": "run", )");
    EXPECT_EQ(Gltf::readClip(put("run.c3b", both))->tracks.at(0).bone, "hand");
    // No animation is called "dead", so the first one in the file is taken.
    EXPECT_EQ(Gltf::readClip(put("dead.c3b", both))->tracks.at(0).bone, "top");
}

TEST_F(Models, ABackgroundLoadEndsOnceAndOnlyForWhoStillWantsIt) {
    std::vector<std::string> ended;
    // The name is copied into the callback, which may run after this call has returned; "ended" is
    // held by reference and outlives the loads.
    const auto load = [&](KMSprite3D& sprite, const std::string& model, std::string name) {
        sprite.loadModel(model, {}, [&ended, name] { ended.push_back(name); });
    };
    auto kept = KMSprite3D::createOnly(), gone = KMSprite3D::createOnly(), failing = KMSprite3D::createOnly();
    // A later load for the same sprite takes the place of this one, so its callback must not run.
    load(*kept, "res/res3d/body/1000201/body.c3b", "replaced");
    kept->setPrevLoadAction(square);
    kept->setPrevLoadAction("res/test3d/none.c3b");
    kept->setPrevLoadTexture("res/test3d/none.a16");
    load(*kept, square, "kept");
    load(*gone, square, "gone");
    load(*failing, "res/test3d/none.c3b", "failing");
    // The sprite goes away while its load is under way, and its callback goes with it. A load that
    // fails still ends, so that whoever waits for it is told.
    gone.reset();
    // Nothing may finish inside loadModel() itself; results come with the game frames that follow.
    EXPECT_TRUE(ended.empty());
    EXPECT_FALSE(kept->getAttachNode("hand"));

    game.frames(3);
    EXPECT_THAT(ended, testing::UnorderedElementsAre("kept", "failing"));
    EXPECT_EQ(kept->getMeshName(0), "square");
    EXPECT_EQ(failing->getMeshCount(), 0);
    EXPECT_EQ(ModelCache::count(), 3u);
    ModelCache::removeUnused();
    // Only the model that "kept" shows is still in use.
    EXPECT_EQ(ModelCache::count(), 1u);
}

TEST_F(Models, TheTouchAreaFollowsScaleFacingAndWhatHangsOnTheModel) {
    KMSprite3D* sprite = standing({100, 50}, square);
    sprite->setScale(2);
    // Doubled, the square spans 60 to 140 across and 50 to 130 up, so this point is inside only
    // thanks to the scale.
    EXPECT_TRUE(sprite->isTouchedAt({135, 125}));
    sprite->setRangeScale({0.5, 0.5, 0.5});
    // Half the range leaves 80 to 120 across, and 135 is outside.
    EXPECT_FALSE(sprite->isTouchedAt({135, 90}));

    // Looking for an attach node does not make one; getAttachNode() does.
    EXPECT_FALSE(sprite->findAttachNode("hand"));
    sprite->getAttachNode("hand")->add(KMSprite3D::create(square));
    // The hand is 100 * 2 to the right, at 300, so what hangs there reaches from 260 to 340. The
    // halved range of the parent does not shrink it.
    EXPECT_TRUE(sprite->isTouchedAt({330, 90}));
    EXPECT_TRUE(sprite->cloneAs<KMSprite3D>()->getFirstAttachSprite3D("hand"));

    // The box is only 10 wide but 50 deep. Facing direction 4 turns its depth to the right, and
    // doubled it covers 100 to 200 across, with 190 inside and 90 outside.
    sprite->setCustomAABB({-5, 0, 0}, {5, 10, 50});
    sprite->setUseCustomAABB(true);
    sprite->setFaceDir(4);
    EXPECT_TRUE(sprite->isTouchedAt({190, 60}));
    EXPECT_FALSE(sprite->isTouchedAt({90, 60}));
}

TEST_F(ModelPictures, ALaterModelCoversAnEarlierWhileItsOwnPartsSortByDepth) {
    KMSprite3D* first = standing({100, 50}, square);
    const auto part = KMSprite3D::create(square);
    // Turns the red part green, which tells it apart from the model it hangs on.
    part->setColorSwitch(1, 120);
    first->getAttachNode("hand")->add(part);
    EXPECT_THAT(at(200, 70), Looks(kGreen));
    // Moved back over its parent and 10 behind it, the part is hidden; at 300 in front it covers
    // the parent.
    part->setPosition3D({-100, 0, -10});
    EXPECT_THAT(at(100, 70), Looks(kRed));
    part->setPosition3D({-100, 0, 300});
    EXPECT_THAT(at(100, 70), Looks(kGreen));

    KMSprite3D* second = standing({100, 50}, square);
    // While the later model is hidden the green part still shows. After two frames its red covers
    // that part, although the part lies 300 nearer: depth counts within a model, not between
    // models.
    second->setHideSprite3DLoop(2);
    EXPECT_THAT(at(100, 70), Looks(kGreen));
    game.frames(2);
    EXPECT_THAT(at(100, 70), Looks(kRed));
}

TEST_F(ModelPictures, JointsBlendAndBackFacesShowOnlyWhenAsked) {
    // Each corner follows both joints by half. At two seconds the hand is at 100, 60 and the other
    // joint at 0, 0, so the square moves by 50, 30 and covers 130 to 170 across and 80 to 120 up.
    KMSprite3D* sprite = standing({100, 50}, put("skinned.c3b", squareWith(R"("mesh": 0)", R"("mesh": 0, "skin": 0)")));
    sprite->showPose(DRAnimation3D::create(square)->clip(), 2);
    EXPECT_THAT(at(150, 115), Looks(kRed));
    EXPECT_THAT(at(150, 75), Looks(kBlack));
    // Turned round, the square lies to the left, around x 50, with its back to the viewer, and
    // shows only when back faces are not left out.
    sprite->setFaceDirByAngle(180);
    EXPECT_THAT(at(50, 115), testing::Not(Looks(kRed)));
    sprite->setCullFaceEnabled(false);
    EXPECT_THAT(at(50, 115), Looks(kRed));
}

TEST_F(ModelPictures, AMirroredNodeShowsItsFrontAndTexturesRepeatUnlessClamped) {
    // A negative scale reverses the order in which the corners run, which must not make the front
    // count as a back.
    standing({40, 50}, put("mirrored.c3b", squareWith(R"("mesh": 0)", R"("mesh": 0, "scale": [-1, 1, 1])")));
    EXPECT_THAT(at(40, 70), Looks(kRed));

    // The corners' positions serve as texture coordinates: the picture, white at the left, spans one point.
    Image halves(8, 1, kBlack);
    for (int x = 0; x < 4; ++x) halves.at(x, 0) = kWhite;
    put("halves.png", halves.toPng());
    std::string tiled = squareWith(R"("POSITION": 0)", R"("POSITION": 0, "TEXCOORD_0": 0)");
    tiled = squareWith(R"("baseColorFactor")", R"("baseColorTexture": {"index": 0}, "baseColorFactor")", tiled);
    // The sampler is in the file from the start, but the texture does not refer to it until the
    // clamped variant below.
    tiled = squareWith(R"("skins")", R"("images": [{"uri": "halves.png"}], "textures": [{"source": 0}],
      "samplers": [{"wrapS": 33071, "wrapT": 33071}], "skins")",
                       tiled);
    KMSprite3D* sprite = standing({200, 0}, put("tiled.c3b", tiled));
    // One point, and so one repeat of the picture, is now 20 pixels wide: 25 pixels along is 1.25
    // repeats, in the white half, and 35 is 1.75, in the black one.
    sprite->setScale(20);
    EXPECT_THAT(at(225, 150), Looks(kRed));
    EXPECT_THAT(at(235, 150), Looks(kBlack));
    sprite->setModel(put("clamped.c3b", squareWith(R"("source": 0)", R"("source": 0, "sampler": 0)", tiled)));
    EXPECT_THAT(at(205, 150), Looks(kRed));
    // Clamped, everything past the first 20 pixels takes the picture's black right edge.
    EXPECT_THAT(at(225, 150), Looks(kBlack));
}

TEST_F(ModelPictures, EdgesAreSmoothAndInACrowdOnlyThoseOfEnlargedFigures) {
    constexpr Color kHalfRed{128, 0, 0};
    // The half pixel puts the right edge at 120.5, so a smooth edge covers pixel 120 by half and
    // pixel 119 fully.
    standing({100.5, 50}, square)->setCullFaceEnabled(false);  // which leaves out the outline
    KMSprite3D* enlarged = standing({200.5, 50}, square);
    enlarged->setCullFaceEnabled(false);
    enlarged->setScale(2);
    EXPECT_THAT(at(120, 70), Looks(kHalfRed));
    EXPECT_THAT(at(119, 70), Looks(kRed));

    // The extra figures stand apart from the measured ones and serve only to make a crowd. Then
    // the small figure loses its smooth edge, while the doubled one keeps it at 200.5 + 40 =
    // 240.5.
    for (int i = 0; i < 50; ++i) standing({350, 50}, square);
    Director::drawFrame();
    game.frames(1);
    EXPECT_THAT(at(120, 70), testing::Not(Looks(kHalfRed)));
    EXPECT_THAT(at(240, 70), Looks(kHalfRed));
}

TEST_F(ModelPictures, ASmoothFigureIsPaintedInEveryOtherFrameButMovesInEach) {
    KMSprite3D* sprite = standing({100, 50}, square);
    sprite->setCullFaceEnabled(false);
    int old = 0;
    for (int x = 100; x < 120; ++x) {
        // The tint changes in every frame, so a figure not painted anew is recognised by the tint
        // of the frame before.
        const Color tint = x % 2 == 0 ? kWhite : Color{100, 100, 100};
        sprite->setX(float(x));
        sprite->setTint(tint);
        Director::step(Director::kFrameSeconds);
        const Image running = Director::display()->renderer().readPixels();
        // Row 140 from the top is y 59, inside the square. The picture is read directly after the
        // step, as at() would draw another frame.
        old += abs(running.at(x, 140).r - tint.r) > 2;
        // The square spans x - 20 to x + 20, so these two pixels show that its place is up to date
        // even when its painting is not.
        EXPECT_EQ(running.at(x - 21, 140), kBlack);
        EXPECT_NE(running.at(x + 19, 140), kBlack);
        EXPECT_THAT(at(x, 60), Looks(Color{tint.r, 0, 0})) << "a picture to keep is exact";
    }
    // Half of the 20 frames may show the old tint, give or take one for where the alternation
    // starts.
    EXPECT_NEAR(old, 10, 1);
}

TEST_F(ModelPictures, OnlyAnEnlargedModelShowsItsCloseUpAndOnlyOneThatFits) {
    put("green.c3b", squareWith("[1, 0, 0, 1]", "[0, 1, 0, 1]"));
    // This model is green too but has one more node, so red in the picture means it was not
    // accepted as the close-up.
    put("otherBones.c3b",
        squareWith(R"("children": [0]})", R"("children": [0]}, {})", squareWith("[1, 0, 0, 1]", "[0, 1, 0, 1]")));
    const std::pair<std::string, Color> cases[] = {
        {"green.c3b", kGreen}, {"otherBones.c3b", kRed}, {"absent.c3b", kRed}, {"../test3d/green.c3b", kRed}};
    for (const auto& [file, expected] : cases) {
        // Each case rewrites named.c3b, and the cache would otherwise hand out the model of the
        // case before.
        ModelCache::removeAll();
        const std::string model =
            put("named.c3b", squareWith(R"("nodes")", R"("extras": {"closeUp": ")" + file + R"("}, "nodes")"));
        KMSprite3D* sprite = standing({100, 50}, model);
        EXPECT_THAT(at(100, 70), Looks(kRed)) << file;
        sprite->setScale(2);
        // The tested point lies inside the square at both sizes, so the colour changes only with
        // the model shown.
        EXPECT_THAT(at(100, 70), Looks(expected)) << file;
        sprite->remove();
    }
}

TEST_F(ModelPictures, ColourFollowsModeOpacityTextureAndLights) {
    KMSprite3D* sprite = standing({100, 50}, square);
    const auto seen = [] { return at(100, 70); };
    // Grey by brightness: pure red counts for about 0.299 of 255, which is 76.
    sprite->setColorSwitch(1, 360);
    EXPECT_THAT(seen(), Looks(Color{76, 76, 76}));
    // Gives the figure its own colours back, so the opacity is measured on plain red over black.
    sprite->setColorSwitch(1, 500);
    sprite->setOpacity(128);
    EXPECT_THAT(seen(), Looks(Color{128, 0, 0}));
    sprite->setOpacity(255);

    Light* dusk = game.scene().add(Light::ambient({100, 100, 100}));
    dusk->setLightFlag(8);
    game.scene().add(Light::point({100, 50, 100}, {50, 50, 50}, 80))->setLightFlag(16);
    // Neither light's flag is in the figure's mask yet, so it keeps its full colour.
    EXPECT_THAT(seen(), Looks(kRed));
    // A light counts if its flag is among the bits of the mask: 15 contains 8 but not 16, so only
    // the ambient 100 applies; 31 contains both and gives 100 + 50.
    sprite->setAllLightMask(15);
    EXPECT_THAT(seen(), Looks(Color{100, 0, 0}));
    sprite->setAllLightMask(31);
    EXPECT_THAT(seen(), Looks(Color{150, 0, 0}));
    dusk->remove();

    const std::string dark = put("dark.a16", Image(4, 4, {60, 60, 60}).toPng());
    // The model has no mesh called "hair", and the file for "square" does not exist; both calls
    // must leave the figure as it was.
    sprite->setMeshTexturePathByName("hair", dark);
    sprite->setMeshTexturePathByName("square", "res/test3d/none.a16");
    EXPECT_THAT(seen(), Looks(kRed));
    sprite->setMeshTexturePathByName("square", dark);
    // The texture multiplies the red material: 60 of 255 remains in red and nothing in the other
    // channels.
    EXPECT_THAT(seen(), Looks(Color{60, 0, 0}));
}

}  // namespace
}  // namespace vuro
