/*
 * Plays a further player against the test server over TCP, from the web login to walking in the
 * world. The server is driven from here, so whatever waits for it also polls it. signIn() yields a
 * ticket, connect() opens the game socket and certify() presents the ticket; enter() does these in
 * order and adds the staged start. Sending ends in collect(), which moves the answers into
 * frames_, and the received functions filter that list until forget() empties it.
 */
#include "support/Peer.h"

#include <stdexcept>

#include "base/Json.h"
#include "engine/io/Digest.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

void require(bool holds, std::string_view what) {
    if (!holds) throw std::runtime_error(valueToString("peer: ", what));
}

TcpSocket connectTo(TestServer& server, int port) {
    TcpSocket socket;
    socket.connect("127.0.0.1", port);
    // Polling the server lets it accept the connection meanwhile. The result can be ignored,
    // because after a timeout the state is still not Connected and the next line throws.
    server.pollUntil([&] { return socket.poll() != TcpSocket::State::Connecting; });
    require(socket.state() == TcpSocket::State::Connected, "no connection");
    return socket;
}

}  // namespace

std::string webExchange(TestServer& server, std::string_view request) {
    TcpSocket socket = connectTo(server, server.httpPort());
    socket.send(request);
    std::string reply;
    // The end of the connection marks the end of the reply; no length is looked at. Reading comes
    // before the check of the state, so bytes that arrive together with the close are still taken.
    const auto ended = [&] {
        socket.read(reply);
        return socket.state() != TcpSocket::State::Connected;
    };
    require(server.pollUntil(ended), "no reply");
    return reply;
}

Value postForm(TestServer& server, std::string_view path, const Value& fields) {
    std::string body;
    for (const auto& [name, value] : fields.entries()) {
        // Only the value is encoded, so field names must be plain. A job of 3 becomes "job=3&";
        // the last pair keeps its "&" too.
        body += valueToString(name, "=", Digest::percentEncode(value.toText()), "&");
    }
    const std::string reply = webExchange(
        server, valueToString("POST ", path, " HTTP/1.1\r\nContent-Length: ", body.size(), "\r\n\r\n", body));
    // The blank line stays in front of the body, where JSON allows white space. A body that can't
    // be parsed gives an empty Value.
    return parseJson(reply.substr(reply.find("\r\n\r\n"))).value_or(Value());
}

Peer::Peer(TestServer& server, std::string name, int serverid, int job)
    : server_(server), name_(std::move(name)), serverid_(serverid), job_(job) {}

Value Peer::signIn() {
    const Value login =
        postForm(server_, "/login/login_server_all.php", Value::table({{"user_name", name_}, {"user_pw", kPassword}}));
    Value form = Value::table({{"username", name_}, {"serverid", serverid_}, {"authkey", login["authkey"]}});
    Value reply = postForm(server_, "/login_game.php", form);
    // The code -1 leads to creating the role. Its reply carries a timestamp and a sign, which the
    // creation form has to hand back along with the fields already sent.
    if (reply["code"] == -1) {
        form.set("timestamp", reply["data"]["timestamp"]).set("sign", reply["data"]["sign"]);
        reply = postForm(server_, "/login/login_create.php", form.set("charname", name_).set("job", job_));
    }
    require(reply["code"] == 1, reply["msg"].toText());
    charid_ = reply["charid"].toInt64();
    return reply;
}

void Peer::connect() {
    socket_ = connectTo(server_, server_.gamePort());
    // A fresh reader, so that half a frame from an earlier connection can't mix with the new
    // bytes.
    reader_ = FrameReader();
}

void Peer::certify(const Value& ticket) {
    send(C2S_CERTIFICATION, Value::table({{"sess", ticket["sessionid"]},
                                          {"username", ticket["username"]},
                                          {"charid", ticket["charid"]},
                                          {"timestamp", ticket["timestamp"]}}));
}

void Peer::enter() {
    const Value ticket = signIn();
    // frames_ outlives a connection, so a login from an earlier enter() may still be in it. With
    // one there already, only a second proves that this certification was accepted.
    const size_t loginsBefore = received(S2C_PLAYER_LOGIN).size();
    connect();
    certify(ticket);
    require(received(S2C_PLAYER_LOGIN).size() > loginsBefore, "the certification was refused");
    for (const int stage : {1, 2, 3, 4, 5, 6, 7, 100}) send(C2S_CLIENT_STAT, Value::table({{"type", stage}}));
    script("c2s_guidelevel_get");
}

void Peer::send(MessageCode code, const Value& payload) {
    sendBytes(packFrame(PackGameData(code, payloadText(payload))).value());
}

void Peer::script(std::string_view fn, const Value& data) { send(C2S_SCRIPT_DEAL, scriptMessage(fn, data)); }

void Peer::agree() {
    // This loops over a copy, so the answers that script() collects don't disturb it. Questions
    // that come meanwhile wait for the next call, which repeats the old answers too unless
    // forget() came between.
    for (const Value& question : receivedScripts("Confirm_Ui"))
        script(question["ret_fn"].toText(), Value::table({{"p1", 1}, {"cb", question["cb"]}}));
}

void Peer::sendBytes(std::string_view bytes) {
    socket_.send(bytes);
    collect();
}

void Peer::walkTo(server::Cell target) {
    // The start is taken from the server's own role, so the walk begins where the server has him.
    const server::Cell from = role().place.cell;
    send(C2S_WALKTO, Value::table({{"oid", oid()}, {"x", from.x}, {"y", from.y}, {"ex", target.x}, {"ey", target.y}}));
    send(C2S_CURRPOS, Value::table({{"oid", oid()}, {"x", target.x}, {"y", target.y}}));
}

void Peer::disconnect() {
    socket_.close();
    collect();
}

void Peer::collect() {
    std::string bytes;
    // Done only when, in one round, the server finds no work, the socket brings no data and
    // nothing waits to be sent. Any of these alone could be a pause between question and answer.
    server_.pollUntil(
        [&] { return !server_.poll() && socket_.read(bytes) != TcpSocket::Read::Data && socket_.unsentBytes() == 0; });
    // A frame that has come only in part stays in the reader until a later call brings the rest.
    reader_.feed(bytes);
    std::string body;
    for (FrameReader::Found found; (found = reader_.next(body)) != FrameReader::Found::Nothing;) {
        require(found == FrameReader::Found::Body, "a frame can't be read");
        frames_.push_back(GetGameData(body).value());
    }
}

// The reference is to the live list: a later call that collects may move its elements, and
// forget() removes them.
const std::vector<GameDataPacket>& Peer::frames() {
    collect();
    return frames_;
}

std::vector<Value> Peer::received(MessageCode code) {
    std::vector<Value> payloads;
    for (const GameDataPacket& frame : frames()) {
        if (frame.code() == code) payloads.push_back(frame.message());
    }
    return payloads;
}

std::vector<Value> Peer::receivedScripts(std::string_view fn) {
    std::vector<Value> data;
    for (const Value& envelope : received(S2C_SCRIPT_DEAL)) {
        if (envelope["fn"].toText() == fn) data.push_back(envelope["data"]);
    }
    return data;
}

void Peer::forget() {
    collect();
    frames_.clear();
}

bool Peer::isConnected() {
    collect();
    return socket_.state() == TcpSocket::State::Connected;
}

server::Role& Peer::role() {
    server::Role* role = server_.accounts.findRole(charid_);
    require(role != nullptr, "not signed in");
    return *role;
}

}  // namespace vuro
