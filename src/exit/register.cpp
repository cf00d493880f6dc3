/*
 * Registers the exit window by name and hands over two start functions, keypad first.
 */
#include "exit/register.h"

#include "core/Features.h"
#include "exit/ExitUI.h"
#include "exit/PlatformEvents.h"

namespace vuro {

void registerExit(Features& features) {
    features.window<ExitUI>("ExitUI");
    features.start(registerKeypad);
    features.start(registerNativeResponse);
}

}  // namespace vuro
