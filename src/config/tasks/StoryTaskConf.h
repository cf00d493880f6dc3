#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "config/ItemAmount.h"
#include "config/SmallList.h"

namespace vuro {

inline constexpr int kMainStoryClass = 1, kSideTaskClass = 2, kMountainTaskClass = 3, kArmyTaskClass = 4;
inline constexpr int kMountainTrial = 17521, kArmyDuty = 30010;  // lead through the errands of those two
inline constexpr int kHardestChallenge = 3;                      // its stars
inline constexpr int kFirstSchoolChallenge = 30031;              // of one star; two and three follow
inline constexpr int kDefaultTaskWeight = 10000;

struct StoryTaskRow {
    static constexpr int kBuysItem = 2;                        // taskType
    static constexpr int kNeverDriven = 1, kStartsDriver = 2;  // skipAutoTask

    struct Reward {
        int job = 0;  // a job class; 0: all
        int itemId = 0, count = 1;
    };

    int taskId = 0;
    std::string_view taskName, taskDes, taskDetail;
    std::string_view schedule;  // every "n" stands for the progress

    int taskClass = kMainStoryClass, taskType = 0;
    int effect = 1, uiFlg = 0, recommend = 1;
    int taskCancel = 0;  // 1: it can be given up
    int taskWeight = 1;  // lists put smaller ones first
    int tasklevel = 0;   // from which an idle player starts it; below 0: never

    int firstNpcId = 0, lastNpcId = 0;
    int taskTalkid = 0;
    std::string_view talkAutoSelect;  // the idle driver takes the option whose label holds this
    int acceptNpcId = 0;
    std::string_view acceptTalk;
    int acceptSoundId = 0;
    std::string_view finishTalk;
    int finishSoundId = 0;
    std::string_view lastNpcTalk, lastMeTalk;  // before the hand-in

    std::string_view action, afterAction;  // a link
    int taskChick = 0;                     // it is fulfilled through the held task of this class
    SmallList<int, 4> taskTuiJian;         // a level, and the activities that lead there
    int closeAllUI = 0;
    int closeAllUIDelayTime = 0;  // hundredths of a second
    std::string_view finishEffect = "0";

    int exp = 0, money = 0, gold = 0, jinb = 0, petexp = 0;
    SmallList<Reward, 6> rewards;

    SmallList<int, 2> nextTaskId;
    int skipAutoTask = 0;
    SmallList<std::string_view, 2> waitWnd;

    std::vector<ItemAmount> itemsFor(int jobClass) const;
};

namespace StoryTaskConf {
const StoryTaskRow* getDataById(int64_t taskId);
std::span<const StoryTaskRow> mainStory();   // in the order in which it is played
std::span<const StoryTaskRow> eventTasks();  // of the two events that reward tasks
std::span<const StoryTaskRow> errands();     // all other rows
}  // namespace StoryTaskConf

std::string_view GetTaskTypeByClass(int taskClass);

}  // namespace vuro
