#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "network/MessageCode.h"
#include "server/Role.h"

namespace vuro::server {

class Connection;
class Player;
class Server;

// Tells him the objection; false when it is empty: `if (refuse(player, objectionTo(player, price))) return;`
bool refuse(const Player& player, std::string_view objection);

// A role that is in the world. It outlives a lost connection for a while; what is sent to it then is lost.
class Player {
public:
    Player(Server& server, Role& role) : server(server), role(role) {}

    void send(MessageCode code, const Value& payload = {}) const;
    void script(std::string_view fn, const Value& data = {}) const;
    // What is said once and has to be read or answered. If the link is lost before, it is said again when he is back.
    void report(std::string_view fn, const Value& data = {}) const;
    void notice(std::string_view text) const;                 // floats over the screen; the way to refuse a request
    void show(MessageCode code, const Value& payload) const;  // sends to the player and the onlookers

    double silence() const;  // seconds, of which the server has slept none
    bool answers() const;    // the link of a frozen client still stands

    Value objectRecord() const;
    Value loginRecord() const;

    Server& server;
    Role& role;
    Connection* connection = nullptr;
    double connectionLostAt = 0;

    bool started = false;     // this connection has reported its first stage
    bool watching = false;    // its client has the map loaded, and is told what happens there
    bool visible = false;     // the others on the map know of it
    bool departs = false;     // it is being taken out of the world
    std::set<int64_t> shown;  // the other roles whose objects its client has
    size_t objects = 0;       // what else it has of its map: NPCs, monsters …
    std::optional<Cell> walkTarget;
    double heardOnWalkAt = 0;  // when he last told where he has got to; 0 as he sets out
    int64_t leaderOid = 0;     // whom it followed on its last walk
    int64_t talksTo = 0;       // the NPC whose menu it was sent last, on this map

    struct Report {
        std::string fn;
        Value data;
        double until;                                          // when he will have read it
        std::function<void(Player&, bool yes)> answered = {};  // of a question
        bool told = false;                                     // on this connection
        double readAt = 0;                                     // what it says, though it may want an answer; 0: not yet
    };
    void report(Report report) const;
    void repeatReports();
    mutable std::deque<Report> reports;  // the latest
    double heardAt = 0;                  // his last request, or when he came

    // What this connection has asked for, and goes on being told: see Server::onQuery.
    struct Message {
        MessageCode code;
        Value payload;
        bool operator==(const Message&) const = default;
    };
    struct Query {
        std::function<void(Player&)> tell;
        std::vector<Message> answer = {};
    };
    std::map<std::pair<int, std::string>, Query> queries;  // by handler and request
    std::vector<Message>* overheard = nullptr;             // while set, it takes what would be sent
    mutable bool stirred = false;  // he has been heard or told more than steps since the last look
};

}  // namespace vuro::server
