/*
 * Registers for the platform's push events and posts the device token to the back-end as a form
 * field. The token comes by either of two ways, at once from init when the platform has it already
 * or later through the success event, and both end in sendToken.
 */
#include "network/http/PushNotification.h"

#include "base/Json.h"
#include "base/Log.h"
#include "core/Settings.h"
#include "engine/platform/KMPushNotification.h"
#include "network/http/KMHttpRequest.h"

namespace vuro::PushNotification {

namespace {

constexpr size_t kShortestUrl = 9;
constexpr int kRetries = 10;
constexpr double kTimeout = 15;

// Any JSON reply with a "res" field is accepted, whatever its value. Other replies are rejected
// but not finally, so the tries go on.
KMHttpRequest::Verdict judge(KMHttpPostFile& post, bool ok, int, int) {
    if (!post.resultIsUTF8String()) return {};
    cclog("PushNotification:reply:" + post.getRecvInfo());
    return {.good = ok && parseJson(post.getRecvInfo()).value_or(Value()).has("res")};
}

}  // namespace

void init() {
    KMPushNotification* push = KMPushNotification::getInstance();
    if (!push) return;
    // The callback is registered once, however often init runs, while an available token is sent
    // again at each call.
    if (!std::exchange(bInit, true))
        push->registerScriptCall(NativeEvents::kEveryEvent, callback, "PushNotification.callback");
    if (push->getStatus() == KMPushNotification::kTokenAvailable) sendToken(push->getToken());
}

void callback(int event, const std::string& text) {
    switch (event) {
        case EPushMsg_RegPush_Success: cclog("PushNotification:EPushMsg_RegPush_Success:***"); return sendToken(text);
        case EPushMsg_RegPush_Fail: return cclog("PushNotification:EPushMsg_RegPush_Fail:" + text);
        case EPushMsg_RegPush_Notify: return cclog("PushNotification:EPushMsg_RegPush_Notify:" + text);
    }
}

void sendToken(const std::string& token) {
    // The token is made known to the log as a secret before the request can bring it into a line.
    Log::addSecret(token);
    const std::string& url = settings().g_GameApplePushNotifyUrl;
    if (url.size() < kShortestUrl) return;
    KMHttpRequest::HttpPostEx(url, Value::table({{"token", token}}),
                              {.onFail = [](const auto&) { cclog("PushNotification: the device stays unregistered"); },
                               .validate = judge,
                               .timeout = kTimeout,
                               .maxTries = 1 + kRetries});
}

}  // namespace vuro::PushNotification
