#pragma once

#include <cstdint>
#include <string_view>

namespace vuro {

// What the value of a template's parameter means.
enum class TaskParameter { Unused, Npc, Item, Pet, Recoloured, Quality, ItemKind, EquipPart, Number };

// The texts and windows of a generated task.
struct TaskTempRow {
    int id = 0;
    std::string_view title;
    TaskParameter p1{}, p2{}, p3{};
    std::string_view openui1;  // where the goal is had: "Item" or "Market"
    std::string_view openui2;  // the hand-in window: "CommitTaskItemUI" or "SummonBeastSubmit"
    std::string_view msg, desc = msg;
};

namespace TaskTempConf {

inline constexpr int kFindPerson = 114, kFight = 115, kFetch = 116, kUseItem = 117, kPray = 118, kPatrol = 119;
inline constexpr int kFindPet = 153, kFindItem = 155, kFindKind = 158, kFindPart = 159, kFindLevel = 187;
inline constexpr int kLayFormation = 162, kReadOut = 163;

const TaskTempRow* getConf(int64_t id);

}  // namespace TaskTempConf

}  // namespace vuro
