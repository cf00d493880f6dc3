#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The push service on Android. Nothing here acts unless g_bXinGePushOpen is set.
namespace vuro::JavaXinGePush {

inline bool bInit = false;
inline std::string pushToken;  // a secret

void init();
void initJavaXinGePush();
std::string callJavaGameInterface(std::string_view command, const std::vector<Value>& values = {});
void callback(const std::string& text);

Signal<const std::string&>& testMessage();  // for the login window, when g_bXinGePushMsg is set

}  // namespace vuro::JavaXinGePush
