#pragma once

#include "model/tasks/TaskData.h"
#include "model/tasks/TaskRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The held tasks, those on offer, the daily goals and the achievements: one list with four tabs.
class TaskUI final : public Page<TaskUI> {
public:
    enum Tab { kHeld = 1, kOffered, kDaily, kAchievements };

    TaskUI() : Page("TaskUI") { setStackPage(); }
    void showTask(int taskId);  // among the held ones
    void showOffers();
    void showSample() override;

private:
    struct Entry {
        int id = 0;
        std::string icon, title, text;
        std::vector<ItemAmount> rewards;
    };

    void AfterCreate() override;
    void update();

    Node& addRow(const Entry& entry);
    void addAction(Node& row, std::string_view name, std::function<void()> action);
    void addHeld(const TaskRecord& task);
    void addOffered(const StoryTaskRow& task);
    void addGoal(const TaskData::Progress& progress);
};

}  // namespace vuro
