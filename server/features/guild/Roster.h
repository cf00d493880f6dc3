#pragma once

#include "server/features/guild/Guilds.h"

// What the files of this folder share.
namespace vuro::server {

GuildMember memberFor(const Role& role);
void sendGuild(Player& player);  // published
void sendDetails(Player& player, const GuildMember& member);

void admit(Server& server, Guild& guild, GuildMember newcomer);
void expel(Server& server, Guild& guild, int64_t charid);
// A new leader makes the old one a member. Whom it concerns is told, if need be by mail.
void appoint(Server& server, Guild& guild, GuildMember& member, int post);
bool mailIfAway(Server& server, int64_t charid, std::string news);  // false when he is here to be told
void answerApplicant(Server& server, Guild& guild, int64_t charid, bool accepted);
bool acceptsGuildName(Player& player, const std::string& name);  // tells him why not

void settleStandInGuilds(Server& server, int serverid);
std::string_view standInGuild(size_t index);  // its name
void bringStandInApplicants(Server& server, Guild& guild);

// False, with a notice, unless the player's post has that right.
bool hasRight(Player& player, bool (*right)(int post));
// Serves a request of members only.
using GuildHandler = std::function<void(Player&, Guild&, const Value&)>;
void onGuildScript(Server& server, std::string fn, GuildHandler handler);
void onGuildQuery(Server& server, std::string fn, GuildHandler handler);  // see Server::onQuery

// The gold must have been paid. What is left of it after a day goes back, unless it is a donation.
void handOutPacket(Player& player, const Guild& guild, int64_t gold, int shares, std::string wish,
                   bool isDonation = false);

}  // namespace vuro::server
