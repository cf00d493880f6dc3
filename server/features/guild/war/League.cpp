/*
 * Keeps a guild war league for each server: who meets whom on a match day, how it ended, and each
 * guild's tally by month. Nothing here runs on a timer; requests, draws and results first go
 * through leagueOf, which drops old months, gives every guild a tally and settles overdue matches
 * that never began. comingDay adds the next match day and draws its pairings when a guild without
 * an opponent asks. A match that was played comes back through recordResult, and decide turns
 * either kind of result into points.
 */
#include "server/features/guild/war/League.h"

#include <algorithm>

#include "base/Clock.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr size_t kKeptDays = 12;
constexpr int kMonths = 12, kWinPoints = 3, kDrawPoints = 1, kPointsATier = 6, kTiers = 4;

struct Tally {
    int64_t guildId = 0;
    std::string name;
    int level = 1, points = 0, played = 0, won = 0;
    SAVED_FIELDS(guildId, name, level, points, played, won)
};

struct League {
    std::deque<MatchDay> days;
    // Numbers the days, which keeps their keys apart, and turns the order of opponents from day to
    // day.
    int drawn = 0;
    std::map<int, std::vector<Tally>> months;  // counted from January 1900
    SAVED_FIELDS(days, drawn, months)
};

struct Leagues {
    std::map<int, League> byServer;
    SAVED_AS("guildLeagues", byServer)
};

// Months as one running number, so the month before is one less, also in January. March 2000 is
// 100 * 12 + 2 = 1202, which keyOfMonth turns back into 2000_3.
int thisMonth() {
    const std::tm now = Clock::localTime(Clock::wall());
    return now.tm_year * kMonths + now.tm_mon;
}

std::string keyOfMonth(int month) { return valueToString(1900 + month / kMonths, "_", 1 + month % kMonths); }

// Finds or opens this month's tally. The reference holds only until another tally is added to the
// vector. Name and level are refreshed at each call, so a past month keeps the last ones seen.
Tally& tallyOf(League& league, const Guild& guild) {
    std::vector<Tally>& tallies = league.months[thisMonth()];
    Tally* known = findEntry(tallies, guild.id, &Tally::guildId);
    Tally& tally = known ? *known : tallies.emplace_back(Tally{guild.id});
    tally.name = guild.name;
    tally.level = guild.level;
    return tally;
}

// 0 to 5 points are tier 1, 6 to 11 tier 2, and 18 or more tier 4.
int tierOf(int points) { return std::min(1 + points / kPointsATier, kTiers); }

// Adds to the tallies, so a pairing must come here once only. The points go to the month in which
// this runs. A guild that is gone is passed over, but its opponent still counts.
void decide(Server& server, League& league, Pairing& pairing, int winner) {
    pairing.winner = winner;
    for (int side = 0; side < std::ssize(pairing.guilds); ++side) {
        const Guild* guild = findGuild(server, pairing.guilds[side]);
        if (!guild) continue;
        Tally& tally = tallyOf(league, *guild);
        ++tally.played;
        tally.won += winner == side;
        tally.points += winner == side ? kWinPoints : winner == Pairing::kDraw ? kDrawPoints : 0;
    }
}

// Where no player has come, the higher guild wins.
void decideUnplayed(Server& server, League& league, MatchDay& day) {
    const auto levelOf = [&](int64_t id) { return findGuild(server, id) ? findGuild(server, id)->level : 0; };
    for (Pairing& pairing : day.pairings) {
        // Passes over settled pairings, since leagueOf brings past days here at each call, then
        // matches begun, whose result comes through recordResult, and byes.
        if (pairing.winner != Pairing::kOpen || pairing.begun || pairing.guilds.size() < 2) continue;
        const int lead = levelOf(pairing.guilds[0]) - levelOf(pairing.guilds[1]);
        // lead < 0 becomes the winning side: levels 3 and 5 give -2, so side 1 wins. A guild that
        // is gone counts as level 0.
        decide(server, league, pairing, lead == 0 ? Pairing::kDraw : lead < 0);
    }
}

// The guilds of stand-ins are older than the league's records.
void inventLastMonth(Server& server, League& league, int serverid) {
    constexpr int kPlayed = 8;
    for (Guild* guild : guildsOf(server, serverid)) {
        // A guild of level 5 gets 6 wins out of 8 and so 18 points.
        const int won = std::min(guild->level + 1, kPlayed);
        if (guild->leader().isStandIn())
            league.months[thisMonth() - 1].push_back(
                {guild->id, guild->name, guild->level, won * kWinPoints, kPlayed, won});
    }
}

