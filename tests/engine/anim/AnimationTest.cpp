/*
 * Checks frame animations cut from a strip of pictures and skeletons moved by bones. Helper files
 * are written first, loaded through the resource manager or the skeleton's factory, and then
 * played on a running engine, where time in frames decides which picture or position is expected.
 * Loaded animations are shared in a cache, so tests also check what a caller may change, what
 * stays loaded and that damaged data is refused.
 */
#include "engine/anim/KMAnimation.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/sprite/KMResourceManager.h"
#include "support/AnimationFiles.h"
#include "support/Game.h"

namespace vuro {
namespace {

using testing::ElementsAre;

TEST(FrameAnimation, SplitsAtAttacksAndGivesEachCallerItsOwnDelays) {
    Game game({.start = Game::Start::Engine});
    // Each character is one frame, and "!" marks an attack, which closes its set: ".!" is the
    // first, "..." the second.
    provideAnimation("t/a.pg2", ".!...");
    auto sets = KMAnimation::createArrayWithPG2("res/t/a.pg2").value();
    ASSERT_EQ(sets.size(), 2u);
    EXPECT_TRUE(sets[0].attack && !sets[1].attack);
    EXPECT_EQ(sets[1].totalUnits(), 3);
    // Changes the caller's copy. The animation fetched next must still last 5 * 0.1 = 0.5 s.
    sets[0].delayPerUnit = 9;

    const KMAnimation animation = KMResourceManager::createPG2Animation("t/a.pg2").value();
    EXPECT_DOUBLE_EQ(animation.duration(), 0.5);
    Sprite& sprite = *game.scene().add(make<Sprite>());
    sprite.runAction(animation.createAnimateAction(2));
    // 0.7 s is 0.2 s into the second round of 0.5 s, where the third frame is shown.
    game.wait(0.7);
    EXPECT_EQ(shownFrame(sprite), 3);
    EXPECT_EQ(sprite.size(), Size(40, 60));
}

TEST(FrameAnimation, RefusesDamagedFilesNowAndInTheBackground) {
    Game game({.start = Game::Start::Engine});
    // Also provides the strip.png that the files below refer to, so each is refused for its own
    // fault and not for a missing picture.
    provideAnimation("t/a.pg2", ".");
    const auto file = [](std::string image, std::string delay, std::string frames) {
        return R"({"size": [4, 4], "image": ")" + image + R"(", "delay": )" + delay + R"(, "frames": [)" + frames +
               "]}";
    };
    const std::string frame = R"({"rect": [0, 0, 1, 1]})";
    // In turn: text cut off, no frames, no delay, an unknown picture, a path leaving the folder, a
    // rectangle reaching to x = 33, and a frame lasting two billion units.
    for (const std::string& text :
         {std::string("{"), file("strip.png", "0.1", ""), file("strip.png", "0", frame), file("none.png", "0.1", frame),
          file("../t/strip.png", "0.1", frame), file("strip.png", "0.1", R"({"rect": [31, 0, 2, 1]})"),
          file("strip.png", "0.1", R"({"rect": [0, 0, 1, 1], "units": 2000000000})")}) {
        provideFile("t/b.pg2", text);
        EXPECT_FALSE(KMResourceManager::createPG2Animation("t/b.pg2")) << text;
        int refusals = 0;
        // A refusal must reach the callback too, exactly once and with an empty animation, or a
        // caller would wait forever.
        KMResourceManager::loadPG2Animation("t/b.pg2", [&](const auto& animation) { refusals += !animation; });
        game.frames(3);
        EXPECT_EQ(refusals, 1) << text;
    }
    // The same path loads once its content is good, so an earlier refusal is not remembered.
    provideFile("t/b.pg2", file("strip.png", "0.1", frame));
    EXPECT_TRUE(KMResourceManager::createPG2Animation("t/b.pg2"));
}

TEST(FrameAnimation, StaysLoadedOnlyWhileKeptOrHeld) {
    Game game({.start = Game::Start::Engine});
    const auto survivors = [] {
        KMResourceManager::removeUnusedResource();
        std::string names;
        for (const std::string name : {"a", "b", "c"})
            names += AnimationCache::isLoaded("t/" + name + ".pg2") ? name : "";
        return names;
    };
    // Kept before it is loaded and under its "res/" name, which must count as the same file as
    // "t/a.pg2".
    AnimationCache::keep("res/t/a.pg2");
    for (const char* path : {"t/a.pg2", "t/b.pg2", "t/c.pg2"}) {
        provideAnimation(path, ".");
        KMResourceManager::createPG2Animation(path);
    }
    // The handle protects b for as long as it exists. With neither a handle nor a keep, c is
    // dropped at the first clearing.
    auto hold = AnimationCache::hold("t/b.pg2");
    EXPECT_EQ(survivors(), "ab");
    hold.reset();
    AnimationCache::forgetKept();
    EXPECT_EQ(survivors(), "");
}

// Builds a skeleton of two bones: the arm stands at x = 100 and the hand 10 further along it.
// "swing" turns the arm by 180 degrees in 1 s and sends "hit" halfway. Each event is noted as the
// animation's name, the type number and the event's name.
class Skeleton : public testing::Test {
protected:
    Skeleton() {
        // The atlas asks for s.png while the picture is stored as s.a16, so loading relies on the
        // other ending being tried.
        provideFile("t/s.a16", Image(4, 4, kWhite).toPng());
        provideFile("t/s.atlas", R"({"image": "s.png", "regions": {"dot": [0, 0, 4, 4]}})");
        provideFile("t/s.json", R"({
            "bones": [{"name": "arm", "x": 100}, {"name": "hand", "parent": "arm", "x": 10, "image": "dot"}],
            "animations": {"swing": {"duration": 1, "bones": {"arm": {"rotation": [[0, 0], [1, 180]]}}, "events": [[0.5, "hit"]]},
                           "rest": {"duration": 0.5}}})");
        skeleton_ = KMAnimationSpine::createWithJsonFile("t/s.json", "t/s.atlas");
        game_.scene().add(skeleton_)->events.connect([this](const KMAnimationSpine::Event& event) {
            heard_.push_back(valueToString(event.animation, " ", event.type, event.name));
        });
    }

