#pragma once

#include <string>

#include "model/rewards/RewardHub.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

// An event that rewards the story tasks of one class. The tasks themselves are held like any other.
class TaskEvent {
public:
    static constexpr int64_t kEventId = 1;

    struct Row {
        int taskID = 0;
        ClaimState state = ClaimState::NotReached;
        std::string_view description;
        std::string progress;
        RewardItems items;
    };

    TaskEvent(int type, int taskClass) : type_(type), taskClass_(taskClass) {}

    void setClaimed(const Value& taskIds);
    void setOpenFlag(const Value& flag);
    void update();  // after any change of the held tasks
    void reset();

    std::vector<Row> getListData() const;  // claimable, under way, claimed
    bool checkRedCircle() const;

    Signal<> changed;

private:
    const int type_, taskClass_;
    int closeFlag = 0;  // 1 while it runs
    std::vector<int> finishTaskData;
};

TaskEvent& taskEvent(int type);

}  // namespace vuro