League& leagueOf(Server& server, int serverid) {
    League& league = server.state<Leagues>().byServer[serverid];
    // Must come before tallyOf below, which fills this month, after which the map is no longer
    // empty.
    if (league.months.empty()) inventLastMonth(server, league, serverid);
    std::erase_if(league.months, [](const auto& month) { return month.first <= thisMonth() - kMonths; });
    for (const Guild* guild : guildsOf(server, serverid)) tallyOf(league, *guild);
    for (MatchDay& day : league.days) {
        if (day.endsAt <= wallSeconds()) decideUnplayed(server, league, day);
    }
    return league;
}

// Without an away guild the pairing holds one id, which is how a bye is known. The names are kept
// for when a guild is gone.
void pair(MatchDay& day, const Guild& home, const Guild* away) {
    Pairing& pairing = day.pairings.emplace_back();
    for (const Guild* guild : {&home, away}) {
        if (guild) pairing.guilds.push_back(guild->id), pairing.names.push_back(guild->name);
    }
}

// The guild that asks comes first; a latecomer meets the guild with the bye, or one that then plays twice.
void draw(MatchDay& day, const Guild& asking, std::vector<Guild*> others, int turn) {
    std::erase(others, &asking);
    // The guild with the bye becomes free again and is drawn anew below.
    std::erase_if(day.pairings, [](const Pairing& pairing) { return pairing.guilds.size() < 2; });
    if (others.empty()) return pair(day, asking, nullptr);
    // Turn 5 with three others starts at the third, so the first opponent changes with the day.
    // The return above keeps the % from meeting an empty list.
    std::ranges::rotate(others, others.begin() + turn % std::ssize(others));
    // Free guilds come first, in the turned order. Only when none is free does the front hold one
    // that already has a match.
    std::ranges::stable_partition(others, [&](const Guild* guild) { return !day.pairingOf(guild->id); });
    pair(day, asking, others.front());
    // Drops the paired, among them the one just taken. With five guilds and A asking first, A
    // meets B, C meets D and E has the bye.
    std::erase_if(others, [&](const Guild* guild) { return day.pairingOf(guild->id); });
    for (size_t i = 0; i < others.size(); i += 2)
        pair(day, *others[i], i + 1 < others.size() ? others[i + 1] : nullptr);
}

Value wireDayAlone(const MatchDay& day) {
    const auto goesOn = [](const Pairing& one) { return one.begun && one.winner == Pairing::kOpen; };
    // Even past its end a day isn't over while a match that has begun lacks a result.
    const bool isOver = day.endsAt <= wallSeconds() && std::ranges::none_of(day.pairings, goesOn);
    return Value::table({{"250", int(isOver)}});
}

Value wireDay(Server& server, League& league, const MatchDay& day) {
    Value pairings = Value::list();
    for (const Pairing& pairing : day.pairings) {
        Value record = Value::table();
        for (int side = 0; side < std::ssize(pairing.guilds); ++side) {
            const Guild* guild = findGuild(server, pairing.guilds[side]);
            // Seen from this side: 1 won, -1 lost, 0 a draw, -2 not yet decided.
            const int result = pairing.winner == Pairing::kOpen   ? -2
                               : pairing.winner == Pairing::kDraw ? 0
                               : pairing.winner == side           ? 1
                                                                  : -1;
            record.set(std::to_string(30 + side),
                       Value::table({{"11", pairing.guilds[side]},
                                     {"12", nameOf(server, pairing, side)},
                                     {"16", guild ? tierOf(tallyOf(league, *guild).points) : 0},
                                     {"17", result}}));
        }
        pairings.append(record);
    }
    return wireDayAlone(day).set("251", pairings);
}

// Takes a copy, so that sorting and renaming leave the saved tallies alone. Equal points keep
// their saved order.
Value wireMonth(Server& server, std::vector<Tally> tallies) {
    for (Tally& tally : tallies) {
        if (const Guild* guild = findGuild(server, tally.guildId)) tally.name = guild->name;
    }
    std::ranges::stable_sort(tallies, std::greater(), &Tally::points);
    return listOf(tallies, [](const Tally& tally) {
        return Value::table({{"11", tally.guildId},
                             {"12", tally.name},
                             {"13", tally.level},
                             {"14", tally.points},
                             {"16", tierOf(tally.points)},
                             {"23", tally.played},
                             {"24", tally.won}});
    });
}

