#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// A code that came over the wire may be none of these.
enum MessageCode : uint16_t {
#define MESSAGE(name, code, handler) name = code,
#include "network/ProtocolTable.inc"
#undef MESSAGE
};

struct ProtocolEntry {
    std::string_view name;
    MessageCode code;
    std::string_view handler;  // empty: the client looks for "On_" and the name
};

std::span<const ProtocolEntry> protocol();
const ProtocolEntry* findProtocolEntry(int code);

// The code as a number or as text; one without a name gives "".
std::string_view getProtocolName(const Value& code);

}  // namespace vuro
