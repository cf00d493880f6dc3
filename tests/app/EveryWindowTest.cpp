/*
 * Opens the registered windows one by one in three screen sizes and checks that they show, fit the
 * screen, keep their texts apart and free their tree when closed. findOffScreen and
 * findOverlapping walk down from the window's background and collect a description of each fault,
 * so an empty list means success. Drawing is needed for the pictures only; the checks run without
 * it too.
 */
#include <cstdlib>

#include "app/SampleRole.h"
#include "engine/render/TextureCache.h"
#include "engine/widget/Widget.h"
#include "support/Game.h"
#include "support/Shares.h"
#include "ui/page/BasePage.h"
#include "ui/page/PlaceholderPage.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

const int kShares = sharesFor("res/layouts", 40);

constexpr std::string_view kFlyingTexts = "BulletScreenUI";  // they come from beyond the edge
constexpr Size kFrames[] = {{1280, 720}, {2340, 1080}, {1024, 768}};

// Texts and what can be touched. What a list or another clipping box holds is that box's affair.
void findOffScreen(const Node& node, std::vector<std::string>& found) {
    if (!node.isVisible()) return;
    const auto* widget = dynamic_cast<const Widget*>(&node);
    if (widget && (widget->isTouchEnabled() || !widget->text().empty())) {
        constexpr float kSlack = 1;
        const Rect box = node.worldBox();
        const Size screen = Director::windowSize();
        // With the slack of 1, a box that starts at -0.5 passes and one at -1.5 is reported.
        if (box.x < -kSlack || box.y < -kSlack || box.right() > screen.width + kSlack ||
            box.top() > screen.height + kSlack)
            found.push_back(valueToString(node.name(), " ", widget->text(), " at ", box.x, ", ", box.y));
    }
    if (node.isClipping()) return;
    for (const Node* child : node.children()) findOffScreen(*child, found);
}

bool isShownText(const Node& node) {
    const auto* widget = dynamic_cast<const Widget*>(&node);
    return widget && node.isVisible() && !widget->text().empty();
}

// Texts side by side of which one runs into the other, as a long name does.
void findOverlapping(const Node& node, std::vector<std::string>& found) {
    if (!node.isVisible()) return;
    constexpr float kSlack = 2, kLineGap = 6;
    // A text is compared with its earlier siblings only, so a pair is reported once, and texts
    // under different parents are not compared.
    std::vector<const Node*> before;
    for (const Node* child : node.children()) {
        findOverlapping(*child, found);
        if (!isShownText(*child)) continue;
        const Rect text = child->worldBox();
        for (const Node* other : before) {
            const Rect box = other->worldBox();
            // Both overlaps must exceed their limit. Texts at x 0 to 100 and 90 to 150 share 10,
            // but with y 0 to 20 and 15 to 35 they share only 5 in height and pass as two close
            // lines; sharing 8 would be reported. For boxes that lie apart the difference is
            // negative.
            if (std::min(text.right(), box.right()) - std::max(text.x, box.x) > kSlack &&
                std::min(text.top(), box.top()) - std::max(text.y, box.y) > kLineGap)
                found.push_back(valueToString(other->name(), " and ", child->name(), " in ", node.name()));
        }
        before.push_back(child);
    }
}

using EveryWindow = testing::TestWithParam<std::tuple<int, int>>;

// Also the gallery: the pictures are kept in the build folder's shots/windows, and with VURO_ALL_SHOTS set those of
// the other screens beside it.
TEST_P(EveryWindow, OpensFitsTheScreenAndCloses) {
    const auto [screen, share] = GetParam();
    const Size frame = kFrames[screen];
    const bool draw = screen == 0 || std::getenv("VURO_ALL_SHOTS");
    const std::string folder = screen == 0 ? "windows/" : valueToString("windows-", int(frame.width), "/");
    Game game({.draw = draw, .frame = frame});
    bool placeholderDrawn = false;
    const std::vector<std::string> names = Registry::instance().windowNames();
    for (size_t index = share; index < names.size(); index += kShares) {
        const std::string& name = names[index];
        SCOPED_TRACE(name);
        GameScene::Instance().clearToReLogin();
        dressSampleRole();
        BasePage* page = GetPageInst(name);
        ASSERT_NE(page, nullptr);
        page->showSample();
        // True for a real window and for the first placeholder of this instance, as the exchange
        // gives false once and true from then on. Later placeholders get 1 frame instead of 15 and
        // no picture.
        const bool looksNew = !dynamic_cast<PlaceholderPage*>(page) || !std::exchange(placeholderDrawn, true);
        game.frames(looksNew ? 15 : 1);
        EXPECT_TRUE(page->IsShow());
        if (looksNew && draw) game.shot(folder + name);
        std::vector<std::string> offScreen;
        if (page->bg() && name != kFlyingTexts) findOffScreen(*page->bg(), offScreen);
        EXPECT_THAT(offScreen, testing::IsEmpty());
        std::vector<std::string> overlapping;
        if (page->bg()) findOverlapping(*page->bg(), overlapping);
        EXPECT_THAT(overlapping, testing::IsEmpty());

        // Taken before closing, and weak so that it does not itself keep the tree alive: it reads
        // null afterwards only if the tree is gone. A page without a background starts at null and
        // passes.
        const Weak<Node> tree = page->bg();
        page->Close();
        game.frames(2);
        EXPECT_FALSE(tree) << "the closed window's tree is still held";
    }
    // Stands after the loop, so a failure here tells the images but not the window.
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

// Makes one instance for each pair of screen size and share, 3 * kShares in all.
INSTANTIATE_TEST_SUITE_P(Share, EveryWindow,
                         testing::Combine(testing::Range(0, int(std::size(kFrames))), testing::Range(0, kShares)));

}  // namespace
}  // namespace vuro
