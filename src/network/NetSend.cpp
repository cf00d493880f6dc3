/*
 * Turns requests into payload text and hands them to TGameSocket. Script requests are wrapped as
 * {fn, data} and share the code C2S_SCRIPT_DEAL, so fn alone tells them apart. All senders end in
 * NetSend(), which passes eachTapCounts on to the socket.
 */
#include "network/NetSend.h"

#include "base/Json.h"
#include "base/Log.h"
#include "core/func/Values.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"

namespace vuro {

Value scriptMessage(std::string_view fn, const Value& data) {
    return Value::table({{"fn", fn}, {"data", data.isNothing() ? Value::table() : data}});
}

std::string payloadText(const Value& payload) { return payload.isTable() ? toWireTable(payload) : payload.toText(); }

void NetSend(MessageCode code, const Value& payload, bool eachTapCounts) {
    TGameSocket::getInstance().Send(code, payloadText(payload), eachTapCounts);
}

void NetSendScript(std::string_view fn, const Value& data, bool eachTapCounts) {
    NetSend(C2S_SCRIPT_DEAL, scriptMessage(fn, data), eachTapCounts);
}

void NetSendScriptByArray(std::string_view fn, const Value& data, bool eachTapCounts) {
    const auto text = Func::infoToJsonStr(scriptMessage(fn, data), true);
    if (!text) return cclogex("NetSendScriptByArray: the data of ", fn, " can't be written as JSON, Not Send");
    // The JSON is a text and no table, so payloadText() leaves it as it is.
    NetSend(C2S_SCRIPT_DEAL, *text, eachTapCounts);
}

bool isAwaited(std::string_view fn) { return TGameSocket::getInstance().openRequests().has(fn); }

}  // namespace vuro
