#pragma once

#include <cstdint>
#include <functional>
#include <optional>

namespace vuro {

enum class TaskResult { Arrived, Interrupted };
using TaskCallback = std::function<void(TaskResult)>;

// Walking the player somewhere, also across maps, and doing something on arrival. One callback is pending at a time;
// the end of a walk, a map switch or an interruption runs it.
namespace StoryTaskData {

inline std::optional<int> npcid;      // whom the guided walk heads for
inline std::optional<int> waitnpcid;  // his place is reached, but he isn't on the map yet
inline bool patrol = false;

bool hasTaskCallback();
bool canArriveHere();  // the pending one is meant for this map
// Replaces the pending one without running it. It can arrive on the given map only; without one, on the present map.
// None also clears `npcid`, `waitnpcid` and `patrol`.
void setTaskCallback(TaskCallback callback = {}, std::optional<int> mapId = {});
// With `keep` it stays pending, unless it was replaced meanwhile or has cleared itself on arrival.
void triggerTaskCallback(TaskResult result = TaskResult::Arrived, bool keep = false);

// False, and told why, for who would leave his team leader or an instance. GoToNpc and GoToPos ask, and then change
// nothing.
bool mayGo(bool leavesMap);
void GoToNpc(int npcId, TaskCallback callback = {});
void GoToPos(int cellX, int cellY, TaskCallback callback = {});
void transferThen(int mapId, TaskCallback callback);  // which runs on that map
void callbackChickMe(int npcId, TaskResult result);   // the arrival step of a walk that ends in a talk
void chickNpcByNpcid(int npcId);
void AutoTalkToNpc(int npcId);  // he has appeared on the map
void taskTransfer(int mapId);
void sendNpcTransfer(int npcId);

// Whom the player wants to talk to on the map that he is sent to, and where that one stands.
struct TalkAhead {
    int talkToNpcId = 0;
    int talkToNpcMapX = 0, talkToNpcMapY = 0;
};
inline std::optional<TalkAhead> talkAhead;
void changeMapGotoNpc();  // he is there: walks to the NPC and talks, if that one is on the map. Forgets it either way

void removeWalkIcon();  // over the player's head, unless a buff's stands there

}  // namespace StoryTaskData

}  // namespace vuro
