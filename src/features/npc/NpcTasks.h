#pragma once

#include <string>

// What an NPC's menu needs of the story tasks.
namespace vuro::NpcTasks {

std::string nameOf(int taskId);
bool isMainStory(int taskId);
bool hasStoryTalk(int taskId);

void showStoryTalk(int taskId);
bool handIn(int taskId);  // opens the dialog that the task needs, or commits it; false for an unknown task
void commit(int taskId);

}  // namespace vuro::NpcTasks
