#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// Questions to the platform. None fails: where there is no answer, a neutral one is given.
namespace vuro {

// Hands the settings' platform kind and bridge answers to the engine: the first step of the start.
void setUpDevice();

// As gameInterfaceCall0, with a line in the log.
std::string gameInterfaceCall(std::string_view command, const std::vector<Value>& arguments = {});
// A static method of the Android application. Arguments that are nothing are skipped.
std::string callAndroidInterface(std::string_view className, std::string_view methodName,
                                 const std::vector<Value>& arguments = {});

Value getDeviceMemoryInfo();  // these two: empty but on Android
Value getGameProcessInfo();
Value getGameProcessMemoryInfo();
double getDeviceValidMemorySize();  // free, in thousands of bytes; 0 means unknown, not low

namespace Func {

std::string getActiveNetworkType();  // "wifi"; "" without a network
Value getAndroidPhoneInfo();         // also on iOS, where the first device id seen stays the id

// Nothing in the client calls these.

// 90 when unknown. With `tellUnknown`, the bridge's "unknown" comes through as a negative number.
double getBatterPercent(bool tellUnknown = false);
std::string getNetworkStatus();  // "wifi_2": type and level
std::optional<std::string> getAndroidDeviceId();
std::optional<std::string> getSDDirectory();
void navigateToUrl(std::string_view url);  // http(s) only
void SaveLog(std::string_view text);

}  // namespace Func

// Nothing in the client calls these.
double getGameMemorySize();  // 0 but on Android
double getMachineSpeed();    // seconds that a fixed workload took; measured once

}  // namespace vuro
