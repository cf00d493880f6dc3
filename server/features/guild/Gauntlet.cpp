// The gauntlet: a guild gathers points against the guards of three stages, anew each day.
#include <algorithm>

#include "config/activities/ActivityConf.h"
#include "core/constants/Battle.h"
#include "core/constants/Objects.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

namespace {

constexpr int kActivity = Activities::kGuildGauntlet, kStages = 3;
constexpr int kPointsAWin = 50, kPointsOfHelper = 5, kHelpers = 4, kSupplies = 5001;
constexpr int kSilverAStage = 50'000;
constexpr int64_t kFirstGuardOid = (int64_t{1} << 42) + 2203'000;
constexpr int kGuardId = 10005, kGuardBody = 1000122;
constexpr double kHardiness = 6;
constexpr Cell kGuardPosts[] = {{-20, 4}, {20, 4}, {0, -15}};  // from the entrance

struct Run {
    std::string day;
    int stage = 1;
    std::map<int64_t, int> scores;  // by character id
    SAVED_FIELDS(day, stage, scores)

    int target() const { return 50 + 50 * stage; }
    int total() const {
        int sum = 0;
        for (const auto& [charid, score] : scores) sum += score;
        return sum;
    }
    bool isCleared() const { return total() >= target(); }
};

struct Runs {
    std::map<int64_t, Run> byGuild;
    SAVED_AS("guildGauntlets", byGuild)
};

struct Claims {
    std::string day;
    int stages = 0, offered = 0;
    SAVED_AS("gauntletClaims", day, stages, offered)
};

Run& runOf(Server& server, const Guild& guild) { return ofToday(server.state<Runs>().byGuild[guild.id]); }

// Each of its two or three fights pays as an errand of the guild does.
int contributionFor(int stage) { return 60 * stage; }
Goods rewardFor(int stage) {
    return Goods::item(kSupplies, 2 * stage) + Goods::coin(g_COINS_MONEY, kSilverAStage * stage);
}
bool isInside(const Player& player) { return player.role.place.mapId == kGauntletMap; }

void payContribution(Server& server, Role& role, int stage) {
    earnForGuild(server, role, contributionFor(stage), contributionFor(stage));
}

// What he was offered and hasn't fetched comes by mail, once he has left or the day has ended.
Claims& claimsOf(Server& server, Role& role, bool hasLeft = false) {
    Claims& claims = role.state<Claims>();
    Goods missed;
    while ((hasLeft || claims.day != today()) && claims.stages < claims.offered) {
        missed = missed + rewardFor(++claims.stages);
        payContribution(server, role, claims.stages);
    }
    if (!missed.isEmpty()) sendMail(server, role, {"帮派闯关", "你有闯关奖励忘了领取，随信附上。", missed});
    return ofToday(claims);
}

void sendScores(Player& player, Guild& guild) {
    const Run& run = runOf(player.server, guild);
    std::vector<std::pair<int64_t, int>> ranked(run.scores.begin(), run.scores.end());
    std::ranges::stable_sort(ranked, std::greater(), &std::pair<int64_t, int>::second);
    Value rows = Value::list();
    int ownScore = 0, ownRank = 0;
    for (int rank = 0; const auto& [charid, score] : ranked) {
        if (const GuildMember* member = guild.member(charid)) rows.append(Value::list({++rank, member->name, score}));
        if (charid == player.role.charid) ownScore = score, ownRank = rank;
    }
    const Value key = Value::table({{"rank", 0}, {"name", 1}, {"score", 2}});
    player.script(
        "s2c_faction_cg_info",
        Value::table({{"ts", run.total()}, {"ms", run.target()}, {"sc", ownScore}, {"key", key}, {"value", rows}}));
    if (!run.isCleared()) return;
    Claims& claims = claimsOf(player.server, player.role);
    claims.offered = run.stage;
    if (isFighting(player)) return;  // he hears of it afterwards
    player.script(
        "s2c_faction_cg_clr",
        Value::table({{"lr", run.stage},
                      {"ml", kStages},
                      {"sc", ownScore},
                      {"rk", ownRank},
                      {"contri", contributionFor(run.stage)},
                      {"claimed", claims.stages >= run.stage ? 1 : 0},
                      {"item", valueToString("帮派物资×", 2 * run.stage, "、银两×", kSilverAStage * run.stage)}}));
}

void tellScores(Server& server, Guild& guild) {
    for (Player* member : onlineMembers(server, guild)) {
        if (isInside(*member)) sendScores(*member, guild);
    }
}

// Each of a team earns the points.
void score(Server& server, int64_t guildId, const FightOutcome& outcome) {
    Guild* guild = findGuild(server, guildId);
    if (!guild) return;
    Run& run = runOf(server, *guild);
    const auto hasWon = [&](const GuildMember& member) { return outcome.wonBy(member.id); };
    const bool isWon = std::ranges::any_of(guild->members, hasWon);
    for (int helpers = 0; const GuildMember& member : guild->members) {
        if (hasWon(member)) run.scores[member.id] += kPointsAWin;
        if (isWon && member.standInOnline && helpers < kHelpers)
            run.scores[member.id] += kPointsOfHelper * ++helpers / 2;
    }
    // The prize is also for those who have left meanwhile.
    for (const auto& [charid, points] : run.scores) {
        Role* role = run.isCleared() ? server.accounts.findRole(charid) : nullptr;
        if (role) claimsOf(server, *role).offered = run.stage;
    }
    for (const Player* member : onlineMembers(server, *guild)) {
        if (outcome.wonBy(member->role.charid) && !run.isCleared())
            member->notice(valueToString("获得", kPointsAWin, "积分，帮派总分", run.total(), "/", run.target()));
    }
    tellScores(server, *guild);
}

void listGuards(const Player& player, Value& objects) {
    if (!isInside(player)) return;
    const Cell entrance = entranceOf(kGauntletMap)->cell;
    for (int64_t oid = kFirstGuardOid; const Cell post : kGuardPosts) {
        const Cell cell = reachablePlaceNear({kGauntletMap, {entrance.x + post.x, entrance.y + post.y}})->cell;
        const Inhabitant guard{oid++, OBJECT_MONSTER, kGuardId, "守关甲士", kGuardBody};
        if (!hasBeaten(player, guard.oid, listGuards)) objects.append(guard.objectRecord(cell));
    }
}

void onAttack(Player& player, int64_t oid) {
    if (!isInside(player) || oid < kFirstGuardOid || oid >= kFirstGuardOid + std::ssize(kGuardPosts)) return;
    Guild* guild = requireGuild(player);
    if (!guild) return;
    const Run& run = runOf(player.server, *guild);
    if (run.isCleared()) return sendScores(player, *guild);
    const std::vector<Player*> band = bandOf(player);
    const battle::Fighter guard = guildFoe("守关甲士", kGuardBody, levelOf(band) - 5 + 5 * run.stage, kHardiness);
    FightSetup setup{.sides = {partyOf(player), {guard}},
                     .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                     .speedUp = 1,
                     .paid = [](Player& winner) { return countActivity(winner, kActivity); }};
    for (const Player* one : band) {
        if (timesLeft(one->role, kActivity) > 0)
            setup.rewards[one->role.charid].exp = rewardForRuns(one->role, kActivity, 1).exp;
    }
    setup.ended = [&server = player.server, id = guild->id, oid](const FightOutcome& outcome) {
        score(server, id, outcome);
        for (Player* winner : outcome.winners(server.world)) removeBeaten(*winner, oid, listGuards);
    };
    startFight(player.server, std::move(setup));
}

// Pays for every stage that the guild has cleared since his last claim.
void onReward(Player& player, Guild& guild, const Value&) {
    if (!isInside(player)) return;
    const Run& run = runOf(player.server, guild);
    const int cleared = run.isCleared() ? run.stage : run.stage - 1;
    Claims& claims = claimsOf(player.server, player.role);
    if (claims.stages >= cleared) return player.notice("没有可以领取的奖励");
    while (claims.stages < cleared && grant(player, rewardFor(claims.stages + 1)))
        payContribution(player.server, player.role, ++claims.stages);
    sendScores(player, guild);
}

void onNext(Player& player, Guild& guild, const Value&) {
    Run& run = runOf(player.server, guild);
    if (!isInside(player) || !run.isCleared()) return;
    if (run.stage == kStages) return player.notice("今天的关卡已经全部通过");
    run = {.day = run.day, .stage = run.stage + 1};
    tellScores(player.server, guild);
    for (Player* member : onlineMembers(player.server, guild)) {
        if (isInside(*member)) callBack(*member, listGuards);
    }
}

void onArrival(Player& player) {
    if (!isFree(player)) return whenFree(player, onArrival);  // he comes back in the midst of a fight
    if (!isInside(player)) return void(claimsOf(player.server, player.role, true));
    Guild* guild = guildOf(player.server, player.role);
    if (!guild) return;
    if (requireActivity(player, kActivity)) return sendScores(player, *guild);
    player.server.world.transfer(player, exitOf(kGauntletMap));
}

}  // namespace

void enterGauntlet(Player& player) {
    const Guild* guild = requireGuild(player);
    if (!guild || !requireActivity(player, kActivity)) return;
    const int level = ActivityConf::getDataById(kActivity)->level;
    for (Player* one : bandOf(player)) {  // his team goes with him, but for who may not, and reads so as a follower
        if (guildOf(one->server, one->role) == guild && one->role.level >= level)
            one->server.world.transfer(*one, *entranceOf(kGauntletMap));
    }
}

void registerGuildGauntlet(Server& server) {
    offerActivity(server, kActivity);
    onGuildScript(server, "c2s_faction_cg_rwd", onReward);
    onGuildScript(server, "c2s_faction_cg_next", onNext);
    server.world.listingObjects.connect(listGuards);
    server.world.attacked.connect(onAttack);
    server.world.arrived.connect(onArrival);
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) { claimsOf(player.server, player.role); });
    server.service<GuildEvents>().dissolved.connect(
        [&server](Guild& guild) { server.state<Runs>().byGuild.erase(guild.id); });
}

}  // namespace vuro::server
