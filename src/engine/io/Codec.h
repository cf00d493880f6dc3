#pragma once

#include <optional>
#include <string>
#include <string_view>

// The zlib format. Any thread may call.
namespace vuro::Codec {

inline constexpr size_t kMaxBodyBytes = 16 * 1024 * 1024 - 1;

// Nothing for no bytes, and when they or the result are more than kMaxBodyBytes.
std::optional<std::string> compress(std::string_view bytes);

// Nothing for a damaged or incomplete stream, and for a result that is empty or longer than `limit`.
std::optional<std::string> uncompress(std::string_view packed, size_t limit = kMaxBodyBytes);

}  // namespace vuro::Codec
