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
};

int64_t secondsOnline(const Role& role) {
    const OnlineDay& online = role.state<OnlineDay>();
    return online.day == today() ? online.seconds + online.latest : 0;
}

bool isReached(const Role& role, const Slot& slot) { return secondsOnline(role) >= slot.minutes * 60; }

size_t slotsReached(const Role& role) {
    return std::ranges::count_if(kSlots, [&](const Slot& slot) { return isReached(role, slot); });
}

Claim claimOf(const Slot& slot) { return {valueToString("online", slot.minutes), today()}; }

void sendGifts(Player& player) {
    Value slots = Value::table();
    for (int number = 1; const Slot& slot : kSlots) {
        const int state = isClaimed(player.role, claimOf(slot)) ? 2 : isReached(player.role, slot);
        slots.set(valueToString(number++),
                  Value::table({{"1", slot.minutes}, {"2", slot.item.id}, {"3", state}, {"4", slot.item.count}}));
    }
    player.script("OR_S2C_1", Value::table({{"1", secondsOnline(player.role)}, {"2", slots}}));
}

void onRequest(Player& player, const Value& request) {
    if (request["code"].toInt() == Ask) return sendGifts(player);
    const size_t index = size_t(request["id"].toInt()) - 1;
    if (request["code"].toInt() != Take || index >= std::size(kSlots)) return player.notice("无法领取");
    if (!isReached(player.role, kSlots[index])) return player.notice("还没达到领取条件");
    if (payClaim(player, claimOf(kSlots[index]), {.items = {kSlots[index].item}})) sendGifts(player);
}

void listInCalendar(Value& festivals) {
    festivals.set("1603", Value::table({{"2", "ui_RewardUI_80"},
                                        {"4", "在线奖励"},
                                        {"8", "500059"},
                                        {"10", "每天在线达到一定时长，即可领取奖励，共有六份。"},
                                        {"15", "609<>3008<>106<>10075<>3002"},
                                        {"18", 2},
                                        {"20", "icon_money"}}));
}

}  // namespace

// A new day starts at nothing.
void countOnlineTime(Player& player, int64_t seconds) {
    const size_t before = slotsReached(player.role);
    OnlineDay& online = player.role.state<OnlineDay>();
    if (online.day != today()) online = {.day = today()}, seconds = 0;
    online.latest += seconds;
    if (slotsReached(player.role) == before && online.latest < kSecondsAtOnce) return;
    online.addLatest();
    if (slotsReached(player.role) != before) sendGifts(player);
}

void registerOnlineGifts(Server& server) {
    for (const Slot& slot : kSlots) mustBeOfUse(slot.item);
    const HubRecords& hub = server.service<HubRecords>();
    server.service<CalendarEvents>().dayTurned.connect([&hub](Player& player) {
        if (hub.announced) sendGifts(player);
    });
    server.onScript("OR_C2S_1", onRequest);
    server.service<CalendarEvents>().listingFestivals.connect([&hub](const Player&, Value& festivals) {
        if (hub.announced) listInCalendar(festivals);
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
