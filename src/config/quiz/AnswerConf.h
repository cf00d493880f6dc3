#pragma once

#include <array>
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

using Stage = std::array<Option, 3>;

struct Row {
    int id;
    std::string_view desc;
    SmallList<Stage, 3> option;  // the stages in use, asked one after the other
};

std::span<const Row> data();
const Row* getDataById(int id);

}  // namespace vuro::AnswerConf
