#include "features/arena/Arena.h"

#include "features/home/Home.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

Arena& Arena::getInstance() {
    static Arena instance;
    return instance;
}

void Arena::updateStanding(const Value& record) {
    rank = record["rank"].toInt();
    bestRank = record["hst"].toInt();
    opponents.clear();
    for (const Value& one : record["opponents"].items())
        opponents.push_back({one["rank"].toInt(), one["name"].toText(), one["level"].toInt(), one["body"].toInt()});
    changed();
}

void Arena::updateBattleArrayInfo(const Value& record) {
    std::vector<int>& bodies = battleArr[record["rank"].toInt()] = {};
    for (const Value& body : record["bodies"].items()) bodies.push_back(body.toInt());
    changed();
}

void Arena::updateChanllengeTimes(const Value& record) {
    prtimes = record["1"].toInt();
    prtimesLastUpdate = record["2"].toInt64();
    changed();
}

void Arena::updateReports(const Value& records) {
    reports.clear();
    for (const Value& one : records.items())
        reports.push_back({one["foe"].toText(), one["won"].toInt() == 1, one["rank"].toInt()});
    changed();
}

void Arena::updateChanllengeRankChange(int state) {
    g_showChallengeRankChange = state;
    markHomeButton();
    changed();
}

void Arena::markHomeButton() const { Func::SetRedCircle(Home::getChild("btnPvp"), g_showChallengeRankChange == 1); }

void Arena::reset() {
    rank = bestRank = g_ChallengeRecordIndex = g_showChallengeRankChange = 0;
    prtimesLastUpdate = 0;
    prtimes.reset();
    opponents.clear();
    battleArr.clear();
    reports.clear();
}

}  // namespace vuro
