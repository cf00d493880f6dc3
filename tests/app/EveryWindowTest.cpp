#include "engine/render/TextureCache.h"
#include "support/Game.h"
#include "support/Shares.h"
#include "ui/page/BasePage.h"
#include "ui/page/PlaceholderPage.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

const int kShares = sharesFor("res/layouts", 40);

using EveryWindow = testing::TestWithParam<int>;

// Also the gallery: the pictures are kept in the build folder's shots/windows.
TEST_P(EveryWindow, OpensDrawsAndCloses) {
    Game game({.draw = true});
    bool placeholderDrawn = false;
    const std::vector<std::string> names = Registry::instance().windowNames();
    for (size_t index = GetParam(); index < names.size(); index += kShares) {
        const std::string& name = names[index];
        SCOPED_TRACE(name);
        GameScene::Instance().clearToReLogin();
        BasePage* page = GetPageInst(name);
        ASSERT_NE(page, nullptr);
        page->showSample();
        const bool looksNew = !dynamic_cast<PlaceholderPage*>(page) || !std::exchange(placeholderDrawn, true);
        game.frames(looksNew ? 15 : 1);
        EXPECT_TRUE(page->IsShow());
        if (looksNew) game.shot("windows/" + name);

        const Weak<Node> tree = page->bg();
        page->Close();
        game.frames(2);
        EXPECT_FALSE(tree) << "the closed window's tree is still held";
    }
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Share, EveryWindow, testing::Range(0, kShares));

}  // namespace
}  // namespace vuro
