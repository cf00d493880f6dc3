// The convoy: a cart is on the road for three minutes and may be robbed twice. Stand-ins drive carts and lie in wait;
// the owner is asked whether he meets them himself.

#include <utility>

#include "base/Random.h"
#include "config/world/activities/EscortQualityConf.h"
#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Rivals.h"

namespace vuro::server {

namespace {

constexpr int kTripSeconds = 180, kRoutes = 15, kMostRobbed = 2;
constexpr int kRivalCarts = 6, kRivalLevelPercent = 80, kRivalHelpers = 2, kRivalNumbers = 500;
constexpr int64_t kFirstRivalId = 900'000'000'000;
constexpr int kRobberAfter = 40, kMonstersAfter = 110, kToDecide = 20, kBandit = 10004, kMonsterVideo = 3;
constexpr char kHoldUp[] = "holdUp";  // a question
constexpr int kProtected = 1, kImmune = 7, kHeldUp = 8;

struct Incident {
    int64_t time = 0;
    std::string text;
    SAVED_FIELDS(time, text)
};

struct Cart {
    std::string name;
    int level = 1, body = 1, quality = 1, route = 1;
    int64_t begin = 0;
    std::vector<Incident> robberies;
    Incident repelled, monsters;
    int ambushes = 0;  // that it has passed
    SAVED_FIELDS(name, level, body, quality, route, begin, robberies, repelled, monsters, ambushes)

    bool fights = false, ownerDecides = false;
    int64_t askedAt = 0;  // the owner, who decides

