/*
 * Registers the phone with the push service over the Java bridge and keeps the token that comes
 * back. init schedules initJavaXinGePush, which sends the request; the answer arrives later as
 * text in callback, which fills pushToken.
 */
#include "core/platform/JavaXinGePush.h"

#include <utility>

#include "base/Log.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::JavaXinGePush {

namespace {

// Enough for a tester to tell tokens apart.
std::string maskedToken() {
    // A token of 8 characters shows 2, one of 40 shows 6, one of 3 none.
    constexpr size_t kMostShown = 6;
    return pushToken.substr(0, std::min(kMostShown, pushToken.size() / 4)) + "***";
}

}  // namespace

void init() {
    // The switch is tested first, so a call made while it is off leaves bInit false and a later
    // one can still start.
    if (!settings().g_bXinGePushOpen || std::exchange(bInit, true)) return;
    KMTimer::delayCall("JavaXinGePush_init", 0.1, initJavaXinGePush);
}

void initJavaXinGePush() { callJavaGameInterface("KMXinGePushRecv", {"initBindMobile"}); }

std::string callJavaGameInterface(std::string_view command, const std::vector<Value>& values) {
    return settings().g_bXinGePushOpen && Platform::isAndroid() ? gameInterfaceCall0(command, values) : "";
}

void callback(const std::string& text) {
    if (!settings().g_bXinGePushOpen) return;
    const auto event = JavaGameInterface::readInfo(text);
    if (event.head != "onRegisterResult") return;
    // The tail is itself split into the result code and the token.
    const auto [code, token] = JavaGameInterface::readInfo(event.tail.value_or(""));
    if (Value(code).maybeNumber() != 0 || token.value_or("").empty()) return;
    pushToken = *token;
    Log::addSecret(pushToken);
    if (settings().g_bXinGePushMsg && JavaGameInterface::bAfterShowLogin)
        testMessage()("信鸽推送初始化成功，推送ID:" + maskedToken());
}

Signal<const std::string&>& testMessage() {
    static Signal<const std::string&> signal;
    return signal;
}

}  // namespace vuro::JavaXinGePush
