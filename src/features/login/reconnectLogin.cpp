#include "features/login/reconnectLogin.h"

#include <climits>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/KMTimer.h"
#include "core/platform/Device.h"
#include "engine/widget/Panel.h"
#include "features/battle/Fights.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "features/login/login_deal.h"
#include "features/login/update/VersionCheck.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"
#include "ui/scene/LoadingLayer.h"

namespace vuro::reconnectLogin {

namespace {

constexpr char kTimer[] = "reconnectLogin_timeout";
constexpr char kBlockerName[] = "touchBlocker";
constexpr double kPeriodSeconds = 30;
constexpr int kPeriods = 10;
constexpr int kSightingsOfNetwork = 4;
constexpr double kPauseBetweenRounds = 2;

struct LastLogin {
    int serverid;
    std::string username;
};
std::optional<LastLogin> lastLogin;

Status status = Status::Idle;
int rounds = 0;       // of this reconnect: each failure on the game connection begins another
int roundNumber = 0;  // of all: tells the answers of an earlier round apart
bool bClsData = false;

void bringPanelToView() {
    // None of these outlasts a reconnect, and each would take the touches that are meant for the panel.
    Guide::clearData();
    if (Fights::isTeaching()) Fights::leave();
    BasePage::CloseAll();
    LoadingLayer::Instance().hide();
    Home::show();  // it may be hidden, or not built yet
    Home::showReconnectInfo(true, true);
}

// Once the game connection has failed again, the way out stays: the login API may answer each round within a frame.
bool offersWayOut() { return status == Status::Asking || rounds > 1; }

// From the connect on, the heartbeat may not be running: a server that falls silent begins another round.
void advanceTo(Status next) {
    status = next;
    KMTimer::delayCall(kTimer, kPeriodSeconds, [] {
        cclog("reconnectLogin: no progress, starting over");
        disconnectSilently();
        disconnectLogin();
    });
}

void giveUp() {
    login_deal::cancelRequests();
    TipsLayer::Instance().showWarning(
        Confirm{.text = "与服务器断开连接，点击确定登录服务器", .onSure = returnLogin, .onCancel = returnLogin});
}

void askForTicket(int tryTimes) {
    if (tryTimes == kPeriods) return giveUp();
    if (tryTimes == 1) bringPanelToView();  // one that began unseen must offer the way out too
    KMTimer::delayCall(kTimer, kPeriodSeconds, [tryTimes] { askForTicket(tryTimes + 1); });
    login_deal::Login_server(lastLogin->serverid, lastLogin->username, server_select_callback, true);
}

void checkVersionAndAsk() {
    const auto isWanted = [round = roundNumber] { return status == Status::Asking && round == roundNumber; };
    checkGameVersion({.isWanted = isWanted,
                      .goOn =
                          [isWanted] {
                              if (isWanted()) askForTicket(0);
                          },
                      .outdated = returnLogin});
}

void awaitNetwork(int sightings, int seconds) {
    if (sightings == kSightingsOfNetwork) return checkVersionAndAsk();
    if (seconds == kPeriodSeconds) bringPanelToView();
    KMTimer::delayCall(kTimer, 1,
                       [=] { awaitNetwork(Func::getActiveNetworkType().empty() ? 0 : sightings + 1, seconds + 1); });
}

void beginRound() { Func::getActiveNetworkType() == "wifi" ? checkVersionAndAsk() : awaitNetwork(0, 0); }

void clearGameInfo() {
    if (std::exchange(bClsData, true)) return;
    resetGame();
    clearOverlays();
    Home::show();
}

}  // namespace

Status reconnectStatus() { return status; }

void setLastLoginInfo(int serverid, std::string username) { lastLogin = {serverid, std::move(username)}; }

bool disconnectLogin() {
    if (!lastLogin) return false;
    KMTimer::killTimer(kTimer);
    login_deal::cancelRequests();
    status = Status::Asking;
    bClsData = false;
    ++roundNumber;
    if (!hideUI) bringPanelToView();
    // A server that takes each connection and drops it again must not be asked as fast as it answers.
    if (++rounds > 2) {
        KMTimer::delayCall(kTimer, kPauseBetweenRounds, beginRound);
    } else {
        beginRound();
    }
    return true;
}

void server_select_callback(const Value& reply) {
    if (status != Status::Asking) return;
    if (reply["code"].toInt() != 1) {
        returnLogin();
        return showRefusal(reply);
    }
    login_deal::cancelRequests();
    advanceTo(Status::Connecting);
    Home::showReconnectInfo(std::nullopt, offersWayOut());
    setMyInfoData(reply);
}

bool checkReconnectConnect() {
    if (status != Status::Connecting) return false;
    advanceTo(Status::Certifying);
    return true;
}

void s2cCheckReconnect(const Value& verdict) {
    if (status == Status::Idle) return;
    if (verdict["type"].toInt() != 1) {
        clearGameInfo();
        resetReconnect();
    } else if (status == Status::Certifying) {
        advanceTo(Status::Resumed);
        clearGameInfo();
    }
}

bool checkReconnectEnterMap(bool sameMap) {
    if (status == Status::Certifying) {
        advanceTo(Status::Certifying);
        clearGameInfo();
    }
    if (status != Status::Resumed) return false;
    advanceTo(Status::SameMap);
    if (!sameMap) resetReconnect();
    return sameMap;
}

void resetReconnect() {
    KMTimer::killTimer(kTimer);
    // The last two stages of the start both end here; the second must not wipe what the first has noted.
    if (status != Status::Idle) reconnectEndTime = status == Status::SameMap ? Clock::wall() : 0;
    status = Status::Idle;
    rounds = 0;
    Home::showReconnectInfo(false, true);
}

void returnLogin() { setLoginWin(); }

bool lockTouch() {
    GameScene& scene = GameScene::Instance();
    if (!scene.child(kBlockerName)) scene.add(make<Panel>(scene.size()), INT_MAX, kBlockerName)->setTouchEnabled(true);
    return true;
}

void unlockTouch() { GameScene::Instance().removeChild(kBlockerName); }

}  // namespace vuro::reconnectLogin
