#pragma once

#include <string_view>

#include "base/Value.h"
#include "network/Protocol.h"

// The server keys the fields of many messages by "1", "2" …; these give them their names. Keys without a name stay.
namespace vuro {

// By the fixed map of a frame or script message. A message without a map comes back as it is.
Value NetKeyChange(std::string_view name, const Value& message);
Value NetKeyChange(MessageCode code, const Value& message);

// By a map of the caller's own, whose entries are names or maps again; a plain list of names serves the keys 1, 2 ….
// In a map, "_name_" renames the key of the record itself and "_*_" serves every sub-table without an entry.
Value NetMapKeyChange(const Value& map, const Value& data);

}  // namespace vuro
