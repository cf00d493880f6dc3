#include "features/convoy/Convoy.h"

#include <algorithm>
#include <cmath>

#include "config/world/activities/EscortMapConf.h"
#include "config/world/activities/EscortQualityConf.h"
#include "core/state/ServerClock.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

namespace {

constexpr int kMostRobberies = 2, kBestQuality = 3;
constexpr int kImmuneState = 7, kFightingState = 8;
constexpr int64_t kLatestTime = int64_t{1} << 40;  // leaves room for sums

int64_t timeIn(const Value& field) { return std::clamp<int64_t>(field.toInt64(), 0, kLatestTime); }

bool isProtectedState(int state) { return state == 1 || state == 5 || state == 6; }

std::vector<ConvoyLogEntry> eventsOf(const Value& record) {
    std::vector<ConvoyLogEntry> events;
    if (const int64_t time = timeIn(record["robLostTime"])) events.push_back({time, record["robLostMsg"].toText()});
    if (const int64_t time = timeIn(record["rob1time"])) events.push_back({time, record["rob1msg"].toText(), 1});
    if (const int64_t time = timeIn(record["rob2time"])) {
        events.push_back({time, record["rob2msg"].toText(), 2});
        events.push_back({time + 1, "你已被成功抢夺了2次，激活系统保护，不会再触发抢夺"});
    }
    if (record["trigger"].toInt() == 1 && record.has("triggertime")) {
        const int64_t time = timeIn(record["triggertime"]);
        events.push_back(record.has("monRobMsg") ? ConvoyLogEntry{time, record["monRobMsg"].toText(), 3}
                                                 : ConvoyLogEntry{time, "前怪物抢夺你的生辰纲失败！你没有损失。"});
    }
    return events;
}

// Smaller comes first.
int precedenceOf(const ConvoyCart& cart) {
    if (cart.isOwn()) return 0;
    if (cart.rob < kMostRobberies && cart.age() != Convoy::kYoungSeconds)
        return cart.age() > Convoy::kYoungSeconds ? 1 : 2;
    return 3 + kBestQuality - cart.quality;
}

}  // namespace

ConvoyCart ConvoyCart::from(int64_t charid, const Value& record) {
    return {.charid = charid,
            .name = record["name"].toText(),
            .level = record["level"].toInt(),
            .quality = std::clamp(record["quality"].toInt(), 1, kBestQuality),
            .body = record["body"].toInt(),
            .hd = std::max(record["hd"].toInt(), 1),
            .begintime = timeIn(record["begintime"]),
            .endtime = timeIn(record["endtime"]),
            .pathid = record["pathid"].toInt(),
            .rob = record["rob"].toInt(),
            .fight = record["fight"].toInt(),
            .state = record["state"].toInt(),
            .events = eventsOf(record),
            .clockOffset = serverClock().now() - Clock::monotonic()};
}

int64_t ConvoyCart::age() const { return timeIn(std::floor(Clock::monotonic() + clockOffset)) - begintime; }

bool ConvoyCart::isOwn() const { return charid == OwnPlayer::getInstance().charId(); }

bool ConvoyCart::isGuarded() const { return isProtectedState(state) || state == kImmuneState; }

bool ConvoyCart::standsStill() const { return state == kFightingState; }

int64_t ConvoyCart::safeSecondsLeft() const {
    return std::max<int64_t>(EscortQualityConf::getQualityByQuality(quality)->safeTime - age(), 0);
}

CartStatus ConvoyCart::status() const {
    if (isProtectedState(state)) return CartStatus::Protected;
    if (state == kFightingState) return CartStatus::Fighting;
    if (state == kImmuneState || rob >= kMostRobberies) return CartStatus::Immune;
    if (fight == 1) return CartStatus::Fighting;
    return safeSecondsLeft() > 0 ? CartStatus::Protected : CartStatus::None;
}

Convoy& Convoy::getInstance() {
    static Convoy instance;
    return instance;
}

bool Convoy::checkMeIsEcorting() {
    const ConvoyCart* own = getInstance().find(OwnPlayer::getInstance().charId());
    return own && own->isOnItsWay();
}

void Convoy::updateEscortData(int64_t charid, const Value& record) {
    if (record.isTable()) {
        eData[charid] = ConvoyCart::from(charid, record);
    } else if (const auto stored = eData.find(charid); stored != eData.end()) {
        stored->second.isRemove = true;
    }
}

const ConvoyCart* Convoy::find(int64_t charid) const { return eData.contains(charid) ? &eData.at(charid) : nullptr; }

std::vector<const ConvoyCart*> Convoy::cartsToShow() const {
    std::multimap<int, const ConvoyCart*> byPrecedence;
    for (const auto& [charid, cart] : eData) {
        if (cart.isOnItsWay() && EscortMapConf::getMapLineById(cart.pathid))
            byPrecedence.emplace(precedenceOf(cart), &cart);
    }
    std::vector<const ConvoyCart*> carts;
    for (const auto& [precedence, cart] : byPrecedence) {
        if (carts.size() < kMostCartsShown) carts.push_back(cart);
    }
    return carts;
}

void Convoy::addLogData(const ConvoyCart& cart) {
    for (ConvoyLogEntry& entry : logData) {
        if (entry.time < cart.begintime) entry.video = 0;  // the server keeps those of the latest trip
    }
    for (const ConvoyLogEntry& entry : cart.events) insertLogData(entry);
}

void Convoy::insertLogData(const ConvoyLogEntry& entry) {
    if (const auto stored = std::ranges::find(logData, entry.time, &ConvoyLogEntry::time); stored != logData.end()) {
        *stored = entry;
    } else if (!entry.msg.empty()) {
        logData.insert(std::ranges::upper_bound(logData, entry.time, std::greater(), &ConvoyLogEntry::time), entry);
        isShowRedNote = true;
    }
}

void Convoy::testEscort() {
    const int64_t now = Value(serverClock().now()).toInt64();
    int route = 0;
    for (const int quality : {3, 1, 2, 1, 3}) {
        const int number = ++samples_;
        const Value record = Value::table({{"name", valueToString("test", number)},
                                           {"level", 99},
                                           {"quality", quality},
                                           {"begintime", now},
                                           {"endtime", now + 100},
                                           {"pathid", ++route},
                                           {"body", 1},
                                           {"rob", 1},
                                           {"fight", 0},
                                           {"state", 1},
                                           {"robLostTime", now},
                                           {"robLostMsg", "山贼抢夺你的生辰纲失败！"},
                                           {"rob1time", now},
                                           {"rob1msg", "山贼抢走了你的部分生辰纲！"},
                                           {"rob2time", now + 1},
                                           {"rob2msg", "水匪抢走了你的部分生辰纲！"}});
        updateEscortData(number == 1 ? OwnPlayer::getInstance().charId() : 1000 + number, record);
    }
    cartsChanged();
}

void Convoy::reset() {
    eData.clear();
    logData.clear();
    isShowRedNote = false;
}

}  // namespace vuro
