#include "features/itempicker/CommitTaskItemUI.h"

#include "config/items/ItemsConf.h"
#include "features/bag/parts/Samples.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/tips/SummonBeastConfirmUI.h"
#include "world/click/GuidedWalk.h"

namespace vuro {
namespace {

constexpr int kIdleGraceSeconds = 3;

void putOffIdleTask() { autoTask().setAutoTaskWaitBegin(kIdleGraceSeconds); }

}  // namespace

CommitTaskItemUI::CommitTaskItemUI() : PickerPage("CommitTaskItemUI", {720, 540}) {
    button("btnClose", [this] {
        Close();
        autoTask().setAutoTask();
    });
}

void CommitTaskItemUI::showCommitTaskItemUI(int taskId, int itemId, std::optional<int> quality) {
    open({.taskId = taskId, .taskItemId = itemId, .taskItemQuality = quality});
}

void CommitTaskItemUI::showCommitTaskByType(int taskId, int itemType) {
    open({.taskId = taskId, .itemType = itemType});
}

void CommitTaskItemUI::showCommitTaskByBW(int taskId, int subType, std::optional<int> quality) {
    open({.taskId = taskId, .taskItemQuality = quality, .itemBW = subType});
}

void CommitTaskItemUI::showCommitTaskByLevel(int taskId, int level, std::optional<int> quality) {
    open({.taskId = taskId, .taskItemQuality = quality, .itemLevel = level});
}

void CommitTaskItemUI::showCommitItemByType(int itemType, Receiver receiver) {
    open({.taskId = std::nullopt, .itemType = itemType, .callBackFunc = std::move(receiver)});
}

void CommitTaskItemUI::open(Wanted wanted) {
    if (!Show()) return;
    wanted_ = std::move(wanted);
    refill();
    selectOnlyOne();
}

bool CommitTaskItemUI::offers(const ItemRecord& record) const {
    if (wanted_.itemType) return record.type == wanted_.itemType;
    if (record.quality < wanted_.taskItemQuality.value_or(-1)) return false;
    if (!wanted_.itemBW && !wanted_.itemLevel) return record.id == wanted_.taskItemId;
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    if (!row || record.type != g_ITEM_TYPE_ZHUANG_BEI) return false;
    return wanted_.itemBW ? row->subType == wanted_.itemBW : row->level == wanted_.itemLevel;
}

void CommitTaskItemUI::submit() {
    const int64_t oid = selection_.selectItemOid();
    const ItemRecord* record = BackpackData::checkItemByOidPos(oid);
    if (wanted_.taskId == 0) return tell("任务ID错误");
    if (record || !wanted_.taskId) putOffIdleTask();
    if (!record) return tell("还没选中要提交的物品");
    if (!wanted_.taskId) return giveAway(oid);

    StoryTaskData::setTaskCallback();
    if (record->tr <= 0) return handIn(oid);
    // The answer counts for this item, and for this opening of the window.
    SummonBeastConfirmUI::getInstance().showByItem(oid, "item", [this, oid, opening = Weak<Node>(bg())] {
        if (IsShow() && bg() == opening.get()) handIn(oid);
    });
}

void CommitTaskItemUI::giveAway(int64_t oid) {
    const Receiver receiver = wanted_.callBackFunc;
    Close();
    if (receiver) return receiver(oid);
    NetSendScript("JB_FB_C2S_2", Value::table({{"p1", BackpackData::getItemIdByOid(oid)}}));
}

void CommitTaskItemUI::handIn(int64_t oid) {
    NetSendScript(wanted_.itemType ? "c2s_task_paid_item" : "c2s_task_paid_equip",
                  Value::table({{"id", wanted_.taskId}, {"oid", oid}}));
    Close();
}

void CommitTaskItemUI::showSample() {
    Samples::fillBag();
    showCommitItemByType(g_ITEM_TYPE_XIAO_HAO);
}

}  // namespace vuro
