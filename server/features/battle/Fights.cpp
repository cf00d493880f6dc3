#include "server/features/battle/Fights.h"

#include <algorithm>

#include "config/combat/ExpConf.h"
#include "config/combat/fight/FightTalkingConf.h"
#include "core/constants/Battle.h"
#include "core/constants/ObjectKeys.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/Skills.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

using battle::Fight;
using battle::Fighter;

constexpr char kVerdict[] = "s2cDungeonResult";
constexpr char kGoOn[] = "Confirm_Ui_1";  // asked in its place when there is more to do
constexpr int kStopWatching = 13;
constexpr int kMostSpoils = 100;       // of a level, one part in so many
constexpr int kWellPaidFights = 30;    // with monsters, a day
constexpr size_t kMostPostponed = 10;  // for one player, whose client can ask for any number

struct MonsterFights {
    std::string day;
    int begun = 0;
    SAVED_AS("monsterFights", day, begun)
};

int& monsterFightsOf(Role& role) { return ofToday(role.state<MonsterFights>()).begun; }

struct Fights {
    std::shared_ptr<Fight> of(int64_t charid) const {
        const auto found = std::ranges::find_if(running, [&](const auto& fight) { return fight->has(charid); });
        return found == running.end() ? nullptr : *found;
    }

    std::vector<std::shared_ptr<Fight>> running;
    int64_t lastId = 0;
    std::map<int64_t, Value> lastVideos;  // by character id
    std::set<int64_t> missedTheEnd;
    std::multimap<int64_t, std::function<void(Player&)>> postponed;  // by character id
};

// The leader stands in the middle, and those behind him where the group's talk lines name somebody.
void placeSpeakers(FightSetup& setup) {
    using enum FightTalkingRow::Trigger;
    constexpr int kLeadersPlace = 1, kBehindLeader = 2;  // who stands there can't be seen
    std::vector<Fighter>& foes = setup.sides[1];
    if (setup.talkGroup == 0 && !foes.empty()) setup.talkGroup = foes.front().talkGroup;
    if (setup.talkGroup == 0) return;
    std::set<int> places;
    for (const FightTalkingRow& row : FightTalkingConf::getInfoByGroup(setup.talkGroup)) {
        for (const int speaker : row.pos) places.insert(speaker - 1);
        if (row.mtype == kLowHealth || row.mtype == kSkillUsed) places.insert(row.param.entry(1));
    }
    for (const int taken : {kLeadersPlace, kBehindLeader}) places.erase(taken);
    auto next = places.begin();
    for (Fighter& foe : foes) {
        if (foe.loc >= 0) continue;
        if (&foe == &foes.front()) {
            foe.loc = kLeadersPlace;
        } else if (next != places.end()) {
            foe.loc = *next++;
        }
    }
}

enum FightState { kNone, kFights, kWatches };

FightState stateOf(const Fights& fights, int64_t charid) {
    const auto fight = fights.of(charid);
    return !fight ? kNone : fight->isFoughtBy(charid) ? kFights : kWatches;
}

void showState(Player& player) {
    const FightState state = stateOf(player.server.service<Fights>(), player.role.charid);
    player.show(S2C_IN_FIGHT, Value::table({{"1", state}, {"2", player.role.oid()}}));
}

std::vector<Player*> playersOf(Server& server, const Fight& fight) {
    std::vector<Player*> players = server.world.players();
    std::erase_if(players, [&](const Player* player) { return !fight.has(player->role.charid); });
    return players;
}

void tick(Server& server, Fights& fights) {
    for (const auto& fight : std::vector(fights.running)) fight->tick();
    std::erase_if(fights.running, [](const auto& fight) { return fight->phase() == Fight::Phase::Over; });
    for (auto& [charid, act] : std::exchange(fights.postponed, {})) {
        if (Player* player = server.world.find(charid)) whenFree(*player, std::move(act));
    }
}