    const EscortQualityRow& grade() const { return *EscortQualityConf::getQualityByQuality(std::clamp(quality, 1, 3)); }
    int64_t age() const { return hasArrived() ? kTripSeconds : wallSeconds() - begin; }
    bool isProtected() const { return age() < grade().safeTime; }
    bool isImmune() const { return robberies.size() >= kMostRobbed; }
    bool hasArrived() const { return hasCome(begin + kTripSeconds, kTripSeconds); }
};

// A player's cart stays here until he has been paid for it.
struct Roads {
    std::map<int64_t, Cart> carts;
    SAVED_AS("convoyRoads", carts)
};

struct Onlookers {
    std::set<int64_t> charids;
    std::map<int64_t, std::map<int, Value>> videos;  // by the cart's owner and their number
};

struct Counts {
    std::string day;
    int escorts = 0, robberies = 0;
    SAVED_AS("convoy", day, escorts, robberies)
};

auto& cartsOf(Server& server) { return server.state<Roads>().carts; }
bool isRival(int64_t id) { return id >= kFirstRivalId; }

Counts& countsOf(Player& player) { return ofToday(player.role.state<Counts>()); }

void sendCounts(Player& player) {
    const Counts& counts = countsOf(player);
    player.script("s2c_convoyCount", Value::table({{"count", counts.escorts}, {"rob", counts.robberies}}));
}

Value recordOf(int64_t id, const Cart& cart) {
    Value record = Value::table({{"charid", id},
                                 {"name", cart.name},
                                 {"level", cart.level},
                                 {"quality", cart.quality},
                                 {"body", cart.body},
                                 {"begintime", cart.begin},
                                 {"endtime", cart.begin + kTripSeconds},
                                 {"pathid", cart.route},
                                 {"rob", cart.robberies.size()},
                                 {"fight", cart.fights ? 1 : 0},
                                 {"state", cart.fights          ? kHeldUp
                                           : cart.isImmune()    ? kImmune
                                           : cart.isProtected() ? kProtected
                                                                : 0},
                                 {"robLostTime", cart.repelled.time},
                                 {"robLostMsg", cart.repelled.text}});
    for (size_t i = 0; i < cart.robberies.size(); ++i) {
        record.set(valueToString("rob", i + 1, "time"), cart.robberies[i].time);
        record.set(valueToString("rob", i + 1, "msg"), cart.robberies[i].text);
    }
    if (cart.monsters.time > 0)
        record.set("trigger", 1).set("triggertime", cart.monsters.time).set("monRobMsg", cart.monsters.text);
    return record;
}

// Those who look at the map see all, and the others their own.
bool sees(const Player& player, int64_t id) {
    return id == player.role.charid || player.server.service<Onlookers>().charids.contains(player.role.charid);
}

void sendCarts(Player& player) {
    for (const auto& [id, cart] : cartsOf(player.server)) {
        if (sees(player, id)) player.script("s2c_convoyInfo", Value::table({{valueToString(id), recordOf(id, cart)}}));
    }
}

// The cargo without what has been robbed of it.
Goods cargoOf(const Cart& cart) {
    const EscortQualityRow& grade = cart.grade();
    Goods cargo;
    for (size_t i = 0; i < grade.item.size(); ++i) {
        const int lost =
            (cart.robberies.size() > 0 ? grade.reward1[i].count : 0) + (cart.isImmune() ? grade.reward2[i].count : 0);
        cargo.items.push_back({grade.item[i].itemId, grade.item[i].count - lost});
    }
    return cargo;
}

Goods lootOf(const Cart& cart) {
    return Goods::listed(cart.robberies.empty() ? cart.grade().reward1 : cart.grade().reward2);
}

void tellOwner(Server& server, int64_t id, std::string_view text) {
    if (const Player* owner = server.world.find(id)) owner->notice(text);
}

std::string inRed(std::string_view name) {
    return valueToString("<color=0xDE080EFF>", escapeRichText(name), "</color>");
}

enum class Owner { Fights, StaysAway };

// `ended` runs if that trip still goes on; the attackers are side 0.
void fightFor(Server& server, int64_t id, std::string_view attacker, Owner role, FightSetup setup,
              std::function<void(Cart&, const FightOutcome&)> ended) {
    Cart& cart = cartsOf(server).at(id);
    const Player* owner = isRival(id) ? nullptr : server.world.find(id);
    // Another robber may have come while he was asked.
    if (std::exchange(cart.ownerDecides, false) && owner) withdraw(*owner, kHoldUp);
    setup.sides[1] =
        owner ? partyOf(server, owner->role) : Rival{int(id % kRivalNumbers), cart.level, kRivalHelpers}.party(server);
    setup.sides[1].front().name = cart.name;
    if (role == Owner::StaysAway || !owner || isFighting(*owner)) setup.absent = {id};
    setup.othersWait = true;  // nobody else may hold up the cart meanwhile
    setup.ended = [&server, id, ended](const FightOutcome& outcome) {
        if (const Player* invited = server.world.find(id)) withdraw(*invited, kHoldUp);  // to watch
        Cart* defended = findValue(cartsOf(server), id);
        if (!defended) return;
        defended->fights = false;
        ended(*defended, outcome);
    };
    cart.fights = startFight(server, std::move(setup)) != nullptr;
    if (cart.fights) tellOwner(server, id, inRed(attacker) + "正在抢夺你的生辰纲！");
}

void noteRobbery(Server& server, int64_t id, Cart& cart, std::string_view robber, const FightOutcome& outcome) {
    if (outcome.winner != 0) {
        cart.repelled = {wallSeconds(), inRed(robber) + "抢夺你的生辰纲失败！你没有损失。"};
        return tellOwner(server, id, cart.repelled.text);
    }
    cart.robberies.push_back({wallSeconds(), inRed(robber) + "抢走了你的部分生辰纲！"});
    tellOwner(server, id, cart.robberies.back().text);
    if (!isRival(id)) server.service<Onlookers>().videos[id][int(cart.robberies.size())] = outcome.videos[1];
}

// The richer the cargo, the stronger the robber that it draws.
void sendRobber(Server& server, int64_t id, const Cart& cart, Owner owner) {
    const Rival robber{Random::between(0, kRivalNumbers - 1), cart.level, 1 + cart.quality};
    fightFor(server, id, robber.name(), owner, {.sides = {robber.party(server)}},
             [&server, id, robber](Cart& robbed, const FightOutcome& outcome) {
                 noteRobbery(server, id, robbed, robber.name(), outcome);
             });
}

void sendMonsters(Server& server, int64_t id, const Cart& cart, Owner owner) {
    const battle::Fighter bandit = monster(kBandit, cart.level);
    fightFor(server, id, "山贼", owner, {.sides = {std::vector(2, bandit)}},
             [&server, id](Cart& attacked, const FightOutcome& outcome) {
                 attacked.monsters = {wallSeconds(), outcome.winner == 0 ? "山贼打退了你的队伍，好在生辰纲没有损失。"
                                                                         : "你击退了拦路的山贼，生辰纲没有损失。"};
                 tellOwner(server, id, attacked.monsters.text);
                 server.service<Onlookers>().videos[id][kMonsterVideo] = outcome.videos[1];
             });
}

void attack(Server& server, int64_t id, Owner owner) {
    Cart& cart = cartsOf(server).at(id);
    ++cart.ambushes == 1 ? sendRobber(server, id, cart, owner) : sendMonsters(server, id, cart, owner);
}

// False when he can't fight now.
bool warnOwner(Server& server, int64_t id) {
    Player* owner = server.world.find(id);
    if (!owner || !isFree(*owner)) return false;
    ask(*owner, {.text = "有人拦住了你的生辰纲！是否亲自迎战？", .seconds = kToDecide, .about = kHoldUp},
        [](Player& asked, bool yes) {
            const Cart* cart = findValue(cartsOf(asked.server), asked.role.charid);
            if (cart && cart->ownerDecides)
                attack(asked.server, asked.role.charid, yes ? Owner::Fights : Owner::StaysAway);
        });
    return true;
}

// False while its owner is away.
bool unload(Server& server, int64_t id, Cart& cart) {
    if (isRival(id)) return true;
    Player* owner = server.world.find(id);
    if (!owner || !isFree(*owner)) return false;
    const Goods cargo = deliver(server, owner->role, {"生辰纲", "生辰纲已送达，货物随信附上。", cargoOf(cart)});
    inform(*owner, valueToString("生辰纲已送达，获得", inWords(cargo)));
    return true;
}

void driveOn(Server& server, int64_t id) {
    Cart& cart = cartsOf(server).at(id);
    if (cart.fights) return;
    // Also on a road that it has travelled while nobody played.
    const bool isStopped = !isRival(id) && !cart.isImmune() && cart.ambushes < 2 &&
                           wallSeconds() - cart.begin >= (cart.ambushes == 0 ? kRobberAfter : kMonstersAfter);
    if (!isStopped) {
        if (!cart.hasArrived() || !unload(server, id, cart)) return;
        cartsOf(server).erase(id);
        for (const Player* player : server.world.players()) {
            if (sees(*player, id)) player->script("s2c_delConvoy", Value::table({{"charid", id}}));
        }
        return;
    }
    if (cart.ownerDecides && wallSeconds() <= cart.askedAt + 2 * kToDecide) return;  // he may be reading another tip
    if (!cart.ownerDecides && (cart.ownerDecides = warnOwner(server, id))) {
        cart.askedAt = wallSeconds();
        return;
    }
    attack(server, id, Owner::StaysAway);
}

void fillRoads(Server& server, const Role& onlooker, int longestHeadStart) {
    for (int slot = 0; slot < kRivalCarts; ++slot) {
        const int64_t id = kFirstRivalId + slot;
        if (cartsOf(server).contains(id)) continue;
        const Rival driver{int(id % kRivalNumbers), std::max(onlooker.level * kRivalLevelPercent / 100, 1)};
        cartsOf(server)[id] = {.name = driver.name(),
                               .level = driver.level,
                               .body = driver.job(),
                               .quality = 1 + slot % 3,
                               .route = Random::between(1, kRoutes),
                               .begin = wallSeconds() - longestHeadStart * (slot + 1) / kRivalCarts};
    }
}

void tick(Server& server) {
    for (auto next = cartsOf(server).begin(); next != cartsOf(server).end();) driveOn(server, next++->first);
    for (const int64_t charid : server.service<Onlookers>().charids) {
        if (const Player* onlooker = server.world.find(charid)) fillRoads(server, onlooker->role, 0);
    }
}

void onList(Player& player, const Value&) {
    fillRoads(player.server, player.role, kTripSeconds * 3 / 4);
    player.server.service<Onlookers>().charids.insert(player.role.charid);
    Value carts = Value::table();
    for (const auto& [id, cart] : cartsOf(player.server)) {
        if (!cart.hasArrived()) carts.set(valueToString(id), recordOf(id, cart));
    }
    player.script("s2c_getConvoyList", carts);
}

const char* objectionToSettingOut(Player& player) {
    if (cartsOf(player.server).contains(player.role.charid)) return "你已经在护送生辰纲了";
    return countsOf(player).escorts >= EscortQualityConf::kEscortsADay ? "今日的护送次数已满" : nullptr;
}

void setOut(Player& player, const EscortQualityRow& grade) {
    const Role& role = player.role;
    if (const char* objection = objectionToSettingOut(player)) return player.notice(objection);
    if (!pay(player, Goods::coin(g_COINS_COIN, grade.gold))) return;
    ++countsOf(player).escorts;
    cartsOf(player.server)[role.charid] = {.name = role.name,
                                           .level = role.level,
                                           .body = role.job,
                                           .quality = grade.quality,
                                           .route = 3 * Random::between(1, kRoutes / 3),
                                           .begin = wallSeconds()};
}

void onSetOut(Player& player, const Value& request) {
    const EscortQualityRow* grade = EscortQualityConf::getQualityByQuality(request["quality"].toInt());
    if (!grade) return player.notice("没有这种生辰纲");
    if (grade->gold == 0 || objectionToSettingOut(player)) return setOut(player, *grade);
    askToSpend(player, grade->gold, valueToString("护送", grade->name),
               [grade](Player& asked) { setOut(asked, *grade); });
}

void offerToWatch(Player& owner, const Player& robber) {
    ask(owner,
        {.text = inRed(robber.role.name) + "正在抢夺你的生辰纲！是否前往观战？",
         .seconds = kToDecide,
         .about = kHoldUp},
        [id = robber.role.charid](Player& asked, bool yes) {
            const Player* attacker = yes ? asked.server.world.find(id) : nullptr;
            if (attacker) watchFight(asked, *attacker);
        });
}

const char* objectionToRobbing(Player& robber, int64_t id) {
    const Cart* cart = findValue(cartsOf(robber.server), id);
    if (!cart || cart->hasArrived()) return "对方已经到达目的地";
    if (id == robber.role.charid) return "不能抢夺自己的生辰纲";
    if (cart->isProtected() || cart->isImmune()) return "系统保护中...";
    if (cart->fights) return "对方正在战斗中";
    return countsOf(robber).robberies >= EscortQualityConf::kRobberiesADay ? "今日的抢夺次数已满" : nullptr;
}

void rob(Player& player, int64_t id) {
    Server& server = player.server;
    if (isFighting(player)) {  // his own cart was just held up
        return whenFree(player, [id](Player& robber) {
            ask(robber, {.text = "刚才没来得及抢夺别人的生辰纲，现在动手吗？", .seconds = kToDecide},
                [id](Player& asked, bool yes) {
                    if (yes) rob(asked, id);
                });
        });
    }
    if (const char* objection = objectionToRobbing(player, id)) return player.notice(objection);
    ++countsOf(player).robberies;
    fightFor(
        server, id, player.role.name, Owner::StaysAway,
        {.sides = {partyOf(server, player.role)},
         .canEscape = false,
         .rewards = {{player.role.charid, lootOf(cartsOf(server).at(id))}},
         .namesReward = false},
        [&server, id, charid = player.role.charid, name = player.role.name](Cart& cart, const FightOutcome& outcome) {
            noteRobbery(server, id, cart, name, outcome);
            const Player* robber = server.world.find(charid);
            if (!robber) return;
            if (!outcome.wonBy(charid)) return robber->notice("抢夺" + inRed(cart.name) + "的生辰纲失败");
            showVerdict(*robber, valueToString("抢夺", cart.name, "的生辰纲成功"), outcome.gainsOf(charid));
        });
    Player* const owner = server.world.find(id);
    if (owner && cartsOf(server).at(id).fights && isFree(*owner)) offerToWatch(*owner, player);
}

void onVideo(Player& player, const Value& request) {
    const auto& videos = player.server.service<Onlookers>().videos[player.role.charid];
    const Value* video = findValue(videos, request["video"].toInt());
    video ? playVideo(player, *video) : player.notice("这场战斗的录像已经过期");
}

void stopLooking(Player& player) { player.server.service<Onlookers>().charids.erase(player.role.charid); }

}  // namespace

void registerConvoy(Server& server) {
    server.onScript("c2s_getConvoyList", onList);
    server.publish(sendCounts, "c2s_getPlayerConvoyCount");
    server.onScript("c2s_addConvoy", ifFree(onSetOut));
    server.onScript("c2s_robConvoy",
                    [](Player& player, const Value& request) { rob(player, request["charid"].toInt64()); });
    server.onScript("c2s_playConvoyVideo", onVideo);
    server.onScript("c2s_playerCloseConvoyUI", [](Player& player, const Value&) { stopLooking(player); });
    server.world.leaving.connect(stopLooking);
    server.playerStarted.connect(stopLooking);  // a lost link has closed the map
    server.publish(sendCarts);
    server.ticked.connect([&server] { tick(server); });
}

}  // namespace vuro::server
