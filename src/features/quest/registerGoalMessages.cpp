// Achievements, daily goals and the sign-in.

#include "core/Features.h"
#include "features/home/Home.h"
#include "model/tasks/TaskData.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

namespace {

std::vector<TaskData::Progress> readRows(const Value& list, std::vector<TaskData::Progress> rows = {}) {
    for (const Value& row : list.items())
        rows.push_back({.id = row["i"].toInt(), .cur = row["p"].toInt(), .complete = row["s"].toInt()});
    return rows;
}

void s2cTaskList(const Value& data) {
    Home::upBtnSignRedCircle();
    taskData().s2cGetData(readRows(data["daily"], readRows(data["base"])));
}

void s2cDailySignInfo(const Value& data) {
    if (!data.has("1")) return;
    std::map<int, TaskData::SignTarget> targets;
    for (const auto& [number, target] : data["3"].entries())
        targets[number.toInt()] = {.need = target["1"].toInt(), .itemInfo = target["2"], .state = target["3"].toInt()};
    taskData().s2cDailySignInfo(data["1"].toInt(), data["2"].toInt() != 0, std::move(targets));
}

void s2cSignDays(const Value& data) {
    if (data.has("signDays")) taskData().s2cSignDays(data["signDays"].toInt());
}

void updateTaskFlag() {
    Func::SetRedCircle(Home::getChild("PanelIcon__PanelV__PV__btnTask"), taskData().hasClaimable());
}

}  // namespace

void registerGoalMessages(Features& features) {
    features.script("s2cTaskList", s2cTaskList);
    features.script("s2cUpdataTask", [](const Value& rows) { taskData().s2cUpdataTask(readRows(rows)); });
    features.script("S38", s2cDailySignInfo);
    features.script("S15", s2cSignDays);
    taskData().changed.connect(updateTaskFlag);
    Home::events().built.connect(updateTaskFlag);
    features.reset(ResetStage::Models, [] { taskData().reset(); });
}

}  // namespace vuro
