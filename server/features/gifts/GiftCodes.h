#pragma once

// Each is good once for every role.
namespace vuro::server {

inline constexpr char kNewcomersCode[] = "XINSHOU";  // stands in the welcoming mail
inline constexpr char kEventsCode[] = "XIQI666";     // stands in the preview of events

}  // namespace vuro::server
