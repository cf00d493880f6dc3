#pragma once

#include <string_view>

#include "base/Value.h"
#include "network/MessageCode.h"

// Requests to the game server. What is sent while the link is not up is lost.
namespace vuro {

// For requests of which a player may want several at once, such as a potion a tap. All else that a tap asks for isn't
// sent again before the server has answered.
inline constexpr bool kEachTapCounts = true;

// A table goes as wire-table text, a text as it is, nothing as the empty payload.
void NetSend(MessageCode code, const Value& payload = {}, bool eachTapCounts = false);

// {fn, data} as wire-table text; without data, an empty table.
void NetSendScript(std::string_view fn, const Value& data = {}, bool eachTapCounts = false);

// The same as JSON, with empty tables as arrays.
void NetSendScriptByArray(std::string_view fn, const Value& data = {}, bool eachTapCounts = false);

bool isAwaited(std::string_view fn);  // the answer to the script message that a tap has sent

// The envelope of script messages, in both directions.
Value scriptMessage(std::string_view fn, const Value& data);

// The text that a payload travels as.
std::string payloadText(const Value& payload);

namespace Func {
using vuro::NetSend;
}

}  // namespace vuro
