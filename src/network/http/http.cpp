/*
 * Wraps KMHttpRequest for callers that want the reply as text or decoded JSON instead of a request
 * object. Each function starts one request without retry, and its callback turns the reply into
 * plain values or log lines.
 */
#include "network/http/http.h"

#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/Settings.h"
#include "core/func/Values.h"
#include "network/http/KMHttpRequest.h"

namespace vuro::http {

namespace {

constexpr double kGetTimeout = 3, kExampleTimeout = 10;

}  // namespace

bool send_post_return_json(std::string_view url, std::string body,
                           std::function<void(const Value&, const std::string&)> callback) {
    const auto request = KMHttpRequest::createHttpRequest();
    request->setPostURL(KMHttpRequest::replaceURLIP(url));
    request->setPostPerform(true);
    request->setPostBody(std::move(body));
    request->registerNotify([callback = std::move(callback)](KMHttpPostFile& reply, bool ok, int, int) {
        cclogex("1 return msg:", reply.getRecvInfo());
        // Only the text form has "\/" turned into "/", so "a\/b" is passed on as "a/b"; the
        // decoder below gets the reply as received.
        const std::string text = ok ? replaceAll(reply.getRecvInfo(), "\\/", "/") : "";
        cclogex("2 return msg:", text);
        // After a failed transfer both arguments derive from an empty text, so the callback still
        // runs once.
        callback(kmjsondecode(ok ? reply.getRecvInfo() : ""), text);
    });
    return request->perform();
}

bool send_get_return_str(std::string_view url, std::function<void(const std::string&)> callback) {
    auto onReply = [callback = std::move(callback)](KMHttpPostFile& reply, bool ok, int, int) {
        callback(ok ? reply.getRecvInfo() : "");
    };
    // The empty Value is no table, so the URL gets no query added.
    return KMHttpRequest::HttpGet(url, {}, std::move(onReply), kGetTimeout);
}

void sendRequestExample() {
    const auto onReply = [](KMHttpPostFile& reply, bool ok, int code1, int code2) {
        if (!ok) return cclogex("error ===", code1, "-", code2);
        cclogex("recvInfo:===", toJson(kmjsondecode(reply.getRecvInfo())));
    };
    const bool started = KMHttpRequest::HttpPost(settings().g_UpdateListUrl, Value::table({{"ver", "1.0.0.0"}}),
                                                 onReply, kExampleTimeout);
    cclog(started ? "成功" : "失败，请检查网络是否断开");
}

}  // namespace vuro::http
