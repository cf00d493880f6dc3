#pragma once

#include <map>
#include <set>
#include <string_view>
#include <vector>

#include "config/guide/GuideConf.h"
#include "config/guide/GuideFightConf.h"
#include "config/guide/GuidestepConf.h"

// The tutorial: which guides are under way, and which step is shown next. A touch moves a guide on.
namespace vuro::Guide {

struct Entry {
    int id = 0, guideid = 0;
    int startstep = 1;
    int curstep = 1;     // the one to show next
    bool doing = false;  // false: it waits at its start step
    int task = 0;
    bool bindtask = false, level = false;
};

struct State {
    std::map<int, Entry> guidelist;                              // by guideid
    std::set<int> levellist;                                     // the finished ones
    std::map<int, std::vector<const GuideFightRow*>> fightlist;  // by task
    std::map<int, int> dolist;                                   // how far a guide that never repeats a step has come
    int currTaskId = 0, currStep = 0;                            // the guide on screen (no task) and its step, or 0
    bool mForce = false;                                         // a mask holds the player to one widget
    bool tempEffect = false;                                     // a task's link has shown step 1, for a while
    bool CheckFlag = false;                                      // every check passes
    bool g_LevelList = false;                                    // the finished ones have come
};
State& state();

const GuidestepRow* shownStep();  // null without one
const GuideRow* getGuideInfoById(int id);
int GetGuideCount();
std::vector<const GuideFightRow*> fightHints(bool ofPet, int bout);  // of the held tasks

// What the server says.
void SetLevelList(std::set<int> finished);
void CheckLevelGuide(int level);
void CheckNewGuide(int taskId);   // it was accepted
void CheckTaskGuide(int taskId);  // its record has come, and it isn't done
void DelTaskGuide(int taskId);

// A task's link "guide_ARG": "reset" starts over, "QuickUseUI" offers an item, and any other text is the notice for
// when the guide can't be shown.
void StartGuideTask(int taskId, std::string_view arg);

bool ShowTaskGuide(bool advance = false);  // true when a step was shown
void RemoveEffect(bool keepHole = false);  // the highlight goes, the guide stays
void Fighting(bool screenFree);
void repeatStep();  // its tap has led to a question, and the player said no
void skipCurGuide();

void clearData();
void Reset();

}  // namespace vuro::Guide
