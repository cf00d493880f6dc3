#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace vuro {

// A TCP link whose calls never wait. It has no callbacks: its owner polls it. One thread at a time.
class TcpSocket {
public:
    enum class State { Closed, Connecting, Connected, Failed };
    enum class Read { Data, NothingNow, Closed, Error };

    TcpSocket();
    TcpSocket(TcpSocket&&) noexcept;  // leaves a closed socket behind
    TcpSocket& operator=(TcpSocket&&) noexcept;
    ~TcpSocket();

    // Closes, then looks the host up and tries each of its addresses once. poll() tells how it goes.
    void connect(std::string_view host, int port);

    // Moves a connect on and hands waiting bytes to the system.
    State poll();
    State state() const;
    const std::string& error() const;  // why the state is Failed

    // Appends at most `most` bytes. All that the peer sent is handed out before Closed is; after Closed or Error the
    // link is down.
    Read read(std::string& into, size_t most = 64 * 1024);

    // What the system doesn't take at once waits for later calls of poll(), read() or send(); the link fails when it
    // hasn't left within the send time-out. False when the link is not up, or fails now.
    bool send(std::string_view bytes);
    size_t unsentBytes() const;
    void setSendTimeout(double seconds) { sendTimeout_ = seconds; }

    // Drops unsent bytes and the answer of a running look-up.
    void close();

private:
    friend class TcpListener;
    struct Link;

    std::unique_ptr<Link> link_;
    double sendTimeout_ = 3;
};

// Accepts links from this machine only.
class TcpListener {
public:
    TcpListener() = default;
    TcpListener(const TcpListener&) = delete;
    TcpListener& operator=(const TcpListener&) = delete;
    ~TcpListener() { close(); }

    bool listen(int port);  // on 127.0.0.1; 0 takes a free port
    int port() const { return port_; }
    std::optional<TcpSocket> accept();  // nothing when nobody waits
    void close();

private:
    int descriptor_ = -1;
    int port_ = 0;
};

}  // namespace vuro
