#pragma once

#include <optional>
#include <string_view>

// The talks of story tasks. "The NPC" is the one that was clicked last.
namespace vuro::StoryTaskData {

void showStoryTalkByTaskId(int taskId);  // a task without a talk is confirmed at once
void sendConfirmTalk(int taskId);        // and forgets the NPC
bool checkNpcId(int npcId);              // opens the talk of a held task that begins or ends at him, if it has one

// With a task, the talk's end confirms it.
void showNpcStoryTalkUI(int talkId, std::optional<int> taskId = {});
void showNpcTalkUI(std::string_view text, std::string_view name, int shape);
void showMeTalkUI(std::string_view text);
void showNpcFightConfirmUI();

void sendTalkToNpc();  // ends the talk of checkNpcId
void sendTalkToNpcActionType(int action);
void sendTeachFight();

}  // namespace vuro::StoryTaskData
