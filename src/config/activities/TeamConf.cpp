/*
 * Keeps the targets of a team in one fixed table. getTeamInfo finds a single target by type and
 * sub-type, while getAllTeamListData gathers those open to a level into groups. The table's order
 * decides the order of the groups and of the entries in each.
 */
#include "config/activities/TeamConf.h"

#include <algorithm>
#include <iterator>

namespace vuro::TeamConf {
namespace {

// In the order in which they are listed.
constexpr Row kRows[] = {
    {1, kNoTarget, "无", kNoTarget, "无", 1},
    {2, 1, "剧情任务", 1, "20级剧情", 20},
    {3, 1, "剧情任务", 2, "30级剧情", 30},
    {4, 1, "剧情任务", 3, "40级剧情", 40},
    {5, 1, "剧情任务", 4, "50级剧情", 50},
    {6, 1, "剧情任务", 5, "60级剧情", 60},
    {12, 2, "降妖除魔", 1, "降妖除魔", 20},
    {13, 3, "斩将曜穹", 1, "斩将曜穹-普通", 25},
    {14, 3, "斩将曜穹", 2, "斩将曜穹-困难", 25},
    {19, 4, "剿灭幻魔", 1, "西岐山幻魔", 35},
    {20, 4, "剿灭幻魔", 2, "临潼关幻魔", 55},
    {22, 7, "酒池肉林", 1, "酒池肉林", 48},
    {23, 5, "限时活动", 1, "英雄大会", 50, 69, 2004, "周一、四21:00-23:00"},
    {26, 6, "论道大会", 1, "论道大会1星", 35},
    {27, 6, "论道大会", 2, "论道大会2星", 45},
    {28, 6, "论道大会", 3, "论道大会3星", 55},
    {29, 8, "野外练级", 1, "野外练级", 5},
    {30, 12, "节日活动", 6, "神兽下凡", 35, 69, 10031, "开服前三天的8点~23点"},
    {38, 14, "闯五关", 1, "闯五关", 60},
    {35, 11, "镇魔卫道", 1, "镇魔卫道", 70, 139, 0, "每天8:00-23:00"},
    {100, 1003, "召唤兽修炼", 1, "召唤兽修炼", 55, 68},
    {101, 1004, "支线任务", 1, "龟灵圣母试炼", 35},
    {102, 1004, "支线任务", 2, "云中子试炼", 45},
};

}  // namespace

// Both numbers must match, since several rows can share a type. An unknown pair gives null.
const Row* getTeamInfo(int type, int subType) {
    const Row* found =
        std::ranges::find_if(kRows, [&](const Row& row) { return row.mtype == type && row.subType == subType; });
    return found == std::end(kRows) ? nullptr : found;
}

std::vector<Group> getAllTeamListData(int level) {
    std::vector<Group> groups;
    for (const Row& row : kRows) {
        // Only the lower bound counts here: level 5 gets the groups 无 and 野外练级, and a level below
        // 1 gets none.
        if (row.minLevel > level) continue;
        auto group = std::ranges::find(groups, row.mtype, &Group::type);
        // The vector may move when it grows, so the iterator is taken anew from insert.
        if (group == groups.end()) group = groups.insert(group, {row.mtype, row.name});
        if (row.subType != 0) group->list.push_back({row.subName, row.mtype, row.subType});
    }
    return groups;
}

}  // namespace vuro::TeamConf
