/*
 * Declares the window of a lost fight. The kind of fight is stored by initData and drawn at once
 * only if the window is up; otherwise AfterCreate draws it. The screen counts as not free from
 * creation until closing.
 */
#pragma once

#include "features/battle/results/BattleResults.h"
#include "ui/page/BasePage.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/uisys.h"

namespace vuro {

// The verdict of a lost fight.
class ChallengeLose final : public Page<ChallengeLose> {
public:
    ChallengeLose() : Page("ChallengeLose") {
        setStackPage();
        button("btnOk", uisys::winUI::back);
    }

    void initData(int battleType) {
        battleType_ = battleType;
        if (IsShow()) redraw();
    }

private:
    void AfterCreate() override {
        guideSignals.screenFree(false);
        redraw();
    }
    void BeforeClose() override { guideSignals.screenFree(true); }
    void redraw();

    int battleType_ = kPlainFight;
};

}  // namespace vuro
