#pragma once

#include "base/Signal.h"
#include "server/Player.h"

// The main story and the errands of the client's StoryTaskConf.
namespace vuro::server {

// A service of the server: `server.service<Story>()`.
struct Story {
    bool told = true;               // false: roles get no tasks, and so no guides and cut-scenes
    Signal<Player&, int> handedIn;  // its id; 0 for an errand that stands on no list of tasks
    Signal<Player&> taskFightWon;   // and no other
    // Is asked first when a task is handed in. True: the task is its own, and it has answered.
    std::function<bool(Player&, int)> commitEventTask;
};

bool holdsTask(const Role& role, int taskId);
// Of a task of the main story; true also where none is told.
bool isPast(const Player& player, int taskId);
bool hasFinishedStory(const Role& role);

bool isInTeachingFight(const Player& player);  // which his client stages alone

// Puts the role at this task of the main story, as a login does: without its cut-scene. For tests and testers.
void jumpToStoryTask(Player& player, int taskId);

// True when a task has answered the click on the NPC, who then offers nothing else.
bool talkAboutTasks(Player& player, int npcId);

}  // namespace vuro::server
