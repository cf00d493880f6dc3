#pragma once

#include <array>
#include <optional>
#include <string_view>

// Star training: each general lights seven stars on each of four maps.
namespace vuro {

struct StarMapRow {
    int id = 0;
    std::array<int, 14> posArr{};  // x and y of each star
};

namespace StarGeneralStarMapConf {
const StarMapRow* getInfoById(int id);
}

struct StarGeneralTrainRow {
    using Grant = std::array<int, 2>;  // attribute index, stored value

    int id = 0;  // the general
    int map = 0;
    int skillId = 0;  // comes with the seventh star
    std::array<std::string_view, 7> descArr;
    std::array<int, 42> itemArr{};  // three pairs of item and count for each star
    Grant star1{}, star2{}, star3{}, star4{}, star5{}, star6{}, star7{};
};

namespace StarGeneralTrainConf {
std::optional<StarGeneralTrainRow> getInfoByIndex(std::string_view key);  // general and map: "20000_1"
}

}  // namespace vuro
