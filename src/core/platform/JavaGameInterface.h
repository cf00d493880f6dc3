#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// Commands to the channel's SDK, and the callback texts that come back from the native side.
namespace vuro::JavaGameInterface {

inline bool bInLogin = false;  // signed in through the SDK
inline bool bInPause = false;
inline bool bSumitInfo = false;  // the SDK has heard of the role since this sign-in
inline int adultStatus = 0;
inline int initLoginSDKCode = 0;  // the SDK's error
inline bool bAfterShowLogin = false;
inline std::optional<std::string> submitCreateRoleCharid;  // a new role that the SDK hasn't heard of

// Listens to the native side and starts the SDKs.
void init();

// Sent in channel builds only; "" without an answer. The log shows no argument, since some are tokens.
std::string callJavaGameInterface(std::string_view command, const std::vector<Value>& arguments = {});
// Sent in every build, with its texts URL-encoded.
std::string callJavaGameInterfaceEx(std::string_view command, std::vector<Value> arguments = {});
std::string callJavaGameInterfaceSetResult(const Value& result);

// Ends the client 0.1 s later.
void exitGame();

struct Split {
    std::string head;
    std::optional<std::string> tail;
    bool operator==(const Split&) const = default;
};
Split readInfo(std::string_view text);  // at the first comma

// The native side reaches what is registered here, and nothing else. A handler gets the text behind the name.
void onCallback(std::string name, std::function<void(const std::string& rest)> handler);
void callback(int code, const std::string& text);

struct Events {
    Signal<> loginScreenAsked;  // "showLogin" is about to be sent
    Signal<> initFailed;        // it wasn't sent because of initLoginSDKCode
    Signal<> exiting;           // the client is about to end
};
Events& events();

}  // namespace vuro::JavaGameInterface
