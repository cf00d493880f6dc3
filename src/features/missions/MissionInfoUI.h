#pragma once

#include "config/tasks/ChapterConf.h"
#include "features/missions/StagePanel.h"
#include "ui/page/BasePage.h"
#include "ui/page/uisys.h"

namespace vuro {

// A stage without its chapter's map. Opened with {chapType, chap, num}; a hidden stage has no `num`.
class MissionInfoUI final : public Page<MissionInfoUI> {
public:
    MissionInfoUI() : Page("MissionInfoUI") { setStackPage(); }

    void onStackData(const Value& stage) override {
        const auto mission = ChapterConf::getIndexByChapAndNum(stage["chap"].toInt(), stage["num"].maybeInt(),
                                                               stage["chapType"].toInt());
        if (ui) ui->remove();
        ui = StagePanel::over(*bg(), mission.value_or(ChapterConf::data[0].team[0]), uisys::winUI::back);
    }

    void showSample() override {
        uisys::winUI::showUI("MissionInfoUI",
                             Value::table({{"chapType", g_MISSION_INDEX_ELITE}, {"chap", 1}, {"num", 1}}));
    }

    Weak<StagePanel> ui;
};

}  // namespace vuro
