#include "features/exit/register.h"

#include "core/Features.h"
#include "features/exit/ExitUI.h"
#include "features/exit/PlatformEvents.h"

namespace vuro {

void registerExit(Features& features) {
    features.window<ExitUI>("ExitUI");
    features.start(registerKeypad);
    features.start(registerNativeResponse);
}

}  // namespace vuro
