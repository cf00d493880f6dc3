#pragma once

#include <string_view>

#include "base/Signal.h"
#include "base/Value.h"

// Commands that testers type into the chat window. True: it was one, and is not to be sent.
namespace vuro {

bool testerLocalCmd(std::string_view text);   // switches for logs and debugging
bool testerLocalCmd2(std::string_view text);  // test screens, looks and cut-scenes; only with g_ShowErrorLog

inline Signal<const Value&> redPacketEventFaked;  // "##yiy": a record as the server would send it

}  // namespace vuro
