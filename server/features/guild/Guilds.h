#pragma once

#include <deque>
#include <set>

#include "base/Signal.h"
#include "config/guild/GuildPosts.h"
#include "server/Goods.h"
#include "server/Player.h"

// The guilds of all servers, and what a role has to do with them.
//
//     Guild* guild = requireGuild(player);   // has told a player without one
//     if (!guild) return;
//     earnForGuild(player, 30, 30);
namespace vuro::server {

inline constexpr int kGuildMap = 2001, kGuildWarMap = 2202, kGauntletMap = 2203;  // members only

// A player's name, level and looks are copies, renewed whenever a member's client looks.
struct GuildMember {
    static constexpr int64_t kFirstStandIn = 900'000'000;

    int64_t id = 0;
    std::string name;
    int level = 1, job = 1, head = 1;
    int post = GuildPosts::kMember;
    int64_t contribution = 0, total = 0;
    int64_t thisWeek = 0, weekStart = 0;
    int64_t lastSeen = 0;        // of an applicant: when he asked
    bool standInOnline = false;  // always or never
    SAVED_FIELDS(id, name, level, job, head, post, contribution, total, thisWeek, weekStart, lastSeen, standInOnline)

    bool isStandIn() const { return id >= kFirstStandIn; }  // has no role
};

struct GuildLogEntry {
    enum Type { kJoined = 1, kAppointed, kLeft, kKicked, kWorshipped, kDonated, kBossReset };  // FactionMsgConf

    int64_t time = 0;
    Type type = kJoined;
    std::vector<std::string> words;
    SAVED_FIELDS(time, type, words)
};

struct Impeachment {
    int64_t starter = 0, endsAt = 0;
    std::set<int64_t> supporters;
    bool carried = false;
    SAVED_FIELDS(starter, endsAt, supporters, carried)
};

struct Guild {
    int64_t id = 0;
    int serverid = 0;
    std::string name, notice;
    int level = 1;
    int64_t exp = 0, liveness = 0, popularity = 0, foundedAt = 0;
    std::vector<GuildMember> members, applicants;
    std::deque<GuildLogEntry> log;  // the newest first
    std::optional<Impeachment> impeachment;
    SAVED_FIELDS(id, serverid, name, notice, level, exp, liveness, popularity, foundedAt, members, applicants, log,
                 impeachment)

    GuildMember* member(int64_t charid);
    GuildMember& leader();
    int capacity() const { return 75 + 25 * level; }
    int64_t expNeeded() const;  // 0 at the top level
    int64_t mostLiveness() const { return 2000 * level; }
    int64_t mostPopularity() const { return 1000 * level; }
    bool isFull() const { return std::ssize(members) >= capacity(); }
    void note(GuildLogEntry::Type type, std::vector<std::string> words);
};

struct Guilds {
    std::map<int64_t, Guild> byId;
    int64_t nextId = 1001, nextStandIn = GuildMember::kFirstStandIn;
    std::set<int> settledServers;  // they have their stand-in guilds
    SAVED_AS("guilds", byId, nextId, nextStandIn, settledServers)
};

struct GuildStanding {
    int64_t guildId = 0;
    // Between two guilds: the half of the contribution that comes along, and the half that is earned back.
    int64_t kept = 0, frozen = 0;
    int64_t quitAt = 0;
    bool removedUnseen = false;  // his client may still hold the guild
    SAVED_AS("guildStanding", guildId, kept, frozen, quitAt, removedUnseen)
};

// `server.service<GuildEvents>()`
struct GuildEvents {
    Signal<int64_t, Guild&> left;  // the character id
    Signal<Guild&> dissolved;      // it is about to go
};

Guild* findGuild(Server& server, int64_t guildId);
Guild* guildOf(Server& server, const Role& role);
Guild* requireGuild(Player& player);
std::vector<Guild*> guildsOf(Server& server, int serverid);  // the highest first; brings the stand-in guilds
int postOf(Server& server, const Role& role);                // GuildPosts::kNone without a guild

std::vector<Player*> onlineMembers(Server& server, const Guild& guild);
bool isOnline(Server& server, const GuildMember& member);
void tellGuild(Server& server, const Guild& guild, std::string_view fn, const Value& data);

// The guild gains as much liveness as the member contribution. Answers that as a verdict names it; nothing for who has
// lost his guild meanwhile.
Goods earnForGuild(Server& server, Role& role, int64_t contribution, int64_t guildExp);
inline Goods earnForGuild(Player& player, int64_t contribution, int64_t guildExp) {
    return earnForGuild(player.server, player.role, contribution, guildExp);
}
bool spendContribution(Player& player, int64_t amount);  // false, with a notice, when he lacks it
int64_t contributionOf(Player& player);

int lifeSkillOf(const Role& role, int id);
// The materials that a life skill, by its level, adds to so many finds; none without the skill.
Goods gatheredBy(const Role& role, int lifeSkill, int finds = 1);
void brewHerbs(Player& player);  // into potions
void meltOres(Player& player);   // into what improves equipment

// The services of the NPCs on the guild map.
void startGuildErrand(Player& player);
void openGuildShop(Player& player);
void enterGauntlet(Player& player);
void startCoop(Player& player);
void showCoopRanking(Player& player);

}  // namespace vuro::server