// The client asks for the pairings of an earlier day when its player looks at it.
void onSchedule(Player& player, Guild& guild, const Value&) {
    const MatchDay& coming = comingDay(player.server, guild);
    League& league = leagueOf(player.server, guild.serverid);
    Value days = Value::table();
    for (const MatchDay& day : league.days) days.set(day.key, wireDayAlone(day));
    // Takes the place of the short record that the loop set for the same day.
    days.set(coming.key, wireDay(player.server, league, coming));
    player.script("CFM_S2C_Schedule", days);
}

void onDay(Player& player, Guild& guild, const Value& request) {
    League& league = leagueOf(player.server, guild.serverid);
    if (const MatchDay* day = findEntry(league.days, request["p1"].toText(), &MatchDay::key))
        player.script("CFM_S2C_Date_S", Value::table({{day->key, wireDay(player.server, league, *day)}}));
}

void onRanking(Player& player, Guild& guild, const Value&) {
    player.script("CFM_S2C_M_rank",
                  wireMonth(player.server, leagueOf(player.server, guild.serverid).months[thisMonth()]));
}

void onMonths(Player& player, Guild& guild, const Value&) {
    // Keys with empty lists only; onMonth sends the tallies of one month when asked.
    Value months = Value::table();
    for (const auto& [month, tallies] : leagueOf(player.server, guild.serverid).months)
        months.set(keyOfMonth(month), Value::list());
    player.script("CFM_S2C_H_Rank", months);
}

void onMonth(Player& player, Guild& guild, const Value& request) {
    for (const auto& [month, tallies] : leagueOf(player.server, guild.serverid).months) {
        if (keyOfMonth(month) == request["p1"].toText())
            player.script("CFM_S2C_H_M_Rank", Value::table({{keyOfMonth(month), wireMonth(player.server, tallies)}}));
    }
}

}  // namespace

// Overlooks a bye, so a guild that has one gets a new draw from comingDay. For a guild that plays
// twice it gives the earlier pairing.
Pairing* MatchDay::pairingOf(int64_t guildId) {
    return firstWhere(pairings, [&](const Pairing& pairing) {
        return pairing.guilds.size() == 2 && std::ranges::count(pairing.guilds, guildId) > 0;
    });
}

MatchDay& comingDay(Server& server, const Guild& guild) {
    League& league = leagueOf(server, guild.serverid);
    const ActivityRun run = activityRun(server, kGuildWarActivity);
    if (league.days.empty() || league.days.back().endsAt != run.end) {
        const std::tm date = Clock::localTime(double(run.begin));
        // The third day drawn, if it falls on 5 March, gets the key 3_5_3.
        league.days.push_back({valueToString(date.tm_mon + 1, "_", date.tm_mday, "_", ++league.drawn), run.end});
        if (league.days.size() > kKeptDays) league.days.pop_front();
    }
    MatchDay& day = league.days.back();
    // A lone guild is drawn again at each call, but draw removes its old bye first, so byes don't
    // pile up.
    if (!day.pairingOf(guild.id)) draw(day, guild, guildsOf(server, guild.serverid), league.drawn);
    return day;
}

std::string nameOf(Server& server, const Pairing& pairing, int side) {
    const Guild* guild = findGuild(server, pairing.guilds.at(side));
    return guild ? guild->name : pairing.names.at(side);
}

void recordResult(Server& server, int serverid, const std::string& dayKey, int64_t homeGuild, int winner) {
    League& league = leagueOf(server, serverid);
    MatchDay* day = findEntry(league.days, dayKey, &MatchDay::key);
    // The home guild is enough to tell the match: a guild is home at most once a day, since draw
    // puts one that plays twice in second place.
    const auto isIt = [&](const Pairing& one) { return one.begun && one.guilds[0] == homeGuild; };
    Pairing* pairing = day ? firstWhere(day->pairings, isIt) : nullptr;
    if (!pairing) return;
    // Comes before the messages, so that the record sent to both guilds holds the result.
    decide(server, league, *pairing, winner);
    for (const int64_t id : pairing->guilds) {
        if (const Guild* guild = findGuild(server, id))
            tellGuild(server, *guild, "CFM_S2C_Date_S", Value::table({{dayKey, wireDay(server, league, *day)}}));
    }
}

void registerGuildLeague(Server& server) {
    offerActivity(server, kGuildWarActivity, inRounds(6 * 60, 0));
    onGuildQuery(server, "CFM_C2S_Schedule", onSchedule);
    onGuildScript(server, "CFM_C2S_Date_S", onDay);
    onGuildQuery(server, "CFM_C2S_M_rank", onRanking);
    onGuildScript(server, "CFM_C2S_H_Rank", onMonths);
    onGuildQuery(server, "CFM_C2S_H_M_Rank", onMonth);
}

}  // namespace vuro::server
