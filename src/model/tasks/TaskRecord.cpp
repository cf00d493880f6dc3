/*
 * Turns the server's tables into task records, with their reward, template, patrol and NPC parts.
 * TaskRecord::read reads the plain fields first and then each optional part, if its table is
 * there. Whether a part is present matters to the readers: a record with a template block, for
 * instance, gets its texts from the template instead of its own row.
 */
#include "model/tasks/TaskRecord.h"

namespace vuro {

namespace {

TaskReward readReward(const Value& rwd) {
    TaskReward reward{.exp = rwd["exp"].toInt64(),
                      .petexp = rwd["petexp"].toInt64(),
                      .money = rwd["money"].toInt64(),
                      .gold = rwd["gold"].toInt64(),
                      .coin = rwd["coin"].toInt64()};
    // Each item is a tuple of id and amount; an amount that is missing counts as 1.
    for (const Value& item : rwd["item"].items()) reward.item.push_back({item[1].toInt(), item[2].toInt(1)});
    return reward;
}

}  // namespace

TaskTemplateBlock TaskTemplateBlock::read(const Value& block) {
    // Optional values keep "not sent" apart from 0, which the texts treat differently. The NPC ids
    // do without, as 0 already stands for no NPC.
    TaskTemplateBlock read{.id = block["1"].maybeInt(),
                           .p1 = block["2"].maybeInt(),
                           .p2 = block["3"].maybeInt(),
                           .p3 = block["4"].maybeInt(),
                           .count = block["5"].maybeInt(),
                           .beginNpcId = block["6"].toInt(),
                           .endNpcId = block["7"].toInt()};
    // A place needs all three numbers: map, x and y. Any other length leaves it empty, and the
    // task's texts then name no map.
    if (const Value& place = block["8"]; place.length() == 3 && place.has(1))
        read.place = {place[1].toInt(), place[2].toInt(), place[3].toInt()};
    return read;
}

PatrolBlock PatrolBlock::read(const Value& block) {
    PatrolBlock read{.id = block["id"].toInt(), .flag = block["flag"].toInt() == 1};
    for (const Value& point : block["pt"].items()) read.pt.push_back({point[1].toInt(), point[2].toInt()});
    return read;
}

// pIndex and weight keep their defaults here; StoryTaskData::store fills them in.
TaskRecord TaskRecord::read(const Value& named) {
    TaskRecord task{.taskID = named["taskID"].toInt(),
                    .taskType = named["taskType"].toInt(),
                    .status = named["status"].toInt(),
                    .cur = named["cur"].toInt(),
                    .total = named["total"].toInt(),
                    .cnt = named["cnt"].toInt(),
                    .t_cnt = named["t_cnt"].toInt(),
                    .over20 = named["over20"].toInt(),
                    .autoClk = named["autoClk"].toInt() == 1,
                    .hasOwnNpc = named["20"].isTable(),
                    .del = named["del"].isTruthy()};
    if (named["rwd"].isTable()) task.rwd = readReward(named["rwd"]);
    if (named["11"].isTable()) task.block = TaskTemplateBlock::read(named["11"]);
    if (named["ptrl"].isTable()) task.ptrl = PatrolBlock::read(named["ptrl"]);
    // The task's own NPC has to go in before the others, as hasOwnNpc speaks of the first in the
    // list.
    if (task.hasOwnNpc) task.npcs.push_back(named["20"]);
    for (const Value& npc : named["21"].items()) task.npcs.push_back(npc);
    return task;
}

}  // namespace vuro
