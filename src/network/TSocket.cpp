#include "network/TSocket.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "core/state/TesterFlags.h"
#include "engine/Tap.h"

namespace vuro {

namespace {

constexpr int kMostTries = 10;
constexpr int kQuietTries = 5;
constexpr double kSecondsPerTry = 1;
constexpr double kRounding = 1e-6;  // three thirtieths of a second must make a tenth
constexpr int kMostFramesPerPoll = 1000;
constexpr size_t kMostBytesPerPoll = 4 * 1024 * 1024;
constexpr double kSecondsPerDebugLine = 10;

}  // namespace

TSocket::TSocket(std::string name, double pollSeconds, Callbacks callbacks)
    : name_(std::move(name)), pollSeconds_(pollSeconds), callbacks_(std::move(callbacks)) {}

void TSocket::Connect(std::string host, int port) {
    Close();
    host_ = std::move(host);
    port_ = port;
    tryCnt_ = 1;
    state_ = State::Connecting;
    sock_.connect(host_, port_);
    poll_ = Scheduler::everyFrame([this](double delta) { onFrame(delta); });
}

void TSocket::Close() {
    if (state_ == State::Closed) return;
    cclog("===================gocket:Close===================");
    state_ = State::Closed;
    Scheduler::cancel(poll_);
    sock_.close();
    reader_ = FrameReader();
    sinceLastPoll_ = 0;
    holdReading_ = false;
}

void TSocket::lose() {
    Close();
    callbacks_.lost();
}

bool TSocket::Send(std::string_view body) {
    if (state_ != State::Up) return false;
    const auto frame = packFrame(body);
    if (!frame) {
        cclogex(name_, ": a body of ", body.size(), " bytes fits no frame");
        return false;
    }
    const bool sent = sock_.send(*frame);
    if (testerFlags().g_logsocketsend) cclogex("TSocket Send ok = ", sent, ", err = ", sock_.error(), " ");
    if (!sent) cclogf("============ goSocket Send data error (%s)! ===========", sock_.error().c_str());
    return sent;
}

void TSocket::onFrame(double delta) {
    sinceLastPoll_ += delta;
    sock_.poll();
    if (state_ == State::Connecting) return ChecekConnect();
    if (sinceLastPoll_ + kRounding < pollSeconds_ || isTapUnderWay()) return;
    sinceLastPoll_ = 0;
    Tick();
}

void TSocket::ChecekConnect() {
    if (sock_.state() == TcpSocket::State::Connected) {
        state_ = State::Up;
        sinceLastPoll_ = 0;
        return callbacks_.connected();
    }
    if (sinceLastPoll_ + kRounding < kSecondsPerTry) return;
    sinceLastPoll_ = 0;
    if (tryCnt_ > kQuietTries) cclogf("%s: Connecte failed tryCnt = %d", name_.c_str(), tryCnt_);
    if (++tryCnt_ > kMostTries) {
        Close();
        return callbacks_.connectFailed();
    }
    // An attempt that is merely slow goes on, and counts as the next one.
    if (sock_.state() != TcpSocket::State::Connecting) sock_.connect(host_, port_);
}

void TSocket::Tick() {
    if (const double now = Clock::monotonic();
        testerFlags().g_logsocketsend && now - lastDebugLine_ >= kSecondsPerDebugLine) {
        cclogf("============goSocket HearBeat %d=========", static_cast<int>(now - lastDebugLine_));
        lastDebugLine_ = now;
    }
    int frames = 0;
    size_t bytes = 0;
    std::string body;
    while (state_ == State::Up && !holdReading_ && frames < kMostFramesPerPoll && bytes < kMostBytesPerPoll) {
        switch (reader_.next(body)) {
            case FrameReader::Found::Nothing:
                if (!readMore()) return;
                break;
            case FrameReader::Found::Body:
                ++frames;
                bytes += body.size();
                callbacks_.received(body);
                break;
            case FrameReader::Found::Damaged:
                // It may have been inflated up to the limit before it failed: that is work enough for one poll.
                return cclogex(name_, ": dropped a frame that can't be decompressed");
            case FrameReader::Found::Broken: cclog("!!!error ! goSocket read body error length 0"); return lose();
        }
    }
}

bool TSocket::readMore() {
    std::string bytes;
    const TcpSocket::Read result = sock_.read(bytes);
    if (result == TcpSocket::Read::Data) {
        if (testerFlags().g_logsocketsend) {
            cclogex(Clock::formatLocalTime("%H:%M:%S", Clock::wall()), " data Coming, size = ", bytes.size());
        }
        reader_.feed(bytes);
        return true;
    }
    if (result != TcpSocket::Read::NothingNow) {
        cclogf("!!!error ! goSocket read error %s",
               result == TcpSocket::Read::Closed ? "closed" : sock_.error().c_str());
        lose();
    }
    return false;
}

}  // namespace vuro
