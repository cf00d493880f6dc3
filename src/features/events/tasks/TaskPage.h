#pragma once

#include "features/events/tasks/TaskEvent.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"

namespace vuro {

// The tasks of an event. A tap on one that is under way takes its next step.
class TaskPage final : public HubPage {
public:
    TaskPage(std::string layout, TaskEvent& event) : HubPage(std::move(layout)), event_(event) {}

private:
    void AfterCreate() override;
    void refresh() override;

    TaskEvent& event_;
    RewardList list_;
};

}  // namespace vuro
