// The requests of the guild war's map, and the matches that run there.
#include <algorithm>
#include <ranges>

#include "config/activities/ActivityConf.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/Roster.h"
#include "server/features/guild/war/Match.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

struct Matches {
    std::vector<std::shared_ptr<Match>> running;
};

struct WarPrompt {
    bool declined = false;
    SAVED_AS("guildWarPrompt", declined)
};

Match* openMatch(Player& player, const Guild& guild) {
    auto& running = player.server.service<Matches>().running;
    const auto own =
        std::ranges::find_if(running, [&](const auto& match) { return match->isOf(guild.id) && !match->isDecided(); });
    if (own != running.end()) return own->get();
    if (!requireActivity(player, kGuildWarActivity)) return nullptr;
    MatchDay& day = comingDay(player.server, guild);
    Pairing* pairing = day.pairingOf(guild.id);
    if (!pairing) return player.notice("本场轮空，没有对手"), nullptr;
    if (pairing->winner != Pairing::kOpen) return player.notice("本场比赛已结束，下一场稍后开始"), nullptr;
    pairing->begun = true;
    return running.emplace_back(std::make_shared<Match>(player.server, guild.serverid, day.key, *pairing)).get();
}

void dismiss(Server& server, int64_t charid) {
    for (const auto& match : server.service<Matches>().running) match->dismiss(charid);
}

void onEnter(Player& player, Guild& guild, const Value&) {
    const int level = ActivityConf::getDataById(kGuildWarActivity)->level;
    if (player.role.level < level) return player.notice(valueToString("等级不足，", level, "级再来吧！"));
    Match* match = isFreeToSetOut(player) ? openMatch(player, guild) : nullptr;
    if (!match) return;
    for (Player* one : bandOf(player)) {  // his team goes with him, but for who may not
        if (one->role.level < level || !guild.member(one->role.charid)) continue;
        for (const auto& other : player.server.service<Matches>().running) {
            if (other.get() != match) other->dismiss(one->role.charid);
        }
        match->admit(*one, guild.id);
    }
}

void onArrival(Player& player) {
    Match* match = matchOf(player);
    if (match && match->greets(player) && !player.role.state<WarPrompt>().declined) player.script("CFM_S2C_Show");
}

// Whoever stands on the map without a match is shown out.
void tick(Server& server) {
    auto& running = server.service<Matches>().running;
    for (const auto& match : running) match->tick();
    std::erase_if(running, [](const auto& match) { return match->isGone(); });
    for (Player* player : server.world.watchersOf(kGuildWarMap)) {
        if (!matchOf(*player) && !isFighting(*player)) server.world.transfer(*player, exitOf(kGuildWarMap));
    }
}

Value wirePlayer(const GuildMember& member) {
    return Value::table({{"104", member.name}, {"107", member.job}, {"108", member.head}, {"110", member.id}});
}

using Party = std::vector<const GuildMember*>;  // the leader first; or one alone

Value wireParty(const Party& party) {
    Value row = wirePlayer(*party.front()), followers = Value::list();
    for (const GuildMember* member : party | std::views::drop(1)) followers.append(wirePlayer(*member));
    return followers.length() > 0 ? row.set("103", 1).set("109", followers) : row;
}

// The stand-ins who are online march as one team.
void sendTeams(Player& player, Match& match) {
    Guild* guild = requireGuild(player);
    if (!guild) return;
    const auto fights = [&](const Player& one) { return match.has(one) && guild->member(one.role.charid); };
    Value rows = Value::list();
    for (Player* one : match.players()) {
        const Team* team = teamOf(*one);
        if (!fights(*one) || (followsLeader(*one) && fights(team->leader()))) continue;
        Party party{guild->member(one->role.charid)};
        const bool leads = team && &team->leader() == one;
        for (const Player* other : leads ? team->players() : std::vector<Player*>()) {
            if (followsLeader(*other) && fights(*other)) party.push_back(guild->member(other->role.charid));
        }
        rows.append(wireParty(party));
    }
    Party standIns;
    for (const GuildMember& member : guild->members) {
        if (member.standInOnline && standIns.size() < Team::kSeats) standIns.push_back(&member);
    }
    if (!standIns.empty()) rows.append(wireParty(standIns));
    player.script("CFM_S2C_Team", rows);
}

void onContact(Player& player, Guild& guild, const Value& request) {
    const GuildMember* member = guild.member(request["cid"].toInt64());
    if (!member || !isOnline(player.server, *member)) return player.notice("对方不在线");
    player.script("L_S2C_M_5_1", Value::table({{"cid", member->id},
                                               {"name", member->name},
                                               {"level", member->level},
                                               {"job", member->job},
                                               {"fct", guild.name}}));
}

void onMatchScript(Server& server, std::string fn, std::function<void(Player&, Match&)> handler) {
    server.onScript(std::move(fn), [handler](Player& player, const Value&) {
        if (Match* match = matchOf(player)) handler(player, *match);
    });
}

void serveMap(World& world) {
    world.arrived.connect(onArrival);
    world.listingObjects.connect([](const Player& player, Value& objects) {
        if (const Match* match = matchOf(player)) match->listObjects(player, objects);
    });
    world.talkedTo.connect([](Player& player, int64_t oid) {
        if (Match* match = matchOf(player)) match->talk(player, oid);
    });
    world.attacked.connect([](Player& player, int64_t oid) {
        if (Match* match = matchOf(player)) match->attack(player, oid);
    });
}

}  // namespace

Match* matchOf(const Player& player) {
    const auto& running = player.server.service<Matches>().running;
    const auto found = std::ranges::find_if(running, [&](const auto& match) { return match->has(player); });
    return found == running.end() ? nullptr : found->get();
}

void registerGuildWar(Server& server) {
    server.service<CalendarEvents>().mayGoBack[kGuildWarActivity] = [](const Player& player) {
        return std::ranges::any_of(player.server.service<Matches>().running,
                                   [&](const auto& match) { return match->isOpenTo(player); });
    };
    onGuildScript(server, "CFM_C2S_ENTER", onEnter);
    onGuildScript(server, "L_C2S_M_4_1", onContact);
    onMatchScript(server, "CFM_C2S_Main", [](Player& player, Match& match) { match.sendAll(player); });
    onMatchScript(server, "CFM_C2S_Fight", [](Player& player, Match& match) { match.sendSituation(player); });
    onMatchScript(server, "CFM_C2S_DelCd", [](Player& player, Match& match) { match.reviveAtOnce(player); });
    onMatchScript(server, "CFM_C2S_Team", sendTeams);
    onMatchScript(server, "c2s_npc_war_about",
                  [](Player& player, Match&) { player.script("CFM_About", Value::table()); });
    server.onScript("CFM_C2S_Show",
                    [](Player& player, const Value&) { player.role.state<WarPrompt>().declined = true; });
    serveMap(server.world);
    server.ticked.connect([&server] { tick(server); });
    server.stopping.connect([&server] {
        for (const auto& match : server.service<Matches>().running) match->close();
    });
    server.service<GuildEvents>().left.connect([&server](int64_t charid, Guild&) { dismiss(server, charid); });
}

}  // namespace vuro::server
