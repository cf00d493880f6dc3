#pragma once

#include <array>
#include <string_view>

namespace vuro {

// A fashion, in two variants. Its bonus counts once it is unlocked, worn or not.
struct ShiZhuangRow {
    struct Bonus {
        int index = 0, amount = 0;
    };

    int id = 0;
    std::string_view name;
    std::array<int, 2> icon{}, body{};
    std::array<int, 6> unlockid{};
    Bonus attr;
    std::array<std::string_view, 2> desc;
};

namespace ShiZhuangConf {
const ShiZhuangRow* getInfo(int id);
}

}  // namespace vuro
