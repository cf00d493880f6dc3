#pragma once

#include <string_view>

#include "base/Value.h"
#include "network/MessageCode.h"

// Requests to the game server. What is sent while the link is not up is lost.
namespace vuro {

// A table goes as wire-table text, a text as it is, nothing as the empty payload.
void NetSend(MessageCode code, const Value& payload = {});

// {fn, data} as wire-table text; without data, an empty table.
void NetSendScript(std::string_view fn, const Value& data = {});

// The same as JSON, with empty tables as arrays.
void NetSendScriptByArray(std::string_view fn, const Value& data = {});

// The envelope of script messages, in both directions.
Value scriptMessage(std::string_view fn, const Value& data);

// The text that a payload travels as.
std::string payloadText(const Value& payload);

namespace Func {
using vuro::NetSend;
}

}  // namespace vuro
