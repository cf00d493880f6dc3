#pragma once

#include <string_view>

// The goal of every stage of a team instance.
namespace vuro::TeamInstConf {

struct Row {
    int inst = 0, step = 0;
    std::string_view desc;
};

const Row* getTeamInstByStep(int instance, int step);

}  // namespace vuro::TeamInstConf
