// The events that pay for the week's activities: by points, by exchange, and by goals.

#include <algorithm>
#include <utility>

#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/events/Events.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server::events {

namespace {

struct Deeds {
    std::string week, day;
    std::map<int, int> thisWeek, today;  // times, by activity
    bool hasReturned = false;            // the events for who was away last until the end of such a week
    SAVED_AS("eventDeeds", week, day, thisWeek, today, hasReturned)
};

struct Scoring {
    int activity, points, mostTimes;
};
constexpr Scoring kScorings[] = {{1001, 5, 40}, {1005, 10, 10}, {1009, 20, 6},
                                 {1014, 5, 40}, {1016, 10, 20}, {1017, 10, 20}};

struct Tier {
    int key;  // its points, unless it has a goal
    std::vector<ItemAmount> items;
    int limit = 1;
    const char* goal = nullptr;
    int activity = 0, times = 0;
};

struct Event {
    enum Rule { Points, Exchange, Goals };

    int id;
    Rule rule;
    const char *recordMessage, *claimRequest;
    const char *title, *description;
    std::vector<Tier> tiers;
    bool forReturned = false;
};

constexpr char kHelpingRules[] =
    "1、完成页面上列出的善举，即可领取对应的奖励。\n2、每项奖励每周可领取一次。\n3、进度每周一零点重置。";

// clang-format off
const Event kEvents[] = {
    {1401, Event::Points, "S36", "CSA_C2S_MSG_1", "活跃有礼",
     "参加日常活动可获得积分，积分达到要求即可领取奖励。每周一零点重置。",
     {{20, {{301, 5}, {302, 5}}}, {100, {{609, 3}, {3008, 1}}}, {250, {{609, 5}, {5100, 1}, {103, 2}}}, {500, {{3002, 3}, {5101, 1}, {303, 2}}}}},
    {1501, Event::Exchange, "S49", "CCA_C2S_MSG_1", "积分兑换",
     "参加日常活动可获得积分，兑换会消耗积分。积分与兑换次数每周一零点重置。",
     {{20, {{609, 1}}, 5}, {60, {{5100, 1}}, 3}, {150, {{3002, 2}, {103, 2}}, 2}, {300, {{5101, 1}, {303, 3}}, 1}}},
    {1901, Event::Points, "s2c_hgsd_rwd", "hgsa_get_rwd", "回归活跃度",
     "欢迎少侠重回江湖！参加日常活动积累积分，助你迎头赶上。",
     {{30, {{3008, 1}, {301, 5}}}, {150, {{609, 5}, {8000, 2}}}, {400, {{3002, 2}, {5100, 2}, {303, 1}}}}, true},
    {2401, Event::Points, "s2c_zhsa_rwd", "zhsa_get_rwd", "召回活跃度",
     "故友相召，再续前缘。参加日常活动积累积分，领取重逢好礼。",
     {{40, {{302, 5}, {4013, 1}}}, {200, {{103, 3}, {106, 10}}}, {450, {{3002, 2}, {5101, 1}}}}, true},
    {2601, Event::Goals, "s2c_zrwl_rwd", "zrwl_get_rwd", "助人为乐",
     "与人为善，福泽自来。为百姓与帮派出力，自有福报。",
     {{1, {{3008, 1}, {301, 3}}, 1, "完成3次帮派任务", 1016, 3},
      {2, {{609, 3}, {302, 3}}, 1, "完成10次西岐任务", 1001, 10},
      {3, {{5100, 1}, {303, 1}}, 1, "惩凶除恶10次", 1017, 10}}},
};
// clang-format on

bool isFor(const Deeds& deeds, const Event& event) { return !event.forReturned || deeds.hasReturned; }

int timesCounted(const Deeds& deeds, const Scoring& scoring) {
    return std::min(valueAt(deeds.thisWeek, scoring.activity), scoring.mostTimes);
}

Claim claimOf(const Event& event, const Tier& tier, std::string week = thisWeek()) {
    return {valueToString("event", event.id, "_", tier.key), std::move(week), tier.limit};
}

int pointsOf(const Role& role, const Deeds& deeds, const Event& event) {
    int points = 0;
    for (const Scoring& scoring : kScorings) points += timesCounted(deeds, scoring) * scoring.points;
    if (event.rule != Event::Exchange) return points;
    for (const Tier& tier : event.tiers) points -= timesClaimed(role, claimOf(event, tier)) * tier.key;
    return points;
}

bool isReached(const Role& role, const Deeds& deeds, const Event& event, const Tier& tier) {
    return tier.goal ? valueAt(deeds.thisWeek, tier.activity) >= tier.times : pointsOf(role, deeds, event) >= tier.key;
}

void mailMissedTiers(Player& player, const Deeds& deeds) {
    for (const Event& event : kEvents) {
        if (event.rule == Event::Exchange || !isFor(deeds, event)) continue;
        std::vector<Earned> earned;
        for (const Tier& tier : event.tiers) {
            if (isReached(player.role, deeds, event, tier))
                earned.push_back({claimOf(event, tier, deeds.week), tier.items});
        }
        mailMissed(player, event.title, earned);
    }
}

Deeds& deedsOf(Player& player) {
    Deeds& deeds = player.role.state<Deeds>();
    if (deeds.week != thisWeek()) {
        deeds.hasReturned |= daysSinceReturn(player.role) > 1;  // older versions didn't note it
        mailMissedTiers(player, deeds);
        deeds.week = thisWeek();
        deeds.thisWeek.clear();
        deeds.hasReturned = false;
    }
    deeds.hasReturned |= daysSinceReturn(player.role) > 0;
    if (isNewDay(deeds.day)) deeds.today.clear();
    return deeds;
}

Value byTier(const Event& event, const std::function<Value(const Tier&)>& valueOf) {
    Value map = Value::table();
    for (const Tier& tier : event.tiers) map.set(std::to_string(tier.key), valueOf(tier));
    return map;
}

Value byActivity(Server& server, const std::function<Value(const Scoring&)>& valueOf) {
    Value map = Value::table();
    for (const Scoring& scoring : kScorings) {
        if (isActivityOffered(server, scoring.activity)) map.set(std::to_string(scoring.activity), valueOf(scoring));
    }
    return map;
}

Value tierRecord(const Tier& tier) {
    if (!tier.goal) return rewardItems(tier.items);
    return Value::table({{"1", tier.goal}, {"2", tier.times}, {"3", rewardItems(tier.items)}});
}

Value scoringRecord(const Scoring& scoring) {
    return Value::table({{"20", scoring.points}, {"21", scoring.mostTimes}});
}

void sendRecord(Player& player, const Event& event) {
    const Role& role = player.role;
    const Deeds& deeds = deedsOf(player);
    const bool exchanges = event.rule == Event::Exchange;
    Value record = Value::table({{"1", int(isFor(deeds, event))},  // 0 takes its page away
                                 {exchanges ? "2" : "15", event.id},
                                 {exchanges ? "3" : "16", event.title}});
    if (!isFor(deeds, event)) return player.script(event.recordMessage, record);
    record.set("8", event.description).set("14", byTier(event, tierRecord));
    record.set("11", byTier(event, [&](const Tier& tier) { return timesClaimed(role, claimOf(event, tier)); }));
    if (event.rule == Event::Goals) {
        record.set("12", byTier(event, [&](const Tier& tier) { return valueAt(deeds.thisWeek, tier.activity); }));
        record.set("13", kHelpingRules);
    } else {
        record.set("6", byActivity(player.server, scoringRecord)).set("12", pointsOf(role, deeds, event));
        record.set("13", byActivity(player.server, [&](const Scoring& one) { return timesCounted(deeds, one); }));
    }
    if (exchanges) record.set("7", byTier(event, [](const Tier& tier) { return tier.limit; }));
    player.script(event.recordMessage, record);
}

void onClaim(Player& player, const Event& event, const Value& request) {
    const auto tier = std::ranges::find(event.tiers, request["p1"].toInt(), &Tier::key);
    if (request["p2"].toInt() != event.id || tier == event.tiers.end() || !isFor(deedsOf(player), event))
        return player.notice("没有这个奖励");
    if (!isReached(player.role, deedsOf(player), event, *tier))
        return player.notice(tier->goal ? "还没达到领取条件" : "积分不足");
    if (payClaim(player, claimOf(event, *tier), {.items = tier->items}) && event.rule == Event::Exchange)
        noteExchange(player);
}

// One signal may stand for several times, as after a sweep.
void onCounted(Player& player, int activity, Goods&) {
    if (!takesPart(player)) return;
    Deeds& deeds = deedsOf(player);
    const int done = timesDone(player.role, activity);
    deeds.thisWeek[activity] += std::max(done - std::exchange(deeds.today[activity], done), 0);
}

}  // namespace

void registerScores(Server& server) {
    for (const Event& event : kEvents) {
        for (const Tier& tier : event.tiers) mustBeOfUse(tier.items);
        announce(server, [&event](Player& player) { sendRecord(player, event); });
        onRequest(server, event.claimRequest,
                  [&event](Player& player, const Value& request) { onClaim(player, event, request); });
    }
    server.service<CalendarEvents>().counted.connect(onCounted);
}

}  // namespace vuro::server::events
