#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// The player's place on the arena's ladder, and whom he may challenge.
class Arena {
public:
    struct Opponent {
        int rank = 0;
        std::string name;
        int level = 0, body = 0;
    };
    struct Report {
        std::string foe;
        bool won = false;
        int rank = 0;  // after the fight
    };

    static Arena& getInstance();

    void updateStanding(const Value& record);
    void updateBattleArrayInfo(const Value& record);
    void updateChanllengeTimes(const Value& record);
    void updateReports(const Value& records);
    void updateChanllengeRankChange(int state);
    void markHomeButton() const;
    void reset();

    int rank = 0, bestRank = 0;
    std::vector<Opponent> opponents;
    std::map<int, std::vector<int>> battleArr;  // the bodies of an opponent's helpers, by his rank
    std::optional<int> prtimes;                 // tries left; unknown until the server has answered
    int64_t prtimesLastUpdate = 0;
    std::vector<Report> reports;
    int g_ChallengeRecordIndex = 0, g_showChallengeRankChange = 0;

    Signal<> changed;
};

}  // namespace vuro
