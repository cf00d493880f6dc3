#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "core/constants/Channels.h"

// Which distribution channel this build is made for, as the settings say.
namespace vuro {

bool isOtherLogin();  // a build that signs in through a channel's SDK
// Such a build of this channel; g_OtherLogin_Apple stands for its whole family.
bool isOtherLogin(std::string_view channel);
bool isOtherLoginOurUI();  // a channel build with our own login window
// Without an id: the build has no sub-channel.
bool isOtherLoginSubChannel(std::optional<std::string_view> id = {});

// The kinds of presentation that a channel may ask for.
namespace ChannelLook {
enum : int { kDarkStart = 1, kLoginWithoutLogo = 2, kAgreementWithoutLogo = 4, kAgreementFirst = 5 };
}
bool isHideHeroIconChannel(int kind);

namespace GameBaseInterface {

struct ChannelId {
    std::string channel, subChannel;
    bool operator==(const ChannelId&) const = default;
};
ChannelId getChannelId();

}  // namespace GameBaseInterface

namespace JavaGameInterface {

bool isNoSwitchAccount();

// These answer "" and add nothing outside the iOS fusion build.
std::string getIosRHConfig(std::string_view key);
std::string getIosRHSubChannel();
void iosRHAddParams(Value& request);

}  // namespace JavaGameInterface

}  // namespace vuro