void onReturn(Player& player) {
    const bool missedTheEnd = player.server.service<Fights>().missedTheEnd.erase(player.role.charid) > 0;
    if (const auto fight = fightOf(player)) return fight->rejoin(player);
    if (missedTheEnd) player.send(S2C_FIGHT_END);
}

void onWatch(Player& player, const Value& request) {
    const Player* fighter = player.server.world.find(request["cid"].toInt64());
    if (std::ranges::count(player.server.world.inSightOf(player), fighter) == 0) return player.notice("对方不在附近");
    watchFight(player, *fighter);
}

void sendAutoSkills(Player& player) {
    const std::vector<int>& order = player.role.state<battle::AutoFight>().order;
    player.script("L_S2C_M_1_2", Value::table({{"2", toSaved(order)}, {"3", order.empty() ? 0 : 1}}));
}

void setAutoSkills(Player& player, const Value& request) {
    const SkillLevels known = skillsOf(player.role);
    std::vector<int> order;
    for (const Value& entry : request["ids"].items()) {
        const int id = entry.toInt();
        if (known.contains(id) && battle::isCastable({id}) && std::ranges::count(order, id) == 0) order.push_back(id);
    }
    if (order.empty()) player.role.state<battle::AutoFight>().skill = 0;
    const bool tooMany = order.size() > battle::AutoFight::kMostSkills;
    tooMany ? player.notice("最多选择5个技能") : void(player.role.state<battle::AutoFight>().order = std::move(order));
    sendAutoSkills(player);
    if (const auto fight = fightOf(player)) fight->showAuto(player);
}

// As `describe` has written them.
Goods gainsIn(const Player::Report& verdict) {
    Goods gains =
        Goods::coin(g_COINS_MONEY, verdict.data["money"].toInt64()) + Goods{.exp = verdict.data["exp"].toInt64()};
    for (const Value& item : verdict.data["rewards"].items())
        gains.items.push_back({item["1"].toInt(), item["3"].toInt()});
    return gains;
}

// To who has lost his link, and doesn't come back in time to be told.
void mailUnreadGains(Player& player) {
    for (const Player::Report& report : player.reports) {
        if (report.told || (report.readAt != 0 && report.readAt <= player.heardAt)) continue;
        std::string news = report.fn == kGoOn ? report.data["text"].toText() : "";
        news = news.substr(0, news.rfind("，"));  // without the question itself
        if (const Goods gains = report.fn == kVerdict ? gainsIn(report) : Goods(); !gains.isEmpty())
            news = valueToString(report.data["verdict"].toText(), "，获得", inWords(gains));
        const std::string activity = report.data["activity"].toText();
        if (!news.empty())
            sendMail(player.server, player.role, {activity.empty() ? "战斗结果" : activity, news + "。"});
    }
}

void serveRequests(Server& server) {
    using Request = std::function<void(Fight&, Player&, const Value&)>;
    // A client that talks of a fight which the server doesn't know is let out of it.
    const auto inFight = [](Request request, bool letOut) {
        return [request, letOut](Player& player, const Value& data) {
            if (const auto fight = fightOf(player)) return request(*fight, player, data);
            if (letOut) player.send(S2C_FIGHT_END);
        };
    };
    const auto plain = [](void (Fight::*member)(Player&)) {
        return [member](Fight& fight, Player& player, const Value&) { (fight.*member)(player); };
    };
    const auto confirm = [](Fight& fight, Player& player, const Value& data) {
        fight.confirm(player, data["DrawdoneID"].toInt());
    };
    const auto choose = [](Fight& fight, Player& player, const Value& data) {
        fight.choosePeerless(player, data["id"]);
    };
    const auto stopWatching = [](Fight& fight, Player& player, const Value&) {
        if (!fight.isFoughtBy(player.role.charid)) fight.quit(player);
    };
    server.onFrame(C2S_FIGHTCMD, inFight(&Fight::command, true));
    server.onFrame(C2S_FDRAWDONE, inFight(confirm, false));
    server.onFrame(C2S_QUERY_FIGHT_INFO, inFight(plain(&Fight::resync), true));
    server.onFrame(C2S_OPEN_WS, inFight(plain(&Fight::offerPeerless), false));
    server.onFrame(C2S_SELWSSKILLS, inFight(choose, false));
    server.onFrame(CS2_AUTO_FIGHT, inFight(plain(&Fight::switchAutoOn), false));
    server.onFrame(C2S_QUIT_FIGHT, inFight(plain(&Fight::giveUp), true));
    server.onFrame(C2S_QUIT_VIEW, inFight(stopWatching, true));
    server.onScript("L_C2S_M_40", [leave = inFight(stopWatching, false)](Player& player, const Value& data) {
        if (data["code"].toInt() == kStopWatching) leave(player, data);
    });
    server.onScript("c2s_fight_view", onWatch);
    server.onScript("c2s_auto_skill", setAutoSkills);
}

}  // namespace

