#pragma once

#include "config/tasks/ChapterConf.h"
#include "features/missions/StagePanel.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The map of the chapter that MissionData::screen() names: its stages along a road, and the boxes for its stars.
class MissionUI final : public Page<MissionUI> {
public:
    MissionUI();

    void show();
    void showArrowByIndex(int mission);
    void showSample() override;

    Weak<StagePanel> ui;  // of the stage that was touched

private:
    void AfterCreate() override;
    void updateView();
    void updateStarNum();
    void drawRoad(std::span<const ChapterConf::Place> places);
    void addStage(int mission, ChapterConf::Place place);
    void touchStage(int mission);
    void touchBox(int box);
    void turnTo(int chapter, int side);
    void leave();

    int marked_ = 0;
};

}  // namespace vuro
