#include "engine/platform/KMPushNotification.h"

#include "base/Log.h"
#include "engine/platform/Platform.h"

namespace vuro {

KMPushNotification* KMPushNotification::getInstance() {
    static auto* const instance = new KMPushNotification;
    return Platform::isIos() ? instance : nullptr;
}

void KMPushNotification::registerScriptCall(int code, NativeEvents::Listener listener, std::string name) {
    events_.listen(code, std::move(listener), std::move(name));
    heard_ = true;
}

void KMPushNotification::raise(PushEvent event, std::string text) {
    if (event == EPushMsg_RegPush_Success) {
        token_ = text;
        Log::addSecret(token_);
    }
    // A listener that comes later asks for the token, and must not get it a second time.
    if (heard_) events_.raise(event, std::move(text));
}

}  // namespace vuro
