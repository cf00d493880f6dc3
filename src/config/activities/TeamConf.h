#pragma once

#include <string_view>
#include <vector>

// What a team can be formed for.
namespace vuro::TeamConf {

inline constexpr int kNoTarget = 10000;  // as type and as sub-type
inline constexpr int kSeats = 5;

struct Row {
    int index, mtype;
    std::string_view name;
    int subType;
    std::string_view subName;
    int minLevel, maxLevel = 69;
    int actId = 0;  // the timed activity to which it belongs
    std::string_view timeStr = "全天";
    int actType = 0;
};

struct Entry {
    std::string_view name;
    int type, subType;
};

struct Group {
    int type;
    std::string_view name;
    bool bShow = false;
    std::vector<Entry> list;
};

const Row* getTeamInfo(int type, int subType);
std::vector<Group> getAllTeamListData(int level);  // the targets that this level has reached, by type

}  // namespace vuro::TeamConf
