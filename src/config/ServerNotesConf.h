#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The texts of the server's notice codes.
namespace vuro::ServerNotesConf {

std::optional<std::string_view> getServerNotesById(int64_t code);

// What the player sees: the code's text, or "errorid:0x…" for an unknown one.
std::string noticeText(int64_t code);

}  // namespace vuro::ServerNotesConf
