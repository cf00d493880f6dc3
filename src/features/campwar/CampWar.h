#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

struct CampRankRow {
    int64_t rank = 0;
    std::string name;
    int64_t score = 0, wincnt = 0, ftcnt = 0;
    bool isOwn = false;
};

// The records of a reply with column keys, by their rank.
std::vector<CampRankRow> processData(const Value& key, const Value& rows);

// One camp's share of the running or the final ranking.
struct CampStanding {
    int64_t score = 0, present = 0, members = 0;
    std::vector<CampRankRow> rows;

    static CampStanding from(const Value& record, int camp);
};

struct OwnCampRecord {
    int64_t rank = 0, score = 0, wins = 0, battles = 0, streak = 0, money = 0, gold = 0;
    int camp = 0;
    std::vector<int64_t> fightList;

    static OwnCampRecord from(const Value& record);
};

// The player's part in the camp war. Only the server moves him into the queue and out of it.
class CampWar {
public:
    static constexpr int kIdle = 0, kMatching = 1;

    static CampWar& getInstance();

    static void requestInfo();
    static void requestMatch(bool join);
    static void startAutoSendMatch(bool on);  // joins after a minute without a touch

    void setCampState(int newState);
    void updateMyInfo(const Value& record);
    void updateRankListData(const Value& record);
    void setAutoJoin(bool on, bool send);
    void reset();

    int state = kIdle;
    bool isOn = false, isAutoJoin = false;
    bool wantsPage = false;  // the server has asked for the page, which isn't open yet
    std::optional<OwnCampRecord> own;
    std::vector<CampStanding> rankListData;  // both camps, or none yet

    Signal<> stateChanged, ownChanged, ranksChanged;
    Signal<int> idleTicked;  // seconds until the automatic match; 0 when there is no count
};

std::string_view campMarkOf(int camp);  // "" for no camp

}  // namespace vuro
