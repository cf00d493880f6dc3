#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"
#include "core/Channel.h"

namespace vuro {

// What the fusion SDKs say they are, through the bridge; "" without an answer.
namespace FusionSdk {
std::string androidChannel();
std::string androidSubChannel();
std::string iosChannel();
std::string iosSubChannel();
}  // namespace FusionSdk

// The channel id that login and pay requests report.
std::string getSendChannelId(bool askIosSubChannel = false);

// These add the fusion builds' channel fields: to a login or pay request, and to a journal or push record.
void setSendChannelInfo(Value& request);
void setPushChannelInfo(Value& record);

}  // namespace vuro
