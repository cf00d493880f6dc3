#pragma once

#include <span>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// The messages of a fight. They come from the server or from a replay, which can reach nothing else.
struct BattleHandler {
    std::string_view name;
    void (*handle)(const Value& message);
};

std::span<const BattleHandler> battleHandlers();
const BattleHandler* findBattleHandler(std::string_view name);

}  // namespace vuro
