#pragma once

#include "base/Clock.h"
#include "base/Json.h"
#include "features/events/preview/Previews.h"
#include "model/rewards/RewardHub.h"
#include "server/features/activities/Calendar.h"
#include "server/features/events/Events.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Claims.h"
#include "support/OnlineGame.h"
#include "ui/cells/ItemGrid.h"
#include "ui/page/BasePage.h"
#include "ui/page/OpenBy.h"

namespace vuro {

using namespace RewardType;

inline constexpr int kGuildErrand = 1016;  // worth 10 points

inline Value json(std::string_view text) { return parseJson(text).value(); }

// A role of level 40 in the world. Without `Served` the test is the only one to announce events.
class EventGame : public OnlineGame {
public:
    enum Events { Silent, Served };

    explicit EventGame(Events events, Options options = {}) : OnlineGame(std::move(options)) {
        server.options.startLevel = 40;
        server.service<server::TimedEvents>().running = events == Served;
        server.service<server::HubRecords>().announced = events == Served;
        enterWorld();
        settle();
    }

    // The client handles only so many messages in a frame; a marker's arrival shows that all before it have been.
    void settle() {
        frames(3);
        const int64_t marker = ++markers_;
        server.player().script("S39", Value::table({{"2", kMarkerId}, {"5", marker}}));
        if (!waitUntil([&] { return previews().yghdAllData[kMarkerId] == std::to_string(marker); }))
            throw std::runtime_error("the server's messages don't arrive");
        frames(2);
    }
    void click(std::string_view widget) { tap(widget), wait(0.5), settle(); }  // longer than a double tap
    void say(std::string_view fn, std::string_view data) { server.player().script(fn, json(data)), settle(); }
    void offerRecharges(const Value& records) {
        server.player().script("lpm_s2c_msg_1", Value::table({{"300", 30}, {"301", records}}));
        settle();
    }

    void open(int type, int64_t id = 0) { openBy("RewardUI", "showRewardByType", type, id), settle(); }

    void comeBackAfterAWeek() {
        Clock::setWall(Clock::wall() + 7 * 24 * 3600);
        wait(1.5), settle();
        BasePage::CloseAll();  // the new day's reminders
    }

    // As a player does: the award button, and down the list of the welfare tab.
    void walkTo(int type) {
        click("btnAward");
        click("tabWelfare");
        const std::string entry = valueToString("btnType", type);
        const Vec2 middle = Hands::findOnScreen("btnListPanel")->worldBox().center();
        for (int drags = 0; drags < 12 && !sees(entry); ++drags) drag(middle, middle + Vec2(0, 120), 20), wait(1);
        click(entry);
    }

    // The rows of the page's list that are in view, from the top.
    std::vector<Node*> rows() const {
        std::vector<Node*> found;
        collect(
            *Hands::findOnScreen("widgetPanel"), [](const Node& node) { return node.child("btnImg"); }, found);
        std::ranges::sort(found, std::greater(), [](const Node* row) { return row->worldBox().center().y; });
        return found;
    }
    std::vector<std::string> column(std::string_view label) const {
        std::vector<std::string> texts;
        for (const Node* row : rows()) texts.push_back(row->find<Widget>(label)->text());
        return texts;
    }
    Widget& in(size_t row, std::string_view name) const { return *rows().at(row)->find<Widget>(name); }
    void clickIn(size_t row, std::string_view name) { touch(in(row, name).worldBox().center()), wait(0.5), settle(); }

    static std::vector<int> itemsIn(Node& panel) {
        std::vector<Node*> cells;
        collect(
            panel, [](const Node& node) { return dynamic_cast<const ItemGrid*>(&node); }, cells);
        std::vector<int> ids;
        for (Node* cell : cells) ids.push_back(static_cast<ItemGrid*>(cell)->itemId.value_or(0));
        return ids;
    }
    static bool isRed(int type) { return RewardHub::findEntry(type) && RewardHub::findEntry(type)->red; }

    int owned(int itemId) { return server::countOf(server.player().role, itemId); }
    void doActivity(int id, int times) { server::countActivity(server.player(), id, times), settle(); }

private:
    static constexpr int64_t kMarkerId = -1;  // of a preview that isn't open
    int64_t markers_ = 0;

    static void collect(Node& node, const std::function<bool(const Node&)>& fits, std::vector<Node*>& found) {
        if (!node.isVisible()) return;
        if (fits(node)) return found.push_back(&node);
        for (Node* child : node.children()) collect(*child, fits, found);
    }
};

}  // namespace vuro
