/*
 * Checks which cached resources a memory clearing drops. A texture, a model and a clip are loaded
 * and watched through weak pointers, a clearing runs, and the letters T, M and C name those still
 * alive. Memory sizes are passed in thousandths of a megabyte.
 */
#include "world/Memory.h"

#include "engine/model/ModelCache.h"
#include "engine/render/TextureCache.h"
#include "support/Game.h"
#include "ui/scene/GameScene.h"
#include "world/ObjectInitCache.h"

namespace vuro {
namespace {

constexpr char kPicture[] = "newui/base/progressBar.png", kOtherPicture[] = "newui/base/progressBarBg.png";
constexpr double kMB = 1000;

std::string lastPreloaded(PreloadType type) {
    std::string path;
    // The loop runs on after a match, so the last row of that type wins. Without a match the path
    // is empty.
    for (const PreloadRow& row : InitLoadCacheConf::data()) {
        if (row.loadtype == type) path = std::string_view(row.loadpath);
    }
    return path;
}

// Which of a texture, a model and a clip that nothing uses outlast the clearing.
std::string survivorsOf(const std::function<void()>& clearing) {
    // Weak pointers keep nothing alive, so after this statement the caches are the holders and a
    // clearing can release the resources.
    const std::weak_ptr<const void> texture = TextureCache::load(kPicture),
                                    model = ModelCache::model(lastPreloaded(PreloadType::Model)),
                                    clip = ModelCache::clip(lastPreloaded(PreloadType::Animation));
    EXPECT_FALSE(texture.expired() || model.expired() || clip.expired());
    clearing();
    return std::string(texture.expired() ? "" : "T") + (model.expired() ? "" : "M") + (clip.expired() ? "" : "C");
}

TEST(Memory, TheMaskAndTheLevelChooseWhatIsCleared) {
    Game game({.start = Game::Start::Engine});
    const struct {
        double baseline;
        std::optional<int> mask;
        const char* survivors;
    } kCases[] = {{2000 * kMB, 40, "MC"},
                  {2000 * kMB, 15, "TM"},
                  {1999 * kMB, 15, "T"},
                  {1999 * kMB, {}, "T"},
                  {1999 * kMB, 16, "TMC"}};
    for (const auto& [baseline, mask, survivors] : kCases) {
        checkMemorySizeInfo(baseline);
        EXPECT_EQ(survivorsOf([&] { CheckMemAndClear({}, false, false, true, mask); }), survivors) << mask.value_or(0);
    }
    EXPECT_EQ(survivorsOf([] { cacheRemoveUnusedTextures(32); }), "TMC");
    EXPECT_EQ(survivorsOf([] { cacheRemoveUnusedTextures(); }), "MC");
}

TEST(Memory, LowMemoryClearsAllAndAsksTheSecondTimeButUnknownIsNotLow) {
    Game game;
    const auto check = [] { CheckMemAndClear({}, true, true); };
    checkMemorySizeInfo(3000 * kMB);
    // Zero free memory stands for an unknown amount, so nothing is cleared.
    memoryState().freeMemory = [] { return 0; };
    EXPECT_EQ(survivorsOf(check), "TMC");

    memoryState().freeMemory = [] { return 50 * kMB; };
    EXPECT_EQ(survivorsOf(check), "");
    EXPECT_FALSE(game.seesText("当前可用内存不足"));

    // The second low reading clears nothing at first but brings up a message. Within 12 seconds
    // the message gives way and the texture is gone.
    EXPECT_EQ(survivorsOf(check), "TMC");
    EXPECT_TRUE(game.seesText("当前可用内存不足"));
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("清理内存") && !game.seesText("当前可用内存不足"); }, 12));
    EXPECT_EQ(TextureCache::find(kPicture), nullptr);
}

TEST(Preload, SkipsBadRowsAndKeepsTexturesAndClipsThroughClearings) {
    Game game({.start = Game::Start::Engine});
    GameScene::run();
    const std::string clip = lastPreloaded(PreloadType::Animation);
    // Bad rows stand between good ones, and the last row is good, so its texture appears only if
    // loading carries on past an unknown type, a missing file and an empty path. The clip path is
    // a view into the string above, which has to outlive the loading.
    const PreloadRow rows[] = {
        {{kPicture}, PreloadType::Texture},      {{kPicture}, PreloadType{4}},
        {{"no/such.png"}, PreloadType::Texture}, {{}, PreloadType::Model},
        {{"no/such.c3b"}, PreloadType::Model},   {{std::string_view(clip)}, PreloadType::Animation},
        {{kOtherPicture}, PreloadType::Texture}};
    ObjectInitCache::loadCache(rows);
    ASSERT_TRUE(game.waitUntil([] { return !sceneLayer(Layer::cacheLayer).hasActions(); }));

    // With all mask bits set the preloaded textures stay, and the one entry left in the model
    // cache is the clip.
    CheckMemAndClear({}, false, false, true, ~0);
    EXPECT_TRUE(TextureCache::find(kPicture) && TextureCache::find(kOtherPicture));
    EXPECT_EQ(ModelCache::count(), 1u);
}

}  // namespace
}  // namespace vuro
