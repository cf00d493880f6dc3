#pragma once

#include <optional>

// What other features ask of the chat's windows. Lines go through ChatLines.h.
namespace vuro::Chat {

void closeBullet(std::optional<int> code);  // the server's switch for the comments on cut-scenes

}  // namespace vuro::Chat
