#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "engine/net/TcpSocket.h"

namespace vuro::server {

struct WebRequest {
    std::string path;
    Value fields = Value::table();  // of the query and of the form, as texts
};

struct WebReply {
    std::string body;
    int status = 200;
    std::string contentType = "text/plain; charset=utf-8";

    static WebReply json(const Value& value);
};

using Page = std::function<WebReply(const WebRequest&)>;

// One HTTP request and its reply; then the link is closed.
class WebConnection {
public:
    explicit WebConnection(TcpSocket socket);

    // True when bytes came.
    bool poll(const Page& serve);
    void drop() { socket_.close(); }
    size_t unansweredBytes() const { return answered_ ? 0 : input_.size(); }
    bool isOver() const { return socket_.state() != TcpSocket::State::Connected; }

private:
    void answerWhenWhole(const Page& serve);
    void answer(const WebReply& reply);

    TcpSocket socket_;
    double openedAt_;
    std::string input_;
    bool toldToContinue_ = false;
    bool answered_ = false;
};

}  // namespace vuro::server
