#pragma once

#include "world/registry/ObjectMng.h"
#include "world/registry/ObjectRecord.h"

namespace vuro {

// Who wanted a walk: the `source` of KMBaseObject::GotoPos.
inline constexpr int kWalkByFeature = 1, kWalkByTap = 2, kWalkByServer = 10;

}  // namespace vuro

namespace vuro::ObjectMng {

// Stops `offset` cells short. During a fight the object is there at once.
void ObjectMoveTo(KMBaseObject* object, int cellX, int cellY, int offset = 0, bool append = false, int source = 0);

void sceneObjectWalkTo(const Value& message);
void resetObjectPos(const Value& message);
bool checkObjectTimeWalkto(KMBaseObject* object, const WalkOrder& order);  // true: it has taken the walk over
void resetTeamMemberPos(const KMBaseObject* leader, int64_t memberOid, int offset = 4);

}  // namespace vuro::ObjectMng
