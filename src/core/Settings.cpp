/*
 * Overrides the process-wide Settings object from JSON. applySettings writes in passes, and a
 * later one wins: addresses built from the hosts, then the channels that copy the login channel,
 * then each member by its own name. A table ties each name to a member pointer, whose type picks
 * the assign overload that checks the value's kind. Bad members become complaints and don't stop
 * the rest. At the end the secrets then in force are handed to the log.
 */
#include "core/Settings.h"

#include <algorithm>
#include <variant>

#include "base/Log.h"

namespace vuro {
namespace {

// The variant's alternative follows from the member's type. A setting of a new type needs both an
// alternative here and an assign overload, or the code doesn't compile.
struct Field {
    std::string_view name;
    std::variant<std::string Settings::*, bool Settings::*, int Settings::*, Value Settings::*,
                 AnalyticsSettings Settings::*>
        member;
};

// The JSON key is the member's spelling, so renaming a member renames its key, and a member left
// out of kFields is reported as unknown.
#define FIELD(name) \
    Field { #name, &Settings::name }
constexpr Field kFields[] = {
    FIELD(webHost),
    FIELD(backupWebHost),
    FIELD(g_LoginPhp),
    FIELD(g_LoginPhp_Backup),
    FIELD(g_PayPhp),
    FIELD(g_GoodsPhp),
    FIELD(g_UpdateListUrl),
    FIELD(g_VersionFileUrl),
    FIELD(g_UpdateNoticeUrl),
    FIELD(g_SoundUpload),
    FIELD(g_SoundGet),
    FIELD(g_PushLog),
    FIELD(g_photoServerUrl),
    FIELD(publicPhotoUrl),
    FIELD(developerPhotoUrl),
    FIELD(g_RegisterPhp),
    FIELD(g_RegisterUrl),
    FIELD(g_GamePayUrl),
    FIELD(g_GamePayOrderUrl),
    FIELD(g_GameApplePayOrderUrl),
    FIELD(g_GameApplePushNotifyUrl),
    FIELD(m_shareUrl),
    FIELD(recognition_InitURL),
    FIELD(recognition_URL),
    FIELD(recognition_APIKEY),
    FIELD(recognition_SECRETKEY),
    FIELD(g_ShowErrorLog),
    FIELD(g_openClientUpdateSys),
    FIELD(g_showClientVersionCode),
    FIELD(g_closeChallenge),
    FIELD(g_DisplayStats),
    FIELD(g_IsRegi),
    FIELD(g_bXinGePushOpen),
    FIELD(g_bXinGePushMsg),
    FIELD(g_TalkingDataGA),
    FIELD(g_TalkingDataCPA),
    FIELD(g_closeCClog),
    FIELD(g_releasecclog),
    FIELD(g_FileLog),
    FIELD(g_GameOtherLogin),
    FIELD(g_OtherLoginChannel),
    FIELD(g_OtherLoginSubChannel),
    FIELD(g_GameChannel),
    FIELD(g_GiftChannel),
    FIELD(g_OtherLoginGameId),
    FIELD(g_OtherLoginCPId),
    FIELD(g_LoginValidityKey),
    FIELD(g_SignKey),
    FIELD(g_GameAppleLoginSendVersion),
    FIELD(g_SDKVersion),
    FIELD(g_CloseSendMail),
    FIELD(g_ServerPlatform),
    FIELD(mailHost),
    FIELD(mailAccount),
    FIELD(mailPassword),
    FIELD(errorReportRecipient),
    FIELD(dumpReportRecipient),
    FIELD(mailCertificates),
    FIELD(buildTime),
    FIELD(recoverPublicKey),
    FIELD(platform),
    FIELD(bridgeAnswers),
    FIELD(g_tester_local_run),
    FIELD(g_tester_local_mappath),
    FIELD(g_tester_local_mappx),
    FIELD(g_tester_local_mappy),
    FIELD(g_tester_playerBody),
    FIELD(g_tester_noblock),
    FIELD(g_tester_combinobject),
    FIELD(g_tester_ObjectList),
};
#undef FIELD

// hostSetting is a JSON key: the host is read from the document being applied, not from Settings.
struct Endpoint {
    std::string Settings::*address;
    const char* path;
    const char* hostSetting = "webHost";
};

constexpr Endpoint kEndpoints[] = {
    {&Settings::g_LoginPhp, "/LoginPHP/game/module/"},
    {&Settings::g_LoginPhp_Backup, "/LoginPHP/game/module/", "backupWebHost"},
    {&Settings::g_PayPhp, "/LoginPHP/game/module/pay.php"},
    {&Settings::g_GoodsPhp, "/PayPHP/index.php/shop/shop_list"},
    {&Settings::g_UpdateListUrl, "/PackManagerPHP/Api/"},
    {&Settings::g_VersionFileUrl, "/PackManagerPHP/Api/"},
    {&Settings::g_UpdateNoticeUrl, "/LoginPHP/game/module/login_api.php"},
    {&Settings::g_SoundUpload, "/SoundPHP/index.php?/sound/upload"},
    {&Settings::g_SoundGet, "/SoundPHP/index.php?/sound/get/"},
    {&Settings::g_PushLog, "/GameLogPHP/index.php/main/push_log"},
    {&Settings::g_photoServerUrl, "/ImagePHP/"},
    {&Settings::g_RegisterPhp, "/LoginPHP/game/module/register.php"},
    {&Settings::g_RegisterUrl, "/Register/index.php?tj=register"},
    {&Settings::g_GamePayUrl, "/PayPHP/index.php/pay/callback/"},
    {&Settings::g_GamePayOrderUrl, "/PayPHP/index.php/pay/build_order"},
    {&Settings::g_GameApplePayOrderUrl, "/PayPHP/index.php/pay/check_order"},
};

void followHosts(const Value& json) {
    for (const Endpoint& endpoint : kEndpoints) {
        // An absent host leaves its addresses as they were; an empty one, or a lone "/", empties
        // them.
        if (!json[endpoint.hostSetting].isText()) continue;
        std::string host = json[endpoint.hostSetting].toText();
        // The paths begin with a slash, so one at the host's end would be doubled.
        if (host.ends_with('/')) host.pop_back();
        settings().*endpoint.address = host.empty() ? "" : host + endpoint.path;
    }
}

// Each overload answers whether the value had the right kind, and leaves the setting alone if it
// hadn't.
bool assign(std::string& setting, const Value& value) {
    if (value.isText()) setting = value.toText();
    return value.isText();
}

bool assign(bool& setting, const Value& value) {
    if (value.isBoolean()) setting = value.isTruthy();
    return value.isBoolean();
}

bool assign(int& setting, const Value& value) {
    // The round trip through int refuses what an int can't hold exactly: 64.5 comes back as a
    // whole number and no longer equals the value.
    const bool fits = value.isNumber() && value == Value(value.toInt());
    if (fits) setting = value.toInt();
    return fits;
}

bool assign(Value& setting, const Value& value) {
    if (value.isTable()) setting = value;
    return value.isTable();
}

// All or nothing: members go into a copy, and the first unknown name or wrong kind drops it.
// Members that aren't given keep their current value.
bool assign(AnalyticsSettings& setting, const Value& value) {
    AnalyticsSettings changed = setting;
    const auto assignMember = [&](const Value::Entry& entry) {
        const std::string name = entry.key.toText();
        if (name == "open") return assign(changed.open, entry.value);
        if (name == "appId") return assign(changed.appId, entry.value);
        if (name == "channelId") return assign(changed.channelId, entry.value);
        if (name == "iosappId") return assign(changed.iosappId, entry.value);
        return name == "ioschannelId" && assign(changed.ioschannelId, entry.value);
    };
    if (!value.isTable() || !std::ranges::all_of(value.entries(), assignMember)) return false;
    setting = changed;
    return true;
}

}  // namespace

Settings& settings() {
    static Settings& instance = *new Settings;
    return instance;
}

std::vector<std::string> applySettings(const Value& json) {
    if (!json.isTable() || json.isList()) return {"the settings are not a JSON object"};

    // Must come before the loop, so that an address given by name replaces the one built from its
    // host.
    followHosts(json);
    Settings& all = settings();
    // The loop below can still give each of the three its own value, and sets g_OtherLoginChannel
    // itself.
    if (const Value& channel = json["g_OtherLoginChannel"]; channel.isText()) {
        all.g_OtherLoginSubChannel = all.g_GameChannel = all.g_GiftChannel = channel.toText();
    }

    std::vector<std::string> complaints;
    for (const Value::Entry& entry : json.entries()) {
        const std::string name = entry.key.toText();
        const auto field = std::ranges::find(kFields, name, &Field::name);
        if (field == std::end(kFields)) {
            complaints.push_back("there is no setting " + name);
        } else if (!std::visit([&](auto member) { return assign(all.*member, entry.value); }, field->member)) {
            complaints.push_back("the setting " + name + " has a value of the wrong kind");
        }
    }
    // Read from the settings after the loop, so defaults and values of an earlier call are
    // registered too, not just those in this JSON.
    for (const std::string& secret :
         {all.g_LoginValidityKey, all.g_SignKey, all.mailPassword, all.recognition_APIKEY, all.recognition_SECRETKEY}) {
        if (!secret.empty()) Log::addSecret(secret);
    }
    return complaints;
}

}  // namespace vuro
