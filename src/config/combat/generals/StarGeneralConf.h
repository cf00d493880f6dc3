#pragma once

#include <array>
#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// A hero who fights beside the player, at the player's level.
struct StarGeneralRow {
    static constexpr int kFirstLevel = 35, kLevelStep = 5, kSteps = 15, kAttributes = 9;

    int id = 0;
    std::string_view name;
    int job = 0;  // of JobNameConf
    std::string_view jobName;
    int shape = 0;  // body
    int star = 3;   // of five
    std::string_view desc, desc2;
    int descImg = 10;
    int unlockNeed7 = 30, unlockNeed30 = 120, unlockNeedEver = 480;
    SmallList<int, 4> skills;
    std::array<int, 3 * kSteps * kAttributes> attrArr{};  // triples: level, attribute index, value

    // As of the last step that the level has reached; below the first step in proportion to the level.
    int attribute(int index, int level) const;
};

namespace StarGeneralConf {

std::span<const StarGeneralRow> data();
const StarGeneralRow* getInfoByIndex(int id);

}  // namespace StarGeneralConf

struct StarGeneralStoryRow {
    int index = 0;  // from 1
    int id = 0;
    std::string_view name;
    std::string_view shortDesc = "(解锁第五章显示人物故事)";  // while the story is locked
    std::string_view longDesc;                                // paragraphs are separated by "/n"
};

namespace starGeneralStoryData {
const StarGeneralStoryRow* getStoryDataById(int id);
}

}  // namespace vuro
