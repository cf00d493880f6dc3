#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro {

// Numbered events with a text that come up from the native side. Those raised while nobody listens wait for the frame
// after the first listener came.
class NativeEvents {
public:
    using Listener = std::function<void(int code, const std::string& text)>;
    static constexpr int kEveryEvent = -1;

    // Replaces an earlier listener of that name.
    void listen(int code, Listener listener, std::string name);
    void raise(int code, std::string text);

private:
    struct Entry {
        std::string name;
        int code;
        Listener listener;
    };

    void deliverWaiting();

    std::vector<Entry> listeners_;
    std::deque<std::pair<int, std::string>> waiting_;
};

// The application's own events, such as the wish to exit.
namespace NativeResponse {
NativeEvents& getInstance();
}

// The bridge to the platform's SDKs. On the desktop a stand-in answers from a table, tells the true memory figures,
// and records every command. Main thread only.
class KMGameInterface {
public:
    struct Command {
        std::string name;
        std::vector<std::string> arguments;

        std::string text() const;  // joined by commas, for logs
        bool operator==(const Command&) const = default;
    };

    static KMGameInterface& getInstance();

    // "" when there is no answer.
    std::string ProcessCommand(const Command& command);
    // A static method of the Android application, named like "AppActivity.getPhoneInfo"; nothing when the call fails.
    std::optional<std::string> callStaticMethod(const Command& method);
    // Answers the native query whose callback is running.
    std::string ProcessCommandSetResult(std::string result);
    static std::string getRandUUID();

    // A callback's text is the handler's name, a comma and the rest.
    static void registerEventCall(int code, NativeEvents::Listener listener, std::string name);

    // The stand-in's table. A key is a whole command ("getRHConfig,Tazmir_ChannelID") or, for any arguments, its name.
    // A value is the answer (a table as JSON), or {"answer": …, "callback": text} to call back inside the command.
    void setAnswers(Value answers) { answers_ = std::move(answers); }
    // As the native side would. The result is what a handler gave to ProcessCommandSetResult.
    std::string raiseCallback(std::string text);
    // The newest commands, oldest first.
    const std::deque<Command>& recorded() const { return recorded_; }
    void clearRecorded() { recorded_.clear(); }

private:
    std::optional<std::string> answer(const Command& command);

    Value answers_;
    NativeEvents callbacks_;
    std::deque<Command> recorded_;
    std::string queryResult_;
};

// Each argument travels as one text, commas and all; nothing is "". An empty command isn't sent.
std::string gameInterfaceCall0(std::string_view command, const std::vector<Value>& arguments = {});
KMGameInterface::Command bridgeCommand(std::string_view name, const std::vector<Value>& arguments);

}  // namespace vuro
