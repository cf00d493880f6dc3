#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

struct Countdown {
    int64_t end = 0;  // server time
    std::string prefix;
    std::function<std::string(int64_t secondsLeft)> format;  // without one: 1天2小时03分04秒
    std::optional<std::string> endText;                      // in place of the zero
    std::function<void()> onEnd;
};

// Writes the time left at once and then every second, in place of the label's earlier countdown.
void runCountdown(Widget& label, Countdown countdown);
void stopCountdown(Widget& label);

std::string daysHoursMinutes(int64_t seconds);  // a part of a minute counts as one

}  // namespace vuro
