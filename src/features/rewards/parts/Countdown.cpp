#include "features/rewards/parts/Countdown.h"

#include "core/func/Times.h"
#include "ui/kit/Seconds.h"

namespace vuro {

namespace {

constexpr Node::Tag kTickAction = 7301;

}  // namespace

void runCountdown(Widget& label, Countdown countdown) {
    stopCountdown(label);
    const int64_t now = Func::getCurServerTime(), left = std::max(countdown.end, now) - now;
    std::string time = countdown.format ? countdown.format(left) : Func::second2DayHouMinSec(double(left));
    if (left == 0 && countdown.endText) time = *countdown.endText;
    label.setText(countdown.prefix + time);
    if (left > 0) {
        label.after(
            untilNextSecond(), [&label, countdown] { runCountdown(label, countdown); }, kTickAction);
    } else if (countdown.onEnd) {
        countdown.onEnd();
    }
}

void stopCountdown(Widget& label) { label.stopActionsByTag(kTickAction); }

// Rounded up beforehand: the text doesn't carry, and would speak of 60 minutes.
std::string daysHoursMinutes(int64_t seconds) { return Func::second2DayHouMin(double((seconds + 59) / 60 * 60)).text; }

}  // namespace vuro
