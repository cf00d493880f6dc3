/*
 * Works out the channel fields that requests and records carry, from the login settings and, in
 * fusion builds, from the SDK's answers over the bridge. getSendChannelId yields a single id,
 * while the two setters fill a table of the caller's and leave it alone outside fusion builds.
 */
#include "core/platform/SendChannel.h"

#include <optional>

#include "core/Settings.h"
#include "core/platform/Device.h"

namespace vuro {

namespace {

constexpr std::string_view kChannelWithoutSubChannels = "224";

void setIfAbsent(Value& table, std::string_view field, const Value& value) {
    if (!table.has(field)) table.set(field, value);
}

}  // namespace

std::string FusionSdk::androidChannel() { return gameInterfaceCall("getCurrChannel"); }
std::string FusionSdk::androidSubChannel() { return gameInterfaceCall("getCurrChannelSub"); }
std::string FusionSdk::iosChannel() { return gameInterfaceCall("getRHConfig", {"Tazmir_ChannelID"}); }
std::string FusionSdk::iosSubChannel() { return gameInterfaceCall("getRHConfig", {"Tazmir_SubChannelID"}); }

std::string getSendChannelId(bool askIosSubChannel) {
    if (isOtherLogin(g_OtherLogin_fusionAndroid)) {
        // The first answer is kept for the life of the process, an empty one too, so the bridge is
        // asked once.
        static std::optional<std::string> gameSDK_subChannelId;
        if (!gameSDK_subChannelId) gameSDK_subChannelId = FusionSdk::androidChannel();
        return gameSDK_subChannelId->empty() ? g_OtherLogin_None : *gameSDK_subChannelId;
    }
    if (askIosSubChannel && isOtherLogin(g_OtherLogin_fusionIos)) {
        // Only a number above 0 counts; otherwise the settings' channel below is used.
        if (const double number = Value(FusionSdk::iosSubChannel()).toNumber(); number > 0) return numberText(number);
    }
    return settings().g_OtherLoginChannel;
}

void setSendChannelInfo(Value& request) {
    if (!isOtherLogin(g_OtherLogin_fusionAndroid)) return;
    // Set before the test below, so channel 224 reports its parent as well.
    setIfAbsent(request, "channel_parent", g_OtherLogin_fusionAndroid);
    if (FusionSdk::androidChannel() == kChannelWithoutSubChannels) return;
    if (const std::string subChannel = FusionSdk::androidSubChannel(); !subChannel.empty())
        request.set("subChannel", subChannel);
}

void setPushChannelInfo(Value& record) {
    const bool android = isOtherLogin(g_OtherLogin_fusionAndroid);
    if (!android && !isOtherLogin(g_OtherLogin_fusionIos)) return;
    // Fields the record already has are kept, and an empty answer is stored as it is.
    setIfAbsent(record, "channel_parent", settings().g_OtherLoginChannel);
    setIfAbsent(record, "curChannel", android ? FusionSdk::androidChannel() : FusionSdk::iosChannel());
    setIfAbsent(record, "subChannel", android ? FusionSdk::androidSubChannel() : FusionSdk::iosSubChannel());
}

}  // namespace vuro
