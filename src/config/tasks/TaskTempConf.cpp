/*
 * Describes each kind of generated task by a template, which getConf looks up by its id: the
 * title, the meaning of its parameters, the windows and the texts with placeholders. A text holds
 * #p1 or #p2 exactly where the row gives that parameter a meaning, so the two have to change
 * together.
 */
#include "config/tasks/TaskTempConf.h"

#include "config/Table.h"

namespace vuro::TaskTempConf {
namespace {

using enum TaskParameter;

// Serves both kFindItem and kFindPart, whose p2 is a Quality alike.
constexpr std::string_view kOfQuality = "#white找<22|01>#p2#white或以上品质的<22|01>#p1#white给#yellow#npcend";

// Leaves out `desc`, which then takes over `msg` by the default in TaskTempRow.
constexpr TaskTempRow fromMarket(int id, TaskParameter p1, TaskParameter p2, std::string_view msg) {
    return {
        .id = id, .title = "寻物", .p1 = p1, .p2 = p2, .openui1 = "Market", .openui2 = "CommitTaskItemUI", .msg = msg};
}

constexpr TaskTempRow kRows[] = {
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

}  // namespace

// Null for an id without a template, such as 120.
const TaskTempRow* getConf(int64_t id) { return Table::find(kRows, id); }

}  // namespace vuro::TaskTempConf
