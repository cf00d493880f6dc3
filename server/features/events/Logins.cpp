// The gifts for the first seven days of who comes back after a long absence. He counts as returning and as recalled.

#include <algorithm>
#include <array>
#include <utility>

#include "base/Clock.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/events/Events.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server::events {

namespace {

constexpr int kDays = 7, kAbsence = 7, kLastDay = 14;
constexpr int kNotYet = 0, kClaimable = 1, kClaimed = 2;

struct Visits {
    std::string lastDay;
    int days = 0;  // since he came back
    std::string returned;
    SAVED_AS("eventVisits", lastDay, days, returned)
};

struct Event {
    int id;
    const char *message, *claimRequest, *name;
    std::array<std::vector<ItemAmount>, kDays> gifts;
};

// clang-format off
const Event kEvents[] = {
    {1701, "s2c_hgsd_info", "hgsd_get_rwd", "回归登录",
     {{{{301, 10}, {302, 10}}, {{609, 3}, {3008, 1}}, {{5100, 1}, {103, 2}}, {{8000, 2}, {609, 3}},
       {{3002, 2}, {3008, 2}}, {{106, 10}, {103, 3}}, {{5101, 1}, {609, 5}, {303, 3}}}}},
    {2301, "s2c_zhsd_info", "zhsd_get_rwd", "召回登录",
     {{{{3008, 1}, {4013, 1}}, {{301, 10}, {609, 2}}, {{302, 10}, {103, 2}}, {{5100, 1}, {609, 3}},
       {{8000, 2}, {303, 1}}, {{3002, 2}, {106, 5}}, {{5101, 1}, {609, 5}, {4013, 3}}}}},
};
// clang-format on

Claim claimOf(const Visits& visits, const Event& event, int day) {
    return {valueToString("event", event.id, "_", day), visits.returned};
}

void sendRecord(Player& player, const Event& event) {
    const Visits& visits = player.role.state<Visits>();
    Value record = Value::table({{"name", event.name}, {"act", event.id}});
    for (int day = 1; day <= kDays; ++day) {
        Value items = Value::list();
        for (const ItemAmount& item : event.gifts[day - 1]) items.append(Value::list({item.id, item.count}));
        const int unclaimed = day <= daysSinceReturn(player.role) ? kClaimable : kNotYet;
        record.set(std::to_string(day),
                   Value::table({{"1", items},
                                 {"2", isClaimed(player.role, claimOf(visits, event, day)) ? kClaimed : unclaimed},
                                 {"3", valueToString("累计登录", day, "天可领取")}}));
    }
    player.script(event.message, record);
}

void onClaim(Player& player, const Event& event, const Value& request) {
    const int day = request["2"].toInt();
    if (request["1"].toInt() != event.id || day < 1 || day > kDays) return player.notice("没有这个奖励");
    if (day > daysSinceReturn(player.role)) return player.notice("还没达到领取条件");
    payClaim(player, claimOf(player.role.state<Visits>(), event, day), {.items = event.gifts[day - 1]});
}

// Also of those who don't take part yet. What others haven't fetched comes by mail once the last day is over, or when
// they come back from another absence.
void noteVisit(Player& player) {
    Visits& visits = player.role.state<Visits>();
    const Visits before = visits;
    const bool isOver = daysSinceReturn(player.role) == 0;
    if (!isOver && visits.returned == before.returned) return;
    if (isOver) visits.days = 0;
    if (!takesPart(player)) return;
    for (const Event& event : kEvents) {
        std::vector<Earned> earned;
        for (int day = 1; day <= std::min(before.days, kDays); ++day)
            earned.push_back({claimOf(before, event, day), event.gifts[day - 1]});
        mailMissed(player, event.name, earned);
        if (isOver && before.days > 0) sendRecord(player, event);  // with all claimed: the client drops its page
    }
}

}  // namespace

int daysSinceReturn(Role& role) {
    Visits& visits = role.state<Visits>();
    const std::string last = std::exchange(visits.lastDay, today());
    const bool wasAway = !last.empty() && last <= Clock::formatLocalTime("%F", Clock::wall() - kAbsence * kDay);
    if (wasAway) visits.days = 0, visits.returned = today();
    if (last != today() && (wasAway || visits.days > 0)) ++visits.days;
    return visits.days <= kLastDay ? visits.days : 0;
}

void registerLogins(Server& server) {
    server.service<CalendarEvents>().dayTurned.connect(noteVisit);  // before anybody else asks
    for (const Event& event : kEvents) {
        for (const auto& gift : event.gifts) mustBeOfUse(gift);
        announce(server, [&event](Player& player) {
            if (daysSinceReturn(player.role) > 0) sendRecord(player, event);
        });
        onRequest(server, event.claimRequest,
                  [&event](Player& player, const Value& request) { onClaim(player, event, request); });
    }
}

}  // namespace vuro::server::events
