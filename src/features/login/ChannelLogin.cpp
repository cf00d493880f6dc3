#include "features/login/ChannelLogin.h"

#include "base/Clock.h"
#include "core/Channel.h"
#include "core/KMTimer.h"
#include "core/func/RichEscape.h"
#include "core/platform/JavaGameInterface.h"
#include "core/state/ClientConfig.h"
#include "core/state/Session.h"
#include "features/login/LoginFlow.h"
#include "features/login/login_deal.h"
#include "features/login/reconnectLogin.h"
#include "features/login/windows/Login.h"
#include "network/NetInfoNotice.h"
#include "network/TGameSocket.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

using namespace JavaGameInterface;

constexpr double kMoment = 0.1;
constexpr char kBackTimer[] = "delay_setLoginWin";
constexpr char kTryAgain[] = "登录失败，请稍后重试。";
constexpr int kAntiAddictionTries = 30;
constexpr int kNeedsRealName = 2;
constexpr int kRetryInitSeconds = 15;

int codeOf(std::string_view text) { return Value(readInfo(text).head).toInt(); }

void failLogin(std::string_view notice) {
    tell(notice);
    callJavaGameInterface("showLogin", {"false", ""});
}

void queryAntiAddiction(int attempt, double delay) {
    KMTimer::delayCall("OtherAntiAddictionQueryTimer", delay, [attempt] {
        const std::string sid = callJavaGameInterface("getSid"), account = callJavaGameInterface("getAccount");
        if (!sid.empty() && !account.empty()) {
            callJavaGameInterface("antiAddictionQuery", {sid, account});
        } else if (attempt < kAntiAddictionTries) {
            queryAntiAddiction(attempt + 1, 2);
        } else {
            failLogin("登录失败");
        }
    });
}

void signInWithToken() { login_deal::OtherLogin(callJavaGameInterface("getSid", {""})); }

void goOn() {
    KMTimer::delayCall("JavaGameInterfaceSendLogin", kMoment, [] {
        bInLogin = true;
        Login::getInstance().setShowWaitLogin(true);
        callJavaGameInterface("getAnnouncementInfo", {"", ""});
        signInWithToken();
        bSumitInfo = false;
        adultStatus = 0;
        queryAntiAddiction(1, 1);
    });
}

void publisherLoginResult(int code, const std::string& info) {
    if (code == 0) return goOn();
    if (code == 20004) return failLogin("登录失败：" + escapeRichText(info));
    if (code != 20005) return;
    tell("登录初始化失败，请稍后重试。");
    callJavaGameInterface("initSDK", {""});
}

void appleLoginResult(int code) {
    if (code == 0 || code == 1) return goOn();
    tell(code == 3 ? "初始化失败，请稍后重试。" : kTryAgain);
}

void fusionLoginResult(int code, const std::string& info) {
    switch (code) {
        case 0:
            if (codeOf(info) != 1 || uisys::winUI::isShowUI("Login") || uisys::winUI::isShowUI("ServerPanel")) goOn();
            return;
        case 1: return tell("初始化失败，请退出并重新启动游戏。");
        case 2: return;
        case 3: return tell("登录失败，未能获取用户信息，请重新登录游戏。");
        case 4: return tell("未能成功初始化游戏，请退出并重新启动游戏。");
        default: return tell(kTryAgain);
    }
}

void nativeLoginResultCallback(const std::string& rest) {
    const std::string info = readInfo(rest).tail.value_or("");
    if (isOtherLogin(g_OtherLogin_Publisher) || isOtherLogin(g_OtherLogin_PublisherB)) {
        publisherLoginResult(codeOf(rest), info);
    } else if (isOtherLogin(g_OtherLogin_Apple)) {
        appleLoginResult(codeOf(rest));
    } else if (isOtherLogin(g_OtherLogin_fusionAndroid)) {
        fusionLoginResult(codeOf(rest), info);
    }
}

void onNativeSwitchLoginResultCallback(const std::string& rest) {
    KMTimer::delayCall("onNativeSwitchLoginResultCallback_call", kMoment, [rest] {
        showLoginWithoutSDKUI();
        nativeLoginResultCallback(rest);
    });
}

