/*
 * Puts a role of a chosen level into an online game whose reward hub is filled, and gives the
 * reward tests short calls for acting on both sides: messages, recharges and clock jumps from the
 * server, taps and row lookups on the client. Most of these calls wait before returning, so a test
 * can check the result at once.
 */
#pragma once

#include "base/Clock.h"
#include "core/func/Times.h"
#include "engine/widget/Widget.h"
#include "features/home/Home.h"
#include "model/rewards/RewardHub.h"
#include "server/GoldFlow.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Claims.h"
#include "support/OnlineGame.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"

namespace vuro {

// A missing node counts as having no badge, so a false result doesn't prove that the shortcut
// exists.
inline bool hasBadge(const Node* node) { return node && node->child(Func::kRedCircleTag); }

// A role in the world.
class HubGame : public OnlineGame {
public:
    static constexpr int64_t kDay = 86400;

    explicit HubGame(int level = 1, Game::Options options = {}) : OnlineGame(std::move(options)) {
        // The level has to be set before the role enters the world.
        server.options.startLevel = level;
        server.service<server::HubRecords>().announced = true;
        enterWorld();
        // Listening starts after the entry, so notices told during it aren't collected.
        hearing_ =
            TipsLayer::events().chatEcho.subscribe([this](const ChatEcho& echo) { notices.push_back(echo.msg); });
        // This entry stands for the hub's records having arrived; without them a test would fail
        // later for a misleading reason.
        if (!waitUntil([] { return RewardHub::isDataIdInBtnList(RewardType::jzhdIndex); }))
            throw std::runtime_error("the hub's records didn't come");
        wait(0.3);
    }

    server::Player& player() { return server.player(); }
    int64_t inBag(int itemId) { return server::countOf(player().role, itemId); }
    bool awardBadge() const { return hasBadge(Home::getChild("PanelMap__btnAward")); }

    void push(std::string_view message, const Value& data) {
        player().script(message, data);
        wait(0.5);
    }
    void recharge(int64_t gold) {
        server.service<server::GoldFlow>().recharged(player(), gold);
        wait(1.1);
    }
    void passTime(int64_t seconds) {
        // Only the wall clock jumps. The wait then lets the game run for over a second and notice
        // the new time.
        Clock::setWall(Clock::wall() + double(seconds));
        wait(1.1);
    }

    void open(int type, int64_t dataId = 0) {
        UIManager::callUIFunction("RewardUI", "showRewardByType", type, dataId);
        frames(2);
    }
    // Slower than a double tap.
    void claim(std::string_view button) {
        tap(button);
        wait(1);
    }
    void touchNode(const Node& node) { touch(node.worldBox().center()); }
    // Rows carry the tag 50,000,000 plus their place, counted from 1, so place 2 is 50,000,002.
    // The page must be open and have that row.
    Widget* inRow(int place, std::string_view name) const {
        return Hands::findOnScreen("widgetPanel")->find(Node::Tag{50'000'000} + place)->find<Widget>(name);
    }
    void claimRow(int place, std::string_view button) {
        touchNode(*inRow(place, button));
        wait(1);
    }

    // Nothing here empties this, so a test sees the notices of its whole run.
    std::vector<std::string> notices;

private:
    // Declared after the notices and so destroyed before them, since its callback writes into that
    // list.
    Subscription hearing_;
};

}  // namespace vuro