bool refuseWhileFighting(const Player& player) {
    return refuse(player, isFighting(player) ? "战斗中不能执行该操作" : "");
}

bool isFree(const Player& player) { return player.watching && !isFighting(player); }

Request ifFree(Request serve) {
    return [serve = std::move(serve)](Player& player, const Value& data) {
        if (isFree(player)) serve(player, data);
    };
}

void whenFree(Player& player, std::function<void(Player&)> act) {
    if (isFree(player)) return act(player);
    auto& postponed = player.server.service<Fights>().postponed;
    if (postponed.count(player.role.charid) < kMostPostponed) postponed.emplace(player.role.charid, std::move(act));
}

bool FightOutcome::wonBy(int64_t charid) const {
    return std::ranges::any_of(fighters, [&](const Fighter& one) {
        return one.kind == battle::Kind::Role && one.owner == charid && one.side == winner &&
               one.state != battle::State::Left;
    });
}

std::vector<Player*> FightOutcome::winners(World& world) const {
    std::vector<Player*> players;
    for (const Fighter& one : fighters) {
        Player* player = one.kind == battle::Kind::Role && wonBy(one.owner) ? world.find(one.owner) : nullptr;
        if (player) players.push_back(player);
    }
    return players;
}

std::shared_ptr<Fight> fightOf(const Player& player) { return player.server.service<Fights>().of(player.role.charid); }

std::shared_ptr<Fight> startFight(Server& server, FightSetup setup) {
    Fights& fights = server.service<Fights>();
    placeSpeakers(setup);
    const auto fight = std::make_shared<Fight>(server, ++fights.lastId, std::move(setup));
    const std::vector<Player*> players = playersOf(server, *fight);
    std::vector<int64_t> charids;
    for (Player* player : players) {
        if (refuseWhileFighting(*player)) return nullptr;
        charids.push_back(player->role.charid);
    }
    fight->released.connect([&fights](Player& player, bool) {
        if (!player.connection) fights.missedTheEnd.insert(player.role.charid);
        showState(player);
    });
    fight->finished.connect([&fights, charids](const FightOutcome& outcome) {
        if (outcome.rounds == 0) return;  // there is nothing to be seen
        for (const Fighter& one : outcome.fighters) {
            if (one.kind == battle::Kind::Role && std::ranges::count(charids, one.owner) > 0)
                fights.lastVideos[one.owner] = outcome.videos[one.side];
        }
    });
    fights.running.push_back(fight);
    for (Player* player : players) {
        player->walkTarget.reset();
        if (followsLeader(*player)) nameUnreadGains(*player);
        showState(*player);
    }
    fight->start();
    return fight;
}

std::function<void(const FightOutcome&)> afterFight(Player& player,
                                                    std::function<void(Player&, const FightOutcome&)> then) {
    return [&world = player.server.world, charid = player.role.charid, then](const FightOutcome& outcome) {
        if (Player* fighter = world.find(charid)) then(*fighter, outcome);
    };
}

