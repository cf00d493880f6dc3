#pragma once

#include <cstdint>
#include <optional>

namespace vuro::Platform {

enum class Kind { Windows, Android, IPhone, IPad, Other };

// Every desktop answers Windows. As another kind, the client takes that platform's roads through the bridge's stand-in.
Kind kind();
void setKind(Kind kind);
inline bool isWindows() { return kind() == Kind::Windows; }
inline bool isAndroid() { return kind() == Kind::Android; }
inline bool isIos() { return kind() == Kind::IPhone || kind() == Kind::IPad; }

// In bytes; nothing when the system doesn't tell, which is no sign of low memory.
std::optional<int64_t> freeMemory();
std::optional<int64_t> totalMemory();
std::optional<int64_t> processMemory();

// A fixed workload of matrix products, `count` times over, to be timed.
void testMultiMat4(int count);

}  // namespace vuro::Platform
