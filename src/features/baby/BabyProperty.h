#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// The information tab of the baby window.
class BabyProperty final : public BabyTabPage, public Single<BabyProperty> {
public:
    BabyProperty();

private:
    enum SubTab { kDescription = 1, kSkills };
    enum View { kBase = 1, kDetail };

    void AfterCreate() override;

    void SetData();
    void InitBabyInfo();
    void showFigure();
    void SetProTab(SubTab tab);
    void ShowDesc();
    void showLifeBars();
    void showAttributes(std::string_view panel, int abilityType);
    void ShowSkill();
    void showSkillCells();
    void checkBtnSetPointRedCircle();
    void finishRenaming(bool accepted);

    SubTab g_BABY_PROPERTY_TAB = kDescription;
    View g_BABY_PROPERTY_MORE = kBase;
};

}  // namespace vuro
