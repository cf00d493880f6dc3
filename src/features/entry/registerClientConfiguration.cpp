// How the server tunes the client, and its clock.

#include <algorithm>

#include "core/Features.h"
#include "core/Settings.h"
#include "core/state/ClientConfig.h"
#include "core/state/CrossServer.h"
#include "core/state/Session.h"
#include "features/settings/SetUpInfo.h"
#include "network/SocketHeartBeat.h"
#include "world/registry/ServerObjects.h"

namespace vuro {

namespace {

constexpr double kShortestBeat = 10, kLongestBeat = 300;  // seconds, both excluded

int visibleObjects(int visibleClass) {
    switch (visibleClass) {
        case 0: return 10;
        case 1: return 25;
        case 2: return 50;
        default: return 30;
    }
}

void setHeartBeat(const NetMessage& message) {
    const Value& config = message.msg;
    if (config.isNothing()) return;
    if (const double beat = config["1"].toNumber(); beat > kShortestBeat && beat < kLongestBeat)
        SocketHeartBeat::StartTimer(beat);
    if (config.has("2")) settings().g_closeCClog = config["2"].toInt() != 1;
    if (config.has("3")) clientConfig().g_SpeedUpDelay = config["3"].toInt();
    if (config.has("5")) clientConfig().g_PLAYER_MAX_LEVEL = config["5"].toInt();
    if (config.has("6")) ObjectMng::setObjectViewNumber(visibleObjects(config["6"].toInt()));
    session().g_MAX_CLIENT_STAT = std::max(session().g_MAX_CLIENT_STAT, config["7"].toInt());
    crossServer().g_KUAFU_SEV = config["8"].toNumber() > 0;
    if (config.has("10")) setFirstShow(config["10"]);
}

void setServerTime(const Value& seconds) {
    if (seconds.isNumber()) ObjectMng::updateCurrTime(seconds.toInt64());
}

}  // namespace

void registerClientConfiguration(Features& features) {
    features.frame("setHeartBeat", setHeartBeat);
    features.frame("On_S2C_HEARTBEAT", [](const NetMessage& message) { setServerTime(message.msg["1"]); });
    features.frame("curtimeTime", [](const NetMessage& message) { setServerTime(message.msg["t"].maybeInt64()); });
}

}  // namespace vuro
