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
double costOfOpening(Game& game, BasePage& page) {
    GameScene::Instance().clearToReLogin();
    game.frames(2);
    const double cost = instructionsOf([&] {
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

void expectAllBelow(double limit, double limitOfAll, std::vector<std::pair<double, std::string>> costs,
                    const char* what) {
    constexpr size_t kListed = 3;
    std::ranges::sort(costs, std::greater());
    for (size_t i = 0; i < costs.size() && (i < kListed || costs[i].first >= limit); ++i)
        expectBelow(limit, costs[i].first, valueToString(what, " of ", costs[i].second));
    double total = 0;
    for (const auto& [cost, name] : costs) total += cost;
    expectBelow(limitOfAll, total, valueToString(what, " of all windows"));
}

TEST(Limits, EveryWindowOpens) {
    Game game;
    std::vector<std::pair<double, std::string>> first, later;
    for (const std::string& name : Registry::instance().windowNames()) {
        const auto open = [&] { return costOfOpening(game, *GetPageInst(name)); };
        forgetResources(game);
        first.emplace_back(open(), name);
        later.emplace_back(open(), name);
    }
    ASSERT_FALSE(first.empty());
    expectAllBelow(81, 1110, first, "the first opening");
    expectAllBelow(9.6, 670, later, "a later opening");
}

}  // namespace
}  // namespace vuro
