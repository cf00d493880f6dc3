/*
 * Builds a share for the phone's SDK as a series of bridge commands and brings the result back to
 * whoever asked. initSDK must come first: it finds out whether the library is there and loads the
 * parameter rules. initShareParam then opens a record under a new key, the setters work on that
 * record, and shareProcess sends its type and key. The SDK's answer names the key again, by which
 * nativeShareSDKScriptCallback finds the record and its callback.
 */
#include "core/platform/ShareSDKInterface.h"

#include <algorithm>

#include "base/Log.h"
#include "core/Channel.h"
#include "core/Settings.h"
#include "core/func/Url.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::ShareSDKInterface {

namespace {

constexpr char kWechat[] = "Wechat", kWechatMoments[] = "WechatMoments";

struct ShareRecord {
    std::string type;
    Callback callback;
};

bool m_bLibSupport = false;
// Raised before use, so the first share gets key 2.
int m_shareIncKey = 1;
std::map<int, ShareRecord> m_shareInfo;  // until their answer comes
ParamRules m_paramType;

ParamRules rulesOfPlatform() {
    ParamRules rules;
    const auto allow = [&](int number, ParamRule::Type type, std::initializer_list<const char*> names) {
        for (const char* name : names) setParamTypeInfo(rules, name, number, type);
    };
    // Without rules checkParamTypeInfo refuses each name, so no parameter goes out on other
    // platforms.
    if (!Platform::isAndroid() && !Platform::isIos()) return rules;
    allow(1, ParamRule::String, {"setTitle", "setImagePath", "setUrl", "setText"});
    allow(1, ParamRule::Number, {"setShareType"});
    if (Platform::isIos()) return rules;
    allow(1, ParamRule::String,
          {"setAddress", "setAuthor", "setComment", "setExtInfo", "setFilePath", "setGroupId", "setImageUrl",
           "setMusicUrl", "setNotebook", "setSite", "setSiteUrl", "setStack", "setTitleUrl", "setVenueDescription",
           "setVenueName"});
    allow(1, ParamRule::Number,
          {"setContentType", "setHidden", "setLatitude", "setLongitude", "setSafetyLevel", "setScence"});
    allow(1, ParamRule::Boolean, {"setFamily", "setFriend", "setPublic", "setShareTencentWeibo"});
    allow(ParamRule::kAnyNumber, ParamRule::String, {"setCustomFlag", "setImageArray", "setTags"});
    allow(ParamRule::kUnchecked, ParamRule::Any, {"setExecuteUrl", "setInstallUrl"});
    return rules;
}

bool hasType(const Value& value, ParamRule::Type type) {
    switch (type) {
        case ParamRule::String: return value.isText();
        case ParamRule::Number: return value.isNumber();
        case ParamRule::Boolean: return value.isBoolean();
        case ParamRule::Any: break;
    }
    return true;
}

bool mayShare() { return m_bLibSupport && isChannelSupport(); }

// Null when sharing is unavailable, before the first share and once the newest share has been
// answered; the steps then return false.
ShareRecord* latestShare() {
    const auto found = m_shareInfo.find(m_shareIncKey);
    return mayShare() && found != m_shareInfo.end() ? &found->second : nullptr;
}

bool shareTo(std::string_view type, const Share& share) {
    if (!initShareParam(type)) return false;
    setShareCallback(share.callback);
    setShareParam("setTitle", {share.title});
    setShareParam("setImagePath", {share.imagePath});
    setShareParam("setUrl", {share.link.empty() ? settings().m_shareUrl : share.link});
    setShareParam("setText", {share.text});
    // Any type but kPicture goes out as a web page.
    setShareParam("setShareType", {share.shareType == kPicture ? kPicture : kWebPage});
    shareProcess();
    return true;
}

}  // namespace

void initSDK() {
    m_bLibSupport = callJava("isSupport") == "true";
    if (!m_bLibSupport) return;
    m_paramType = rulesOfPlatform();
    callJava("initShareSDK", {kWechat, kWechatMoments});
}

bool isLibSupport() { return m_bLibSupport; }

bool isChannelSupport() {
    // When isOtherLogin() holds, the platform no longer matters and only the channels named below
    // qualify.
    if (!isOtherLogin()) return Platform::isAndroid() || Platform::isIos();
    return isOtherLogin(g_OtherLogin_Apple) || isOtherLogin(g_OtherLogin_Publisher) ||
           isOtherLogin(g_OtherLogin_PublisherB);
}

bool shareToWechat(const Share& share) { return shareTo(kWechat, share); }

bool shareToWechatMoments(const Share& share) { return shareTo(kWechatMoments, share); }

bool initShareParam(std::string_view type) {
    if (!mayShare() || (type != kWechat && type != kWechatMoments)) return false;
    // A share started while another waits gets its own key, so each answer still finds the right
    // callback; the setters from here on reach only the newer one.
    m_shareInfo[++m_shareIncKey] = {std::string(type)};
    callJava("initShareParams");
    return true;
}

bool setShareCallback(Callback callback) {
    ShareRecord* share = latestShare();
    if (share) share->callback = std::move(callback);
    return share != nullptr;
}

bool setShareParam(std::string_view name, std::vector<Value> values) {
    if (!latestShare() || !checkParamTypeInfo(name, values)) return false;
    values.insert(values.begin(), name);
    callJava("setShareParam", values);
    return true;
}

bool shareProcess() {
    const ShareRecord* share = latestShare();
    return share && callJava("share", {share->type, m_shareIncKey}) == "true";
}

void setParamTypeInfo(ParamRules& rules, std::string name, int number, ParamRule::Type type) {
    rules[std::move(name)] = {number, type};
}

bool checkParamTypeInfo(std::string_view name, const std::vector<Value>& values) {
    const auto found = m_paramType.find(name);
    if (found == m_paramType.end()) return false;
    const ParamRule& rule = found->second;
    // kUnchecked skips the types as well. With kAnyNumber the list may be empty but its values
    // must fit: setTags passes with no values and fails with a number among them.
    if (rule.number == ParamRule::kUnchecked) return true;
    // ssize keeps the comparison signed; against an unsigned size, kAnyNumber's -1 would turn into
    // a huge number and refuse each list.
    return std::ssize(values) >= rule.number &&
           std::ranges::all_of(values, [&](const Value& value) { return hasType(value, rule.type); });
}

std::string callJava(std::string_view command, const std::vector<Value>& values) {
    std::vector<Value> arguments{command};
    // Text is URL-encoded here, so callers pass it plain; numbers and booleans go as they are, and
    // so does the command.
    for (const Value& value : values) arguments.push_back(value.isText() ? Func::URLEncodeAll(value.toText()) : value);
    const KMGameInterface::Command whole = bridgeCommand("ShareSDK", arguments);
    if (!Platform::isAndroid()) cclog(whole.text());
    return KMGameInterface::getInstance().ProcessCommand(whole);
}

void nativeShareSDKScriptCallback(const std::string& text) {
    const auto code = JavaGameInterface::readInfo(text);
    const auto key = JavaGameInterface::readInfo(code.tail.value_or(""));
    // The text nests: result code, then key, then message. Taking the record out first means that
    // a repeated answer runs nothing and that the callback may start a new share.
    const auto share = m_shareInfo.extract(Value(key.head).toInt());
    if (share && share.mapped().callback) share.mapped().callback(Value(code.head).toInt(), key.tail.value_or(""));
}

}  // namespace vuro::ShareSDKInterface
