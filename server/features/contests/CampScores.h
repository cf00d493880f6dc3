#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/Saved.h"

// The scores of one run of the camp war.
namespace vuro::server::campwar {

inline constexpr int kRivalsACamp = 8;

struct Tally {
    std::string name;
    int camp = 0;
    int score = 0, wins = 0, battles = 0, streak = 0;
    int64_t charid = 0;  // 0: a stand-in
    SAVED_FIELDS(name, camp, score, wins, battles, streak, charid)

    int count(bool won, int streakOfFoe = 0);  // one more battle; answers its points
};

struct Scores {
    std::vector<Tally> rivals = makeRivals();
    std::map<int64_t, Tally> players;
    SAVED_FIELDS(rivals, players)

    void letRivalsFight();                         // one battle for each of them
    std::vector<Tally> rankingOf(int camp) const;  // the best first
    int rankOf(int64_t charid) const;              // 0 before the first battle
    int totalOf(int camp) const;
    int leader() const;  // 0 while they are level
    Value record() const;

    static std::vector<Tally> makeRivals();
};

}  // namespace vuro::server::campwar
