#include "features/campwar/CampWar.h"

#include <utility>

#include "core/constants/Activities.h"
#include "core/func/KeyedRows.h"
#include "features/home/Home.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/kit/Timeouts.h"

namespace vuro {

namespace {

constexpr int kIdleSeconds = 60, kMatchingStatus = 4;

void matchIfIdle() {
    if (!Home::isEnterFight() && Home::mapType() == kCampWarPlay && CampWar::getInstance().state == CampWar::kIdle)
        CampWar::requestMatch(true);
}

}  // namespace

std::vector<CampRankRow> processData(const Value& key, const Value& rows) {
    std::vector<CampRankRow> ranked;
    for (const auto& [rank, row] : Func::recordsByField(key, rows, "rank")) {
        if (rank < 1) continue;
        ranked.push_back({rank, row["name"].toText(), row["score"].toInt64(), row["wincnt"].toInt64(),
                          row["ftcnt"].toInt64(), OwnPlayer::getInstance().isIn(row)});
    }
    return ranked;
}

CampStanding CampStanding::from(const Value& record, int camp) {
    const auto field = [&](const char* name) -> const Value& { return record[valueToString(name, camp)]; };
    return {field("sc").toInt64(), field("lmp").toInt64(), field("mp").toInt64(),
            processData(record["key"], field("rank"))};
}

OwnCampRecord OwnCampRecord::from(const Value& record) {
    OwnCampRecord own{.rank = record["rk"].toInt64(),
                      .score = record["sc"].toInt64(),
                      .wins = record["wc"].toInt64(),
                      .battles = record["fc"].toInt64(),
                      .streak = record["cb"].toInt64(),
                      .money = record["money"].toInt64(),
                      .gold = record["gold"].toInt64(),
                      .camp = record["cp"].toInt()};
    for (const Value& oid : record["team"].items()) own.fightList.push_back(oid.toInt64());
    return own;
}

CampWar& CampWar::getInstance() {
    static CampWar instance;
    return instance;
}

void CampWar::requestInfo() { NetSendScript("cw_info"); }

void CampWar::requestMatch(bool join) { NetSendScript("cw_join", Value::table({{"op", join ? 1 : 0}})); }

void CampWar::startAutoSendMatch(bool on) {
    getInstance().idleTicked(0);
    Func::setGlobalTimeout();
    if (on && getInstance().isOn)
        Func::setGlobalTimeout(kIdleSeconds, matchIfIdle, [](int left) { getInstance().idleTicked(left); });
}

void CampWar::setCampState(int newState) {
    state = newState;
    Home::showPlayerStatus(state != kIdle, kMatchingStatus);
    stateChanged();
}

void CampWar::updateMyInfo(const Value& record) {
    if (!std::exchange(isOn, true)) stateChanged();
    own = OwnCampRecord::from(record);
    setAutoJoin(record["ctn"].toInt() == 1, false);
}

void CampWar::updateRankListData(const Value& record) {
    rankListData = {CampStanding::from(record, 1), CampStanding::from(record, 2)};
    // The others fight on, so the table knows the own rank better than the record of the last fight.
    for (const CampStanding& camp : rankListData) {
        for (const CampRankRow& row : camp.rows) {
            if (own && row.isOwn) own->rank = row.rank;
        }
    }
    ranksChanged();
    ownChanged();
}

void CampWar::setAutoJoin(bool on, bool send) {
    isAutoJoin = on;
    if (send) NetSendScript("cw_set_ctn", Value::table({{"ctn", on ? 1 : 0}}));
    ownChanged();
}

void CampWar::reset() {
    startAutoSendMatch(false);
    state = kIdle;
    isOn = isAutoJoin = wantsPage = false;
    own.reset();
    rankListData.clear();
}

std::string_view campMarkOf(int camp) {
    return camp == 1 ? "godui/fightactivity/guan.png" : camp == 2 ? "godui/fightactivity/lian.png" : "";
}

}  // namespace vuro
