/*
 * Carries commands to the channel's SDK and hands the callback texts from the native side to
 * handlers by name. A command passes maySend, which checks the login state and raises the login
 * signals, and then goes out through send. An incoming text is split at its first comma: the head
 * picks the handler and the tail is its argument. The login flags in the header are shared with
 * the code that sets them, and init has to run before native callbacks can arrive.
 */
#include "core/platform/JavaGameInterface.h"

#include "base/Log.h"
#include "core/Channel.h"
#include "core/KMTimer.h"
#include "core/Registry.h"
#include "core/Settings.h"
#include "core/func/Url.h"
#include "core/platform/JavaXinGePush.h"
#include "core/platform/ShareSDKInterface.h"
#include "core/state/Session.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::JavaGameInterface {

namespace {

using Handler = std::function<void(const std::string& rest)>;

// What the native side may ask for: neither keys nor the session.
Value readableValues() {
    const Settings& client = settings();
// The text key and the value come from the same identifier, so the native side must ask by exactly
// that spelling.
#define SETTING(name) \
    { #name, client.name }
#define CONSTANT(name) \
    { #name, name }
    return Value::table({SETTING(g_GameOtherLogin),
                         SETTING(g_OtherLoginChannel),
                         SETTING(g_OtherLoginSubChannel),
                         SETTING(g_GameChannel),
                         SETTING(g_GiftChannel),
                         SETTING(g_OtherLoginGameId),
                         SETTING(g_OtherLoginCPId),
                         SETTING(g_SDKVersion),
                         SETTING(g_GameAppleLoginSendVersion),
                         SETTING(g_IsRegi),
                         SETTING(g_bXinGePushOpen),
                         SETTING(g_LoginPhp),
                         SETTING(g_LoginPhp_Backup),
                         SETTING(g_PayPhp),
                         SETTING(g_GamePayUrl),
                         SETTING(g_GamePayOrderUrl),
                         SETTING(g_GameApplePayOrderUrl),
                         CONSTANT(g_OtherLogin_None),
                         CONSTANT(g_OtherLogin_Apple),
                         CONSTANT(g_OtherLogin_Publisher),
                         CONSTANT(g_OtherLogin_PublisherB),
                         CONSTANT(g_OtherLogin_fusionIos),
                         CONSTANT(g_OtherLogin_fusionAndroid),
                         CONSTANT(g_OtherLogin_trunk),
                         CONSTANT(scriptVer),
                         CONSTANT(resVer)});
#undef SETTING
#undef CONSTANT
}

void nativeGetScriptValue(const std::string& name) {
    const Value value = readableValues()[name];
    // The native side gets an answer for every name. One that isn't in the table reads as "nil",
    // just like a value that is nothing.
    callJavaGameInterfaceSetResult(value.isNothing() ? "nil" : value);
}

Registry::ByName<Handler>& handlers() {
    // Built on first use, so onCallback can add handlers before init has run.
    static Registry::ByName<Handler> table = {
        {"exitGame", [](const std::string&) { exitGame(); }},
        {"nativeOnPause", [](const std::string&) { bInPause = true; }},
        {"nativeGetScriptValue", nativeGetScriptValue},
        {"nativeResultStatusCallback", [](const std::string& rest) { cclogex("native status: ", rest); }},
        {"nativeShareSDKScriptCallback", ShareSDKInterface::nativeShareSDKScriptCallback},
        {"XinGePush", JavaXinGePush::callback},
    };
    return table;
}

std::string send(std::string_view command, const std::vector<Value>& arguments) {
    // Only the number of arguments is logged, as their content may be a token.
    if (!Platform::isAndroid()) cclogex("JavaGameInterface: ", command, " (", arguments.size(), " arguments)");
    return gameInterfaceCall0(command, arguments);
}

// Signing out or switching needs a login through the SDK. "showLogin" is held back while the SDK
// reports a start error, and either way a signal tells the listeners what happened.
bool maySend(std::string_view command) {
    if (command == "logout" || command == "switchLogin") return bInLogin;
    if (command != "showLogin") return true;
    if (initLoginSDKCode != 0) {
        events().initFailed();
        return false;
    }
    events().loginScreenAsked();
    return true;
}

}  // namespace

void init() {
    // Registered before the SDKs are started, so that a callback during their start already finds
    // its handler.
    KMGameInterface::registerEventCall(NativeEvents::kEveryEvent, callback, "JavaGameInterface.callback");
    // Pause and resume are raised as native callbacks, so they reach handlers under the same kind
    // of names as the rest. "nativeOnResume" has no entry in the built-in table and does something
    // only once a handler is registered for it.
    Director::events().paused.connect([] { KMGameInterface::getInstance().raiseCallback("nativeOnPause"); });
    Director::events().resumed.connect([] { KMGameInterface::getInstance().raiseCallback("nativeOnResume"); });
    callJavaGameInterface("initSDK",
                          {"true", "2", "true", "true", settings().g_OtherLoginGameId, settings().g_OtherLoginCPId});
    JavaXinGePush::init();
    ShareSDKInterface::initSDK();
    if (isOtherLogin(g_OtherLogin_fusionIos)) callJavaGameInterface("sdkOpenLog", {"true"});
}

std::string callJavaGameInterface(std::string_view command, const std::vector<Value>& arguments) {
    // maySend is asked first, so its signals are raised even in builds without a channel, where
    // nothing is sent afterwards.
    if (!maySend(command) || !isOtherLogin()) return "";
    std::string answer = send(command, arguments);
    // These two answers are tokens, so they are made known to the log as secrets before the caller
    // can pass them on.
    if (command == "getSid" || command == "getPayToken") Log::addSecret(answer);
    return answer;
}

std::string callJavaGameInterfaceEx(std::string_view command, std::vector<Value> arguments) {
    for (Value& argument : arguments) {
        // Only texts are encoded; numbers and other kinds pass unchanged. The vector is a copy, so
        // the caller's arguments aren't touched.
        if (argument.isText()) argument = Func::URLEncode(argument.toText());
    }
    return send(command, arguments);
}

std::string callJavaGameInterfaceSetResult(const Value& result) {
    return KMGameInterface::getInstance().ProcessCommandSetResult(result.toText());
}

void exitGame() {
    session().g_QuitGame = true;
    callJavaGameInterface("exitSDK");
    // The delay comes after "exitSDK" so that the SDK gets a moment before the client goes.
    // Listeners of `exiting` run before the quit and can still use the client.
    KMTimer::delayCall("exitGameTimer", 0.1, [] {
        events().exiting();
        if (startup().g_TalkingDataGAOpen) gameInterfaceCall0("TalkingDataGA.onKill");
        Director::quit();
    });
}

Split readInfo(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == std::string_view::npos) return {std::string(text), std::nullopt};
    // "XinGePush,a,b" gives the head "XinGePush" and the tail "a,b". A comma at the end gives an
    // empty tail rather than none, unlike GameBaseInterface::readString.
    return {std::string(text.substr(0, comma)), std::string(text.substr(comma + 1))};
}

// Registering a name again replaces its handler, the built-in ones included.
void onCallback(std::string name, Handler handler) { handlers()[std::move(name)] = std::move(handler); }

void callback(int /*code*/, const std::string& text) {
    if (text.empty()) return;
    const auto [name, rest] = readInfo(text);
    cclogex("JavaGameInterface.callback: ", name);  // the rest may hold a token or a receipt
    // A name without a handler has no effect beyond the log line. A text without a comma calls its
    // handler with "".
    if (const auto found = handlers().find(name); found != handlers().end()) found->second(rest.value_or(""));
}

Events& events() {
    static Events instance;
    return instance;
}

}  // namespace vuro::JavaGameInterface
