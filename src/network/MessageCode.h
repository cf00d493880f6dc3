#pragma once

#include <cstdint>

namespace vuro {

// What kind of message a frame carries. `network/Protocol.h` lists the codes; only files that name one need it.
enum MessageCode : uint16_t;

}  // namespace vuro
