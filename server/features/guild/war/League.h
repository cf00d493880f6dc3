#pragma once

#include "server/features/guild/Guilds.h"

// The league of the guild war. Each run of its activity is a match day, drawn when someone first asks for it.
namespace vuro::server {

inline constexpr int kGuildWarActivity = 2009;

struct Pairing {
    static constexpr int kOpen = -2, kDraw = -1;

    std::vector<int64_t> guilds;  // one alone has a bye
    std::vector<std::string> names;
    int winner = kOpen;  // or a side
    bool begun = false;  // by players; their match decides it
    SAVED_FIELDS(guilds, names, winner)
};

struct MatchDay {
    std::string key;
    int64_t endsAt = 0;
    std::vector<Pairing> pairings;
    SAVED_FIELDS(key, endsAt, pairings)

    Pairing* pairingOf(int64_t guildId);  // but for a bye
};

// The day that runs or comes next, with an opponent for the guild if there is any.
MatchDay& comingDay(Server& server, const Guild& guild);
std::string nameOf(Server& server, const Pairing& pairing, int side);  // which the guild may have changed since
void recordResult(Server& server, int serverid, const std::string& dayKey, int64_t homeGuild, int winner);

}  // namespace vuro::server
