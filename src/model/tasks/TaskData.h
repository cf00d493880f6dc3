#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// Achievements, daily goals and the daily sign-in.
class TaskData {
public:
    static constexpr int kRemoved = -1, kClaimable = 1;  // states

    struct Progress {
        int id = 0;  // of TaskConf
        int cur = 0, complete = 0;
        int top = 0;
    };
    struct SignTarget {
        int need = 0;    // days
        Value itemInfo;  // a list of item tuples
        int state = 0;
    };

    void s2cGetData(const std::vector<Progress>& all);
    void s2cUpdataTask(const std::vector<Progress>& rows);
    void s2cTaskRewards(int actionId);  // it has been claimed

    std::vector<Progress> listOf(int category) const;  // by `top`
    std::optional<int> getTaskCurCount(int id) const;
    std::optional<int> getTaskComplete(int id) const;
    std::optional<int> findWhereTaskIdIn(int id) const;
    bool redCircleData(int category) const;  // something in it can be claimed
    bool hasClaimable() const;

    static void c2sGetTaskList();
    static void c2sGetTaskRewads(int id);
    static void c2sGetFreeEnergy();

    void s2cDailySignInfo(int days, bool signedToday, std::map<int, SignTarget> targets);
    void s2cSignDays(int days);
    bool isSignTargetRed() const;
    bool isSignRed() const { return signKnown_ && (!isSigned || isSignTargetRed()); }
    // Asks once a login. The first call's `known` runs when the answer has come, a later one's at once.
    void dailySignInfo(std::function<void()> known = {});
    static void dailySignDoSign();

    void reset();

    int signDays = 0;
    bool isSigned = false;             // today
    std::map<int, SignTarget> target;  // 1 to 5
    int curTab = 1;                    // of the task window

    Signal<> changed, signChanged;

private:
    void updateTask(Progress row);

    std::map<int, Progress> data;
    bool askSignInfoB = false, signKnown_ = false;
    std::function<void()> signCallFun;
};

TaskData& taskData();

}  // namespace vuro
