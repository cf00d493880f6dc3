/*
 * Turns the events of the game socket into what the login flow and the windows have to do. A link
 * that comes up is certified at once; a failed or lost one leads to a reconnect, the server list
 * or the login. g_netConnect decides whether a loss counts. closeOnPurpose() sets
 * curDisconnectNum_ and warning_ for the time of the close, so that onLinkLost() can tell it from
 * an accident.
 */
#include "network/NetInfoNotice.h"

#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/state/CrossServer.h"
#include "core/state/GlobalValues.h"
#include "core/state/MyInfo.h"
#include "core/state/Session.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/SocketHeartBeat.h"
#include "network/TGameSocket.h"

namespace vuro {

namespace {

constexpr double kLoginErrorSeconds = 15;

Value takeCertification() {
    const Value& ticket = crossServer().g_KuaFuData;
    // The exchange clears the flag whatever the ticket holds, so a ticket serves one connect only.
    // If it isn't a table, the usual certification is used.
    if (std::exchange(crossServer().g_KuaFuConnect, false) && ticket.isTable()) return ticket;
    const Session& state = session();
    // Must come before the certification is sent, so that the log knows the session key as a
    // secret by then.
    Log::addSecret(state.g_netSession);
    return Value::table({{"sess", state.g_netSession},
                         {"username", state.g_netUserName},
                         {"charid", MyInfo.charid},
                         {"timestamp", Value(state.g_netTimestamp).toInt64()}});
}

}  // namespace

NetInfoNotice& NetInfoNotice::getInstance() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static NetInfoNotice* const instance = new NetInfoNotice;
    return *instance;
}

void NetInfoNotice::onLinkUp() {
    linkUp();
    g_globalValues.enterGameTime = Clock::monotonic();
    // From here on a loss is acted upon; onLinkLost() stops early while this is false.
    session().g_netConnect = true;
    NetSend(C2S_CERTIFICATION, takeCertification());
    certified();
}

void NetInfoNotice::onConnectFailed() {
    SocketHeartBeat::StopTimer();
    crossServer().g_KuaFuConnect = false;  // or the home server would get the other server's ticket
    if (isReconnecting()) {
        reconnectWanted();
    } else if (session().g_netConnect) {
        backToServerList("无法连接服务器，点击确定重新选择服务器");
    } else {
        firstConnectFailed();
    }
}

void NetInfoNotice::onLinkLost() {
    SocketHeartBeat::StopTimer();
    linkLost();
    if (!session().g_netConnect || session().g_QuitGame) return;
    // Cleared before the signals, so a further loss that a listener brings about ends at the check
    // above.
    session().g_netConnect = false;
    // A reconnect has cleared the world before the new login record comes; a loss in between is still its business.
    if (curDisconnectNum_ == 0 && (isInWorld() || isReconnecting())) return reconnectWanted();
    gameResetWanted();
    if (warning_ == Warning::Shown) backToLogin(lossText());
}

void NetInfoNotice::noteLoginError(std::string message) {
    g_LoginErrorMsg = std::move(message);
    g_LoginErrorTime = Clock::monotonic();
}

std::string NetInfoNotice::lossText() const {
    // An error noted at 100 s explains a loss at 114 s, but no longer one at 115 s. The message
    // isn't erased; it only gets too old.
    const bool explained = !g_LoginErrorMsg.empty() && Clock::monotonic() - g_LoginErrorTime < kLoginErrorSeconds;
    return (explained ? g_LoginErrorMsg : "与服务器断开连接，") + "点击确定登录服务器";
}

void NetInfoNotice::closeOnPurpose(Warning warning) {
    const Warning before = std::exchange(warning_, warning);
    // A count above 0 bars onLinkLost() from asking for a reconnect. The count and the saved
    // warning allow for nested calls.
    ++curDisconnectNum_;
    TGameSocket::getInstance().StopTimer();
    TGameSocket::getInstance().Close();
    --curDisconnectNum_;
    warning_ = before;
}

void NetInfoNotice::reloginUser() {
    // Has to precede the close: otherwise onLinkLost() would reset the game and show its own
    // dialog in addition to the ones below.
    session().g_netConnect = false;
    closeOnPurpose();
    gameResetWanted();
    backToLogin("你的账号在其他地方登录了");
}

}  // namespace vuro
