/*
 * Checks when a script request made by a tap is held back because the same one is still open. A
 * button sends chosen values, and the test compares how many requests the server has received in
 * total. The server gives no reply to the script itself, so the end of a request has to be noticed
 * by other means, such as the heartbeat.
 */
#include "engine/widget/Panel.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "support/OnlineGame.h"

namespace vuro {
namespace {

// A button that sends a request at each tap.
struct Probing : OnlineGame {
    // The replacements must stand before the world is entered, since heartbeats may start there.
    explicit Probing(bool answersHeartbeats = true) {
        if (!answersHeartbeats) server.replaceFrame(C2S_HEARBEAT, [](server::Player&, const Value&) {});
        server.replaceScript("probe", [](server::Player&, const Value&) {});
        enterWorld();
        button = scene().add(make<Panel>(Size(1200, 60)), 1'000'000);
    }

    // How many the server has got after another tap.
    size_t sentAfterTap(std::vector<int> values, bool eachTapCounts = false) {
        button->onClick([=] {
            for (const int value : values) NetSendScript("probe", Value::table({{"v", value}}), eachTapCounts);
        });
        touchAtOnce({place += 50, 30});  // no double taps
        frames(1);
        return server.receivedScripts("probe").size();
    }

    Widget* button = nullptr;
    float place = 0;
};

TEST(OpenRequests, EndWithTheirAnswerOrWithAnotherOfTheirName) {
    Probing game;
    game.setSlow(true);
    EXPECT_EQ(game.sentAfterTap({1}), 1u);
    // The same wish is held back while open. After 2 has gone out, 1 counts as new again.
    EXPECT_EQ(game.sentAfterTap({1}), 1u);
    EXPECT_EQ(game.sentAfterTap({2}), 2u);
    EXPECT_EQ(game.sentAfterTap({1}), 3u) << "the last wish would be lost";
    EXPECT_EQ(game.sentAfterTap({1}, kEachTapCounts), 4u);
    for (int taps = 0; taps < 2; ++taps)
        EXPECT_EQ(game.sentAfterTap({3, 3, 4}), 7u) << "what one tap sends goes together";
    game.wait(6);
    EXPECT_EQ(game.sentAfterTap({4}), 7u) << "the line stands still, and the answer is still to come";
    game.setSlow(false);
    game.frames(5);
    EXPECT_EQ(game.sentAfterTap({4}), 8u);
    game.frames(5);
    // Undoes the step sentAfterTap is about to take, so this tap lands where the last one did.
    game.place -= 50;
    EXPECT_EQ(game.sentAfterTap({5}), 8u) << "the second of a double tap does nothing, however soon the answer came";

    game.wait(1);
    for (int taps = 0; taps < 2; ++taps) Hands::tap({game.place, 30});
    game.frames(5);
    EXPECT_EQ(game.server.receivedScripts("probe").size(), 9u) << "nor when both have come in one frame";

    game.setSlow(true);
    // At five messages a frame these take 120 frames, so after 1.5 s the answer is still behind
    // them.
    for (int others = 0; others < 600; ++others) game.server.player().script("s2c_cw_join", 0);
    EXPECT_EQ(game.sentAfterTap({6}), 10u);
    game.wait(6);
    game.setSlow(false);
    game.wait(1.5);
    EXPECT_EQ(game.sentAfterTap({6}), 10u) << "much else comes before the answer";
}

TEST(OpenRequests, EndAfterAWhileWhereNoHeartbeatIsAnswered) {
    Probing game(false);
    EXPECT_EQ(game.sentAfterTap({1}), 1u);
    // The notices keep the line busy, so it isn't silence that ends the request.
    for (int second = 0; second < 8; ++second) game.server.player().notice("…"), game.wait(1);
    EXPECT_EQ(game.sentAfterTap({1}), 2u);
}

}  // namespace
}  // namespace vuro
