/*
 * Answers one HTTP request on each connection. poll() gathers bytes in input_, and after each
 * arrival the input is parsed again from its start until the request is whole or refused. The
 * fields of the query and the form land in one table, which the page function gets together with
 * the path. Once there is an answer nothing more is read, and the link closes when the socket has
 * sent it all.
 */
#include "server/net/Web.h"

#include <utility>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Text.h"
#include "engine/io/Digest.h"

namespace vuro::server {

namespace {

constexpr size_t kLongestHead = 16 * 1024;
constexpr int64_t kLongestBody = 4 * 1024 * 1024;
constexpr int kMostFields = 256;
constexpr double kPatienceSeconds = 60;
constexpr std::string_view kLineEnd = "\r\n";
constexpr std::string_view kBlankLine = "\r\n\r\n";

// What stands before and behind the first separator; without one, all stands before.
std::pair<std::string_view, std::string_view> cut(std::string_view text, std::string_view separator) {
    // Both views point into text, so it must outlive them. Cutting "a=b=c" at "=" gives "a" and
    // "b=c".
    const size_t at = text.find(separator);
    if (at == std::string_view::npos) return {text, {}};
    return {text.substr(0, at), text.substr(at + separator.size())};
}

// HTTP ignores the case of header names, so the caller passes the name in lower case. The first
// match counts, and a missing header looks the same as an empty one.
std::string headerValue(std::string_view head, std::string_view lowerName) {
    for (const std::string& line : split(head, kLineEnd)) {
        if (const auto [name, value] = cut(line, ":"); toLower(name) == lowerName) return std::string(trim(value));
    }
    return {};
}

// What comes after the first fields is left unread: no page needs more.
template <class Read>
void readFields(std::string_view text, std::string_view separator, Read read) {
    // Empty fields count as well: "a=1&&b=2" makes three calls, so each reader has to pass over a
    // field without a name.
    for (int count = 0; count < kMostFields && !text.empty(); ++count) {
        const auto [field, rest] = cut(text, separator);
        read(field);
        text = rest;
    }
}

void readUrlEncoded(std::string_view text, Value& fields) {
    readFields(text, "&", [&](std::string_view field) {
        const auto [name, value] = cut(field, "=");
        // Decoding comes after the cuts, so that an encoded "&" or "=" (%26, %3D) stays part of
        // its value.
        if (!name.empty()) fields.set(Digest::percentDecode(name, true), Digest::percentDecode(value, true));
    });
}

void readMultipart(std::string_view body, std::string_view boundary, Value& fields) {
    // A separator begins with a line end, so one is put before the body to let the very first
    // boundary match too. What stands before that boundary, and the "--" behind the last one, have
    // no name and are skipped.
    readFields(valueToString(kLineEnd, body), valueToString(kLineEnd, "--", boundary), [&](std::string_view part) {
        const auto [head, content] = cut(part, kBlankLine);
        // The "; " in front keeps the search from stopping at filename="...", which ends in the
        // same letters.
        const std::string_view name = cut(cut(head, "; name=\"").second, "\"").first;
        if (!name.empty()) fields.set(name, content);
    });
}

WebRequest readRequest(std::string_view target, std::string_view contentType, std::string_view body) {
    const auto [path, query] = cut(target, "?");
    WebRequest request{std::string(path)};
    // The query is read before the form, so the form's fields are set last where both use the same
    // name.
    readUrlEncoded(query, request.fields);
    if (contentType.starts_with("multipart/form-data")) {
        // A boundary may stand in quotes in the header but is used without them in the body.
        readMultipart(body, replaceAll(cut(contentType, "boundary=").second, "\"", ""), request.fields);
    } else {
        readUrlEncoded(body, request.fields);
    }
    return request;
}

}  // namespace

WebReply WebReply::json(const Value& value) { return {.body = toJson(value), .contentType = "application/json"}; }

WebConnection::WebConnection(TcpSocket socket) : socket_(std::move(socket)), openedAt_(Clock::monotonic()) {
    socket_.setSendTimeout(kPatienceSeconds);
}

bool WebConnection::poll(const Page& serve) {
    socket_.poll();
    const bool bytesCame = !answered_ && socket_.read(input_) == TcpSocket::Read::Data;
    if (bytesCame) answerWhenWhole(serve);
    // Time counts from the opening, not from the last byte, so a client that sends slowly gets no
    // more of it.
    if (answered_ ? socket_.unsentBytes() == 0 : Clock::monotonic() - openedAt_ > kPatienceSeconds) socket_.close();
    return bytesCame;
}

void WebConnection::answerWhenWhole(const Page& serve) {
    const auto [head, body] = cut(input_, kBlankLine);
    // While the blank line is missing, cut() gives the whole input as the head. This check
    // therefore also stops a head that never ends.
    if (head.size() > kLongestHead) return answer({"the head is too long", 431});
    // Equal sizes mean that no blank line has come yet, so the next bytes are awaited.
    if (head.size() == input_.size()) return;

    const auto words = split(cut(head, kLineEnd).first, " ");
    const std::string lengthText = headerValue(head, "content-length");
    // A missing length means no body, while -1 marks one that can't be read and leads to status
    // 400.
    const int64_t length = lengthText.empty() ? 0 : Value(lengthText).toInt64(-1);
    if (words.size() != 3 || (words[0] != "GET" && words[0] != "POST") || length < 0) {
        return answer({"bad request", 400});
    }
    // Bodies sent in chunks aren't decoded. Without this check such a request would pass with
    // length 0 and be served as if it had no body.
    if (!headerValue(head, "transfer-encoding").empty()) return answer({"a length is required", 411});
    if (length > kLongestBody) return answer({"the body is too long", 413});

    // The length is signed and the size is not, hence the special comparison. Bytes beyond the
    // length are left out.
    if (std::cmp_greater_equal(body.size(), length)) {
        answer(serve(readRequest(words[1], headerValue(head, "content-type"), body.substr(0, length))));
    } else if (!headerValue(head, "expect").empty() && !std::exchange(toldToContinue_, true)) {
        socket_.send("HTTP/1.1 100 Continue\r\n\r\n");
    }
}

void WebConnection::answer(const WebReply& reply) {
    // From here on poll() reads no more and waits for the socket to empty.
    answered_ = true;
    socket_.send(valueToString("HTTP/1.1 ", reply.status, reply.status < 400 ? " OK" : " Error",
                               "\r\nContent-Type: ", reply.contentType, "\r\nContent-Length: ", reply.body.size(),
                               "\r\nConnection: close", kBlankLine, reply.body));
}

}  // namespace vuro::server
