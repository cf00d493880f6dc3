#pragma once

#include <span>
#include <string_view>
#include <vector>

// Advice after a defeat in the tower.
namespace vuro::TowerChallengeLoseConfig {

struct Row {
    int index = 0;
    int level = 0;  // the floor
    std::string_view title, tips;
    std::string_view iconName;  // without ".png"
    std::string_view goType;    // link key
    int starNumber = 0, lv = 0;
    int isClose = 0;  // 1: never offered
};

std::span<const Row> data();
std::vector<const Row*> getDataByLevel(int floor);

}  // namespace vuro::TowerChallengeLoseConfig
