/*
 * Describes a kind of house and looks one up by its id; the row returned is read-only and shared.
 */
#pragma once

#include <string_view>

namespace vuro {

// A kind of house.
struct HouseRow {
    int id = 0;
    std::string_view name;
    int buylv = 0, buymoney = 0;
    int maxjjcnt = 0, maxmoney = 0, taskaddss = 0, taskminmoney = 0;
    std::string_view desc;
};

namespace houseConf {
const HouseRow* getInfo(int id);
}

}  // namespace vuro
