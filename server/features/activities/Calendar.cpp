#include "server/features/activities/Calendar.h"

#include <algorithm>
#include <climits>

#include "config/activities/ActivityConf.h"
#include "core/constants/Activities.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

constexpr int kLivenessStep = 20, kSoonLevels = 10;
constexpr int kStartNotice = 4, kEndNotice = 5;

struct Offers {
    struct Offer {
        ActivitySchedule schedule;
        std::optional<ActivityRun> running;  // at the last look
    };
    std::map<int, Offer> byId;
    int64_t lookedAt = 0;
    std::string day;
};

struct ActivityLog {
    std::string day, week;
    std::map<int, int> ofDay, ofWeek;
    int liveness = 0;
    std::vector<int> claimed, reminded;
    Goods forgotten;  // the chests of earlier days
    SAVED_AS("activities", day, week, ofDay, ofWeek, liveness, claimed, reminded, forgotten)

    std::map<int, int>& countsFor(const ActivityRow& row) { return row.refreshType == 1 ? ofWeek : ofDay; }
};

// What a role has ever done by itself, but for the day and the week that its log holds.
struct Victories {
    std::set<int> activities;
    SAVED_AS("victories", activities)
};

ActivityLog& logOf(const Role& role) {
    ActivityLog& log = role.states.get<ActivityLog>();
    if (log.day == today()) return log;
    for (const auto& counts : {log.ofDay, log.ofWeek}) {
        for (const auto& [id, times] : counts) role.states.get<Victories>().activities.insert(id);
    }
    const std::string week = calendarWeek();
    if (log.week != week) log.ofWeek.clear();
    for (int step = kLivenessStep; const int chest : ActivityConf::livenessChests().reward) {
        if (step <= log.liveness && std::ranges::count(log.claimed, step) == 0)
            log.forgotten = log.forgotten + Goods::item(chest);
        step += kLivenessStep;
    }
    log = {.day = today(), .week = week, .ofWeek = log.ofWeek, .forgotten = log.forgotten};
    return log;
}

int earnedBy(const ActivityRow& row, int times) { return std::min(times * row.perHyValue, row.totalHyValue); }

Value recordOf(Player& player, const ActivityRow& row) {
    const int count = timesDone(player.role, row.id);
    const auto* mayGoBack = findValue(player.server.service<CalendarEvents>().mayGoBack, row.id);
    const bool isOpenStill = count > 0 && mayGoBack && (*mayGoBack)(player);  // so it mustn't read as done
    Value record = Value::table({{"count", count - isOpenStill}, {"ln", earnedBy(row, count)}});
    if (row.type != ActivityRow::kTimed) return record;
    if (!isActivityRunning(player.server, row.id))
        return record.set("status", timesLeft(player.role, row.id) > 0 ? ev_status_1 : ev_status_8);
    return record.set("status", ev_status_6).set("evEnd", activityRun(player.server, row.id).end);
}

template <class Wanted>
Value recordsOf(Player& player, Wanted wanted) {
    Value list = Value::table();
    for (const ActivityRow& row : ActivityConf::data()) {
        if (isActivityOffered(player.server, row.id) && wanted(row))
            list.set(std::to_string(row.id), recordOf(player, row));
    }
    return list;
}

Value reachedOfType(Player& player, int type) {
    const auto& isOver = player.server.service<CalendarEvents>().isOver;
    return recordsOf(player, [&](const ActivityRow& row) {
        const auto* over = findValue(isOver, row.id);
        return row.type == type && row.level <= player.role.level && !(over && (*over)(player.role));
    });
}

void sendDailyList(Player& player) {
    player.script("s2c_getDailyEventList", reachedOfType(player, ActivityRow::kDaily));
}

void sendTimedList(Player& player) { player.script("s2c_getEventList", reachedOfType(player, ActivityRow::kTimed)); }

void sendComingList(Player& player) {
    const int level = player.role.level;
    const auto soon = [&](const ActivityRow& row) { return row.level > level && row.level < level + kSoonLevels; };
    player.script("s2c_getWellOpenEventList", recordsOf(player, soon));
}

// The client reminds of none of these.
void sendFinished(Player& player) {
    Value finished = Value::table();
    for (const ActivityRow& row : ActivityConf::data()) {
        if (isActivityOffered(player.server, row.id) && timesLeft(player.role, row.id) == 0)
            finished.set(std::to_string(row.id), 1);
    }
    if (!finished.empty()) player.script("s2c_finishEvents", finished);
}

void sendFestivals(Player& player) {
    Value festivals = Value::table();
    player.server.service<CalendarEvents>().listingFestivals(player, festivals);
    player.script("S48", festivals);
}

void sendClaims(Player& player) {
    Value steps = Value::table();
    for (const int step : logOf(player.role).claimed) steps.set(std::to_string(step), 1);
    player.script("s2c_getLivenessRewardLog", steps);
}

void mailForgottenChests(Player& player) {
    const Goods chests = std::exchange(logOf(player.role).forgotten, {});
    if (!chests.isEmpty())
        sendMail(player.server, player.role, {"活跃度奖励", "你有活跃度宝箱忘了领取，随信附上。", chests});
}

// The claims go first, or the client would take the chests that it has had for waiting ones.
void sendLiveness(Player& player) {
    sendClaims(player);
    player.script("S3", Value::table({{"ln", livenessOf(player.role)}}));
}

