/*
 * Carries the game link of one client: bytes from the socket go into the frame reader, frames are
 * unpacked into a code and a table, and the receiver gets them one by one. Replies take the way
 * back, from JSON through packing and framing to the socket. The owner has to call poll() again
 * and again, and each call is bounded so that one client can't hold up the others. Certifying is
 * left to the receiver's side, which sets the player.
 */
#include "server/net/Connection.h"

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "network/Protocol.h"
#include "server/Player.h"
#include "server/net/ClientLog.h"

namespace vuro::server {

namespace {

constexpr size_t kLongestCertification = 4 * 1024, kLongestRequest = 256 * 1024;
constexpr size_t kCompressedFrom = 128;
constexpr int kMostStepsPerPoll = 256;
constexpr double kLongestTurn = 0.01;    // seconds, while the others wait
constexpr double kPatienceSeconds = 60;  // with a client that doesn't certify, or doesn't read
constexpr double kFarewellSeconds = 1;
constexpr int kFirstServerCode = 5000;

}  // namespace

Connection::Connection(TcpSocket socket) : socket_(std::move(socket)), openedAt_(Clock::monotonic()) {
    socket_.setSendTimeout(kPatienceSeconds);
}

bool Connection::poll(const Receiver& receive) {
    socket_.poll();
    const double start = Clock::monotonic();
    int steps = 0;
    size_t heard = 0;  // a few bytes on the line can be long requests
    const auto mustWait = [&] {
        // Tested before a step, so the last request may go past the limit: with 200 KB heard,
        // another one of 200 KB is still handled.
        return heard >= kLongestRequest || steps >= kMostStepsPerPoll || Clock::monotonic() - start > kLongestTurn ||
               (player && player->role.deeds.isExceeded());
    };
    for (std::string bytes, body; !isOver() && !mustWait(); ++steps, bytes.clear()) {
        using enum FrameReader::Found;
        // The longer limit holds from the first frame after the player is set, even within the
        // same poll. After dismiss() bytes are still read but thrown away, because closing a
        // socket with unread input can make TCP reset the link and lose what was sent last.
        const auto found = closeAt_ ? Nothing : reader_.next(body, player ? kLongestRequest : kLongestCertification);
        if (found == Nothing) {
            if (socket_.read(bytes) != TcpSocket::Read::Data) break;
            if (!closeAt_) reader_.feed(bytes);
        } else if (found != Body) {
            drop("a frame that can't be read");
        } else if (!silent) {
            heard += body.size();
            handle(body, receive);
        }
    }
    const double now = Clock::monotonic();
    // A dismissed link ends at its set time, an uncertified one 60 seconds after it opened. A
    // silent one is left alone here.
    if (!silent && (closeAt_ ? now >= *closeAt_ : !player && now - openedAt_ > kPatienceSeconds)) cut();
    return steps > 0;
}

void Connection::handle(std::string_view body, const Receiver& receive) {
    const auto packet = GetGameData(body);
    if (!packet || packet->code() >= kFirstServerCode || !findProtocolEntry(packet->code())) {
        return drop("a code that is no request");
    }
    // Passed over without ending the link, though the time to certify runs on.
    if (!player && packet->code() != C2S_CERTIFICATION) return;
    // The counterpart of send(), which writes nothing as empty text: receivers get a table either
    // way.
    const auto payload = packet->data().empty() ? std::optional<Value>(Value::table()) : parseWireTable(packet->data());
    if (!payload || !payload->isTable()) return drop("a payload that is no table");
    receive(*this, packet->code(), *payload);
}

void Connection::drop(std::string_view why) {
    logOfClient(valueToString("dropped a client that sent ", why));
    cut();
}

void Connection::send(MessageCode code, const Value& payload) {
    sendText(code, payload.isNothing() ? "" : toJson(payload));
}

void Connection::sendText(MessageCode code, std::string_view text) {
    const FrameForm form = text.size() < kCompressedFrom ? FrameForm::Plain : FrameForm::Compressed;
    const auto frame = packFrame(PackGameData(code, text), form);
    if (!frame) return cclogex("server: ", getProtocolName(code), " is too long for a frame");
    sendBytes(*frame);
}

void Connection::sendBytes(std::string_view bytes) {
    if (!silent) socket_.send(bytes);
}

void Connection::dismiss() {
    // A second call doesn't put off the end, since the first time stands.
    if (!closeAt_) closeAt_ = Clock::monotonic() + kFarewellSeconds;
}

}  // namespace vuro::server
