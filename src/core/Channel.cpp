/*
 * Answers which channel the build belongs to and what follows from that for login, presentation
 * and requests. The settings decide first: the isOtherLogin checks compare the configured channel,
 * and nearly everything else branches on them. Only the two fusion channels then ask the platform,
 * through gameInterfaceCall0, for the real channel and sub-channel behind them.
 */
#include "core/Channel.h"

#include <algorithm>

#include "base/Log.h"
#include "core/Settings.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro {
namespace {

constexpr int kSubChannelsWithLogo[] = {10000, 10090010, 10090014, 10090017, 10090020};
constexpr int kSubChannelsWithAgreement[] = {10000, 10090000};

struct ConfigField {
    const char *field, *key;
};

constexpr ConfigField kIosFusionFields[] = {
    {"channel", "Tazmir_ChannelID"},
    {"channelId", "Tazmir_ChannelID"},
    {"subChannel", "Tazmir_SubChannelID"},
    {"iosrh_appID", "appID"},
    {"iosrh_appKey", "appKey"},
    {"iosrh_id", "id"},
    {"iosrh_name", "name"},
    {"iosrh_PLUGIN_CLASS", "PLUGIN_CLASS"},
    {"iosrh_Quarnel_AppID", "Quarnel_AppID"},
    {"iosrh_Quarnel_CHANNELID", "Quarnel_CHANNELID"},
    {"iosrh_Quarnel_CHANNELLabel", "Quarnel_CHANNELLabel"},
    {"iosrh_Quarnel_GameName", "Quarnel_GameName"},
    {"sdkExtension", "sdkExtension"},
    {"sdkVersion", "sdkVersion"},
    {"device", "device"},
    {"osVersion", "osVersion"},
    {"imei", "imei"},
};

// The channel is compared as a number, so 1 to 99 and 5001 to 5099 belong to the family, both ends
// included. The iOS fusion channel is matched by its text.
bool isAppleFamily(const std::string& channel) {
    const double number = Value(channel).toNumber();
    return (number >= 1 && number <= 99) || (number >= 5001 && number <= 5099) || channel == g_OtherLogin_fusionIos;
}

// Asked once a run; 0 where there is none.
int iosSubChannel() {
    static const int number =
        Platform::isIos() ? Value(gameInterfaceCall0("getRHConfig", {"Tazmir_SubChannelID"})).toInt() : 0;
    return number;
}

}  // namespace

// Both are needed: the switch alone, without a channel name, counts as no channel build.
bool isOtherLogin() { return settings().g_GameOtherLogin && !settings().g_OtherLoginChannel.empty(); }

bool isOtherLogin(std::string_view channel) {
    const std::string& own = settings().g_OtherLoginChannel;
    return isOtherLogin() && (channel == g_OtherLogin_Apple ? isAppleFamily(own) : channel == own);
}

bool isOtherLoginOurUI() { return isOtherLogin(g_OtherLogin_ownScreenA) || isOtherLogin(g_OtherLogin_ownScreenB); }

bool isOtherLoginSubChannel(std::optional<std::string_view> id) {
    return settings().g_OtherLoginSubChannel == id.value_or("");
}

// A build without a channel hides nothing, and a channel other than iOS fusion answers true for
// kAgreementFirst alone. Under iOS fusion the sub-channel decides: kinds 2 to 4 are true unless it
// is listed as having a logo, and a kind outside 2 to 5, such as kDarkStart, is true.
bool isHideHeroIconChannel(int kind) {
    using namespace ChannelLook;
    const int subChannel = iosSubChannel();
    if (!isOtherLogin()) return false;
    if (!isOtherLogin(g_OtherLogin_fusionIos)) return kind == kAgreementFirst;
    if (kind == kAgreementFirst) return std::ranges::count(kSubChannelsWithAgreement, subChannel) > 0;
    const bool aboutLogo = kind >= kLoginWithoutLogo && kind <= kAgreementWithoutLogo;
    return !aboutLogo || std::ranges::count(kSubChannelsWithLogo, subChannel) == 0;
}

// A fusion build that runs on the other platform drops through to the trunk id at the end, just
// like a build without a channel.
GameBaseInterface::ChannelId GameBaseInterface::getChannelId() {
    using JavaGameInterface::getIosRHConfig;
    if (isOtherLogin(g_OtherLogin_fusionAndroid)) {
        if (Platform::isAndroid())
            return {gameInterfaceCall0("getCurrChannel"), gameInterfaceCall0("getCurrChannelSub")};
    } else if (isOtherLogin(g_OtherLogin_fusionIos)) {
        if (Platform::isIos()) return {getIosRHConfig("Tazmir_ChannelID"), getIosRHConfig("Tazmir_SubChannelID")};
    } else if (isOtherLogin()) {
        return {settings().g_OtherLoginChannel, ""};
    }
    return {g_OtherLogin_trunk, ""};
}

bool JavaGameInterface::isNoSwitchAccount() {
    // Compared as numbers, so a different spelling of the same number still matches.
    return isOtherLogin(g_OtherLogin_fusionAndroid) &&
           Value(gameInterfaceCall0("getCurrChannel")).toNumber() == Value(g_OtherLogin_NUBIA).toNumber();
}

std::string JavaGameInterface::getIosRHConfig(std::string_view key) {
    return isOtherLogin(g_OtherLogin_fusionIos) ? gameInterfaceCall0("getRHConfig", {key}) : "";
}

std::string JavaGameInterface::getIosRHSubChannel() { return getIosRHConfig("Quarnel_CHANNELID"); }

// Leaves the request untouched unless it is a table and the build is iOS fusion. Existing fields
// of the same names are replaced.
void JavaGameInterface::iosRHAddParams(Value& request) {
    if (!request.isTable() || !isOtherLogin(g_OtherLogin_fusionIos)) return;
    request.set("channel_parent", g_OtherLogin_fusionIos);
    for (const auto& [field, key] : kIosFusionFields) request.set(field, getIosRHConfig(key));
    request.set("sid", gameInterfaceCall0("getSid", {""}));
    if (!startup().g_ApkVer.empty()) request.set("packageVersion", startup().g_ApkVer);
    // The values are read back from the request, so these lines must come after the fields are
    // set.
    Log::addSecret(request["sid"].toText());
    Log::addSecret(request["iosrh_appKey"].toText());
}

}  // namespace vuro
