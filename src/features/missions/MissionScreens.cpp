#include "features/missions/MissionScreens.h"

#include <algorithm>

#include "config/tasks/ChapterConf.h"
#include "features/missions/MissionUI.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"
#include "ui/page/uisys.h"

namespace vuro::MissionData {
namespace {

void open(Screen wanted, std::optional<int> marked) {
    screen() = std::move(wanted);
    MissionUI& window = MissionUI::getInstance();
    uisys::winUI::isShowUI("MissionUI") ? window.show() : void(uisys::winUI::showUI("MissionUI"));
    if (marked && window.IsShow()) window.showArrowByIndex(*marked);
}

void openHighestHidden() {
    for (int id = state().maxNormalChap; id >= 1; --id) {
        const ChapterConf::Row& chapter = *ChapterConf::getDataById(id);
        const bool perfect = std::ranges::all_of(chapter.team, [](int mission) { return getStarById(mission) == 3; });
        if (perfect && !chapter.hide.empty()) return open({id, g_MISSION_INDEX_NORMAL}, chapter.hide[0]);
    }
    tell("隐藏关卡未开放");
}

}  // namespace

Screen& screen() {
    static Screen shown;
    return shown;
}

void show(int chapter, int side, bool asNextChapter, std::optional<int> marked, std::string backWin) {
    const ChapterConf::Row* row = ChapterConf::getDataById(chapter);
    if (!row) return;
    if (OwnPlayer::getInstance().getSelfLevel() < row->level) {
        return tell(asNextChapter ? valueToString("需等级达", row->level, "后开启下一章") : "数据错误，无法打开");
    }
    sc2s_mission_get_info(unlessAnotherOpens([=] { open({chapter, side, backWin}, marked); }), chapter);
}

void showByMissionIndex(int mission, std::string backWin, bool detailsOnly) {
    const auto at = find(mission);
    if (!at) return;
    if (!detailsOnly) return show(at->chapter, at->side, false, mission, std::move(backWin));
    const Value stage = Value::table({{"chapType", at->side}, {"chap", at->chapter}, {"num", at->position}});
    getAllMissionInfo(unlessAnotherOpens([stage] { uisys::winUI::showUI("MissionInfoUI", stage); }));
}

void showMaxHide() { getAllMissionInfo(unlessAnotherOpens(openHighestHidden)); }

void removeMissionInfoUIKey() { uisys::winUI::forget("MissionInfoUI"); }

}  // namespace vuro::MissionData

void vuro::FbEnterData::show(int kind) {
    if (kind != kTreasure && kind != kPurgatory) return;
    state().callback =
        unlessAnotherOpens([kind] { uisys::winUI::showUI(kind == kTreasure ? "FBEnterTreasureUI" : "FBEnterUI"); });
    kind == kTreasure ? sendTreasureDungeonList() : sendPurgatoryDungeonList();
}
