#pragma once

#include <array>
#include <span>
#include <string_view>

namespace vuro {

struct WingRow {
    int id = 0;
    std::string_view name;
    std::array<int, 1> body{};  // a model, or a frame animation
};

namespace WingConf {
std::span<const WingRow> getData();
const WingRow* getDataById(int id);
}  // namespace WingConf

}  // namespace vuro
