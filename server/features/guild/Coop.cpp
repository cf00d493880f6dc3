// The co-op event: one fight against the clock, rewarded once a day and ranked by each role's best time.
#include <algorithm>

#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kActivity = Activities::qiXinXieLiId, kRaiderBody = 1000204, kRaiders = 3;
constexpr double kHardiness = 4;  // a race takes several rounds
constexpr size_t kRanked = 20;

struct BestTime {
    int64_t seconds = 0;  // 0: none
    SAVED_AS("guildCoop", seconds)
};

// Of the stand-ins, those with a post have taken part.
int64_t bestTimeOf(Server& server, const GuildMember& member) {
    if (member.isStandIn()) return member.post == GuildPosts::kMember ? 0 : 220 - 2 * member.level;
    const Role* role = server.accounts.findRole(member.id);
    return role ? role->state<BestTime>().seconds : 0;
}

void noteTime(Player& player, int64_t seconds) {
    if (!guildOf(player.server, player.role)) return;
    int64_t& best = player.role.state<BestTime>().seconds;
    if (best == 0 || seconds < best) best = seconds;
    showCoopRanking(player);
}

}  // namespace

void startCoop(Player& player) {
    if (!requireGuild(player) || !requireActivity(player, kActivity)) return;
    const std::vector raiders(kRaiders, guildFoe("劫粮贼", kRaiderBody, player.role.level, kHardiness));
    FightSetup setup{.sides = {partyOf(player), raiders}};
    tellWhoIsUnpaid(player, kActivity);
    payRuns(setup, player, kActivity);
    setup.ended = [&world = player.server.world, began = wallSeconds()](const FightOutcome& outcome) {
        for (Player* racer : outcome.winners(world)) {
            noteTime(*racer, std::max<int64_t>(wallSeconds() - began, 1));
            endRun(*racer, kActivity, "战斗胜利", outcome.gainsOf(racer->role.charid));
        }
    };
    startFight(player.server, std::move(setup));
}

void showCoopRanking(Player& player) {
    std::vector<std::pair<int64_t, Value>> ranked;  // by character id
    for (const Guild* guild : guildsOf(player.server, player.role.serverid)) {
        for (const GuildMember& member : guild->members) {
            if (const int64_t seconds = bestTimeOf(player.server, member); seconds > 0)
                ranked.emplace_back(member.id,
                                    Value::table({{"33", member.name}, {"32", guild->name}, {"34", seconds}}));
        }
    }
    std::ranges::stable_sort(ranked, {}, [](const auto& entry) { return entry.second["34"].toInt64(); });
    Value reply = Value::table(), rows = Value::list();
    for (size_t place = 1; auto& [charid, row] : ranked) {
        if (place <= kRanked) rows.append(row);
        if (charid == player.role.charid) reply.set("51", row.set("35", place));
        ++place;
    }
    player.script("S51", reply.set("50", rows));
}

void registerGuildCoop(Server& server) { offerActivity(server, kActivity); }

}  // namespace vuro::server
