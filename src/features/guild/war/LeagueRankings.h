/*
 * Declares the two ranking tabs of the league's window, each a single instance with its own list
 * that LeaguePage fills in.
 */
#pragma once

#include "features/guild/war/LeaguePage.h"

namespace vuro {

class FactionFightRank final : public LeaguePage, public Single<FactionFightRank> {
public:
    FactionFightRank() : LeaguePage("FactionFightRank", kRanking) {}
    void showSample() override;

private:
    void fill() override;

    RankList list_;
};

// The ranking of a month, which a drop-down picks.
class FactionFightRecord final : public LeaguePage, public Single<FactionFightRecord> {
public:
    FactionFightRecord();
    void showSample() override;

private:
    void fill() override;
    void setMonth(int month);
    void loadMonth();
    void drawMonth();

    RankList list_;
    // From 1 to 12; fill replaces it with last month at each opening.
    int month_ = 1;
};

}  // namespace vuro
