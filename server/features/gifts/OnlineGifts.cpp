// Six gifts a day for time spent in the world.
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

enum Code { Ask = 1, Take };
constexpr int kRunning = 2, kOver = 3;  // in the calendar

constexpr int kSecondsAtOnce = 300;
constexpr int kLongestTick = 30;  // seconds; in a longer one the computer slept

struct Slot {
    int minutes;
    ItemAmount item;
};

constexpr Slot kSlots[] = {{1, {609, 2, true}},  {5, {10000, 5000}}, {15, {3008, 2, true}},
                           {30, {106, 5, true}}, {60, {10075, 20}},  {120, {3002, 2, true}}};

struct OnlineDay {
    std::string day;
    int64_t seconds = 0;
    int64_t latest = 0;  // and these, which are added later, so that not every second changes what is saved
    SAVED_AS("onlineDay", day, seconds)

    void addLatest() { seconds += std::exchange(latest, 0); }
    int64_t total() const { return seconds + latest; }
    bool isReached(const Slot& slot) const { return total() >= slot.minutes * 60; }
};

Claim claimOf(const Slot& slot, std::string day = today()) {
    return {valueToString("online", slot.minutes), std::move(day)};
}

OnlineDay& dayOf(Player& player) {
    OnlineDay& online = player.role.state<OnlineDay>();
    if (online.day == today()) return online;
    std::vector<Earned> earned;
    for (const Slot& slot : kSlots) {
        if (online.isReached(slot)) earned.push_back({claimOf(slot, online.day), {slot.item}});
    }
    mailMissed(player, "在线奖励", earned);
    return online = {.day = today()};
}

size_t slotsReached(Player& player) {
    return std::ranges::count_if(kSlots, [&](const Slot& slot) { return dayOf(player).isReached(slot); });
}

void sendGifts(Player& player) {
    Value slots = Value::table();
    for (int number = 1; const Slot& slot : kSlots) {
        const int state = isClaimed(player.role, claimOf(slot)) ? 2 : dayOf(player).isReached(slot);
        slots.set(valueToString(number++),
                  Value::table({{"1", slot.minutes}, {"2", slot.item.id}, {"3", state}, {"4", slot.item.count}}));
    }
    player.script("OR_S2C_1", Value::table({{"1", dayOf(player).total()}, {"2", slots}}));
}

void onRequest(Player& player, const Value& request) {
    if (request["code"].toInt() == Ask) return sendGifts(player);
    const size_t index = size_t(request["id"].toInt()) - 1;
    if (request["code"].toInt() != Take || index >= std::size(kSlots)) return player.notice("无法领取");
    if (!dayOf(player).isReached(kSlots[index])) return player.notice("还没达到领取条件");
    if (payClaim(player, claimOf(kSlots[index]), {.items = {kSlots[index].item}})) sendGifts(player);
}

void listInCalendar(const Role& role, Value& festivals) {
    const bool done = std::ranges::all_of(kSlots, [&](const Slot& slot) { return isClaimed(role, claimOf(slot)); });
    festivals.set("1603", Value::table({{"2", "ui_RewardUI_80"},
                                        {"4", "在线奖励"},
                                        {"8", "500059"},
                                        {"10", "每天在线达到一定时长，即可领取奖励，共有六份。"},
                                        {"15", "609<>3008<>106<>10075<>3002"},
                                        {"18", done ? kOver : kRunning},
                                        {"20", "icon_money"}}));
}

}  // namespace

// A new day starts at nothing.
void countOnlineTime(Player& player, int64_t seconds) {
    if (player.role.state<OnlineDay>().day != today()) seconds = 0;
    const size_t before = slotsReached(player);
    OnlineDay& online = dayOf(player);
    online.latest += seconds;
    if (slotsReached(player) == before && online.latest < kSecondsAtOnce) return;
    online.addLatest();
    if (slotsReached(player) != before) sendGifts(player);
}

void registerOnlineGifts(Server& server) {
    for (const Slot& slot : kSlots) mustBeOfUse(slot.item);
    const HubRecords& hub = server.service<HubRecords>();
    server.service<CalendarEvents>().dayTurned.connect([&hub](Player& player) {
        if (hub.announced) sendGifts(player);
    });
    server.onScript("OR_C2S_1", onRequest);
    server.service<CalendarEvents>().listingFestivals.connect([&hub](const Player& player, Value& festivals) {
        if (hub.announced) listInCalendar(player.role, festivals);
    });
    server.ticked.connect([&server, &hub, last = wallSeconds()]() mutable {
        const int64_t now = wallSeconds(), passed = now - std::exchange(last, now);
        if (passed <= 0 || passed > kLongestTick || !hub.announced) return;
        for (Player* player : server.world.players()) {
            if (player->started) countOnlineTime(*player, passed);
        }
    });
    server.world.leaving.connect([&hub](Player& player) {
        if (hub.announced) player.role.state<OnlineDay>().addLatest();
    });
}

}  // namespace vuro::server
