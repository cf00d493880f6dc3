#include "ui/page/OnTap.h"

#include "engine/Tap.h"

namespace vuro {

bool isDoubleTap() {
    static std::optional<Tap> heard;
    const Tap now = Tap::now(Director::lastTouch());
    if (heard && heard->isRepeatedBy(now)) return true;
    heard = now;
    return false;
}

}  // namespace vuro
