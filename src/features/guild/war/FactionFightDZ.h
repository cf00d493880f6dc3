#pragma once

#include "features/guild/war/LeaguePage.h"

namespace vuro {

// The match days of the guild war, and the pairings of one.
class FactionFightDZ final : public LeaguePage, public Single<FactionFightDZ> {
public:
    FactionFightDZ();
    void showSample() override;

private:
    void fill() override;
    void drawSchedule();
    void drawDay(Button& row, int position);
    void SetSelectBtnIndex(int position, bool scroll);
    void drawPairings();
    void enter();

    Rows dayRows_, pairingRows_;
    std::vector<GuildLeague::FactionFightPairing> pairings_;
    int selected_ = 0;
    std::string chosen_;  // the key of the day that the player has tapped
};

}  // namespace vuro
