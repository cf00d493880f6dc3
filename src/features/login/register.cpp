/*
 * Ties the login feature to the rest of the program: windows, message handlers and start steps go
 * to the feature list, and hooks are set that the map, voice, push and network code call back
 * through. On a lost link, reconnectWanted starts reconnectLogin, or leads to the login window
 * when no login is known. Once the link is up again, linkUp moves that reconnect on, the S18
 * script verdict says whether the server resumed the game, and the map hook decides whether the
 * shown map can stay.
 */
#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "core/platform/GameBaseInterface.h"
#include "core/platform/JavaXinGePush.h"
#include "engine/sprite/KMResourceManager.h"
#include "features/home/Home.h"
#include "features/login/ChannelLogin.h"
#include "features/login/LoginFlow.h"
#include "features/login/reconnectLogin.h"
#include "features/login/server_global.h"
#include "features/login/update/UpdateNotice.h"
#include "features/login/windows/CreateRole.h"
#include "features/login/windows/LicenseUI.h"
#include "features/login/windows/Login.h"
#include "features/login/windows/LoginQueueUI.h"
#include "features/login/windows/ServerPanel.h"
#include "features/login/windows/WaitGame.h"
#include "features/voice/SpeechRecognition.h"
#include "model/pets/PetInfoData.h"
#include "network/KeyChange.h"
#include "network/NetInfoNotice.h"
#include "network/TGameSocket.h"
#include "network/http/PushNotification.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/uisys.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

// An errorId other than 1 or 2 leaves the text empty: the empty text is still noted with
// NetInfoNotice, but the player is told nothing. An empty message is dropped before either
// happens.
void On_S2C_LOGON_ERROR(const NetMessage& message) {
    if (message.msg.isNothing()) return;
    const Value error = NetKeyChange(numberedKeys({"errorId", "errorInfo"}), message.msg);
    const Value& info = error["errorInfo"];
    std::string text;
    switch (error["errorId"].toInt()) {
        case 1:
            // The info is escaped because the text is shown as rich text, where markup characters
            // in it would otherwise take effect.
            text = info.isText() ? "登录出错：你已经登录 " + escapeRichText(info.toText()) + "。"
                                 : "登录出错：你已经登录该账号。";
            break;
        case 2: text = "登录出错：没找到对应角色。"; break;
    }
    NetInfoNotice::getInstance().noteLoginError(text);
    if (!text.empty()) tell(text);
}

// The same step is passed for both answers, so the player can't dismiss the dialog and stay in a
// game without a connection. It is a plain function pointer: lambdas given here can't capture
// anything.
void tellAndThen(const std::string& text, void (*then)()) { TipsLayer::Instance().showWarning(text, then, then); }

void listenToTheLink() {
    NetInfoNotice& link = NetInfoNotice::getInstance();
    // Every stage but Idle counts, so a reconnect still holds while the resumed game is being
    // started.
    link.isReconnecting = [] { return reconnectLogin::reconnectStatus() != reconnectLogin::Status::Idle; };
    // This also runs for an ordinary first login. There checkReconnectConnect changes nothing,
    // because it acts only in the Connecting stage.
    link.linkUp.connect([] {
        server_global.selectHost();
        WaitGame::getInstance().Close();
        reconnectLogin::checkReconnectConnect();
    });
    link.certified.connect([] {
        PetInfoData::getInstance().init();
        KMResourceManager::removeUnusedResource();
    });
    // disconnectLogin returns false until setLastLoginInfo has been called; the dialog is for that
    // case.
    link.reconnectWanted.connect([] {
        if (!reconnectLogin::disconnectLogin())
            tellAndThen("与服务器断开连接，点击确定登录服务器", [] { setLoginWin(); });
    });
    link.firstConnectFailed.connect(failEntry);
    link.gameResetWanted.connect([] {
        reconnectLogin::resetReconnect();  // or its time-out would connect again behind the dialog
        resetGame();
    });
    // Disconnecting, resetting and changing the window all wait for the player's answer, whereas
    // gameResetWanted above resets at once.
    link.backToServerList.connect([](const std::string& text) {
        tellAndThen(text, [] {
            disconnectSilently();
            resetGame();
            setSelectServerWin();
        });
    });
    link.backToLogin.connect([](const std::string& text) { tellAndThen(text, [] { setLoginWin(); }); });
    TGameSocket::getInstance().answered.connect([](bool isUp) {
        ServerPanel::isCallBack = true;
        if (!isUp) ServerPanel::getInstance().removeWait();
    });
}

// The aliases let the names ServerUI and ChuangjianUI reach the same windows as ServerPanel and
// CreateRole.
void registerWindows(Features& features) {
    features.window<Login>("Login");
    features.window<ServerPanel>("ServerPanel");
    features.alias("ServerUI", "ServerPanel");
    features.window<CreateRole>("CreateRole");
    features.alias("ChuangjianUI", "CreateRole");
    features.window<WaitGame>("WaitGame");
    features.window<LoginQueueUI>("LoginQueueUI");
    features.window<LicenseUI>("LicenseUI");
    features.window<UpdateNotice>("UpdateNotice");
}

}  // namespace

// Its start opens the first window, so it comes last in the list of features.
void registerLogin(Features& features) {
    registerWindows(features);
    features.frame("On_S2C_LOGON_ERROR", On_S2C_LOGON_ERROR);
    features.script("S18", reconnectLogin::s2cCheckReconnect);
    // A true answer from this hook tells the map code to keep the map that is shown instead of
    // loading it.
    MapManager::checkReconnectEnterMap = reconnectLogin::checkReconnectEnterMap;
    Home::events().returnLoginPressed.connect(reconnectLogin::returnLogin);
    // The pair is read when the voice code asks, so it follows a later change of server.
    SoundRecMng::selectedServer = [] { return std::pair(server_global.selectGroupServer, server_global.selectId); };
    JavaXinGePush::testMessage().connect([](const std::string& text) {
        if (uisys::winUI::isShowUI("Login")) Login::getInstance().setTestMessage(text);
    });
    listenToTheLink();
    listenToChannelSdk();
    features.start(GameBaseInterface::init);
    features.start(JavaGameInterface::init);
    features.start(PushNotification::init);
    features.start(login_showMovie);
}

}  // namespace vuro
