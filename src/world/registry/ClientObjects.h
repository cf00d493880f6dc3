#pragma once

#include "world/registry/ObjectMng.h"

// Objects that the client places itself: the NPCs that exist for one task only, and furniture.
namespace vuro::ObjectMng {

struct TaskObject {
    int64_t taskId = 0;
    BaseObject* object = nullptr;
};

// Records of other maps are ignored. An NPC that another task has placed moves over to this one.
void AddTaskNpc(int64_t taskId, const Value& record);
void AddTaskNpcList(int64_t taskId, const Value& records);
std::optional<TaskObject> GetTaskObjectByNpcid(int64_t npcId);
bool IsTaskNpc(int64_t oid);
void DelTaskNpcInfo(int64_t taskId, int64_t oid);  // the object stays
void DelSameNameNpc(std::string_view name);
void DelTaskNpc(int64_t taskId);
void DelAllTaskNpcs();

inline constexpr int kFurnitureTouches = EMessageObjectTouchObject | EMessageObjectTouchBeganObject |
                                         EMessageObjectTouchMovedObject | EMessageObjectTouchCancelledObject;

struct Furniture final : ObjectComponent {
    explicit Furniture(BaseObject&) {}

    int mItemId = 0;
    int mSide = 0;  // 1: it hangs on a wall
    bool fornitureNoBlock = false;
};

// The table "fornitureConf" and "HouseMObject", which gives a piece its block object and checks its place, belong to
// the house and go by name. The members of the latter take the piece's id first.
void onAddHouseObject(const Value& record);
void DelAllFurniture();

}  // namespace vuro::ObjectMng
