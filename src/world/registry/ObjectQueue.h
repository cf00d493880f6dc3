#pragma once

#include "network/Frames.h"
#include "world/registry/ObjectRecord.h"

// Messages about strangers wait here and are applied in their order, one new object each tenth of a second, so that a
// crowd doesn't hold up the frames. The queue exists from the first resetCmd(); until then nothing waits.
namespace vuro::ObjectMng {

void initCmd();
bool tickProcNet();  // false without a queue, and when the frames come too slowly
void resetCmd();
void runCmdList();  // at a map switch: applies what concerns the player and his team, and the waiting frames

void addObjectCmd(ObjectRecord record, bool force = false);  // dropped when more than 50 wait
void addSocketCmd(GameDataPacket packet);
bool addScriptCmd(GameDataPacket& packet);  // only one that names an object for which something waits already
size_t waitingAdds();

// The server's additions and removals, at once or through the queue.
void addSceneObject(ObjectRecord record);
void addAllObject(const Value& records);
void delSceneObjectInTurn(int64_t oid);
void delAllObject(const Value& oids);

void delSceneObject(int64_t oid);                   // at once; refuses the own object
void On_S2C_DEL_ALL_OBJECT(bool keepNpcs = false);  // the server's objects, except the player and his team

}  // namespace vuro::ObjectMng
