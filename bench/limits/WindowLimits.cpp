// What the opening of any window may cost.
#include "Measures.h"
#include "engine/Background.h"
#include "engine/sprite/KMResourceManager.h"
#include "support/Game.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

// From the call to the end of the frame that shows the window with its sample.
double millisecondsToOpen(Game& game, BasePage& page) {
    GameScene::Instance().clearToReLogin();
    game.frames(2);
    const double cost = millisecondsOf([&] {
        page.showSample();
        game.frames();
        Director::drawFrame();  // the walk over the scene, without drawing calls
    });
    EXPECT_TRUE(page.IsShow()) << page.GetClassName();
    page.Close();
    return cost;
}

// No window profits from the pictures and models that an earlier one has read.
void forgetResources(Game& game) {
    GameScene::Instance().clearToReLogin();
    game.frames(2);
    KMResourceManager::removeUnusedResource();
}

void expectAllBelow(double limit, std::vector<std::pair<double, std::string>> costs, const char* what) {
    constexpr size_t kListed = 3;
    std::ranges::sort(costs, std::greater());
    for (size_t i = 0; i < costs.size() && (i < kListed || costs[i].first >= limit); ++i)
        expectBelow(limit, costs[i].first, valueToString(what, " of ", costs[i].second).c_str());
}

TEST(Limits, EveryWindowOpens) {
    Game game;
    std::vector<std::pair<double, std::string>> first, later;
    for (const std::string& name : Registry::instance().windowNames()) {
        const auto open = [&] { return millisecondsToOpen(game, *GetPageInst(name)); };
        forgetResources(game);
        first.emplace_back(open(), name);
        later.emplace_back(std::min({open(), open(), open()}), name);
    }
    ASSERT_FALSE(first.empty());
    expectAllBelow(50, first, "ms of the first opening");
    expectAllBelow(10, later, "ms of a later opening");
}

}  // namespace
}  // namespace vuro
