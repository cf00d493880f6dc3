#include "network/http/JournalHttp.h"

#include <cmath>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "config/ApkVersionConf.h"
#include "core/Settings.h"
#include "core/func/Values.h"
#include "core/platform/Device.h"
#include "core/platform/SendChannel.h"
#include "core/state/MyInfo.h"
#include "core/state/Startup.h"
#include "engine/io/Store.h"
#include "engine/platform/Platform.h"
#include "network/http/KMHttpRequest.h"

namespace vuro {

namespace JournalHttp {

namespace {

constexpr double kTimeout = 10;
constexpr std::string_view kInstall = "Install";
constexpr std::string_view kInstallKey = "anZhuangLogData";

constexpr std::pair<std::string_view, std::string_view> kAndroidFields[] = {
    {"os_ver", "osver"}, {"device_width", "width"}, {"device_height", "height"}, {"udid", "devid"}, {"mac_addr", "mac"},
    {"network", "net"},  {"isp", "imsi"},
};
constexpr std::string_view kIosFields[] = {"os_name", "device_width", "device_height",
                                           "os_ver",  "device_model", "udid"};

int64_t now() { return static_cast<int64_t>(Clock::wall()); }

std::string either(std::string_view text, std::string_view otherwise) {
    return std::string(text.empty() ? otherwise : text);
}

void addAndroidFields(Value& record) {
    const Value phone = Func::getAndroidPhoneInfo();
    record.set("group_id", 2).set("os_name", "android");
    for (const auto& [field, source] : kAndroidFields) {
        if (phone.has(source)) record.set(field, phone[source].toText());
    }
    if (!phone.has("device_model")) return;
    record.set("device_model", valueToString(phone["madein"], "#", phone["device_model"], "#", phone["cpu"], "#",
                                             phone["cpucores"], "#", phone["cpufreq"]));
}

void addIosFields(Value& record) {
    const Value phone = Func::getAndroidPhoneInfo();
    record.set("group_id", 1);
    for (const std::string_view field : kIosFields) record.set(field, phone[field]);
}

std::string fusionSubChannel() {
    if (isOtherLogin(g_OtherLogin_fusionAndroid)) return FusionSdk::androidSubChannel();
    return isOtherLogin(g_OtherLogin_fusionIos) ? FusionSdk::iosSubChannel() : "";
}

Value completed(const Value& record, Value defaults) {
    for (const auto& [field, value] : record.entries()) defaults.set(field, value);
    return defaults;
}

void onReply(const std::string& kind, KMHttpPostFile& request, bool ok, int code1, int code2) {
    if (!ok) return cclogex("journal ", kind, " failed: ", code1, "-", code2);
    if (!request.resultIsUTF8String()) return;
    cclogex("journal ", kind, " answered: ", toWireTable(kmjsondecode(request.getRecvInfo())));
    if (kind == kInstall) Store::setString(kInstallKey, "anZhuangLog");
}

}  // namespace

void reset() {
    isEnterGameCompleteLog = false;
    startEnterGameLoad = 0;
    fakeFightId = 0;
    cclog("切换账号日志记录重置");
}

Value buildPhoneInfo(Value record) {
    if (Platform::isAndroid()) addAndroidFields(record);
    if (Platform::isIos()) addIosFields(record);
    const std::string gameChannel = either(settings().g_GameChannel, g_OtherLogin_trunk);
    record.set("app_channel", either(fusionSubChannel(), gameChannel));
    record.set("game_channel", gameChannel);
    record.set("gift_channel", settings().g_GiftChannel);
    if (!MyInfo.clientip.empty()) record.set("ip", MyInfo.clientip);
    if (!MyInfo.clientipv6.empty()) record.set("ipv6", MyInfo.clientipv6);
    record.set("app_ver", either(startup().g_ApkVer, either(ApkVersionConf::getLatestVersionInfo().version, "1.0.0")));
    return record;
}

void buildPublicTable(Value record, std::string_view kind) {
    record = buildPhoneInfo(std::move(record));
    setPushChannelInfo(record);
    sendJournalHttp(std::move(record), kind);
}

void sendJournalHttp(Value record, std::string_view kind) {
    const std::string& url = settings().g_PushLog;
    if (url.empty()) return;
    record.set("operation", kind);
    cclogex(url, " ", toWireTable(record));
    const bool started = KMHttpRequest::HttpPost(url, record, std::bind_front(onReply, std::string(kind)), kTimeout);
    cclog(started ? "提交成功" : "提交失败，请检查网络是否断开");
}

void anZhuangLog() {
    if (!Store::getString(kInstallKey).empty()) return;
    const double milliseconds = Value(callAndroidInterface("AppActivity", "getFirstInstallTime")).toNumber();
    buildPublicTable(
        Value::table({{"install_time", milliseconds != 0 ? Value(std::ceil(milliseconds / 1000)) : now()}}), kInstall);
}

void jiHuoLog() {
    g_JiHuoTime = now();
    buildPublicTable(Value::table({{"active_time", g_JiHuoTime}}), "Activation");
}

void gengXinClientLog(Value record) { buildPublicTable(std::move(record), "Update"); }

void completeLoginLog(Value record) { buildPublicTable(record.set("reach_login_time", now()), "LoginUI"); }

void zhuCeAccountLog(Value record) { buildPublicTable(std::move(record), "Registration"); }

void selectServerLog(Value record) { buildPublicTable(std::move(record), "LoginServer"); }

void beginChuangJianRoleLog(Value record) { buildPublicTable(std::move(record), "LoginCreateRole"); }

void renZhengAccountLog(Value record) {
    buildPublicTable(completed(record, Value::table({{"reach_login_time", now()}, {"account_id", MyInfo.username}})),
                     "Identification");
}

void chuangJianRoleLog(Value record) {
    const Value role = Value::table({{"server", MyInfo.serverid},
                                     {"account_id", MyInfo.username},
                                     {"role_id", MyInfo.charid},
                                     {"role_name", MyInfo.nickname},
                                     {"create_time", now()},
                                     {"role_job", MyInfo.job}});
    buildPublicTable(completed(record, role), "CreateRole");
}

void enterGameCompleteLog(Value record) { buildPublicTable(std::move(record), "Load"); }

void beginEnterGameLoad() {
    if (!isEnterGameCompleteLog) startEnterGameLoad = now();
}

void finishEnterGameLoad(LoadPoster poster) {
    if (isEnterGameCompleteLog) return;
    isEnterGameCompleteLog = true;
    const int64_t seconds = now() - startEnterGameLoad;
    Value record =
        Value::table({{"account_id", MyInfo.username}, {"reach_game_time", now()}, {"load_time_long", seconds}});
    if (poster == LoadPoster::EnterMap)
        record.set("activate_game_time", g_JiHuoTime).set("load_time_long", std::max<int64_t>(seconds, 1));
    enterGameCompleteLog(std::move(record));
}

}  // namespace JournalHttp

}  // namespace vuro
