#pragma once

#include <string_view>

#include "base/Geometry.h"

namespace vuro {

// Where a panel of the home screen stands, outside a fight and in one.
struct HomeFightPosRow {
    std::string_view panel;
    Vec2 nofight, fight;
};

namespace HomeFightPosConf {
const HomeFightPosRow* getInfo(std::string_view panel);
}  // namespace HomeFightPosConf

}  // namespace vuro
