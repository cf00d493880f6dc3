#include "core/Features.h"
#include "features/home/Home.h"
#include "features/instance/InstanceInfo.h"
#include "network/KeyChange.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

// Also when it is open, so that it draws the new record.
void showAfresh(std::string_view name) {
    if (NamedWindow* const window = UIManager::getUIInstance(name)) window->showByName();
}

void s2c_hell_ins_info(const Value& record) {
    callUIFunction("HellPassUI", "initData", record);
    showAfresh("HellPassUI");
}

// The tracker stands in the place of the tasks, so it hides while the team's tab is selected.
void s2c_hell_monsters(const Value& record) {
    callUIFunction("HellPassInfo", "initData", record);
    if (UIManager::isShow("HellPassInfo")) return;
    UIManager::showUI("HellPassInfo");
    if (Home::taskTabSel() == Home::Tab::Team) callUIFunction("HellPassInfo", "setUiVisible", false);
}

void s2c_hell_stage_over(const Value& record) {
    callUIFunction("HellPassInfo", "gotoNeXtStage", int64_t{record["stage"].toInt()} + 1);
}

void onTrainingInfo(const Value& record) {
    callUIFunction("TrainingUI", "setData", NetKeyChange(numberedKeys({"chapter", "stage"}), record));
}

}  // namespace

void registerInstances(Features& features) {
    features.script("s2c_instance_info", s2c_instance_info);
    MapManager::events().countedAsOrdinary.connect([] { s2c_instance_info(Value::table({{"type", 0}})); });

    features.script("s2c_hell_ins_info", s2c_hell_ins_info);
    features.script("s2c_hell_rank", "HellPassUI", "setRankData");
    features.script("s2c_hell_monsters", s2c_hell_monsters);
    features.script("s2c_hell_monster_dead", "HellPassInfo", "updateData");
    features.script("s2c_hell_stage_over", s2c_hell_stage_over);
    features.script("s2c_hell_ins_notice", [](const Value&) { Func::showHelpDescByKey("HellDesc"); });

    features.script("S26", onTrainingInfo);
    features.script("s2c_lilian_ins_trace", Home::SetTrainingInfo);
}

}  // namespace vuro
