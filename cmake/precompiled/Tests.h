// What nearly every test reads, compiled once.
#pragma once

#include <gmock/gmock.h>

#include "Game.h"
#include "base/Json.h"

namespace vuro {
// A failed comparison shows the payload.
inline void PrintTo(const Value& value, std::ostream* out) { *out << toJson(value); }
}  // namespace vuro
