#include "engine/platform/KMGameInterface.h"

#include <utility>

#include "base/Guard.h"
#include "base/Json.h"
#include "engine/Background.h"
#include "engine/io/Digest.h"
#include "engine/platform/PhotoPicker.h"
#include "engine/platform/Platform.h"

namespace vuro {

namespace {

constexpr size_t kKeptEntries = 256;

template <class T>
void keep(std::deque<T>& newest, T entry) {
    newest.push_back(std::move(entry));
    if (newest.size() > kKeptEntries) newest.pop_front();
}

Value inThousands(std::optional<int64_t> bytes) { return bytes ? Value(*bytes / 1000) : Value(); }

Value builtInAnswer(const KMGameInterface::Command& command) {
    const std::string& name = command.name;
    if (name == "KMGetPhoto") return PhotoPicker::command(command.arguments) ? "true" : "false";
    if (name == "getMemorySize") return inThousands(Platform::totalMemory());
    if (name == "getMemoryInfo") return Value::table({{"avail", inThousands(Platform::freeMemory())}});
    if (name == "getProcessMemoryInfo")
        return Value::table({{"resident_size", inThousands(Platform::processMemory())}});
    return {};
}

}  // namespace

void NativeEvents::listen(int code, Listener listener, std::string name) {
    std::erase_if(listeners_, [&](const Entry& entry) { return entry.name == name; });
    listeners_.push_back({std::move(name), code, std::move(listener)});
    if (!waiting_.empty()) Background::post([this] { deliverWaiting(); });
}

void NativeEvents::raise(int code, std::string text) {
    keep(waiting_, {code, std::move(text)});
    if (!listeners_.empty()) deliverWaiting();
}

void NativeEvents::deliverWaiting() {
    for (const auto& event : std::exchange(waiting_, {})) {
        for (const auto snapshot = listeners_; const Entry& entry : snapshot) {
            if (entry.code != kEveryEvent && entry.code != event.first) continue;
            guarded(entry.name, [&] { entry.listener(event.first, event.second); });
        }
    }
}

NativeEvents& NativeResponse::getInstance() {
    static auto* const events = new NativeEvents;
    return *events;
}

std::string KMGameInterface::Command::text() const {
    std::string joined = name;
    for (const std::string& argument : arguments) joined += ',' + argument;
    return joined;
}

KMGameInterface& KMGameInterface::getInstance() {
    static auto* const bridge = new KMGameInterface;
    return *bridge;
}

std::string KMGameInterface::ProcessCommand(const Command& command) { return answer(command).value_or(""); }

std::optional<std::string> KMGameInterface::callStaticMethod(const Command& method) {
    return Platform::isAndroid() ? answer(method) : std::nullopt;
}

std::optional<std::string> KMGameInterface::answer(const Command& command) {
    keep(recorded_, command);
    Value found = answers_[command.text()];
    if (found.isNothing()) found = answers_[command.name];
    if (found.isNothing()) found = builtInAnswer(command);
    if (found.has("callback")) {
        raiseCallback(found["callback"].toText());
        return found["answer"].toText();
    }
    if (found.isNothing()) return std::nullopt;
    return found.isTable() ? toJson(found) : found.toText();
}

std::string KMGameInterface::ProcessCommandSetResult(std::string result) {
    queryResult_ = std::move(result);
    return "";
}

std::string KMGameInterface::getRandUUID() { return Digest::uuid(); }

void KMGameInterface::registerEventCall(int code, NativeEvents::Listener listener, std::string name) {
    getInstance().callbacks_.listen(code, std::move(listener), std::move(name));
}

std::string KMGameInterface::raiseCallback(std::string text) {
    std::string outerResult = std::exchange(queryResult_, {});
    callbacks_.raise(NativeEvents::kEveryEvent, std::move(text));
    return std::exchange(queryResult_, std::move(outerResult));
}

KMGameInterface::Command bridgeCommand(std::string_view name, const std::vector<Value>& arguments) {
    KMGameInterface::Command command{std::string(name)};
    for (const Value& argument : arguments) command.arguments.push_back(argument.toText());
    return command;
}

std::string gameInterfaceCall0(std::string_view command, const std::vector<Value>& arguments) {
    return command.empty() ? "" : KMGameInterface::getInstance().ProcessCommand(bridgeCommand(command, arguments));
}

}  // namespace vuro
