#include "engine/widget/Panel.h"
#include "network/NetSend.h"
#include "support/OnlineGame.h"

namespace vuro {
namespace {

TEST(OpenRequests, EndWithTheirAnswerOrWithAnotherOfTheirName) {
    OnlineGame game;
    game.enterWorld();
    game.server.replaceScript("probe", [](server::Player&, const Value&) {});
    Widget& button = *game.scene().add(make<Panel>(Size(700, 60)), 1'000'000);
    float place = 0;
    const auto sentAfterTap = [&](std::vector<int> values, bool eachTapCounts = false) {
        button.onClick([=] {
            for (const int value : values) NetSendScript("probe", Value::table({{"v", value}}), eachTapCounts);
        });
        game.touch({place += 50, 30});  // no double taps
        game.frames(1);
        return game.server.receivedScripts("probe").size();
    };
    game.setSlow(true);
    EXPECT_EQ(sentAfterTap({1}), 1u);
    EXPECT_EQ(sentAfterTap({1}), 1u);
    EXPECT_EQ(sentAfterTap({2}), 2u);
    EXPECT_EQ(sentAfterTap({1}), 3u) << "the last wish would be lost";
    EXPECT_EQ(sentAfterTap({1}, kEachTapCounts), 4u);
    for (int taps = 0; taps < 2; ++taps) EXPECT_EQ(sentAfterTap({3, 3, 4}), 7u) << "what one tap sends goes together";
    game.setSlow(false);
    game.frames(5);
    EXPECT_EQ(sentAfterTap({4}), 8u);
    game.frames(5);
    place -= 50;
    EXPECT_EQ(sentAfterTap({5}), 8u) << "the second of a double tap does nothing, however soon the answer came";
}

}  // namespace
}  // namespace vuro
