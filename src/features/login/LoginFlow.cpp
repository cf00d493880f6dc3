#include "features/login/LoginFlow.h"

#include "base/Log.h"
#include "core/Channel.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "core/platform/Analytics.h"
#include "core/platform/Device.h"
#include "core/platform/JavaGameInterface.h"
#include "core/state/MyInfo.h"
#include "core/state/Session.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"
#include "features/battle/Fights.h"
#include "features/friends/PrivateChats.h"
#include "features/guide/Guide.h"
#include "features/login/login_deal.h"
#include "features/login/reconnectLogin.h"
#include "features/login/server_global.h"
#include "features/login/update/UpdateNotice.h"
#include "features/login/windows/CreateRole.h"
#include "features/login/windows/LicenseUI.h"
#include "features/login/windows/Login.h"
#include "features/login/windows/LoginQueueUI.h"
#include "features/login/windows/ServerPanel.h"
#include "features/story/Unseen.h"
#include "model/social/FriendData.h"
#include "network/NetInfoNotice.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "world/Memory.h"
#include "world/map/BattleHud.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"
#include "world/registry/ObjectQueue.h"

namespace vuro {

namespace {

enum ReplyCode { kQueued = -8, kNoRole = -1, kAccepted = 1 };

constexpr char kEntryTimer[] = "enterWorld_timeout";
constexpr char kConnecting[] = "连接服务器中...";
constexpr double kEntrySeconds = 30;

void warnOfLowMemory() {
    static bool checked = false;
    if (std::exchange(checked, true)) return;
    checkMemorySizeInfo();
    const int64_t bytes = Platform::isAndroid() ? getDeviceMemoryInfo()["totalMemory"].toInt64() : 0;
    const int64_t megabytes = bytes / (1024 * 1024);
    if (bytes <= 0 || megabytes > 1024) return;
    TipsLayer::Instance().showNoticeMsg(valueToString("你的设备内存为", megabytes, "M，",
                                                      megabytes > 900 ? "可能无法长时间进行游戏" : "无法正常进行游戏",
                                                      "，我们建议您更换其他设备进行游戏。"),
                                        {.holdSeconds = 10});
}

std::string rememberedServerKey() { return "loginsvr_" + login_deal::loginUserId; }

void rememberServer() { setUserString(rememberedServerKey(), std::to_string(MyInfo.serverid)); }

void openServerList(const Value& reply) {
    server_global.setAllServer(reply);
    if (!reply["IPv4"].toText().empty()) MyInfo.clientip = reply["IPv4"].toText();
    if (!reply["IPv6"].toText().empty()) MyInfo.clientipv6 = reply["IPv6"].toText();
    server_global.chooseDefault(reply, Value(getUserString(rememberedServerKey())).toInt());
    setSelectServerWin();
    KMTimer::delayCall("OtherLoginShowFloatButton", 0.1, [] {
        JavaGameInterface::callJavaGameInterface("showFloatButton", {"true", "0.0f", "50.0f"});
    });
    JournalHttp::renZhengAccountLog(Value::table({{"account_id", login_deal::loginUserName}}));
    UpdateNotice::getInstance().checkShow();
}

void openRoleCreation(const Value& reply) {
    const Value& ticket = reply["data"];
    MyInfo.setup = ticket["setup"].toText();
    MyInfo.username = ticket["username"].toText();
    MyInfo.serverid = ticket["serverid"].toInt();
    MyInfo.timestamp = ticket["timestamp"].toText();
    MyInfo.sign = ticket["sign"].toText();
    rememberServer();
    ServerPanel::getInstance().endEntry();
    CreateRole& window = CreateRole::getInstance();
    window.CallBasePageReset();
    window.SetData(reply["default_job_id"].toInt(), reply["default_sex_id"].toInt());
    window.Show();
}

void enterWithRole(const Value& reply) {
    LoginQueueUI::getInstance().Close();
    setMyInfoData(reply);
    rememberServer();
    ServerPanel::getInstance().showWait(kConnecting);
}

// A server that begins anew gives the old roles' numbers again.
void forgetOlderRole() {
    stage::Unseen::clear();
    PrivateChats::forgetKept();
    const std::string ofFights = valueToString("_", MyInfo.charid, "_", MyInfo.serverid);  // speed, orders, read hints
    const std::string sentLines = valueToString("historyMsg", MyInfo.serverid, "_", MyInfo.charid);
    for (const std::string& key : userKeys("")) {
        if ((key.ends_with(ofFights) || key == sentLines) && !getUserString(key).empty()) setUserString(key, "");
    }
}

void reportNewRole() {
    if (startup().g_TalkingDataGAOpen) {
        gameInterfaceCall0("TDGAAccount.setAccount", {MyInfo.username});
        gameInterfaceCall0("TDGAAccount.setAccountName", {MyInfo.nickname});
        gameInterfaceCall0("TDGAAccount.setAccountType", {"kAccountType1"});
        gameInterfaceCall0("TDGAAccount.setLevel", {1});
        gameInterfaceCall0("TDGAAccount.setGameServer", {valueToString("服务器id:", MyInfo.serverid)});
    }
    if (startup().g_TalkingDataCPAOpen) {
        Func::TalkingCpaRegister(Func::TalkingCpaGetDefUserId());
        Func::TalkingCpaCreateRole(Func::TalkingCpaGetDefUserId());
    }
    JournalHttp::chuangJianRoleLog();
    JavaGameInterface::submitCreateRoleCharid = std::to_string(MyInfo.charid);
}

bool isEntering() {
    const TGameSocket& socket = TGameSocket::getInstance();
    const NetInfoNotice& link = NetInfoNotice::getInstance();
    return !link.isInWorld() && !link.isReconnecting() && (socket.isConnected() || socket.isConnecting());
}

// Role creation leaves an empty screen behind, until the game server has sent the map.
void showWaitForMap() {
    if (!isEntering() || MapManager::mapInfo) return;
    setSelectServerWin();
    ServerPanel::getInstance().showWait(kConnecting);
}

// The heartbeat starts only once the server has spoken: until then this notices one that stays silent.
void watchEntry() {
    KMTimer::delayCall(kEntryTimer, kEntrySeconds, [] {
        if (!isEntering()) return;
        if (TGameSocket::getInstance().lockRecvData) return watchEntry();
        disconnectSilently();
        resetGame();
        failEntry();
    });
}

}  // namespace

void initOld() {
    warnOfLowMemory();
    if (settings().g_tester_local_run) return;
    if (isHideHeroIconChannel(ChannelLook::kAgreementFirst) && !LicenseUI::isAccepted()) {
        LicenseUI::getInstance().Show();
    } else {
        showLoginWindow();
    }
}

void showLoginWindow(LoginOpening opening) {
    Login& window = Login::getInstance();
    window.login_callback = login_callback;
    window.opening = opening;
    uisys::winUI::showUI("Login");
    window.opening = {};
}

void showRefusal(const Value& reply, std::string_view otherwise) {
    const std::string text = reply["msg"].isText() ? reply["msg"].toText() : std::string(otherwise);
    if (!text.empty()) tell(text);
}

void login_callback(const Value& reply) {
    if (reply["code"].toInt() == kAccepted && reply["data"].isTable()) {
        openServerList(reply);
    } else {
        showRefusal(reply, "连接服务器失败");
    }
    Login::isCallBack = true;
    Login::getInstance().setShowWaitLogin(false);
}

void server_select_callback(const Value& reply) {
    KMTimer::killTimer("ConnectServer");
    switch (reply["code"].toInt()) {
        case kNoRole: return openRoleCreation(reply);
        case kAccepted: return enterWithRole(reply);
        case kQueued:
            ServerPanel::getInstance().removeWait();
            if (!LoginQueueUI::getInstance().IsShow()) LoginQueueUI::getInstance().Show();
            return LoginQueueUI::getInstance().SetData(reply);
        default: showRefusal(reply); return ServerPanel::getInstance().endEntry();
    }
}

void chuangjian_callback(const Value& reply) {
    const int code = reply["code"].toInt();
    CreateRole::getInstance().WaitGameClose();
    if (code != kAccepted) {
        showRefusal(reply);
        if (code == kQueued) setSelectServerWin();
        return;
    }
    setMyInfoData(reply);
    forgetOlderRole();
    reportNewRole();
    tell("创建角色成功");
    CreateRole::getInstance().Close();
    showWaitForMap();
}

void setMyInfoData(const Value& reply) {
    FriendData::getInstance().checkSwitchAccount(reply);  // compares with MyInfo as it was
    MyInfo.sessionid = session().g_netSession = reply["sessionid"].toText();
    Log::addSecret(MyInfo.sessionid);
    MyInfo.username = session().g_netUserName = reply["username"].toText();
    session().g_netTimestamp = reply["timestamp"].toText();
    MyInfo.charid = reply["charid"].toInt64();
    MyInfo.serverid = reply["serverid"].toInt();
    MyInfo.expire = reply["expire"].toInt64();
    MyInfo.serverip = reply["serverip"].toText();
    if (reply.has("platformid")) MyInfo.platformid = reply["platformid"].toText();
    cclogex("connecting to ", MyInfo.serverip, ":", reply["serverport"]);
    TGameSocket::getInstance().Init(MyInfo.serverip, reply["serverport"].toInt());
    watchEntry();
}

void failEntry() {
    if (!ServerPanel::getInstance().IsShow()) setSelectServerWin();
    ServerPanel::getInstance().endEntry();
    tell(ServerPanel::timeoutTips);
}

void disconnectSilently() {
    session().g_netConnect = false;
    NetInfoNotice::getInstance().closeOnPurpose();
}

void CloseGameSock(const std::function<void()>& then) {
    session().g_netConnect = false;
    NetInfoNotice::getInstance().closeOnPurpose(NetInfoNotice::Warning::Suppressed);
    if (then) then();
}

void resetGame() {
    Guide::clearData();
    GameScene::Instance().clearToReLogin();
}

void clearOverlays() {
    Guide::RemoveEffect();
    Fights::leave();
    tips::close();
    MapManager::EnterFighting(true);
}

namespace {

void backToLogin(LoginOpening opening) {
    login_deal::cancelRequests();
    KMTimer::killTimer(kEntryTimer);  // or it could break off the next entry
    disconnectSilently();
    ObjectMng::SetLoginGame(false);
    ObjectMng::resetCmd();
    resetGame();
    TipsLayer::Instance().takeDownNotices();
    session().g_QuitGame = false;
    clearOverlays();
    reconnectLogin::resetReconnect();
    server_global.selectId = -1;
    showLoginWindow(opening);
}

}  // namespace

void setLoginWin(bool changeAccount) { backToLogin({.changeAccount = changeAccount}); }

void showLoginWithoutSDKUI(bool changeAccount) { backToLogin({.changeAccount = changeAccount, .sdkScreen = false}); }

void sayFarewell() {
    session().g_QuitGame = true;
    BasePage::closeOwn();
    NetSend(C2S_QUIT);
}

void setSelectServerWin() {
    clearOverlays();
    ServerPanel::getInstance().callback = server_select_callback;
    uisys::winUI::showUI("ServerPanel");
}

}  // namespace vuro
