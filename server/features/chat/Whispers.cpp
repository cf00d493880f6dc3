// Private lines. One is held for its reader until his client has filed it: it may have lost its link or have been
// ended.

#include <deque>

#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/chat/Chat.h"

namespace vuro::server {

namespace {

constexpr size_t kMostHeld = 100;  // for one reader

struct Whispers {
    std::deque<Value> lines;  // the oldest first
    SAVED_AS("whispers", lines)
};

std::optional<std::vector<Player*>> audienceOf(Player& speaker, int64_t partner) {
    const Role* other = speaker.server.accounts.findRole(partner);
    if (!other || other == &speaker.role || other->serverid != speaker.role.serverid) {
        speaker.notice("对方不在线");
        return std::nullopt;
    }
    Player* reader = speaker.server.world.find(partner);
    return reader ? std::vector{reader} : std::vector<Player*>();
}

void hold(const Player& speaker, const Value& line) {
    if (line["type"].toInt() != static_cast<int>(ChatChannel::Friend)) return;
    Role* reader = speaker.server.accounts.findRole(line["to"].toInt64());
    if (!reader) return;
    std::deque<Value>& lines = reader->state<Whispers>().lines;
    if (lines.size() >= kMostHeld) {  // whoever floods him loses his own
        const auto own =
            std::ranges::find(lines, line["info"]["id"], [](const Value& held) { return held["info"]["id"]; });
        lines.erase(own == lines.end() ? lines.begin() : own);
    }
    lines.push_back(line);
}

void onFiled(Player& reader, const Value& filed) {
    std::erase_if(reader.role.state<Whispers>().lines, [&](const Value& line) {
        return line["info"]["id"] == filed["id"] && line["time"] == filed["time"];
    });
}

void sendHeld(Player& reader) {
    for (const Value& line : reader.role.state<Whispers>().lines) sendChat({&reader}, line);
}

}  // namespace

void registerWhispers(Server& server) {
    setChatAudience(server, ChatChannel::Friend, audienceOf);
    chatEvents(server).said.connect(hold);
    server.playerReady.connect(sendHeld);
    server.onScript("c2s_private_chat_filed", onFiled);
}

}  // namespace vuro::server
