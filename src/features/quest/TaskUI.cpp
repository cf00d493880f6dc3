#include "features/quest/TaskUI.h"

#include "config/items/ItemsConf.h"
#include "config/tasks/TaskConf.h"
#include "core/constants/Tasks.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "model/links/Links.h"
#include "model/tasks/StoryTaskData.h"
#include "model/tasks/TaskTexts.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/Tabs.h"
#include "ui/text/RichMarkup.h"
#include "world/player/ObjectManager.h"
#include "world/tasks/TaskActions.h"

namespace vuro {

namespace {

constexpr size_t kShownRewards = 3;
constexpr float kCellSide = 68;
constexpr Vec2 kDotOffset{-8, -8};
constexpr std::string_view kEmptyTexts[] = {"眼下没有任务在身", "暂时没有可接的任务", "今日的目标都完成了",
                                            "成就都已达成"};

std::vector<ItemAmount> withNumbers(std::vector<ItemAmount> items,
                                    std::initializer_list<std::pair<int, int64_t>> numbers) {
    for (const auto& [id, amount] : numbers) {
        if (amount > 0) items.push_back({id, Value(amount).toInt()});
    }
    return items;
}

std::vector<ItemAmount> rewardsOf(const StoryTaskRow& row) {
    return withNumbers(row.itemsFor(ObjectManager::myJobNoSex()),
                       {{kExpItem, row.exp}, {kMoneyItem, row.money}, {kGoldItem, row.gold}, {kCoinItem, row.jinb}});
}

std::vector<ItemAmount> rewardsOf(const TaskRecord& task) {
    if (!task.rwd) return task.row() ? rewardsOf(*task.row()) : std::vector<ItemAmount>();
    // Here `gold` isn't what the task table calls so.
    const TaskReward& given = *task.rwd;
    return withNumbers(given.item, {{kExpItem, given.exp},
                                    {kPetExpItem, given.petexp},
                                    {kMoneyItem, given.money},
                                    {kGoldItem, given.coin},
                                    {kCoinItem, given.gold}});
}

void showRewards(Node& row, std::vector<ItemAmount> rewards) {
    std::erase_if(rewards, [](ItemAmount reward) { return !ItemsConf::getItemsDataByItemId(reward.id); });
    for (size_t i = 0; i < std::min(rewards.size(), kShownRewards); ++i) {
        Node* slot = row.find(valueToString("reward", i + 1));
        ItemGrid* cell = slot->add(Func::createItemGridByItemidAndCount(rewards[i].id, rewards[i].count));
        cell->setScale(kCellSide / cell->width());
        cell->setPosition(slot->size().center());
        cell->showTips();
    }
}

std::string iconOf(const StoryTaskRow* row) {
    return row && row->taskClass == kMainStoryClass ? "quest/story.png" : "res/ui/task/type/5.png";
}

// An errand is given up with the task that leads through such.
const TaskRecord& wholeOf(const TaskRecord& task) {
    const bool isArmys = task.row()->taskClass == kArmyTaskClass;
    if (!isArmys && task.row()->taskClass != kMountainTaskClass) return task;
    const TaskRecord* leader = StoryTaskData::find(isArmys ? kArmyDuty : kMountainTrial);
    return leader ? *leader : task;
}

void askToGiveUp(int taskId, std::string_view title) {
    TipsLayer::Instance().showWarning(valueToString("确定要放弃任务“", title, "”吗？"), [taskId] {
        NetSendScript("c2s_abandon_task", Value::table({{"id", taskId}}));
    });
}

}  // namespace

void TaskUI::AfterCreate() {
    bindTabs(get("tabs"), taskData().curTab, [this](int tab) {
        taskData().curTab = tab;
        update();
        get<ListView>("tasks").jumpToTop();
    });
    watch(StoryTaskData::events().changed, [this] { update(); });
    watch(taskData().changed, [this] { update(); });
    NetSendScript("c2s_can_accept");
    TaskData::c2sGetTaskList();
}

void TaskUI::showTask(int taskId) {
    taskData().curTab = kHeld;
    const Node* row = Show() ? GetChild<Node>(valueToString("task", taskId)) : nullptr;
    if (row) get<ListView>("tasks").scrollTo(*row);
}

void TaskUI::showOffers() {
    taskData().curTab = kOffered;
    Show();
}

void TaskUI::update() {
    auto& list = get<ListView>("tasks");
    list.clear();
    const int tab = taskData().curTab;
    if (tab == kHeld) {
        for (const TaskRecord* task : StoryTaskData::tbTaskSortData()) addHeld(*task);
    } else if (tab == kOffered) {
        for (const int id : StoryTaskData::offered()) {
            if (const StoryTaskRow* row = StoryTaskConf::getDataById(id)) addOffered(*row);
        }
    } else {
        auto goals = taskData().listOf(tab == kDaily ? g_TASK_TYPE_RI_CHANG : g_TASK_TYPE_CHENG_JIU);
        std::ranges::stable_partition(goals, [](const auto& goal) { return goal.complete == TaskData::kClaimable; });
        for (const auto& goal : goals) addGoal(goal);
    }
    setText("txtEmpty", list.entries().empty() ? kEmptyTexts[tab - kHeld] : "");
    Func::SetRedCircle(&get("tabDaily"), taskData().redCircleData(g_TASK_TYPE_RI_CHANG), kDotOffset);
    Func::SetRedCircle(&get("tabAchievements"), taskData().redCircleData(g_TASK_TYPE_CHENG_JIU), kDotOffset);
}

Node& TaskUI::addRow(const Entry& entry) {
    const Ref<Node> row = get("entry").clone();
    row->setName(valueToString("task", entry.id));
    row->setVisible(true);
    row->find<ImageView>("imgKind")->load(entry.icon);
    row->find<Widget>("txtTitle")->setText(entry.title);
    row->find<Widget>("txtDetail")->setText(ToNewRichStr(entry.text));
    showRewards(*row, entry.rewards);
    return *get<ListView>("tasks").append(row);
}

void TaskUI::addAction(Node& row, std::string_view name, std::function<void()> action) {
    row.find(name)->setVisible(true);
    onTap(*row.find<Widget>(name), std::move(action));
}

void TaskUI::addHeld(const TaskRecord& task) {
    const int id = task.taskID;
    const auto texts = StoryTaskData::GetTitleInfo(task);
    const std::string goal = StoryTaskData::homeLine(task);
    const std::string text = task.block || texts.detail == texts.goal ? goal : goal + "<br>#white" + texts.detail;
    Node& row = addRow({id, iconOf(task.row()), texts.title, text, rewardsOf(task)});
    if (task.isReached() && StoryTaskData::isPaidOnTheSpot(task))
        return addAction(row, "btnClaim", [id] { StoryTaskData::commitTask(id); });
    addAction(row, "btnGo", [this, id] {
        Close();
        StoryTaskData::doTaskAction(id);
    });
    if (!task.row()) return;
    const TaskRecord& whole = wholeOf(task);
    if (whole.row()->taskCancel != 1) return;
    addAction(row, "btnGiveUp",
              [whole = whole.taskID, title = StoryTaskData::GetTitleInfo(whole).title] { askToGiveUp(whole, title); });
    row.find("btnGo")->setY(row.height() - row.find("btnGiveUp")->position().y);
}

void TaskUI::addOffered(const StoryTaskRow& task) {
    Node& row =
        addRow({task.taskId, iconOf(&task), std::string(task.taskName), std::string(task.taskDetail), rewardsOf(task)});
    addAction(row, "btnGo", [this, npcId = task.firstNpcId] {
        Close();
        FuncKey::goTo(valueToString("npc_", npcId));
    });
}

void TaskUI::addGoal(const TaskData::Progress& progress) {
    const GoalRow& goal = *TaskConf::getDataById(progress.id);
    Node& row = addRow({goal.id,
                        std::string(goal.url),
                        std::string(goal.name),
                        std::string(goal.des),
                        {goal.reward.begin(), goal.reward.end()}});
    if (progress.complete == TaskData::kClaimable)
        return addAction(row, "btnClaim", [id = goal.id] { TaskData::c2sGetTaskRewads(id); });
    row.find<Widget>("txtProgress")->setText(valueToString(std::min(progress.cur, goal.max), "/", goal.max));
}

void TaskUI::showSample() {
    if (!Show()) return;
    addHeld({.taskID = 2004});
    addHeld({.taskID = 30003, .block = {{.id = 116, .p1 = 301, .count = 1, .endNpcId = 140001}}});
    addGoal({.id = 3, .cur = 40, .complete = TaskData::kClaimable});
    addGoal({.id = 7});
    setText("txtEmpty", "");
}

}  // namespace vuro
