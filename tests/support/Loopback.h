#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Tiny servers on a free port of this machine. Each serves one link after the other on a thread of its own.
namespace vuro::loopback {

class Link;
struct LinkEnded {};

class Server {
public:
    explicit Server(std::function<void(Link&, Server&)> talk);
    ~Server();

    std::string address() const { return "127.0.0.1:" + std::to_string(port_); }
    std::string url(const std::string& path = "/") const { return "http://" + address() + path; }

    std::vector<std::string> heard() const;  // whole requests or mail sessions
    void record(std::string text);

private:
    int descriptor_, port_;
    mutable std::mutex lock_;
    std::vector<std::string> heard_;
    std::thread thread_;
};

std::string httpReply(const std::string& body, int status = 200, const std::string& headers = "");

// `answer` gets the whole request, on the server's thread. For "" the server stays silent; when it throws LinkEnded,
// the server hangs up. A link whose reply doesn't close it may bring another request within a moment.
Server web(std::function<std::string(const std::string& request)> answer, bool tls = false);
Server mail(bool offerTls = true);

// What the servers show, in PEM form. It is signed by itself.
std::string certificate();

// The decoded parts of a mail session's message.
std::vector<std::string> mailParts(const std::string& session);
std::string mailSubject(const std::string& session);

}  // namespace vuro::loopback
