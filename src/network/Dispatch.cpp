/*
 * Brings each received message to the handler registered for it and runs that handler inside
 * guarded(). Frames of the game connection are looked up by message code in HandleGame(). Script
 * messages of both servers pass through dispatchScript(), which looks up the fn of the envelope. A
 * message without a handler is logged and dropped.
 */
#include "network/Dispatch.h"

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Log.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

// The order matters: the special cases must return before the last line, which would write the
// text itself, cut to the longest log line.
std::string loggedPayload(const GameDataPacket& packet) {
    if (packet.code() == S2C_MAP_BLOCK) return valueToString(packet.data().size(), " bytes");
    if (packet.code() == S2C_LOGIN_KUAFU) return "***";  // a ticket, whose fields may have any name
    if (packet.text().find("\"S219\"") != std::string::npos) return "S219 ***";  // the key to the photo service
    return std::string(packet.text().substr(0, Log::kMaxLineBytes));
}

enum class Routes { Served, Ignored };

void dispatchScript(std::string_view receiver, const Value& envelope, Routes routes) {
    const Value& fn = envelope["fn"];
    if (fn.isNothing()) return cclogex("!S!S!S!", receiver, " data.fn is nil");
    if (!fn.isText()) return cclogex("!S!S!S!", receiver, " fn is not string");

    const std::string name = fn.toText();
    const Value& data = envelope["data"];
    const Registry::Script* script = Registry::instance().findScript(name);
    // With Routes::Ignored, a script that has a route counts as unknown, even if it has a handler
    // too.
    if (!script || (routes == Routes::Ignored && script->route))
        return cclogex("!C!C!C!", receiver, " cmd function( ", name, " ) nil");
    guarded(name, [&] {
        // A route takes precedence over the handler. The cast discards the result of call(), since
        // both arms have to be void.
        script->route ? void(Registry::instance().call(script->route->window, script->route->method, {data}))
                      : script->handler(data);
    });
}

}  // namespace

const Registry::FrameHandler* findHandler(const ProtocolEntry& entry) {
    const Registry& registry = Registry::instance();
    // A handler named in the entry wins. If none is named, or the named one isn't registered, the
    // name is built: an entry called ABC is served by On_ABC.
    const auto* named = entry.handler.empty() ? nullptr : registry.findFrameHandler(entry.handler);
    return named ? named : registry.findFrameHandler(std::string("On_").append(entry.name));
}

void HandleGame(const GameDataPacket& packet) {
    const ProtocolEntry* entry = findProtocolEntry(packet.code());
    if (!entry) return cclogex("cmd <", packet.code(), "> function nil");
    cclogex("<<<<< net recv :[", entry->name, "]:[", loggedPayload(packet), "]");
    const Registry::FrameHandler* handler = findHandler(*entry);
    if (!handler) return cclogex("cmd [", entry->name, "] function nil");
    // The payload is decoded inside the guard, so what decoding throws is reported like an error
    // of the handler.
    guarded(entry->name, [&] { (*handler)(NetMessage{packet.message()}); });
}

void onSubMessageReceive(const Value& envelope) { dispatchScript("onSubMessageReceive", envelope, Routes::Served); }

void ChatSocketMessageReceive(std::string_view text) {
    // Text that isn't JSON becomes an empty table and ends at the check for a missing fn.
    dispatchScript("ChatSocketMessageReceive", parseJson(text).value_or(Value::table()), Routes::Ignored);
}

}  // namespace vuro
