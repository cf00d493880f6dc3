#include "features/events/tasks/TaskPage.h"

#include "features/events/parts/EventParts.h"
#include "features/rewards/parts/EventText.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichItems.h"
#include "world/tasks/TaskActions.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

constexpr float kFontSize = 20;

void pursue(const TaskEvent::Row& task) {
    if (!ObjectMng::needsNoLeader()) return;
    if (task.state != ClaimState::NotReached) return;
    const BasePage* const top = BasePage::openPages().back();
    StoryTaskData::doTaskAction(task.taskID);
    if (BasePage::openPages().back() == top) UIManager::closeUI("RewardUI");  // it hides the way
}

void finishRow(Widget& row, const TaskEvent::Row& task) {
    Node& panel = *row.find("taskDescPanel");
    panel.removeChildren();
    Node* text = panel.add(CreateRichItemEx(panel.width(), 0, brownText(task.description, 0), kFontSize));
    text->setPosition(0, (panel.height() - text->height()) / 2);
    showCountedItems(*row.find("itemListPanel"), task.items);
    onRowTap(row, [task] { pursue(task); });
}

}  // namespace

void TaskPage::AfterCreate() {
    list_.attach(get("listPanel"), get("unitPanel"));
    watch(event_.changed, [this] { redraw(); });
}

void TaskPage::refresh() {
    std::vector<RewardRow> rows;
    for (const TaskEvent::Row& task : event_.getListData()) {
        rows.push_back({.count = task.progress,
                        .state = task.state,
                        .claim = [id = task.taskID] { StoryTaskData::commitTask(id); },
                        .finish = [task](Widget& row) { finishRow(row, task); }});
    }
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
    list_.scrollToRow(0);
}

}  // namespace vuro
