#pragma once

#include <string>

// Tells the back-end the device's push token, on iOS. The player sees nothing of it.
namespace vuro::PushNotification {

inline bool bInit = false;

void init();
void callback(int event, const std::string& text);
void sendToken(const std::string& token);

}  // namespace vuro::PushNotification
