#include "network/SocketHeartBeat.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "core/KMTimer.h"
#include "core/state/TesterFlags.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"

namespace vuro::SocketHeartBeat {

namespace {

constexpr char kTimer[] = "SocketHeartBeat_Timer";
constexpr double kLateBySeconds = 1;

struct Beat {
    double interval = 10;
    double lastSent = 0;
    bool unanswered = false;
} beat;

void Timer() {
    const double now = Clock::monotonic();
    if (testerFlags().g_logsocketsend) {
        cclogf("SocketHeartBeat.Timer tNow = %.0f, SocketHeartBeat.tSystem = %.0f, interval = %.0f", now, beat.lastSent,
               now - beat.lastSent);
    }
    // A timer that comes late means that this process slept, not that the server did.
    if (beat.unanswered && now - beat.lastSent < beat.interval + kLateBySeconds) {
        cclog("=======heartbeat timeout, not receive data, close socket!======");
        return TGameSocket::getInstance().Close();
    }
    beat.lastSent = now;
    beat.unanswered = true;
    NetSend(C2S_HEARBEAT, text());
}

}  // namespace

void StartTimer(double interval) {
    beat = {.interval = interval};
    KMTimer::setTimer(kTimer, interval, KMTimer::kEndless, Timer);
}

void StopTimer() { KMTimer::killTimer(kTimer); }

std::string text() { return payloadText(Value::table({{"1", static_cast<int64_t>(Clock::wall())}})); }

double tInterval() { return beat.interval; }

void heardFromServer() { beat.unanswered = false; }

}  // namespace vuro::SocketHeartBeat
