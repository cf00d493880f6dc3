#pragma once

#include "features/campwar/CampWar.h"
#include "ui/page/BasePage.h"

namespace vuro {

class PetGrid;

// The camp war: both camps' scores and rankings, the own record and squad, and the match queue.
class CampUI final : public Page<CampUI> {
public:
    CampUI();

    void requestShow() { CampWar::requestInfo(); }  // the reply opens it
    void showSample() override;

private:
    void AfterCreate() override;
    void countDown(int64_t seconds);
    void drawState();
    void drawOwn();
    void drawRanks();
    void drawCamp(const std::string& side, std::string_view campName, const CampStanding& standing, bool leads);
    void updateBattleArrInfo();
    void editLineUp();

    bool battleGlowBtn = false;  // the line-up button has glowed once
    int64_t sampleSeconds_ = 0;
};

}  // namespace vuro