void backToLoginSoon(bool changeAccount = false) {
    KMTimer::delayCall(kBackTimer, kMoment, [changeAccount] { setLoginWin(changeAccount); });
}

void disconnectIfUp() {
    if (session().g_netConnect) disconnectSilently();
}

void nativeLogoutCallback(const std::string& rest) {
    const int code = codeOf(rest);
    const bool apple = isOtherLogin(g_OtherLogin_Apple), fusion = isOtherLogin(g_OtherLogin_fusionAndroid);
    if (apple && code != 0) return;
    if (fusion && (code == 1 || code == 2)) return disconnectIfUp();
    if (fusion && code == 3) {
        KMTimer::delayCall(kBackTimer, kMoment, [] { showLoginWithoutSDKUI(); });
        return;
    }
    bInLogin = false;
    if (apple || fusion) backToLoginSoon();
}

void nativeShowLogin(bool changeAccount) {
    disconnectSilently();
    backToLoginSoon(changeAccount);
}

void nativeAutoSwitchLoginCallback(const std::string&) {
    disconnectIfUp();
    KMTimer::delayCall(kBackTimer, kMoment, [] {
        setLoginWin();
        KMTimer::delayCall(kBackTimer, kMoment, signInWithToken);
    });
}

// After a long time in the background the server has given the link up, or holds too much for it.
void nativeOnResume(const std::string&) {
    bInPause = false;
    const int delay = clientConfig().g_SpeedUpDelay;
    const double limit = delay > 0 ? 2.0 * delay : 30;
    const auto lastFrame = static_cast<double>(KMTimer::lastTime());
    if (!NetInfoNotice::getInstance().isInWorld() || lastFrame == 0 || lastFrame + limit >= Clock::wall()) return;
    if (!TGameSocket::getInstance().isConnected()) return;  // a reconnect is under way
    reconnectLogin::hideUI = true;
    TGameSocket::getInstance().Close();
    reconnectLogin::hideUI = false;
}

void showInitFailure() {
    TipsLayer::Instance().showWarning(
        Confirm{.text = valueToString("初始化登录模块失败，错误号：", initLoginSDKCode, "，请退出游戏重新运行一次。"),
                .onSure = exitGame,
                .sureText = "退出",
                .onCancel = [] { callJavaGameInterface("initSDK", {""}); },
                .cancelText = "取消",
                .timeout = kRetryInitSeconds});
}

}  // namespace

void listenToChannelSdk() {
    using Rest = const std::string&;
    onCallback("nativeLoginResultCallback", nativeLoginResultCallback);
    onCallback("nativeSwitchLoginResultCallback", onNativeSwitchLoginResultCallback);
    onCallback("nativeLogoutCallback", nativeLogoutCallback);
    onCallback("nativeAutoSwitchLoginCallback", nativeAutoSwitchLoginCallback);
    onCallback("nativeOnResume", [](Rest rest) {
        nativeOnResume(rest);
        skipStartMovie();
    });
    onCallback("nativeShowLogin", [](Rest flag) { nativeShowLogin(flag == "true"); });
    onCallback("nativePasswordChangeCallback", [](Rest) { nativeShowLogin(true); });
    onCallback("nativeShowChangeLoginCallback",
               [](Rest) { KMTimer::delayCall("", kMoment, [] { nativeShowLogin(false); }); });
    onCallback("nativeShowSwitchLoginCallback", [](Rest) {
        disconnectIfUp();
        backToLoginSoon(true);
    });
    onCallback("nativeExitCallback", [](Rest rest) {
        if (isOtherLogin(g_OtherLogin_fusionAndroid) && codeOf(rest) != 0) return;
        sayFarewell();
        exitGame();
    });
    onCallback("nativeAntiAddictionCallback", [](Rest) {
        if (adultStatus == kNeedsRealName)
            callJavaGameInterface("realNameRegister", {callJavaGameInterface("getAccount")});
    });
    events().initFailed.connect(showInitFailure);
    events().loginScreenAsked.connect([] { Login::getInstance().setShowWaitLogin(false); });
}

}  // namespace vuro
