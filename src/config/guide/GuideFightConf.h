#pragma once

#include <vector>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// What the tutorial points at in the fights of a task: `me…` for the role, `pet…` for its pet.
struct GuideFightRow {
    using Bouts = SmallList<int, 2>;  // {0}: all

    int taskid = 0;
    int mecmd = 0;
    Bouts meround;
    int metarget = 0;        // an enemy's position, from 0
    SmallList<int, 7> meid;  // a skill for each pair of jobs
    int petcmd = 0;
    Bouts petround{0};
    int pettarget = 0;
    SmallList<int, 1> petid{0};
};

namespace GuideFightConf {

inline constexpr GuideFightRow data[] = {
    {16010, 4, {1}, 1, {1001, 2201, 3001, 4001, 5201, 6001, 70001}, 4, {1}, 1, {80400}},
    {17508, 4, {1}, 1, {1001, 2201, 3001, 4001, 5201, 6001, 70001}},
    {2008, 4, {1}, 1, {1001, 2201, 6001, 4001, 5201, 6001, 70001}},
    {2008, 10, {2}, 1, {1001, 2201, 6001, 4001, 5201, 6001, 70001}},
};

inline std::vector<const GuideFightRow*> getFightInfo(int taskId) {
    return Table::select(data, [taskId](const GuideFightRow& row) { return row.taskid == taskId; });
}

}  // namespace GuideFightConf

}  // namespace vuro
