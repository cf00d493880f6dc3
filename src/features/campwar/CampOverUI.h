#pragma once

#include "features/campwar/CampWar.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The end of the camp war: the winner, and both final rankings.
class CampOverUI final : public Page<CampOverUI> {
public:
    CampOverUI();

    void initData(const Value& record);  // for the next Show
    void showSample() override;

private:
    struct Outcome {
        CampStanding left, right;
        int win = 0;
        std::string prize;  // in words
    };

    void AfterCreate() override;
    void Reset() override { overData.reset(); }
    void drawWinner(int camp);
    void showRanking(std::string_view panel, const std::vector<CampRankRow>& rows) const;

    std::optional<Outcome> overData;
};

}  // namespace vuro
