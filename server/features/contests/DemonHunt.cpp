// The daily demon hunt, and the points that double its experience.

#include "server/Collections.h"
#include "server/Draw.h"
#include "server/Server.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Contests.h"
#include "server/features/items/Items.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

constexpr int kActivity = Activities::kDemonHunt;
constexpr int kPointsADay = 60, kPointsAClaim = 60, kPointsAPill = 60, kPointsAFight = 4;
constexpr int kMostHeld = 2000;
constexpr int kUsedUp = 1, kShort = 2;
constexpr char kOffer[] = "doublePoints", kNoneLeft[] = "双倍点数已用完，神异丹可以补充";
constexpr int kDemons[] = {10008, 10009, 10010, 10013}, kDemonsAHunt = 3;

struct Points {
    std::string day;
    int claimed = 0, held = 0, days = 0;
    bool saves = false;   // he has been asked today and keeps them for later
    bool frozen = false;  // by his own hand, till he claims some again
    SAVED_AS("doublePoints", day, claimed, held, days, saves, frozen)
};

// With today's share, which is stored only when the points change.
Points currentPoints(const Role& role) {
    Points points = role.state<Points>();
    if (points.day == today()) return points;
    points.day = today();
    points.saves = false;
    points.held += std::clamp(kMostHeld - points.held, 0, kPointsADay);
    ++points.days;
    return points;
}

Points& pointsOf(Player& player) { return player.role.state<Points>() = currentPoints(player.role); }

void sendPoints(Player& player) {
    const Points points = currentPoints(player.role);
    player.script("s2c_doubleExpPoints",
                  Value::table({{"unlock", points.claimed}, {"lock", points.held}, {"logcnt", points.days}}));
}

bool canDouble(const Role& role) { return currentPoints(role).held > 0 || countOf(role, kDoublePointsPill) > 0; }

void askForMore(Player& player) {
    if (!canDouble(player.role)) return player.notice(kNoneLeft);
    player.script("s2c_doubleExpPointsTips", Value::table({{"type", pointsOf(player).held > 0 ? kUsedUp : kShort}}));
}

void onMovePoints(Player& player, const Value& request) {
    Points& points = pointsOf(player);
    const bool freezes = request["op"].toInt() == 1;
    if (!freezes && points.claimed >= Activities::kMostDoublePoints) return player.notice("已达到领取上限！");
    if (!freezes && points.held == 0) return askForMore(player);
    const int moved = freezes ? -points.claimed
                              : std::min({points.held, kPointsAClaim, Activities::kMostDoublePoints - points.claimed});
    points.claimed += moved;
    points.held -= moved;
    points.saves = points.frozen = freezes;
}

bool takePills(Player& player, const ItemUse& use) {
    Points& points = pointsOf(player);
    const int room = (kMostHeld - points.held) / kPointsAPill;
    if (room == 0) return player.notice("双倍点数已达上限"), false;
    if (use.count > room) return player.notice(valueToString("双倍点数快满了，最多再用", room, "颗")), false;
    points.held += use.count * kPointsAPill;
    points.saves = points.frozen = false;
    player.notice(valueToString("获得", use.count * kPointsAPill, "点双倍点数"));
    return true;
}

// Who has said no today is spared, and so is one whom it would bring nothing.
bool shouldBeOffered(const Player& player) {
    const Points points = currentPoints(player.role);
    return points.claimed == 0 && !points.saves && expTaken(player.role, 1) > 0 && canDouble(player.role);
}

// Double points for the hunts to come, or else a pill for them.
void offerDouble(Player& player, const std::function<void(Player&)>& then = {}) {
    const bool isShort = currentPoints(player.role).held == 0;
    ask(player,
        {.text = isShort ? "双倍点数不足，是否使用神异丹补充？" : "领取双倍点数，除魔经验便会加倍。现在领取吗？",
         .about = kOffer},
        [isShort, then](Player& asked, bool yes) {
            Points& points = pointsOf(asked);
            points.saves = !yes;
            if (yes && isShort && pay(asked, Goods::item(kDoublePointsPill))) points.held += kPointsAPill;
            if (yes && points.held > 0) onMovePoints(asked, {});
            if (then) then(asked);
        });
}

// For who follows: a quick leader leaves no time for a question between two hunts.
void claimUnasked(Player& player) {
    const Points points = currentPoints(player.role);
    if (!shouldBeOffered(player) || points.held == 0 || points.frozen) return;
    onMovePoints(player, {});
    player.notice("已自动领取双倍点数，可暂时离队找李靖冻结");
}

// What has been paid on top.
int64_t payDouble(Player& player, int64_t exp) {
    Points& points = pointsOf(player);
    exp = expTaken(player.role, exp);
    if (points.claimed == 0 || exp == 0) return 0;
    points.claimed -= std::min(points.claimed, kPointsAFight);
    grant(player, {.exp = exp});
    return exp;
}

void finishHunt(Player& hunter, Goods gains, int64_t plainExp, bool leads) {
    const int64_t extra = plainExp > 0 ? payDouble(hunter, plainExp) : 0;
    gains.exp += extra;
    endRun(hunter, kActivity, extra > 0 ? "战斗胜利，经验加倍" : "战斗胜利", gains, leads ? huntDemon : nullptr);
    const Points points = currentPoints(hunter.role);
    // Who leads is asked before his next hunt.
    if (!leads && extra > 0 && points.claimed + points.held == 0) hunter.notice(kNoneLeft);
}

}  // namespace

void huntDemon(Player& player) {
    if (refuseWhileFollowing(player) || !requireActivity(player, kActivity)) return;
    if (timesLeft(player.role, kActivity) <= 0) return player.notice("今日的妖魔已经除尽");
    if (shouldBeOffered(player)) return offerDouble(player, huntDemon);
    std::vector demons(kDemonsAHunt, monster(anyOf(kDemons), player.role.level));
    for (battle::Fighter& demon : demons) demon.petId = 0;
    FightSetup setup{.sides = {partyOf(player), demons}};
    tellWhoIsUnpaid(player, kActivity);
    payRuns(setup, player, kActivity);
    for (Player* one : bandOf(player)) {
        withdraw(*one, kOffer);  // it mustn't lie over the fight
        if (one != &player && setup.rewards.contains(one->role.charid)) claimUnasked(*one);
    }
    setup.ended = [&world = player.server.world, leader = player.role.charid,
                   rewards = setup.rewards](const FightOutcome& outcome) {
        for (Player* hunter : outcome.winners(world)) {
            const int64_t charid = hunter->role.charid;
            finishHunt(*hunter, outcome.gainsOf(charid), valueAt(rewards, charid).exp, charid == leader);
        }
    };
    startFight(player.server, std::move(setup));
}

void registerDemonHunt(Server& server) {
    offerActivity(server, kActivity);
    server.onScript("c2s_lockDoubleExpPoints", onMovePoints);
    server.publish(sendPoints, "c2s_getDoubleExpPoints");
    onItemUse(
        server, [](const ItemRow& row) { return row.id == kDoublePointsPill; }, takePills);
}

}  // namespace vuro::server
