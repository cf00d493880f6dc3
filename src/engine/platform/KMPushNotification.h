#pragma once

#include <string>

#include "engine/platform/KMGameInterface.h"

namespace vuro {

enum PushEvent { EPushMsg_RegPush_Success, EPushMsg_RegPush_Fail, EPushMsg_RegPush_Notify };

// The device's registration for push notifications on iOS.
class KMPushNotification {
public:
    static constexpr int kTokenAvailable = 1;

    static KMPushNotification* getInstance();  // null on other platforms

    int getStatus() const { return token_.empty() ? 0 : kTokenAvailable; }
    const std::string& getToken() const { return token_; }  // a secret
    void registerScriptCall(int code, NativeEvents::Listener listener, std::string name);

    // From the native side. The text of a success is the token.
    void raise(PushEvent event, std::string text);

private:
    std::string token_;
    NativeEvents events_;
    bool heard_ = false;
};

}  // namespace vuro
