#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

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

std::span<const Row> data();
const Row* getInfo(int index);
const Row* getInfoByName(int type, std::string_view text, int subId = 0);

}  // namespace vuro::titleConf