bool fightMonsters(Player& player, const std::vector<int>& monsterIds, std::function<void(Player&, bool)> ended) {
    FightSetup setup{.sides = {partyOf(player)}, .type = g_FIGHT_SUBTYPE_QUICK_FIGHT, .speedUp = 1};
    for (const int id : monsterIds) setup.sides[1].push_back(monster(id));
    const std::vector<Player*> band = bandOf(player);
    for (Player* one : band) {
        Goods spoils = spoilsOf(setup.sides[1]);
        spoils.exp = std::min(spoils.exp, expConf::barOf(one->role.level) / kMostSpoils);
        setup.rewards[one->role.charid] = dwindled(spoils, monsterFightsOf(one->role), kWellPaidFights);
    }
    setup.ended = afterFight(player, [ended](Player& fighter, const FightOutcome& outcome) {
        if (ended) ended(fighter, outcome.wonBy(fighter.role.charid));
    });
    if (!startFight(player.server, std::move(setup))) return false;
    for (Player* one : band) {
        if (monsterFightsOf(one->role)++ == kWellPaidFights) one->notice("今天打得够多了，再战野怪只得一成收获");
    }
    return true;
}

Value describe(const Goods& gains) {
    Value items = Value::list();
    for (const ItemAmount& item : gains.items) items.append(Value::table({{"1", item.id}, {"3", item.count}}));
    return Value::table({{"exp", gains.exp}, {"money", valueAt(gains.coins, g_COINS_MONEY)}, {"rewards", items}});
}

void showVerdict(const Player& player, std::string_view text, const Goods& gains, Verdict verdict) {
    player.report(kVerdict,
                  describe(gains).set("status", 1).set("verdict", text).set("lost", static_cast<int>(verdict)));
}

void nameUnreadGains(const Player& player) {
    for (Player::Report& report : player.reports) {
        if (report.fn != kVerdict || std::exchange(report.until, 0) <= Clock::monotonic()) continue;
        if (const Goods gains = gainsIn(report); !gains.isEmpty()) player.notice("获得" + inWords(gains));
    }
}

void showSuccess(const Player& player, std::string_view text, const Goods& gains) {
    sendLineUp(player, {});
    showVerdict(player, text, gains);
}

void watchFight(Player& watcher, const Player& fighter) {
    if (refuseWhileFighting(watcher)) return;
    const auto fight = fightOf(fighter);
    if (!fight || !fight->isFoughtBy(fighter.role.charid)) return watcher.notice("对方不在战斗中");
    fight->addWatcher(watcher, fighter);
    showState(watcher);
}

void playVideo(Player& player, const Value& video) {
    if (!refuseWhileFighting(player)) player.send(S2C_FIGHT_VIDEO, Value::table({{"video", video}}));
}

void playLastFight(Player& player) {
    const Value* video = findValue(player.server.service<Fights>().lastVideos, player.role.charid);
    video ? playVideo(player, *video) : player.notice("你最近还没有战斗过");
}

void registerFights(Server& server) {
    Fights& fights = server.service<Fights>();
    serveRequests(server);
    server.ticked.connect([&server, &fights] { tick(server, fights); });
    server.playerReady.connect(onReturn);
    server.playerReady.connect([](Player& player) {
        if (!player.role.state<battle::AutoFight>().order.empty()) sendAutoSkills(player);
    });
    server.world.leaving.connect([&fights](Player& player) {
        const auto fight = fightOf(player);
        if (fight) fight->quit(player);
        // The others may still see the last round, whose end will miss him.
        if (fight && !player.connection && fight->phase() != Fight::Phase::Over)
            showVerdict(player, "战斗胜利", fight->gainsOf(player.role.charid));
        fights.lastVideos.erase(player.role.charid);
        mailUnreadGains(player);
    });
    server.describingObject.connect([&fights](const Role& role, Value& record) {
        if (const FightState state = stateOf(fights, role.charid)) record.set(g_OBJ_FIGHTSTAT, state);
    });
}

}  // namespace vuro::server
