#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "config/Table.h"

// The skill tree of the cross-server brawl: three groups of six positions.
namespace vuro::DLDTTSkillConf {

struct Row {
    int skillId, index;
    int sType, posIdx;  // group and position
    int step, lvMax;
    int job;  // job class; 0 for all
};

// By group and position. In the second group, each class has its own skill wherever a skill has one level.
inline constexpr auto data = [] {
    constexpr int kSteps[] = {1, 2, 2, 3, 4, 4};
    std::array<Row, 42> rows{};
    int index = 0;
    for (int group = 1; group <= 3; ++group) {
        for (int position = 1; position <= 6; ++position) {
            const int lvMax = position == 1 || position == 4 ? 5 : 1;
            const bool byClass = group == 2 && lvMax == 1;
            for (int i = 0; i < (byClass ? 7 : 1); ++i, ++index) {
                const int skill = 90600 + 100 * group + 10 * i + position - 1;
                rows.at(static_cast<size_t>(index)) = {skill, index + 1,          group, position, kSteps[position - 1],
                                                       lvMax, byClass ? i + 1 : 0};
            }
        }
    }
    return rows;
}();
static_assert(Table::isNumbered(data, &Row::index));

inline std::vector<const Row*> getDataByJob(int jobClass, int group) {
    return Table::select(data,
                         [=](const Row& row) { return row.sType == group && (row.job == 0 || row.job == jobClass); });
}

constexpr const Row* getSkillInfoBySkillId(int skillId) {
    const auto found = std::ranges::find(data, skillId, &Row::skillId);
    return found == data.end() ? nullptr : &*found;
}

}  // namespace vuro::DLDTTSkillConf
