#pragma once

namespace vuro {

// Push events.
inline constexpr int EPushMsg_RegPush_Success = 0;  // text is the token
inline constexpr int EPushMsg_RegPush_Fail = 1;     // text is the reason
inline constexpr int EPushMsg_RegPush_Notify = 2;   // text is the notice

}  // namespace vuro
