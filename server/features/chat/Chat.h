#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro::server {

class Player;
class Server;
struct Role;

enum class ChatChannel {
    Guild = 1,
    Team = 2,
    Nearby = 3,
    Recruiting = 4,
    World = 5,
    Friend = 7,
    Personal = 9,
    Job = 10
};

// Who hears a player on the guild, team or friend channel; he himself always does. `partner` is the character that a
// friend line is for. Nothing: he may not speak there, and has been told why.
using ChatAudience = std::function<std::optional<std::vector<Player*>>(Player& speaker, int64_t partner)>;
void setChatAudience(Server& server, ChatChannel channel, ChatAudience audience);

// Lines that the server composes. They take markup: escape what a player has typed.
Value chatLine(ChatChannel channel, const Role& speaker, std::string_view markup);
Value systemLine(std::optional<ChatChannel> channel, std::string_view markup);  // without one: the system's channel
std::string cleaned(std::string_view words);  // what a player has typed: one line, its banned words masked
void sendChat(const std::vector<Player*>& readers, const Value& line);
// News of a player: to all on his server it runs across the screen, and stands on the system's channel.
void announce(const Player& player, std::string_view markup);
std::vector<Player*> playersOnServerOf(const Player& player);  // him too

std::string objectionToBubble(const Role& role, int itemId);  // to an item for one that he has for good
void grantChatBubble(Player& player, int type, std::optional<int64_t> seconds);  // without a time: for good

struct ChatEvents {
    // The viewer, the role on the card, and the card: "fctid", "fct", "fpos", "fdegree", "ftype".
    Signal<const Role&, const Role&, Value&> describingCard;
    // The viewer, a character id that no role has, and an empty card for whoever keeps such a stand-in to fill.
    Signal<const Role&, int64_t, Value&> describingStandIn;
    // A player's line has gone out. A friend line names its partner in "to".
    Signal<const Player&, const Value&> said;
    // A player asks for a recruiting call; the request's "type" says whose.
    Signal<Player&, const Value&> callWanted;
};
ChatEvents& chatEvents(Server& server);

}  // namespace vuro::server
