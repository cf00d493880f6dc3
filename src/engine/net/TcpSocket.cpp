/*
 * Runs TCP links without waiting, by polling. Each connect() makes a new Link that holds the
 * descriptor, the state, the addresses still to try and the queue of unsent bytes. poll() takes it
 * from the look-up through one address after another to Connected, and from then on hands queued
 * bytes to the system; send() polls too, and so does read() when it gets no bytes. A link that
 * fails or is closed by its peer goes through Link::end(), which closes the descriptor and empties
 * the queue. TcpListener turns accepted descriptors into Links that are connected from the start.
 */
#include "engine/net/TcpSocket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <deque>
#include <future>
#include <thread>
#include <utility>

#include "base/Clock.h"
#include "engine/Background.h"

namespace vuro {

namespace {

constexpr int kLastPort = 65535;
// The non-blocking flag is what keeps connect, send and recv from waiting; the last flag keeps
// started programs from inheriting the descriptor.
constexpr int kSocketKind = SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC;
constexpr double kSecondsPerAddress = 3;  // while there is another one to try

struct Address {
    sockaddr_storage storage;
    socklen_t length;
};
using Addresses = std::deque<Address>;

// May wait for a name server unless `flags` holds AI_NUMERICHOST, which only parses the text.
// Every failure gives an empty list.
Addresses resolve(const std::string& host, int port, int flags) {
    const addrinfo wanted{.ai_flags = flags | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return {};
    Addresses addresses;
    for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
        Address& address = addresses.emplace_back(Address{{}, entry->ai_addrlen});
        // Copied because freeaddrinfo() releases the originals; sockaddr_storage has room for IPv4
        // and IPv6 alike.
        std::memcpy(&address.storage, entry->ai_addr, entry->ai_addrlen);
    }
    freeaddrinfo(found);
    return addresses;
}

// The future of a promise doesn't wait when it is destroyed, unlike one from std::async. A Link
// can therefore be dropped during the look-up, and the answer is simply lost.
std::future<Addresses> resolveInBackground(std::string host, int port) {
    std::promise<Addresses> answer;
    auto result = answer.get_future();
    std::thread([host = std::move(host), port, answer = std::move(answer),
                 pending = std::make_unique<Background::Pending>()]() mutable {
        answer.set_value(resolve(host, port, 0));
    }).detach();
    return result;
}

void turnOn(int descriptor, int level, int option) {
    const int on = 1;
    setsockopt(descriptor, level, option, &on, sizeof on);
}

// Leaves -1 behind, so a second call does nothing and can't close a number that the system has
// given out again.
void closeDescriptor(int& descriptor) {
    if (descriptor >= 0) ::close(std::exchange(descriptor, -1));
}

// errno must still be that of the failed call. An interrupted call is treated like a busy one: the
// next poll tries again.
bool onlyHasToWait() { return errno == EAGAIN || errno == EINTR; }

}  // namespace

struct TcpSocket::Link {
    // One entry for each send(), with its own deadline; `sent` counts the bytes that the system
    // has already taken.
    struct Outgoing {
        std::string bytes;
        double deadline;
        size_t sent = 0;
    };

    ~Link() { closeDescriptor(descriptor); }

    // `why` comes by value, so a caller may pass `error` itself.
    void end(State how, std::string why = {}) {
        closeDescriptor(descriptor);
        outgoing.clear();
        state = how;
        error = std::move(why);
    }

    // TCP_NODELAY sends small pieces at once instead of holding them until earlier ones are
    // confirmed. The error of an address that failed before is wiped.
    void beConnected() {
        turnOn(descriptor, IPPROTO_TCP, TCP_NODELAY);
        state = State::Connected;
        error.clear();
    }

    // Needs an untried address and no open descriptor. An attempt that fails at once leaves the
    // descriptor at -1, which sends the loop in goOnConnecting() to the next address.
    void tryNextAddress() {
        const Address address = untried.front();
        untried.pop_front();
        attemptStart = Clock::monotonic();
        descriptor = socket(address.storage.ss_family, kSocketKind, 0);
        const auto* peer = reinterpret_cast<const sockaddr*>(&address.storage);
        if (descriptor >= 0 && (::connect(descriptor, peer, address.length) == 0 || errno == EINPROGRESS)) return;
        // Read before the descriptor is closed, as close() may change errno.
        error = std::strerror(errno);
        closeDescriptor(descriptor);
    }

    // 0 when the attempt has succeeded, EINPROGRESS while it runs.
    int attemptResult() const {
        pollfd watched{descriptor, POLLOUT};
        // Nothing to report means that the attempt still runs. With another address left it is
        // given up after 3 seconds; the last address gets as long as the system allows.
        if (::poll(&watched, 1, 0) <= 0) {
            return !untried.empty() && Clock::monotonic() - attemptStart > kSecondsPerAddress ? ETIMEDOUT : EINPROGRESS;
        }
        // The descriptor becomes ready on failure as well as on success, and only SO_ERROR tells
        // which it was.
        int result = 0;
        socklen_t length = sizeof result;
        return getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &result, &length) == 0 ? result : errno;
    }

