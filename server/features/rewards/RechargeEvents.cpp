// One event of each kind that counts recharged or spent gold.
#include "server/Collections.h"
#include "server/GoldFlow.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

enum Kind { First = 1, Cumulative, Spending, Single, Daily, Bonus };
enum class Span { Ever, Month, Day };

constexpr int kPermanentEvent = 18050401;

struct Tier {
    int64_t need;
    std::vector<ItemAmount> items;
};

struct Event {
    int id;
    Kind kind;
    Span span;
    std::string name, title;
    std::vector<Tier> tiers;
    std::string rules;
};

// clang-format off
const Event kEvents[] = {
    {101, First, Span::Ever, "首充礼包", "首充再充，好礼不断", {
        {1, {{143, 1}, {605, 1}, {10075, 100}, {10000, 200'000}, {106, 10}}},
        {300, {{4014, 1}, {5101, 2}, {10075, 200}, {609, 10}, {612, 20}}},
        {980, {{511, 1}, {3002, 20}, {10075, 300}, {613, 20}, {611, 20}}}}},
    {102, Cumulative, Span::Month, "累充奖励", "本月累计充值，层层有礼", {
        {60, {{10075, 30}, {609, 5}, {103, 2}}},
        {300, {{10075, 100}, {3008, 5}, {106, 10}}},
        {680, {{10075, 200}, {3002, 5}, {613, 15}, {612, 15}}},
        {1980, {{10075, 500}, {605, 2}, {5101, 3}, {611, 30}}},
        {6480, {{10075, 1500}, {104, 5}, {605, 5}, {5101, 10}, {6089, 1}}}}},
    {103, Spending, Span::Month, "累计消费", "本月累计消费元宝，另有回赠", {
        {50, {{10000, 50'000}, {609, 3}}},
        {300, {{10075, 60}, {3008, 5}, {103, 3}}},
        {1000, {{10075, 200}, {613, 15}, {106, 20}}},
        {5000, {{10075, 800}, {605, 3}, {5101, 5}}}}},
    {104, Single, Span::Month, "单笔充值", "单笔充值达到数额，即可领取", {
        {300, {{605, 1}, {3002, 5}, {10075, 100}, {106, 10}}}}},
    {105, Daily, Span::Day, "每日充值", "每日充值，天天有礼", {
        {60, {{10075, 20}, {609, 3}, {103, 1}}},
        {300, {{10075, 80}, {3008, 5}, {106, 5}}},
        {680, {{10075, 160}, {3002, 5}, {613, 10}}}}},
    {106, Bonus, Span::Month, "欢乐送", "活动期间每充值100元宝，即送一份好礼", {
        {100, {{10000, 20'000}, {609, 1}, {103, 1}}}},
     "活动期间累计充值每满100元宝，即送一份好礼，份数不限。\n好礼直接放入背包；背包已满时，以邮件寄送。"},
    {kPermanentEvent, Cumulative, Span::Ever, "永久累充", "累计充值，永久有效", {
        {60, {{524, 1}, {10075, 60}, {605, 1}, {106, 10}, {103, 5}}},
        {300, {{10075, 100}, {3002, 5}, {612, 10}, {609, 10}}},
        {980, {{10075, 200}, {5101, 2}, {611, 10}, {3008, 10}}},
        {1980, {{10075, 400}, {605, 2}, {613, 20}, {104, 2}}},
        {3280, {{10075, 600}, {5101, 5}, {3002, 20}, {6089, 1}}},
        {6480, {{10075, 1000}, {504, 1}, {605, 5}, {6089, 2}}}}},
};
// clang-format on

struct GoldCounts {
    struct Count {
        std::string period;
        int64_t gold = 0;
        SAVED_FIELDS(period, gold)
    };

    std::map<int, Count> byEvent;
    SAVED_AS("rechargeEvents", byEvent)
};

std::string periodOf(const Event& event) {
    return event.span == Span::Day ? today() : event.span == Span::Month ? eventMonth().name : "";
}

int64_t progressOf(const Role& role, const Event& event) {
    const auto [period, gold] = valueAt(role.state<GoldCounts>().byEvent, event.id);
    return period == periodOf(event) ? gold : 0;
}

// Gifts of a day count for its month.
Claim tierClaim(const Event& event, size_t tier, std::string period) {
    return {valueToString("recharge", event.id, "/", tier), period.substr(0, eventMonth().name.size())};
}
Claim tierClaim(const Event& event, size_t tier) { return tierClaim(event, tier, periodOf(event)); }

// The tiers of the daily event are days: each is for the gold of one, and they come in turn.
Claim claimOfDay(const Event& event, std::string day) { return {valueToString("recharge", event.id), std::move(day)}; }

bool isItsTurn(const Role& role, const Event& event, size_t tier) {
    if (event.kind != Daily) return true;
    return !isClaimed(role, claimOfDay(event, today())) && (tier == 0 || isClaimed(role, tierClaim(event, tier - 1)));
}

void mailMissedGifts(Player& player, const Event& event, const GoldCounts::Count& count) {
    if (event.kind == Daily && isClaimed(player.role, claimOfDay(event, count.period))) return;
    std::vector<Earned> earned;
    for (size_t index = 0; const Tier& tier : event.tiers) {
        const Claim claim = tierClaim(event, index++, count.period);
        if (isClaimed(player.role, claim)) continue;
        if (count.gold < tier.need) break;
        earned.push_back({claim, tier.items});
        if (event.kind == Daily) break;
    }
    mailMissed(player, event.name, earned);
}

int64_t& countOf(Player& player, const Event& event) {
    GoldCounts::Count& count = player.role.state<GoldCounts>().byEvent[event.id];
    if (count.period != periodOf(event)) {
        const GoldCounts::Count over = std::exchange(count, {periodOf(event)});
        if (event.kind != Bonus) mailMissedGifts(player, event, over);
    }
    return count.gold;
}

// It needs no claim, and repeats.
void payBonus(Player& player, const Event& event) {
    const Tier& tier = event.tiers.front();
    Claim claim = tierClaim(event, 0);
    claim.limit = int(progressOf(player.role, event) / tier.need);
    claim.times = claim.limit - timesClaimed(player.role, claim);
    if (claim.times <= 0) return;
    payClaim(player, claim, {});
    Goods bonus{.items = tier.items};
    for (ItemAmount& item : bonus.items) item.count *= claim.times;
    const Goods given = deliver(player.server, player.role, {event.name, "充值所得的好礼随信附上。", bonus});
    player.notice("获得" + inWords({.coins = given.coins}));  // the client names items by itself
}

Value recordOf(Role& role, const Event& event) {
    const int64_t progress = progressOf(role, event);
    Value tiers = Value::list();
    for (size_t index = 0; const Tier& tier : event.tiers) {
        const bool isNow = isItsTurn(role, event, index);
        tiers.append(Value::table({{"1", tier.need},
                                   {"2", recordItems(tier.items)},
                                   {"3", int(isClaimed(role, tierClaim(event, index++)))},
                                   {"4", int(isNow && progress >= tier.need)},
                                   {"5", int(isNow && event.kind == Daily)}}));
    }
    Value record = Value::table({{"1", event.id},
                                 {"2", event.kind},
                                 {"20", progress},
                                 {"100", tiers},
                                 {"200", event.title},
                                 {"201", event.name}});
    if (event.span != Span::Ever) record.set("10", eventMonth().start).set("11", eventMonth().end);
    if (event.kind == Bonus) record.set("21", timesClaimed(role, tierClaim(event, 0))).set("202", event.rules);
    return record;
}

// These leave once all is claimed.
bool isOver(const Role& role, const Event& event) {
    for (size_t tier = 0; tier < event.tiers.size(); ++tier) {
        if (!isClaimed(role, tierClaim(event, tier))) return false;
    }
    return event.kind == First || event.kind == Single;
}

// Under its own name the permanent event gets a shortcut that looks like the first recharge's. So it is an ordinary
// page of the hub until that one has left.
bool waitsForItsShortcut(const Player& player, const Event& event) {
    return event.id == kPermanentEvent && player.server.service<HubRecords>().paced &&
           !isOver(player.role, *std::ranges::find(kEvents, First, &Event::kind));
}

void sendEvents(Player& player) {
    Value list = Value::list();
    for (const Event& event : kEvents) {
        if ((event.kind == Single || event.kind == Daily) && !isOfferedFrom(player, kRechargeShortcutsLevel)) continue;
        if (isOver(player.role, event)) continue;
        Value record = recordOf(player.role, event);
        if (waitsForItsShortcut(player, event)) record.set("201", "累充豪礼");
        list.append(record);
    }
    // Every role finds the server as young as itself.
    const int64_t daysOpen = std::max<int64_t>(wallSeconds() - player.role.createTime, 0) / kDay + 1;
    player.script("lpm_s2c_msg_1", Value::table({{"300", daysOpen}, {"301", list}}));
}

void claimTier(Player& player, const Value& request) {
    const Event* event = std::ranges::find(kEvents, request["1"].toInt(), &Event::id);
    const auto tier = size_t(request["2"].toInt(-1));
    if (event == std::end(kEvents) || event->kind == Bonus || tier >= event->tiers.size())
        return player.notice("无法领取");
    if (!isItsTurn(player.role, *event, tier) || progressOf(player.role, *event) < event->tiers[tier].need)
        return player.notice("还没达到领取条件");
    if (!payClaim(player, tierClaim(*event, tier), {.items = event->tiers[tier].items})) return;
    if (event->kind == Daily) payClaim(player, claimOfDay(*event, today()), {});
}

// Also pays what needs no claim.
void countRecharge(Player& player, int64_t gold) {
    for (const Event& event : kEvents) {
        if (event.kind == Spending) continue;
        int64_t& progress = countOf(player, event);
        progress = event.kind == Single ? std::max(progress, gold) : progress + gold;
        if (event.kind == Bonus) payBonus(player, event);
    }
}

void countSpending(Player& player, int64_t gold) {
    for (const Event& event : kEvents) {
        if (event.kind == Spending) countOf(player, event) += gold;
    }
}

}  // namespace

void registerRechargeEvents(Server& server) {
    for (const Event& event : kEvents) {
        for (const Tier& tier : event.tiers) mustBeOfUse(tier.items);
    }
    server.service<GoldFlow>().recharged.connect(countRecharge);
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) {
        countRecharge(player, 0);
        countSpending(player, 0);
    });
    server.service<GoldFlow>().spent.connect(countSpending);
    publish(server, sendEvents);
    server.onScript("lpm_c2s_msg_2", claimTier);
}

}  // namespace vuro::server
