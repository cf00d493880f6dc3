#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// The titles that players wear.
namespace vuro::titleConf {

inline constexpr int kRankingType = 3, kGuildType = 4;

struct Bonus {
    int attribute = 0, amount = 0;
};

struct Row {
    int index;
    std::string_view name;  // the whole text of a ranking title; of any other, its ending
    std::string_view desc;
    int mtype, tid;
    int effectid;  // shown over the head in place of the text; 0: none
    int addtext;   // 1: the text is written on the effect
    std::string_view get;
    SmallList<Bonus, 3> attr;  // the same for the job classes 1 to 5 and 7
};

constexpr Row ranking(int index, std::string_view name, int effect, std::string_view get, SmallList<Bonus, 3> attr) {
    return {index, name, name, kRankingType, 0, effect, 0, get, attr};
}

inline constexpr Row kRows[] = {
    ranking(1, "冲级达人", 200130, "等级排名前20", {{6, 10}, {1, 1}}),
    ranking(2, "炼器大师", 200135, "器魂排名前20", {{6, 10}, {2, 1}}),
    ranking(3, "造化圣手", 200138, "法器排名前20", {{6, 10}, {3, 1}}),
    ranking(4, "一骑绝尘", 200134, "坐骑排名前20", {{6, 10}, {9, 2}, {11, 2}}),
    ranking(5, "驯兽之王", 200136, "召唤兽排名前5", {{6, 50}, {9, 10}, {11, 10}}),
    ranking(6, "珠光宝气", 200139, "宝石排名前20", {{6, 10}, {9, 2}, {11, 2}}),
    ranking(7, "一代宗师", 200137, "战力排名前3", {{6, 100}, {9, 20}, {11, 20}}),
    {8, "帮主", "一帮之主", kGuildType, 0, 200131, 1, "成为帮主"},
};
static_assert(Table::isSorted(kRows, &Row::index));

inline bool matches(const Row& row, std::string_view text, int subId) {
    if (row.mtype == kRankingType) return text == row.name;
    return row.tid == subId && text.ends_with(row.name) && !(row.name == "帮主" && text.ends_with("副帮主"));
}

constexpr std::span<const Row> data() { return kRows; }

constexpr const Row* getInfo(int index) { return Table::find(kRows, index, &Row::index); }

inline const Row* getInfoByName(int type, std::string_view text, int subId = 0) {
    const auto found =
        std::ranges::find_if(kRows, [&](const Row& row) { return row.mtype == type && matches(row, text, subId); });
    return found == std::end(kRows) ? nullptr : found;
}

}  // namespace vuro::titleConf
