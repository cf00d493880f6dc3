/*
 * Holds the player's task records by task id, the ids on offer and the one current task, and tells
 * listeners about changes. A record enters through store(), which numbers and weighs it, takes its
 * id off the offers and raises stored, then changed. It goes through remove(), which raises
 * leaving while the record can still be found. Lookups by class or NPC test the config rows of the
 * held records in ascending order of task id, and the first match wins.
 */
#include "model/tasks/StoryTaskData.h"

namespace vuro::StoryTaskData {

namespace {

std::map<int, TaskRecord> held;
std::vector<int> offers;
int index = 1;

const TaskRecord* firstWhoseRow(const std::function<bool(const StoryTaskRow&)>& fits) {
    for (const auto& [id, record] : held) {
        if (const StoryTaskRow* row = record.row(); row && fits(*row)) return &record;
    }
    return nullptr;
}

}  // namespace

const std::map<int, TaskRecord>& task() { return held; }

const TaskRecord* find(int taskId) {
    const auto found = held.find(taskId);
    return found == held.end() ? nullptr : &found->second;
}

std::vector<const TaskRecord*> tbTaskSortData() {
    std::vector<const TaskRecord*> sorted;
    for (const auto& [id, record] : held) sorted.push_back(&record);
    // The lowest weight comes first; the stable sort leaves equal weights in order of task id.
    std::ranges::stable_sort(sorted, {}, &TaskRecord::weight);
    return sorted;
}

std::optional<int> getTaskByType(int taskClass) {
    const TaskRecord* found = firstWhoseRow([=](const StoryTaskRow& row) { return row.taskClass == taskClass; });
    return found ? std::optional(found->taskID) : std::nullopt;
}

const TaskRecord* getTaskInfoByNpcId(int npcId) {
    if (npcId <= 0) return nullptr;
    return firstWhoseRow([=](const StoryTaskRow& row) { return row.firstNpcId == npcId || row.lastNpcId == npcId; });
}

int getUiFlg(int taskId) {
    const StoryTaskRow* row = StoryTaskConf::getDataById(taskId);
    return row ? row->uiFlg : 0;
}

void store(TaskRecord record) {
    // The counter goes on through init() too, so a replaced or later record has a higher number
    // than those before it.
    record.pIndex = index++;
    record.weight = record.row() ? record.row()->taskWeight : kDefaultTaskWeight;
    held[record.taskID] = record;
    std::erase(offers, record.taskID);
    events().stored(record);
    events().changed();
}

void remove(int taskId) {
    // Listeners get a copy, which stays valid even if one of them stores or removes this task.
    if (const TaskRecord* record = find(taskId)) events().leaving(TaskRecord(*record));
    held.erase(taskId);
    events().changed();
}

void init() {
    held.clear();
    offers.clear();
    current() = {};
    events().changed();
}

const std::vector<int>& offered() { return offers; }

void AddAcceptData(std::vector<int> taskIds) {
    offers = std::move(taskIds);
    events().changed();
}

CurrentTask& current() {
    static CurrentTask task;
    return task;
}

Events& events() {
    static Events all;
    return all;
}

}  // namespace vuro::StoryTaskData
