#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vuro {

// What isn't set isn't sent.
struct FightCommand {
    static constexpr int64_t kNone = -1;

    std::optional<int> fighter_index;
    int cmd_code = 0;
    std::optional<int64_t> p1, p2, p3;
    std::optional<std::string> command;  // the text of a team order

    void send() const;  // nowhere in a teaching fight or a replay
};

}  // namespace vuro
