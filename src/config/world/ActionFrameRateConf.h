#pragma once

#include <string_view>

#include "config/world/RowText.h"

namespace vuro {

struct FrameRateRow {
    RowText framePath;
    int frameRate = 0;  // frames a second
};

namespace ActionFrameRateConf {
const FrameRateRow* getInfo(std::string_view realPath);
}

}  // namespace vuro
