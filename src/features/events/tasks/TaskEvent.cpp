#include "features/events/tasks/TaskEvent.h"

#include <algorithm>

#include "base/Text.h"
#include "config/combat/JobConf.h"
#include "core/constants/Items.h"
#include "core/constants/Tasks.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/StoryTaskData.h"

namespace vuro {

namespace {

// The server's records and the task table each have their own idea of `gold`.
RewardItems listed(std::initializer_list<RewardItem> numbers, const std::vector<ItemAmount>& items) {
    RewardItems all = numbers;
    std::erase_if(all, [](const RewardItem& number) { return number.count <= 0; });
    for (const auto& [id, count] : items) all.push_back({id, count});
    return all;
}

RewardItems itemsOf(const TaskReward& rwd) {
    return listed({{kExpItem, rwd.exp},
                   {kPetExpItem, rwd.petexp},
                   {kMoneyItem, rwd.money},
                   {kCoinItem, rwd.gold},
                   {kGoldItem, rwd.coin}},
                  rwd.item);
}

RewardItems itemsOf(const StoryTaskRow& row) {
    const int jobClass = jobClassOf(OwnPlayer::getInstance().getSelfJob());
    return listed({{kExpItem, row.exp}, {kMoneyItem, row.money}, {kGoldItem, row.gold}, {kCoinItem, row.jinb}},
                  row.itemsFor(jobClass));
}

bool isClaimable(const TaskRecord& task) {
    return (task.t_cnt > 0 && task.cnt >= task.t_cnt) || (task.total > 0 && task.cur >= task.total) || task.status == 1;
}

std::string progressOf(const TaskRecord& task) {
    if (task.total > 0) return valueToString(task.cur, "/", task.total);
    if (task.t_cnt > 0) return valueToString(task.cnt, "/", task.t_cnt);
    return isClaimable(task) ? "1/1" : "0/1";
}

TaskEvent::Row heldRow(const TaskRecord& task) {
    return {task.taskID, isClaimable(task) ? ClaimState::Claimable : ClaimState::NotReached, task.row()->taskDes,
            progressOf(task), task.rwd ? itemsOf(*task.rwd) : itemsOf(*task.row())};
}

TaskEvent::Row claimedRow(const StoryTaskRow& row) {
    const std::string target = row.schedule.empty() ? "1" : replaceAll(row.schedule, "n/", "");
    return {row.taskId, ClaimState::Claimed, row.taskDes, target + "/" + target, itemsOf(row)};
}

}  // namespace

void TaskEvent::setClaimed(const Value& taskIds) {
    finishTaskData.clear();
    for (const Value& id : taskIds.items()) finishTaskData.push_back(id.toInt());
    RewardHub::updateAwardTypeRed(type_, checkRedCircle(), kEventId);
    changed();
}

void TaskEvent::setOpenFlag(const Value& flag) {
    closeFlag = flag.toInt();
    update();
}

void TaskEvent::update() {
    if (closeFlag == 1) {
        const bool red = checkRedCircle();
        RewardHub::addAwardType(type_, red, kEventId);
        RewardHub::updateAwardTypeRed(type_, red, kEventId);
    } else {
        RewardHub::delAwardType(type_, kEventId);
    }
    changed();
}

// The tasks may be forgotten before or after this, and the hub in between.
void TaskEvent::reset() {
    finishTaskData.clear();
    setOpenFlag(0);
}

std::vector<TaskEvent::Row> TaskEvent::getListData() const {
    std::vector<const TaskRecord*> held;
    for (const auto& [id, task] : StoryTaskData::task()) {
        const bool belongs = task.row() && task.row()->taskClass == taskClass_;
        if (belongs && std::ranges::count(finishTaskData, id) == 0) held.push_back(&task);
    }
    std::ranges::sort(
        held, {}, [](const TaskRecord* task) { return std::tuple(!isClaimable(*task), task->weight, -task->pIndex); });

    std::vector<Row> rows;
    for (const TaskRecord* task : held) rows.push_back(heldRow(*task));
    for (const int id : finishTaskData) {
        if (const StoryTaskRow* row = StoryTaskConf::getDataById(id)) rows.push_back(claimedRow(*row));
    }
    return rows;
}

bool TaskEvent::checkRedCircle() const {
    return std::ranges::count(getListData(), ClaimState::Claimable, &Row::state) > 0;
}

TaskEvent& taskEvent(int type) {
    static TaskEvent lifeWinner(RewardType::rsyjIndex, g_TaskType_RenShengYingJia);
    static TaskEvent growWithMe(RewardType::bwczIndex, g_TaskType_BanWoChengZhang);
    return type == RewardType::rsyjIndex ? lifeWinner : growWithMe;
}

}  // namespace vuro
