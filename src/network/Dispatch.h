#pragma once

#include "base/Value.h"
#include "core/Registry.h"
#include "network/Frames.h"

// From a received message to its handler. The server reaches what features have registered, and nothing else.
namespace vuro {

struct ProtocolEntry;

// Null for a message that no feature has registered.
const Registry::FrameHandler* findHandler(const ProtocolEntry& entry);

// Logs the frame and calls its handler; what that throws is reported.
void HandleGame(const GameDataPacket& packet);

// A script message {fn, data} of the game server: first the windows that it is routed to, then its handlers.
void onSubMessageReceive(const Value& envelope);

// The JSON text of a script message of the chat server, which reaches handlers only.
void ChatSocketMessageReceive(std::string_view text);

}  // namespace vuro
