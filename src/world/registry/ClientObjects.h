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
void AddTaskNpcList(int64_t taskId, std::span<const Value> records);
std::optional<TaskObject> GetTaskObjectByNpcid(int64_t npcId);
bool IsTaskNpc(int64_t oid);
void DelTaskNpcInfo(int64_t taskId, int64_t oid);  // the object stays
void DelSameNameNpc(std::string_view name);
void DelTaskNpc(int64_t taskId);
void DelAllTaskNpcs();

inline constexpr int kFurnitureTouches = EMessageObjectTouchObject | EMessageObjectTouchBeganObject |
                                         EMessageObjectTouchMovedObject | EMessageObjectTouchCancelledObject;

void onAddHouseObject(const Value& record);
void DelAllFurniture();

}  // namespace vuro::ObjectMng
