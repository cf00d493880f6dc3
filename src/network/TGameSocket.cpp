#include "network/TGameSocket.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/Registry.h"
#include "core/state/Observer.h"
#include "engine/Tap.h"
#include "network/Dispatch.h"
#include "network/KeyChange.h"
#include "network/NetInfoNotice.h"
#include "network/Protocol.h"
#include "network/SocketHeartBeat.h"

namespace vuro {

namespace {

constexpr double kPollSeconds = 0.1;
constexpr double kTickSeconds = 0.02;
constexpr char kReconnectTimer[] = "TGameSocket_Timer";
constexpr int kMostPerTick = 5;
constexpr double kTickBudgetSeconds = 0.005;
constexpr size_t kMostQueuedBytes = 16 * 1024 * 1024;

constexpr MessageCode kUnlogged[] = {C2S_WALKTO, C2S_CURRPOS, C2S_HEARBEAT};
constexpr MessageCode kAboutOneObject[] = {S2C_WALKTO, S2C_RESETPOS, S2C_IN_FIGHT};
constexpr MessageCode kLastWords[] = {S2C_RELOGIN, S2C_FORBID_LOGIN, S2C_LOGON_ERROR};

constexpr MessageCode kObserverCodes[] = {C2S_GET_OBJECT_TIPS,     C2S_ABILITY,
                                          C2S_MAIL_LIST,           C2S_MAIL_READ,
                                          C2S_AUCTION_MYSHELF,     C2S_AUCTION_PET_DETAIL,
                                          C2S_AUCTION_LINK_SEARCH, C2S_PKRANKING_GET_INFO,
                                          C2S_PKRANKING_TOP50,     C2S_PKRANKING_REPORT,
                                          C2S_PKRANKING_VIDEO,     C2S_RANKING_GET,
                                          C2S_RANKING_DETAIL,      C2S_HOUSE_GET_STORE_PETS,
                                          C2S_HOUSE_GET_TASKS,     C2S_HOUSE_LIST,
                                          C2S_HOUSE_GET_FORNITURE, C2S_HEARBEAT};
constexpr std::string_view kObserverScripts[] = {"c2s_getFriendList", "c2s_mountList", "c2s_zhenfa_list",
                                                 "c2s_zhenfa_pos"};

template <class List, class Item>
bool among(const List& list, const Item& item) {
    return std::ranges::find(list, item) != std::end(list);
}

bool observerMaySend(MessageCode code, std::string_view text) {
    if (code != C2S_SCRIPT_DEAL) return among(kObserverCodes, code);
    return among(kObserverScripts, parseWireTable(text).value_or(Value())["fn"].toText());
}

size_t weightOf(const GameDataPacket& packet) { return sizeof packet + packet.data().size(); }

int64_t oidOf(const GameDataPacket& packet) {
    const Value message = packet.message();
    return (packet.code() == S2C_IN_FIGHT ? NetKeyChange({{"2", "oid"}}, message) : message)["oid"].toInt64();
}

}  // namespace

TGameSocket& TGameSocket::getInstance() {
    static TGameSocket* const instance = new TGameSocket;
    return *instance;
}

TGameSocket::TGameSocket()
    : socket_("GameSocket", kPollSeconds,
              {.connected = [this] { OnConnected(); },
               .connectFailed = [this] { OnDisconnected(); },
               .lost = [this] { onLost(); },
               .received = [this](std::string_view body) { onBody(body); }}) {}

void TGameSocket::Init(std::string_view host, int port) {
    SocketHeartBeat::StopTimer();
    state_ = TSocket::State::Connecting;
    clearQueue();
    host_ = replaceAll(host, " ", "");
    port_ = port;
    socket_.Connect(host_, port_);
    KMTimer::startTimer("TGameSocket_tick", kTickSeconds, [this] { tick(); });
}

void TGameSocket::Close() {
    socket_.Close();
    if (isConnected()) return OnDisconnected();
    state_ = TSocket::State::Closed;
}

void TGameSocket::StartTimer(double seconds) {
    KMTimer::setTimer(kReconnectTimer, seconds, KMTimer::kEndless, [this] { Timer(); });
}

void TGameSocket::StopTimer() { KMTimer::killTimer(kReconnectTimer); }

void TGameSocket::Timer() {
    if (isConnecting()) return cclog("TGameSocket.Timer connecting!");
    if (isConnected()) return;
    cclog("TGameSocket.Timer Reconnect!");
    Init(host_, port_);
}

void TGameSocket::Send(MessageCode code, std::string_view text, bool eachTapCounts) {
    // The server ends observer mode, so a new link must be able to certify in spite of it.
    if (bGMCamera && code != C2S_CERTIFICATION && !observerMaySend(code, text)) return;
    if (isConnecting()) return cclog("GameSocket Connecting, Please Wait!");
    if (!isConnected()) return;
    const bool isTapped = isInTap() && !eachTapCounts && !among(kUnlogged, code);
    lastTapCountsOnce |= isTapped;
    if (isTapped && openRequests_.repeats(code, text)) return cclogex("awaits the answer: ", getProtocolName(code));
    if (!among(kUnlogged, code)) {
        cclogex(">>>>> net send:[", getProtocolName(code), "]:[", code == C2S_CERTIFICATION ? "***" : text, "]");
    }
    socket_.Send(PackGameData(code, text));
    if (isTapped) socket_.Send(PackGameData(C2S_HEARBEAT, SocketHeartBeat::text()));
    if (isTapped || code == C2S_HEARBEAT) openRequests_.beatSent(code, text);
}

void TGameSocket::OnConnected() {
    state_ = TSocket::State::Up;
    clearQueue();
    StopTimer();
    NetInfoNotice::getInstance().onLinkUp();
    answered(true);
}

void TGameSocket::OnDisconnected() {
    cclog("!!!!!!!!!!!!! TGameSocket.OnDisconnected!");
    const bool wasUp = isConnected();
    state_ = TSocket::State::Closed;
    clearQueue();
    if (wasUp) {
        NetInfoNotice::getInstance().onLinkLost();
    } else {
        NetInfoNotice::getInstance().onConnectFailed();
    }
    if (Registry& registry = Registry::instance(); registry.call("LotteryUI", "IsShow").isTruthy()) {
        registry.call("LotteryUI", "stopLottery", {1});
    }
    answered(false);
}

// A server says why it ends a link just before it does. Were that thrown away with the queue, a player who is signed
// in elsewhere would reconnect and push the other one out in turn.
void TGameSocket::onLost() {
    const auto reason =
        std::ranges::find_if(gameData_, [](const GameDataPacket& packet) { return among(kLastWords, packet.code()); });
    if (reason != gameData_.end()) HandleGame(GameDataPacket(*reason));
    if (isConnected()) OnDisconnected();
}

void TGameSocket::onBody(std::string_view body) {
    SocketHeartBeat::heardFromServer();
    auto packet = GetGameData(body);
    if (!packet) return cclog("GameSocket: dropped a frame without a code");
    queuedBytes_ += weightOf(*packet);
    gameData_.push_back(*std::move(packet));
    socket_.holdReading(queuedBytes_ > kMostQueuedBytes);
}

void TGameSocket::clearQueue() {
    openRequests_.clear();
    gameData_.clear();
    queuedBytes_ = 0;
}

void TGameSocket::tick() {
    if (isTapUnderWay()) return;
    const double start = Clock::monotonic();
    for (int count = 0; count < kMostPerTick && !lockRecvData && !gameData_.empty(); ++count) {
        GameDataPacket packet = std::move(gameData_.front());
        gameData_.pop_front();
        queuedBytes_ -= weightOf(packet);
        socket_.holdReading(queuedBytes_ > kMostQueuedBytes);
        if (!deferred(packet)) HandleGame(packet);
        openRequests_.came(packet.code());
        if (Clock::monotonic() - start > kTickBudgetSeconds) return;
    }
}

bool TGameSocket::deferred(GameDataPacket& packet) const {
    if (packet.code() == S2C_SCRIPT_DEAL) return addScriptCmd && addScriptCmd(packet);
    if (!isProcOid || !addSocketCmd) return false;
    if (among(kAboutOneObject, packet.code())) {
        if (isProcOid(oidOf(packet))) return false;
    } else if (packet.code() != S2C_FEATURE) {
        return false;
    }
    addSocketCmd(std::move(packet));
    return true;
}

}  // namespace vuro
