// The server sends the client away: for good, to a cross server, or back from one.

#include "base/Log.h"
#include "core/Features.h"
#include "core/state/CrossServer.h"
#include "features/login/LoginFlow.h"
#include "network/NetInfoNotice.h"
#include "network/TGameSocket.h"
#include "ui/notice/TipsLayer.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kLastPort = 65535;

void On_S2C_FORBID_LOGIN(const NetMessage& message) {
    const Value reason = message.msg["msg"];
    NetInfoNotice::getInstance().closeOnPurpose(NetInfoNotice::Warning::Suppressed);
    const auto leave = [] { setLoginWin(); };
    TipsLayer::Instance().showWarning(reason.isText() && reason != "" ? reason.toText() : "此帐号禁止登录。", leave,
                                      leave);
}

void s2cLoginKuaFu(const NetMessage& message) {
    const std::string host = message.msg["serverip"].toText();
    const int port = message.msg["serverport"].toInt();
    if (host.empty() || port < 1 || port > kLastPort) return cclog("s2cLoginKuaFu: the ticket names no server");
    crossServer().g_KuaFuData = message.msg;
    CloseGameSock([host, port] {
        crossServer().g_KuaFuConnect = true;
        TGameSocket::getInstance().Init(host, port);
    });
}

}  // namespace

void registerServerChange(Features& features) {
    features.frame("On_S2C_FORBID_LOGIN", On_S2C_FORBID_LOGIN);
    features.frame("s2cLoginKuaFu", s2cLoginKuaFu);
    // As a loss, so that the reconnect leads back to the home server.
    features.frame("s2cLogoutKuaFu", [](const NetMessage&) { TGameSocket::getInstance().Close(); });
    // A cross server can't be reached: the world that was kept for it must not stay behind the server list.
    NetInfoNotice::getInstance().firstConnectFailed.connect([] {
        if (!ObjectMng::IsLoginGame()) return;
        ObjectMng::SetLoginGame(false);
        resetGame();
    });
}

}  // namespace vuro
