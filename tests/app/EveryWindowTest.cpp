#include "engine/render/TextureCache.h"
#include "support/Game.h"
#include "ui/page/BasePage.h"
#include "ui/page/PlaceholderPage.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

// Also the gallery: the pictures are kept in the build folder's shots/windows.
TEST(EveryWindow, OpensDrawsAndCloses) {
    Game game({.draw = true});
    bool placeholderDrawn = false;
    for (const std::string& name : Registry::instance().windowNames()) {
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

}  // namespace
}  // namespace vuro
