/*
 * Tracks the goals and the daily sign-in as the server reports them, and works out what can be
 * claimed. Goal rows go through updateTask, which completes them from TaskConf, and each batch
 * raises changed once. The sign-in is asked for once until reset(), and the red mark stays off
 * until its full answer has come.
 */
#include "model/tasks/TaskData.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "config/tasks/TaskConf.h"
#include "core/constants/Tasks.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

constexpr int kBothLists = 3;

}  // namespace

TaskData& taskData() {
    static TaskData data;
    return data;
}

void TaskData::s2cGetData(const std::vector<Progress>& all) {
    // A full list replaces what is held, so goals that it leaves out disappear.
    data.clear();
    s2cUpdataTask(all);
}

void TaskData::s2cUpdataTask(const std::vector<Progress>& rows) {
    for (const Progress& row : rows) updateTask(row);
    changed();
}

void TaskData::s2cTaskRewards(int actionId) {
    // The daily goal stays in the list after its claim, with count and state back at 0; another
    // goal is removed.
    s2cUpdataTask({{.id = actionId, .complete = actionId == g_TASK_DAILY ? 0 : kRemoved}});
}

void TaskData::updateTask(Progress row) {
    cclogex("Taskid:", row.id);
    const GoalRow* goal = TaskConf::getDataById(row.id);
    // Goals without a config row are never stored, which is why findWhereTaskIdIn may use the row
    // unchecked.
    if (!goal) return;
    // The sort key comes from the config; whatever the caller put there is overwritten.
    row.top = goal->top;
    data[row.id] = row;
    if (row.complete == kRemoved) data.erase(row.id);
}

std::vector<TaskData::Progress> TaskData::listOf(int category) const {
    std::vector<Progress> list;
    for (const auto& [id, entry] : data) {
        // An id that isn't held gives an empty optional, which equals no category.
        if (findWhereTaskIdIn(id) == category) list.push_back(entry);
    }
    std::ranges::stable_sort(list, {}, &Progress::top);
    return list;
}

std::optional<int> TaskData::getTaskCurCount(int id) const {
    return data.contains(id) ? std::optional(data.at(id).cur) : std::nullopt;
}

std::optional<int> TaskData::getTaskComplete(int id) const {
    return data.contains(id) ? std::optional(data.at(id).complete) : std::nullopt;
}

std::optional<int> TaskData::findWhereTaskIdIn(int id) const {
    return data.contains(id) ? std::optional(TaskConf::getDataById(id)->mtype) : std::nullopt;
}

bool TaskData::redCircleData(int category) const {
    return std::ranges::count(listOf(category), kClaimable, &Progress::complete) > 0;
}

bool TaskData::hasClaimable() const {
    return redCircleData(g_TASK_TYPE_CHENG_JIU) || redCircleData(g_TASK_TYPE_RI_CHANG);
}

void TaskData::c2sGetTaskList() { NetSendScript("sendTaskList", Value::table({{"taskType", kBothLists}})); }
void TaskData::c2sGetTaskRewads(int id) { NetSendScript("sendTaskPrize", Value::table({{"taskID", id}})); }
void TaskData::c2sGetFreeEnergy() { NetSendScript("sendFreeEnergy"); }
void TaskData::dailySignDoSign() { NetSendScript("dailySignDoSign"); }

void TaskData::s2cDailySignInfo(int days, bool signedToday, std::map<int, SignTarget> targets) {
    signDays = days;
    isSigned = signedToday;
    target = std::move(targets);
    signKnown_ = true;
    signChanged();
    // Runs last, with the new values in place and the listeners told. The slot is emptied first,
    // so a second answer doesn't run it again.
    if (const auto known = std::exchange(signCallFun, nullptr)) known();
}

void TaskData::s2cSignDays(int days) {
    signDays = days;
    // A new day count also means that today is signed. The targets and signKnown_ stay as they
    // were, so isSignRed() may still show a claimable target.
    isSigned = true;
    signChanged();
}

bool TaskData::isSignTargetRed() const {
    return std::ranges::any_of(target, [](const auto& entry) { return entry.second.state == kClaimable; });
}

void TaskData::dailySignInfo(std::function<void()> known) {
    // The flag is set by the request, not by the answer: a second call made in between runs its
    // step at once, with the old values.
    if (std::exchange(askSignInfoB, true)) {
        if (known) known();
        return;
    }
    signCallFun = std::move(known);
    NetSendScript("dailySignInfo");
}

void TaskData::reset() {
    data.clear();
    target.clear();
    signDays = 0;
    curTab = 1;
    isSigned = askSignInfoB = signKnown_ = false;
    // Dropped so that an answer arriving after the reset can't run a step from before it.
    signCallFun = nullptr;
}

}  // namespace vuro
