#include "features/login/login_deal.h"

#include <ctime>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "config/ApkVersionConf.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/platform/Device.h"
#include "core/platform/JavaGameInterface.h"
#include "core/platform/SendChannel.h"
#include "core/state/MyInfo.h"
#include "engine/io/Digest.h"
#include "engine/platform/KMPushNotification.h"
#include "features/login/reconnectLogin.h"
#include "features/login/server_global.h"
#include "features/login/windows/CreateRole.h"
#include "features/login/windows/Login.h"
#include "features/login/windows/ServerPanel.h"
#include "network/NetInfoNotice.h"
#include "network/http/KMHttpRequest.h"
#include "ui/notice/Tell.h"

namespace vuro::login_deal {

namespace {

using JavaGameInterface::callJavaGameInterface;

constexpr int kAttempts = 6;
constexpr double kFirstWait = 2, kLaterWait = 5, kTimeout = 30;
constexpr char kRetryTimers[] = "KMLoginTimerout";
constexpr size_t kLogLineBytes = 1000;

int cancellations = 0;

struct Request {
    std::string name, url, backupUrl;
    Value fields;
    ReplyHandler accept;
    const char* failureNotice;
    void (*restoreWindow)();
    bool (*verify)(const Value& reply) = nullptr;
    int attempt = 0;
    int cancellationsAtStart = cancellations;
};

void logAttempt(const Request& request) {
    Value shown = request.fields;
    for (const char* secret : {"user_pw", "sid", "sign", "authkey", "apns_token", "iosrh_appKey"}) {
        if (shown.has(secret)) shown.set(secret, "***");
    }
    const std::string line = Log::masked(valueToString(request.name, " attempt ", request.attempt, " ", toJson(shown)));
    for (size_t at = 0; at < line.size(); at += kLogLineBytes) cclog(line.substr(at, kLogLineBytes));
}

// Nothing for what counts as a failed attempt.
std::optional<Value> readReply(const Request& request, const KMHttpPostFile& transfer, bool ok) {
    if (!ok || !transfer.resultIsUTF8String()) return std::nullopt;
    cclogex(request.name, " reply ", transfer.getRecvInfo());
    const Value reply = parseJson(transfer.getRecvInfo()).value_or(Value());
    if (reply.empty() || (request.verify && !request.verify(reply))) return std::nullopt;
    return reply;
}

void post(Request request);

void retryLater(const Request& request) {
    const double wait = request.attempt == 1 ? kFirstWait : kLaterWait;
    KMTimer::setTimerGroupId(KMTimer::delayCall("", wait, [request] { post(request); }), kRetryTimers);
}

void post(Request request) {
    if (++request.attempt > kAttempts) {
        tell(request.failureNotice);
        return request.restoreWindow();
    }
    logAttempt(request);
    const auto onEnd = [request](KMHttpPostFile& transfer, bool ok, int, int) {
        if (request.cancellationsAtStart != cancellations) return;
        const std::optional<Value> reply = readReply(request, transfer, ok);
        reply ? request.accept(*reply) : retryLater(request);
    };
    const std::string& url = request.attempt % 2 == 1 ? request.url : request.backupUrl;
    if (!KMHttpRequest::HttpPost(url, request.fields, onEnd, kTimeout)) retryLater(request);
}

std::string scriptUrl(const std::string& base, const char* script) { return base.empty() ? "" : base + script; }

void postToScript(const char* script, Request request) {
    request.url = scriptUrl(settings().g_LoginPhp, script);
    request.backupUrl = scriptUrl(settings().g_LoginPhp_Backup, script);
    post(std::move(request));
}

// With what every request carries.
Value completed(Value fields) {
    fields.set("authkey", loginAuthkey).set("version", getGameVersion());
    if (!fields.has("channel")) {
        fields.set("channel", Value(isOtherLogin() ? getSendChannelId() : g_OtherLogin_trunk).toInt64());
    }
    setSendChannelInfo(fields);
    return fields;
}

Value withDevice(Value fields) {
    const Value device = Func::getAndroidPhoneInfo();
    return fields.set("udid", device["devid"].toText()).set("mac", device["mac"].toText());
}

int regi() { return settings().g_IsRegi == 2 || settings().g_IsRegi == 3 ? 1 : settings().g_IsRegi; }

void takeAccount(const Value& reply) {
    loginAuthkey = reply["authkey"].toText();
    Log::addSecret(loginAuthkey);
    convertShiming(reply);
}

ReplyHandler takingRole(ReplyHandler callback) {
    return [callback = std::move(callback)](Value reply) {
        replaceDomain(reply);
        create_time = reply["create_time"].toText();
        if (callback) callback(reply);
    };
}

void endLoginWait() { vuro::Login::getInstance().setShowWaitLogin(false); }

std::optional<double> readLocalTime(const std::string& text) {
    if (text.size() < 19) return std::nullopt;
    const auto part = [&](size_t at, size_t length) { return Value(text.substr(at, length)).toInt(); };
    std::tm time{};
    time.tm_year = part(0, 4) - 1900;
    time.tm_mon = part(5, 2) - 1;
    time.tm_mday = part(8, 2);
    time.tm_hour = part(11, 2);
    time.tm_min = part(14, 2);
    time.tm_sec = part(17, 2);
    time.tm_isdst = -1;
    return part(0, 4) > 0 ? std::optional<double>(std::mktime(&time)) : std::nullopt;
}

// In these builds the back-end may move an account to another channel.
bool followsReplyChannel() { return isOtherLogin(g_OtherLogin_Apple) && !isOtherLogin(g_OtherLogin_fusionIos); }

void setChannel(const std::string& channel) {
    settings().g_OtherLoginChannel = settings().g_GameChannel = settings().g_GiftChannel = channel;
}

std::string channelOfSignIn() {
    static std::optional<std::string> g_baseChannel;
    if (!settings().g_GameOtherLogin) return getSendChannelId();
    if (!g_baseChannel) {
        g_baseChannel = getSendChannelId();
    } else if (followsReplyChannel()) {
        setChannel(*g_baseChannel);
    }
    return *g_baseChannel;
}

std::string applePushToken() {
    const KMPushNotification* push = KMPushNotification::getInstance();
    if (g_apple_push_token.empty() && push && push->getStatus() == KMPushNotification::kTokenAvailable)
        g_apple_push_token = push->getToken();
    return g_apple_push_token;
}

bool isSignedByBackEnd(const Value& reply) {
    const std::string digest =
        Digest::md5(valueToString(reply["userid"], reply["channel"], reply["phoneid"], reply["action"],
                                  reply["timestamp"], settings().g_LoginValidityKey));
    return toLower(digest) == toLower(reply["sign"].toText());
}

void takeChannel(const Value& reply) {
    const std::string channel = reply["channel"].toText();
    if (isOtherLogin(g_OtherLogin_fusionIos)) {
        g_gameChannelId = std::to_string(reply["channel"].toInt64());
        g_gameSubChannelId = std::to_string(reply["subchannel"].toInt64());
        settings().g_GameChannel = settings().g_GiftChannel = g_gameSubChannelId;
    } else if (followsReplyChannel() && reply["channel"].isText() && !channel.empty() &&
               channel != settings().g_OtherLoginChannel) {
        setChannel(channel);
    }
}

void tellSdkItsAccount(const Value& reply) {
    const std::string old = reply["OldchannelUID"].toText();
    const bool isNew =
        isOtherLogin(g_OtherLogin_fusionAndroid) && reply.has("OldchannelUID") && (old.empty() || old == "0");
    const std::string account = isNew ? "0" : reply["channelUID"].toText();
    if (!account.empty()) callJavaGameInterface("setAccount", {account});
}

void takeChannelReply(const Value& reply) {
    takeChannel(reply);
    if (NetInfoNotice::getInstance().isInWorld()) showLoginWithoutSDKUI();
    MyInfo.username = loginUserName = reply["username"].toText();
    loginUserId = reply["userid"].toText();
    takeAccount(reply);
    tellSdkItsAccount(reply);
    g_PayOpen = reply["paybutton_status"].toInt();
    login_callback(reply);
}

}  // namespace

void OtherLogin(std::string_view sdkToken) {
    Log::addSecret(sdkToken);
    const std::string channel = channelOfSignIn();
    loginType = callJavaGameInterface("getAccountLoginType", {""});
    const auto timestamp = static_cast<int64_t>(Clock::wall());
    Value fields = completed(withDevice(Value::table({{"channel", channel},
                                                      {"sid", sdkToken},
                                                      {"action", "login"},
                                                      {"timestamp", timestamp},
                                                      {"channelUID", callJavaGameInterface("getAccount")},
                                                      {"loginType", loginType}})));
    const std::string device = fields["udid"].toText();
    fields.set("phoneid", device)
        .set("sign", Digest::md5(valueToString(sdkToken, channel, device, "login", timestamp)));
    if (isOtherLogin(g_OtherLogin_Apple) && !applePushToken().empty()) fields.set("apns_token", g_apple_push_token);
    if (isOtherLogin(g_OtherLogin_fusionIos)) {
        fields.set("request_uid", callJavaGameInterface("getAccount"));
        fields.set("request_username", callJavaGameInterface("getAccountName"));
        JavaGameInterface::iosRHAddParams(fields);
    }
    postToScript("login_channel.php", {.name = "OtherLogin",
                                       .fields = fields,
                                       .accept = takeChannelReply,
                                       .failureNotice = "登录失败，请稍后重试。",
                                       .restoreWindow = endLoginWait,
                                       .verify = isSignedByBackEnd});
}

void Login(std::string_view userName, std::string_view password, ReplyHandler callback) {
    loginUserId = loginUserName = userName;
    const Value fields = Value::table({{"user_name", userName}, {"regi", regi()}, {"user_pw", password}});
    const auto accept = [callback = std::move(callback)](const Value& reply) {
        takeAccount(reply);
        if (callback) callback(reply);
    };
    postToScript("login_server_all.php", {.name = "Login",
                                          .fields = completed(withDevice(fields)),
                                          .accept = accept,
                                          .failureNotice = "登录失败，请稍后重试。",
                                          .restoreWindow = endLoginWait});
}

void Login_server(int serverid, std::string userName, ReplyHandler callback, bool reconnect) {
    reconnectLogin::setLastLoginInfo(serverid, userName);
    Value fields = completed(withDevice(Value::table({{"zoneid", server_global.selectGroupServer},
                                                      {"regi", regi()},
                                                      {"serverid", serverid},
                                                      {"username", userName},
                                                      {"reconnect", reconnect ? "1" : ""}})));
    JavaGameInterface::iosRHAddParams(fields);
    const auto accept = [next = takingRole(std::move(callback))](const Value& reply) {
        if (const int status = reply["paybutton_status"].toInt(); status != 0) g_PayOpen = status;
        next(reply);
    };
    post({.name = "Login_server",
          .url = server_global.serverUrl,
          .backupUrl = server_global.serverUrlBak,
          .fields = fields,
          .accept = accept,
          .failureNotice = "登录服务器失败，请稍后重试。",
          .restoreWindow = [] { ServerPanel::getInstance().endEntry(); }});
}

void create(std::string_view roleName, int job, int sex, int head, ReplyHandler callback) {
    MyInfo.nickname = roleName;
    MyInfo.job = job;
    Value fields = completed(Value::table({{"zoneid", server_global.selectGroupServer},
                                           {"charname", roleName},
                                           {"job", job},
                                           {"head", head},
                                           {"sex", sex},
                                           {"username", MyInfo.username},
                                           {"serverid", MyInfo.serverid},
                                           {"timestamp", MyInfo.timestamp},
                                           {"sign", MyInfo.sign}}));
    JavaGameInterface::iosRHAddParams(fields);
    postToScript("login_create.php", {.name = "create",
                                      .fields = fields,
                                      .accept = takingRole(std::move(callback)),
                                      .failureNotice = "创建角色失败，请稍后重试。",
                                      .restoreWindow = [] { CreateRole::getInstance().WaitGameClose(); }});
}

void cancelRequests() {
    ++cancellations;
    KMTimer::killTimerGroup(kRetryTimers);
}

std::pair<std::string, std::string> getUserChannel(std::string_view account) {
    const size_t mark = account.find('_');
    if (mark == 0 || mark == account.npos) return {"0", std::string(account)};
    return {std::string(account.substr(0, mark)), std::string(account.substr(mark + 1))};
}

void replaceDomain(Value& reply) {
    if (const Value domain = reply["serverdomain"]; domain.isText() && domain != Value(""))
        reply.set("serverip", domain);
}

std::string getGameVersion() {
    if (!settings().g_SDKVersion.empty()) return settings().g_SDKVersion;
    if (!settings().g_GameAppleLoginSendVersion.empty()) return settings().g_GameAppleLoginSendVersion;
    return std::string(ApkVersionConf::getLatestVersionInfo().version);
}

void convertShiming(const Value& loginReply) {
    shiming = loginReply["shiming"].toInt(1);
    shimingtime = loginReply["shiming_time"];
    shimingcreate = loginReply["shiming_create"].maybeNumber();
    shiming_ts = shimingtime.isNumber() ? shimingtime.maybeNumber() : readLocalTime(shimingtime.toText());
    shiming_pay = shimingcreate && shiming != 1 && shiming_ts && *shiming_ts < *shimingcreate;
}

}  // namespace vuro::login_deal