    Game game_{{.start = Game::Start::Engine}};
    Ref<KMAnimationSpine> skeleton_;
    std::vector<std::string> heard_;
};

TEST_F(Skeleton, MovesChildrenWithTheirBonesAtItsSpeedAndHoldsStillWhenAskedTo) {
    const auto handIsAt = [&](Vec2 place) { return (*skeleton_->bonePosition("hand") - place).length() < 0.01; };
    skeleton_->setAnimation("swing", false);
    skeleton_->setSpeed(0.5);
    // 30 frames at half speed are 0.5 s of the swing, a clockwise quarter turn, so the hand hangs
    // 10 below the arm.
    game_.frames(30);
    EXPECT_TRUE(handIsAt({100, -10}));
    skeleton_->pause();
    // An unknown name is refused and must not disturb the current animation or its pose.
    EXPECT_FALSE(skeleton_->setAnimation("dance", true));
    game_.frames(10);
    EXPECT_TRUE(handIsAt({100, -10}));
    skeleton_->resume();
    game_.wait(3);
    // 3 s at half speed run past the end, and without looping the last pose stays: half a turn,
    // with the hand at 100 - 10 = 90.
    EXPECT_TRUE(handIsAt({90, 0}));
}

TEST_F(Skeleton, TellsOfEachPlayInOrder) {
    skeleton_->setAnimation("swing", false);
    skeleton_->addAnimation("rest", true);
    // The swing takes 1 s, and the 1.2 s left hold two full rounds of "rest", 0.5 s each, hence
    // "rest 3" twice.
    game_.wait(2.2);
    EXPECT_THAT(heard_,
                ElementsAre("swing 0", "swing 5hit", "swing 3", "swing 2", "swing 4", "rest 0", "rest 3", "rest 3"));

    heard_.clear();
    // Removes the skeleton while it is sending its first event. The earlier listener has heard
    // that one, and nothing may follow, not even the start of the new swing.
    skeleton_->events.connect([&](const auto&) { skeleton_->remove(); });
    skeleton_->setAnimation("swing", false);
    game_.wait(2);
    EXPECT_THAT(heard_, ElementsAre("rest 1"));
}

TEST_F(Skeleton, RefusesDamagedData) {
    // In turn: no bones, a bone that is its own parent, a nameless bone with a picture the atlas
    // lacks, an animation without length, and one that moves an unknown bone.
    for (const char* text :
         {R"({"bones": []})", R"({"bones": [{"name": "a", "parent": "a"}]})", R"({"bones": [{"image": "none"}]})",
          R"({"bones": [{"name": "a"}], "animations": {"x": {"duration": 0}}})",
          R"({"bones": [{"name": "a"}], "animations": {"x": {"duration": 1, "bones": {"b": {}}}}})"}) {
        provideFile("t/bad.json", text);
        EXPECT_FALSE(KMAnimationSpine::createWithJsonFile("t/bad.json", "t/s.atlas")) << text;
    }
    EXPECT_FALSE(KMAnimationSpine::createWithJsonFile("t/s.json", "t/none.atlas"));
}

}  // namespace
}  // namespace vuro