    void goOnConnecting() {
        if (lookup.valid()) {
            // A wait of zero just asks. get() then makes the future invalid, so the answer is
            // taken once.
            if (lookup.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            untried = lookup.get();
        }
        // Goes on until an attempt is pending or the outcome is settled. If the first of two
        // addresses refuses, the second is started in the same call.
        while (true) {
            if (descriptor >= 0) {
                const int result = attemptResult();
                if (result == EINPROGRESS) return;
                if (result == 0) return beConnected();
                error = std::strerror(result);
                closeDescriptor(descriptor);
            }
            // An empty error here means that no address was ever tried, so the look-up found none.
            if (untried.empty()) return end(State::Failed, error.empty() ? "host not found" : error);
            tryNextAddress();
        }
    }

    void flush() {
        while (!outgoing.empty()) {
            Outgoing& first = outgoing.front();
            const std::string_view rest = std::string_view(first.bytes).substr(first.sent);
            // MSG_NOSIGNAL turns a write to a broken link into an error; otherwise SIGPIPE could
            // end the program.
            const ssize_t count = ::send(descriptor, rest.data(), rest.size(), MSG_NOSIGNAL);
            if (count < 0) {
                if (!onlyHasToWait()) return end(State::Failed, std::strerror(errno));
                // Looked at only when the system takes no more, so an overdue piece that fits now
                // still leaves.
                if (Clock::monotonic() > first.deadline) end(State::Failed, "timeout");
                return;
            }
            first.sent += static_cast<size_t>(count);
            if (first.sent == first.bytes.size()) outgoing.pop_front();
        }
    }

    State state = State::Connecting;
    std::string error;
    int descriptor = -1;
    std::future<Addresses> lookup;
    Addresses untried;
    double attemptStart = 0;
    std::deque<Outgoing> outgoing;
};

// These stand here because unique_ptr needs the complete Link to destroy it, and the header only
// declares it.
TcpSocket::TcpSocket() = default;
TcpSocket::TcpSocket(TcpSocket&&) noexcept = default;
TcpSocket& TcpSocket::operator=(TcpSocket&&) noexcept = default;
TcpSocket::~TcpSocket() = default;

void TcpSocket::connect(std::string_view host, int port) {
    link_ = std::make_unique<Link>();
    // A zero byte would cut the name short in c_str(), and another host would be looked up.
    if (host.empty() || host.find('\0') != std::string_view::npos || port <= 0 || port > kLastPort) {
        return link_->end(State::Failed, "bad host or port");
    }
    link_->untried = resolve(std::string(host), port, AI_NUMERICHOST);
    if (link_->untried.empty()) link_->lookup = resolveInBackground(std::string(host), port);
    poll();
}

// Without a link the state is Closed, so neither branch touches the null pointer.
TcpSocket::State TcpSocket::poll() {
    if (state() == State::Connecting) link_->goOnConnecting();
    if (state() == State::Connected) link_->flush();
    return state();
}

TcpSocket::State TcpSocket::state() const { return link_ ? link_->state : State::Closed; }

// While connecting, the Link may hold the message of an address that failed; it stays hidden until
// the state is Failed.
const std::string& TcpSocket::error() const {
    static const std::string none;
    return state() == State::Failed ? link_->error : none;
}

TcpSocket::Read TcpSocket::read(std::string& into, size_t most) {
    switch (state()) {
        case State::Closed: return Read::Closed;
        case State::Failed: return Read::Error;
        case State::Connecting: return Read::NothingNow;
        case State::Connected: break;
    }
    // recv() with no room would return 0, which would look like the peer's goodbye.
    if (most == 0) return Read::NothingNow;
    char buffer[64 * 1024];
    const ssize_t count = recv(link_->descriptor, buffer, std::min(most, sizeof buffer), 0);
    if (count > 0) {
        into.append(buffer, static_cast<size_t>(count));
        return Read::Data;
    }
    if (count == 0) {
        link_->end(State::Closed);
        return Read::Closed;
    }
    // poll() then moves queued bytes on and may find a failure of its own; after end() it merely
    // reports the state.
    if (!onlyHasToWait()) link_->end(State::Failed, std::strerror(errno));
    return poll() == State::Connected ? Read::NothingNow : Read::Error;
}

bool TcpSocket::send(std::string_view bytes) {
    if (state() != State::Connected) return false;
    // The bytes are copied, so the caller's buffer may go. The deadline is fixed now; a later
    // setSendTimeout() doesn't move it.
    link_->outgoing.push_back({std::string(bytes), Clock::monotonic() + sendTimeout_});
    return poll() == State::Connected;
}

size_t TcpSocket::unsentBytes() const {
    if (!link_) return 0;
    size_t count = 0;
    for (const Link::Outgoing& piece : link_->outgoing) count += piece.bytes.size() - piece.sent;
    return count;
}

void TcpSocket::close() { link_.reset(); }

bool TcpListener::listen(int port) {
    close();
    if (port < 0 || port > kLastPort) return false;
    descriptor_ = socket(AF_INET, kSocketKind, 0);
    // Lets the port be taken again while links of an earlier listener are still fading out.
    turnOn(descriptor_, SOL_SOCKET, SO_REUSEADDR);
    sockaddr_in address{AF_INET, htons(static_cast<uint16_t>(port)), {htonl(INADDR_LOOPBACK)}};
    auto* const place = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    // If socket() failed, bind() gets -1 and fails too, so one branch covers every step.
    // getsockname() then fills in the port that the system chose for 0.
    if (bind(descriptor_, place, length) != 0 || ::listen(descriptor_, SOMAXCONN) != 0 ||
        getsockname(descriptor_, place, &length) != 0) {
        close();
        return false;
    }
    port_ = ntohs(address.sin_port);
    return true;
}

std::optional<TcpSocket> TcpListener::accept() {
    // On Linux an accepted socket doesn't inherit the listener's non-blocking mode, so it is asked
    // for again. Before listen() the descriptor is -1 and the call just fails.
    const int accepted = accept4(descriptor_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (accepted < 0) return std::nullopt;
    TcpSocket socket;
    socket.link_ = std::make_unique<TcpSocket::Link>();
    socket.link_->descriptor = accepted;
    socket.link_->beConnected();
    return socket;
}

void TcpListener::close() {
    closeDescriptor(descriptor_);
    port_ = 0;
}

}  // namespace vuro
