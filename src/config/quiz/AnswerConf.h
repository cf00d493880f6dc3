#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

// The quiz that is answered by pointing at figures.
namespace vuro::AnswerConf {

struct Look {
    int body = 0;
    int hair = 0, weapon = 0, wing = 0, mount = 0;  // 0: not applied
};

struct Option {
    Look look;
    std::string_view name;
    bool right = false;
};

using Stage = SmallList<Option, 3>;

struct Row {
    int id;
    std::string_view desc;
    Stage option_1, option_2, option_3;

    // Those in use, which are asked one after the other.
    constexpr SmallList<Stage, 3> stages() const {
        SmallList<Stage, 3> used;
        for (const Stage& stage : {option_1, option_2, option_3}) {
            if (stage.size() >= 2) used.push_back(stage);
        }
        return used;
    }
};

std::span<const Row> data();
const Row* getDataById(int id);

}  // namespace vuro::AnswerConf
