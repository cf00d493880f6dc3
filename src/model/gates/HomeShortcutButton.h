#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vuro {

// A button of the home screen's strip of timed offers and events.
struct HomeShortcutButton {
    int btnType = 0;                 // the icon's number
    std::optional<int64_t> endTime;  // server time; only some groups count down
    bool effect = false;             // sparks run round it
    int64_t id = 0;                  // the feature's own, handed to the tap
    std::string titleTxt;            // stands in place of the remaining time
};

}  // namespace vuro
