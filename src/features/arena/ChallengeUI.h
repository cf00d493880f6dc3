#pragma once

#include "features/arena/Arena.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The arena: the own rank, three opponents and the last fights.
class ChallengeUI final : public Page<ChallengeUI> {
public:
    ChallengeUI();
    void showSample() override;

private:
    void AfterCreate() override;
    void updateUI();
    void drawOpponent(const std::string& card, const Arena::Opponent& opponent);
};

}  // namespace vuro
