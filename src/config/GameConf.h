#pragma once

#include <string>
#include <string_view>

// Each channel's photo service, and the version that its login requests send.
namespace vuro::GameConf {

// Both answer "" for an unknown channel.
std::string getChannelPhotoUrl(std::string_view channel);
std::string getChannelSpVersion(std::string_view channel);

// Sets g_photoServerUrl and g_GameAppleLoginSendVersion for the build's channel; once the settings are read.
void applyChannelChoice();

}  // namespace vuro::GameConf
