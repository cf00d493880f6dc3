#pragma once

#include <array>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/world/RowText.h"

// The tiers of the dungeons of FbEnterConf.
namespace vuro::FbMissionConf {

struct Row {
    std::string_view name, difficulty;
    int openLevel = 0, energy = 0;
    RowText url;                 // picture of the tier
    std::array<int, 6> enemy{};  // by position; 0: nobody
    SmallList<ItemAmount, 1> rewards;
    std::string_view desc;  // written in runs
};

const Row* getDataById(int id);

}  // namespace vuro::FbMissionConf