void onClaim(Player& player, const Value& request) {
    const int step = request["phase"].toInt();
    const auto& chests = ActivityConf::livenessChests().reward;
    if (step <= 0 || step % kLivenessStep != 0 || step / kLivenessStep > std::ssize(chests)) return;
    ActivityLog& log = logOf(player.role);
    if (std::ranges::count(log.claimed, step) > 0) return player.notice("你已经领取过奖励了");
    if (log.liveness < step) return player.notice("活跃度不足");
    if (!grant(player, Goods::item(chests[step / kLivenessStep - 1]))) return;
    log.claimed.push_back(step);
}

void sendNotice(Player& player, int id, int key, int status) {
    player.script("S41", Value::table({{"1", id}, {"2", key}, {"3", status}}));
}

// A start notice pops a reminder up, so an activity that comes round every few minutes sends one a day.
void remind(Player& player, const ActivityRow& row) {
    std::vector<int>& reminded = logOf(player.role).reminded;
    if (std::ranges::count(reminded, row.id) > 0) return;
    if (row.factionFlag == 1 && !guildOf(player.server, player.role)) return;
    reminded.push_back(row.id);
    sendNotice(player, row.id, kStartNotice, ev_status_6);
}

void announce(Server& server, const ActivityRow& row, bool ended, bool started) {
    for (Player* player : server.world.players()) {
        if (!player->started || player->role.level < row.level) continue;
        if (ended) sendNotice(*player, row.id, kEndNotice, ev_status_7);
        if (started) remind(*player, row);
    }
}

void turnDay(Player& player) {
    player.script("s2c_reloadEvent", Value::table());
    sendDailyList(player);
    sendTimedList(player);
    player.server.service<CalendarEvents>().dayTurned(player);
}

void watchClock(Server& server) {
    Offers& offers = server.service<Offers>();
    if (std::exchange(offers.lookedAt, wallSeconds()) == wallSeconds()) return;
    if (isNewDay(offers.day)) {
        for (Player* player : server.world.players()) turnDay(*player);
    }
    for (auto& [id, offer] : offers.byId) {
        const ActivityRow* row = ActivityConf::getDataById(id);
        if (!row || row->type != ActivityRow::kTimed) continue;
        const ActivityRun run = offer.schedule(wallSeconds());
        const auto running = run.covers(wallSeconds()) ? std::optional(run) : std::nullopt;
        if (const auto before = std::exchange(offer.running, running); before != running)
            announce(server, *row, before.has_value(), running.has_value());
    }
}

void onRequest(Server& server, std::string name, void (*answer)(Player&)) {
    server.onQuery(std::move(name), [answer](Player& player, const Value&) { answer(player); });
}

}  // namespace

ActivityRun allDay(int64_t now) { return {midnight(double(now), 0), midnight(double(now), 1)}; }

ActivitySchedule inRounds(int openSeconds, int pauseSeconds) {
    return [openSeconds, period = int64_t{openSeconds} + pauseSeconds, first = int64_t{0}](int64_t now) mutable {
        if (first == 0) first = now;
        const int64_t into = ((now - first) % period + period) % period;
        const int64_t begin = now - into + (into < openSeconds ? 0 : period);
        return ActivityRun{begin, begin + openSeconds};
    };
}

void offerActivity(Server& server, int id, ActivitySchedule schedule) {
    server.service<Offers>().byId[id].schedule = std::move(schedule);
}

bool isActivityOffered(Server& server, int id) { return server.service<Offers>().byId.contains(id); }

ActivityRun activityRun(Server& server, int id) {
    return isActivityOffered(server, id) ? server.service<Offers>().byId[id].schedule(wallSeconds()) : ActivityRun{};
}

bool isActivityRunning(Server& server, int id) { return activityRun(server, id).covers(wallSeconds()); }

bool requireActivity(Player& player, int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (row && player.role.level < row->level)
        return player.notice(valueToString("等级不足，", row->level, "级再来吧！")), false;
    return !refuse(player, isActivityRunning(player.server, id) ? "" : "活动还没开启，无法参加");
}

int timesDone(const Role& role, int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (!row) return 0;
    return valueAt(logOf(role).countsFor(*row), id);
}

int timesLeft(const Role& role, int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (!row) return 0;
    return row->totalCnt == ActivityRow::kNoLimit ? INT_MAX : std::max(row->totalCnt - timesDone(role, id), 0);
}

bool hasEverDone(const Role& role, int id) {
    return timesDone(role, id) > 0 || role.state<Victories>().activities.contains(id);
}

Goods countActivity(Player& player, int id, int times) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (!row || times <= 0) return {};
    ActivityLog& log = logOf(player.role);
    const int counted = std::min(times, timesLeft(player.role, id));
    int& count = log.countsFor(*row)[id];
    log.liveness += earnedBy(*row, count + counted) - earnedBy(*row, count);
    count += counted;
    Goods found;
    player.server.service<CalendarEvents>().counted(player, id, found);
    return found;
}

int livenessOf(const Role& role) { return logOf(role).liveness; }

void registerCalendar(Server& server) {
    onRequest(server, "c2s_getDailyEventList", sendDailyList);
    onRequest(server, "c2s_getEventList", [](Player& player) {
        sendTimedList(player);
        sendFestivals(player);
    });
    onRequest(server, "c2s_getWellOpenEventList", sendComingList);
    server.publish(sendLiveness, "c2s_getLiveness");
    onRequest(server, "c2s_getLivenessRewardLog", sendClaims);
    server.onScript("c2s_getLivenessReward", onClaim);
    server.publish(sendFinished);
    server.playerReady.connect([&server](Player& player) { server.service<CalendarEvents>().dayTurned(player); });
    server.service<CalendarEvents>().dayTurned.connect(mailForgottenChests);
    server.ticked.connect([&server] { watchClock(server); });
}

}  // namespace vuro::server
