#pragma once

namespace vuro {

// Observer mode: the server moves the own object, and only a few requests that change nothing are sent.
inline bool bGMCamera = false;

}  // namespace vuro
