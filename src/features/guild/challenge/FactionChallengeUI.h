/*
 * Declares the page with the strip of challenge levels, which is rebuilt from GuildChallenge
 * whenever its levels change.
 */
#pragma once

#include "model/guild/GuildChallenge.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The levels of the guild challenge, side by side.
class FactionChallengeUI final : public Page<FactionChallengeUI> {
public:
    FactionChallengeUI() : Page("FactionChallengeUI") { setReopenedAfterFight(); }
    void showSample() override;

private:
    void AfterCreate() override;
    void updateList();
    void initListItem(Node& cell, const GuildChallenge::Level& level);
    void updateRedCircle() const;
    void onClickChallenge(const GuildChallenge::Level& level);

    // Monotonic time of the last accepted press on a challenge button, empty until the first.
    std::optional<double> lastPress_;
};

}  // namespace vuro
