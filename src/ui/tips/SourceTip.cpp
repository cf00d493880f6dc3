#include "ui/tips/SourceTip.h"

#include "ui/page/UIManager.h"

namespace vuro {

void SourceTip::show() const {
    const auto tell = [](const char* member, auto... arguments) {
        UIManager::callUIFunction("ItemSourceTips", member, arguments...);
    };
    tell("setItemId", itemId, tipsType);
    tell("Show");
    if (bind) tell("setItemBind", *bind);
    if (quality) tell("setItemQuality", *quality);
    if (withSources) tell("showSourceLayour");
    if (offsetX) tell("setTipsOffsetX", *offsetX);
    if (place) tell("setTipsPosition", double{place->x}, double{place->y});
}

}  // namespace vuro
