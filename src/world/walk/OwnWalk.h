#pragma once

#include "world/registry/ObjectMng.h"

// The own player walks on the client; this tells the server, sparingly, and keeps his team with him.
namespace vuro::ObjectMng {

bool meIsMember();  // follows a leader, so may neither walk nor talk to NPCs

// For what would part him from his leader: false, and told so, while he follows one.
inline constexpr char kNotWhileFollowing[] = "正在跟随队长（可在队伍面板暂离或退出队伍）";
bool needsNoLeader();

void sendWalkTo(BaseObject& object, std::string text);  // at once, then at most the newest each half second
void sendMovePos(BaseObject& object, Cell cell);        // of the player, his group and his pet; also tries the doors
void sendPetPos(const KMBaseObject& pet);
void checkTeamMapObject();  // asks for the members that are missing on the map, at most each 3 s

// A walk equal to the last is not sent, until this is called.
void forgetLastWalk();

void listenToWalks();
void resetOwnWalk();

}  // namespace vuro::ObjectMng
