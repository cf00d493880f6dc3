#pragma once

#include <span>

#include "ui/page/BasePage.h"

namespace vuro {

// The own skills: those of the job in their three types, the hero skills and the star gods'.
class SkillsUI final : public Page<SkillsUI> {
public:
    enum Panel { kJob = 1, kHero, kStarGod, kDiscipline };

    SkillsUI();

    void showUIByTab(int panel);
    void HidePanel(int panel);  // hides all but this one

private:
    void AfterCreate() override;
    void choosePanel(int panel);
    void draw();
    void drawColumn(int number, std::string_view title, std::span<const int> skills);
    void refresh();
    void refreshRow(Node& row, int skillId) const;

    int panel_ = kJob;
    int job_ = 1;
};

}  // namespace vuro
