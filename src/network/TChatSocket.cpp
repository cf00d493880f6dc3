#include "network/TChatSocket.h"

#include <algorithm>
#include <cinttypes>
#include <map>
#include <utility>

#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/constants/Chat.h"
#include "core/func/Excerpt.h"
#include "core/func/Values.h"
#include "core/state/MyInfo.h"
#include "engine/Tap.h"
#include "network/Dispatch.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

constexpr double kPollSeconds = 0.5;
constexpr char kRetryTimer[] = "TChatSocket_timer";
constexpr double kRetrySeconds = 15;
constexpr char kPaceTimer[] = "TChatSocket_updatetimer";
constexpr double kPaceSeconds = 0.25;
constexpr size_t kMostCachedLines = 51;

// Guild, team and friend.
bool isQuietChannel(std::string_view channel) { return channel == "1" || channel == "2" || channel == "7"; }

// Its oldest line, so that a flood on one channel costs the others nothing.
void dropFromBusiestChannel(std::deque<Value>& lines) {
    std::map<std::string, int> counts;
    for (const Value& line : lines) ++counts[line["type"].toText()];
    const auto busiest = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; });
    lines.erase(std::ranges::find(lines, busiest->first, [](const Value& line) { return line["type"].toText(); }));
}

}  // namespace

TChatSocket& TChatSocket::getInstance() {
    static TChatSocket* const instance = new TChatSocket;
    return *instance;
}

TChatSocket::TChatSocket()
    : socket_("ChatSocket", kPollSeconds,
              {.connected = [this] { OnConnected(); },
               .connectFailed = [this] { OnDisconnected(); },
               .lost = [this] { OnDisconnected(); },
               .received = ChatSocketMessageReceive}) {}

void TChatSocket::Init(std::string host, int port) {
    KMTimer::killTimer(kRetryTimer);
    host_ = std::move(host);
    port_ = port;
    socket_.Connect(host_, port_);
}

void TChatSocket::OnConnected() {
    const auto waiting = std::exchange(waiting_, std::nullopt);
    if (MyInfo.charid != 0) {
        Send(Value::table({{"charid", MyInfo.charid}, {"serverid", MyInfo.serverid}}), "LOGIN");
    }
    if (waiting) Send(*waiting);
}

void TChatSocket::OnDisconnected() {
    KMTimer::delayCall(kRetryTimer, kRetrySeconds, [this] { Init(host_, port_); });
}

void TChatSocket::Send(const Value& data, std::string_view fn) {
    if (!fn.empty()) cclogex("TChatSocket.Send,fn=", fn);
    std::string text = payloadText(fn.empty() ? data : scriptMessage(fn, data));
    if (!socket_.Send(text)) waiting_ = std::move(text);
}

void TChatSocket::chat(Value record) {
    if (!record.isTable()) return;
    const std::string channel = record["type"].toText();
    record.set("type", channel).set("msgIdx", ++chatMsgIndex);
    cclog("==========收到聊天内容=========");
    Func::print_table(excerpt(record));

    const int place = record.has("wintype") ? record["wintype"].toInt(-1) : wintype_daLaBa;
    if (place == wintype_daLaBa || (place == wintype_win && isQuietChannel(channel))) return lineReady(record);
    if (place != wintype_win) return;
    if (chatCache_.size() >= kMostCachedLines) dropFromBusiestChannel(chatCache_);
    chatCache_.push_back(std::move(record));
    // A running timer keeps its pace: were it set anew, a lively channel would never be shown.
    KMTimer::startTimer(kPaceTimer, kPaceSeconds, [this] { updateChat(); });
}

void TChatSocket::updateChat() {
    if (isTapUnderWay()) return;
    if (chatCache_.empty()) return KMTimer::killTimer(kPaceTimer);
    const Value line = std::move(chatCache_.front());
    chatCache_.pop_front();
    lineReady(line);
}

void TChatSocket::clearCache() { chatCache_.clear(); }

void TChatSocket::forbid(const Value& data) {
    const double seconds = data["time"].toNumber();
    muted("你被禁言了" + (seconds > 0 ? durationToString(seconds, 2) : "") + "。");
}

std::string durationToString(double seconds, int maxUnits) {
    struct Unit {
        int64_t seconds;
        int digits;
        const char* sign;
    };
    constexpr Unit kUnits[] = {{31'536'000, 4, "年"}, {86'400, 1, "日"}, {3'600, 1, "时"}, {60, 1, "分"}, {1, 1, "秒"}};

    int64_t rest = Value(seconds).toInt64();
    if (rest <= 0) return "0秒";
    std::string text;
    for (int used = 0; const Unit& unit : kUnits) {
        if (maxUnits > 0 && used == maxUnits) break;
        if (rest >= unit.seconds) text += strformat("%0*" PRId64 "%s", unit.digits, rest / unit.seconds, unit.sign);
        rest %= unit.seconds;
        if (!text.empty()) ++used;
    }
    return text;
}

}  // namespace vuro
