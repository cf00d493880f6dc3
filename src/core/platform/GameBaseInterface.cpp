/*
 * Listens to every native event and keeps the latest network report in `gameData`. init registers
 * callback, which splits the event's name from the rest and hands on only "networkReachability",
 * ignoring other names. The two text helpers also serve this parsing.
 */
#include "core/platform/GameBaseInterface.h"

#include "base/Text.h"
#include "engine/platform/KMGameInterface.h"

namespace vuro::GameBaseInterface {

namespace {

void networkReachability(std::string_view report) {
    const std::vector<std::string> pieces = spriteString(report, ",");
    // Starts afresh at "not reachable", so a malformed report also clears the state of the one
    // before.
    gameData = {.networkReachability = 1};
    if (pieces.size() < 2 || pieces[0] != "0") return;
    gameData.networkReachabilityState = pieces[1];
    // "0,ok,2" stores the state "ok" and reachability 3. A missing or different kind leaves it at
    // 1.
    for (const int kind : {1, 2, 3}) {
        if (pieces.size() > 2 && pieces[2] == std::to_string(kind)) gameData.networkReachability = kind + 1;
    }
}

}  // namespace

void init() { KMGameInterface::registerEventCall(NativeEvents::kEveryEvent, callback, "GameBaseInterface.callback"); }

void callback(int /*code*/, const std::string& text) {
    const auto [name, rest] = readString(text, ",");
    if (name == "networkReachability") networkReachability(rest.value_or(""));
}

std::string GameInterfaceCall(std::string_view command, const std::vector<Value>& arguments) {
    return gameInterfaceCall0(command, arguments);
}

JavaGameInterface::Split readString(std::string_view text, std::string_view separator) {
    // An empty separator would be found at position 0, so it counts as not found and the head is
    // the whole text.
    const size_t at = separator.empty() ? std::string_view::npos : text.find(separator);
    JavaGameInterface::Split parts{std::string(text.substr(0, at)), std::nullopt};
    if (at != std::string_view::npos && at + separator.size() < text.size()) {
        parts.tail = text.substr(at + separator.size());
    }
    return parts;
}

std::vector<std::string> spriteString(std::string_view text, std::string_view separator, bool skipEmpty) {
    std::vector<std::string> pieces = split(text, separator);
    // Only one empty piece is taken from the end. Others stay unless `skipEmpty` is set.
    if (!pieces.empty() && pieces.back().empty()) pieces.pop_back();
    if (skipEmpty) std::erase(pieces, "");
    return pieces;
}

}  // namespace vuro::GameBaseInterface
