#include "core/Features.h"
#include "features/exit/ExitUI.h"
#include "features/exit/PlatformEvents.h"

namespace vuro {

// The exit window, and the two ways to it: the Back key and the platform's exit event.
void registerExit(Features& features) {
    features.window<ExitUI>("ExitUI");
    features.start(registerKeypad);
    features.start(registerNativeResponse);
}

}  // namespace vuro
