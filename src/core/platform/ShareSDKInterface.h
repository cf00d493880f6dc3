#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// Sharing through the phone's share SDK. A share is built step by step, one at a time.
namespace vuro::ShareSDKInterface {

enum ResultCode { kShared = 1, kFailed, kCancelled };
using Callback = std::function<void(int resultCode, const std::string& message)>;

enum ShareType { kPicture = 2, kWebPage = 4 };

struct Share {
    std::string title, imagePath, text;
    Callback callback;
    int shareType = kWebPage;
    std::string link;  // empty: the settings' m_shareUrl
};

void initSDK();
bool isLibSupport();
bool isChannelSupport();  // screens offer sharing only then

// False when sharing is unavailable; the outcome comes to the callback.
bool shareToWechat(const Share& share);
bool shareToWechatMoments(const Share& share);

// The steps of a share.
bool initShareParam(std::string_view type);  // "Wechat" or "WechatMoments"
bool setShareCallback(Callback callback);
bool setShareParam(std::string_view name, std::vector<Value> values);
bool shareProcess();

struct ParamRule {
    static constexpr int kUnchecked = 0, kAnyNumber = -1;
    enum Type { Any, String, Number, Boolean };

    int number = 1;  // of values, at least
    Type type = Any;
};
using ParamRules = std::map<std::string, ParamRule, std::less<>>;

void setParamTypeInfo(ParamRules& rules, std::string name, int number, ParamRule::Type type);
bool checkParamTypeInfo(std::string_view name, const std::vector<Value>& values);

std::string callJava(std::string_view command, const std::vector<Value>& values = {});
void nativeShareSDKScriptCallback(const std::string& text);

}  // namespace vuro::ShareSDKInterface
