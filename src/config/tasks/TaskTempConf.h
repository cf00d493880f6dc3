/*
 * Defines the templates for the texts of generated tasks and finds one by its id. A row's
 * parameters say how to read the task's values, and its texts carry the places for them. Ids, rows
 * and lookup depend on each other: a new kind needs a constant, and a row at the place its number
 * demands.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// What the value of a template's parameter means.
enum class TaskParameter { Unused, Npc, Item, Pet, Recoloured, Quality, ItemKind, EquipPart, Number };

// The texts and windows of a generated task.
struct TaskTempRow {
    int id = 0;
    std::string_view title;
    // Value-initialised to Unused, which has to remain the first enumerator for that. No row sets
    // p3.
    TaskParameter p1{}, p2{}, p3{};
    std::string_view openui1;  // where the goal is had: "Item" or "Market"
    std::string_view openui2;  // the hand-in window: "CommitTaskItemUI" or "SummonBeastSubmit"
    // `desc` takes the value of `msg` unless a row sets it, which works because `msg` is declared
    // first. Only kUseItem has a `desc` of its own.
    std::string_view msg, desc = msg;
};

namespace TaskTempConf {

inline constexpr int kFindPerson = 114, kFight = 115, kFetch = 116, kUseItem = 117, kPray = 118, kPatrol = 119;
// kFindLevel is 187 and so comes after both ids of the next line in the table, which goes by
// number.
inline constexpr int kFindPet = 153, kFindItem = 155, kFindKind = 158, kFindPart = 159, kFindLevel = 187;
inline constexpr int kLayFormation = 162, kReadOut = 163;

using enum TaskParameter;

inline constexpr std::string_view kOfQuality = "#white找<22|01>#p2#white或以上品质的<22|01>#p1#white给#yellow#npcend";

constexpr TaskTempRow fromMarket(int id, TaskParameter p1, TaskParameter p2, std::string_view msg) {
    return {
        .id = id, .title = "寻物", .p1 = p1, .p2 = p2, .openui1 = "Market", .openui2 = "CommitTaskItemUI", .msg = msg};
}

// In kFindLevel p1 is a plain number within the text: 30 reads as 30级装备, equipment of level 30.
inline constexpr TaskTempRow kRows[] = {
    {.id = kFindPerson, .title = "寻人", .p1 = Npc, .msg = "#white寻找#yellow#p1"},
    {.id = kFight, .title = "战斗", .p1 = Npc, .msg = "#white打败#yellow#p1"},
    {.id = kFetch,
     .title = "寻物",
     .p1 = Item,
     .openui1 = "Item",
     .msg = "#white找到<22|01>#cnt#white个<22|01>#p1#white给#yellow#npcend"},
    {.id = kUseItem,
     .title = "使用物品",
     .msg = "#white到#yellow#map#white使用物品",
     .desc = "#white到#yellow#map#white布阵"},
    {.id = kPray, .title = "祈雪", .p1 = Npc, .msg = "#white向#yellow#p1#white祈雪"},
    {.id = kPatrol, .title = "巡逻", .msg = "#white到#yellow#map#white巡逻"},
    {.id = kFindPet,
     .title = "寻宠",
     .p1 = Pet,
     .p2 = Recoloured,
     .openui1 = "Item",
     .openui2 = "SummonBeastSubmit",
     .msg = "#white找到#yellow#p2<22|01>#p1#white给#yellow#npcend"},
    fromMarket(kFindItem, Item, Quality, kOfQuality),
    fromMarket(kFindKind, ItemKind, Unused, "#white找到<22|01>#p1#white给#yellow#npcend"),
    fromMarket(kFindPart, EquipPart, Quality, kOfQuality),
    {.id = kLayFormation, .title = "布阵", .msg = "#white到#yellow#map#white布阵"},
    {.id = kReadOut, .title = "宣旨", .msg = "#white到#yellow#map#white宣旨"},
    fromMarket(kFindLevel, Number, Quality,
               "#white找<22|01>#p2#white或以上品质的<22|01>#p1#white级装备给#yellow#npcend"),
};
static_assert(Table::isSorted(kRows));

constexpr const TaskTempRow* getConf(int64_t id) { return Table::find(kRows, id); }

}  // namespace TaskTempConf

}  // namespace vuro
