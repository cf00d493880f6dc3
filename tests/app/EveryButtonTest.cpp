/*
 * Taps the touch targets of the registered windows twice and fails when the server gets the same
 * request twice. findTargets lists where to tap, the test server records what arrives, and
 * repeatedIn picks out what came more than once. The record is emptied between showing a window
 * and tapping it, so that what the window asks on opening does not count.
 */
#include <map>

#include "base/Json.h"
#include "core/constants/Player.h"
#include "engine/widget/Widget.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "support/OnlineGame.h"
#include "support/Shares.h"
#include "ui/page/BasePage.h"
#include "ui/page/PlaceholderPage.h"

namespace vuro {
namespace {

// Both the stride through the window names and the number of instances: instance 3 takes names 3,
// 3 + kShares, 3 + 2 * kShares, so no two instances do the same name.
const int kShares = sharesFor("res/layouts", 100);

constexpr size_t kMostTargets = 14;  // a list goes on with the same
constexpr std::string_view kLeadOut[] = {"ExitUI", "Login", "LoginQueueUI", "ServerPanel", "CreateRole"};
constexpr MessageCode kSentByItself[] = {C2S_HEARBEAT, C2S_WALKTO, C2S_CURRPOS};
constexpr std::string_view kAtTheEndOfAWalk = "c2s_task_transfer";

// Requests are the same when protocol name and payload both agree: A, A, B gives back A alone, and
// one code sent with two different payloads is no repetition.
std::vector<std::string> repeatedIn(const std::vector<TestServer::Request>& requests) {
    std::map<std::string, int> counts;
    for (const TestServer::Request& request : requests) {
        if (std::ranges::find(kSentByItself, request.code) != std::end(kSentByItself)) continue;
        if (request.payload["fn"] == kAtTheEndOfAWalk) continue;
        ++counts[valueToString(getProtocolName(request.code), toJson(request.payload))];
    }
    std::vector<std::string> repeated;
    for (const auto& [text, count] : counts) {
        if (count > 1) repeated.push_back(text);
    }
    return repeated;
}

// An invisible node hides its whole subtree. The order is that of the tree, so a place means the
// same target in both of its tries as long as the tree is built alike.
void findTargets(const Node& node, std::vector<Vec2>& found) {
    if (!node.isVisible()) return;
    const auto* widget = dynamic_cast<const Widget*>(&node);
    if (widget && widget->isTouchEnabled()) found.push_back(node.worldBox().center());
    for (const Node* child : node.children()) findTargets(*child, found);
}

class EveryButton : public testing::TestWithParam<int> {};

TEST_P(EveryButton, AsksOnceUntilTheServerHasAnswered) {
    OnlineGame game;
    game.server.options.startLevel = 60;
    game.enterWorld();
    server::Player& player = game.server.player();
    player.role.vip = 12;
    server::grant(player, server::Goods::coin(g_COINS_COIN, 900'000));
    server::grant(player, server::Goods::coin(g_COINS_MONEY, 90'000'000));

    const std::vector<std::string> names = Registry::instance().windowNames();
    for (size_t index = GetParam(); index < names.size(); index += kShares) {
        const std::string& name = names[index];
        BasePage* page = GetPageInst(name);
        if (dynamic_cast<PlaceholderPage*>(page) || std::ranges::find(kLeadOut, name) != std::end(kLeadOut)) continue;
        // Two tries for each place: 0 and 1 tap target 0, first over a slow line and then as a
        // double tap, 2 and 3 tap target 1, up to try 27 and target 13. The targets are sought
        // anew each time, since the tap before may have changed the window.
        for (size_t tries = 0; tries < 2 * kMostTargets; ++tries) {
            const size_t place = tries / 2;
            const bool slow = tries % 2 == 0;
            page->showSample();
            game.frames(5);
            std::vector<Vec2> targets;
            if (page->IsShow() && page->bg()) findTargets(*page->bg(), targets);
            if (place >= targets.size()) break;

            game.server.requests.clear();
            game.setSlow(slow);
            game.touch(targets[place]);   // the last try may have tapped there just now
            game.wait(slow ? 0.6 : 0.2);  // longer than a double tap, or in one with the answer between
            game.touchAtOnce(targets[place]);
            game.frames(3);
            game.setSlow(false);
            game.frames(3);
            EXPECT_THAT(repeatedIn(game.server.requests), testing::IsEmpty())
                << name << ", target " << place << (slow ? ", slow line" : ", double tap");
            page->Close();
            game.frames(2);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Share, EveryButton, testing::Range(0, kShares));

}  // namespace
}  // namespace vuro
