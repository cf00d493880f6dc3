// The daily demon hunt, and the points that double its experience.

#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "server/Server.h"
#include "server/features/Numbers.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Contests.h"
#include "server/features/contests/Rivals.h"
#include "server/features/items/Items.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

constexpr int kActivity = 1014, kPill = 8000;
constexpr int kPointsADay = 60, kPointsAClaim = 60, kPointsAPill = 60, kPointsAFight = 4;
constexpr int kMostClaimed = 1000, kMostHeld = 2000;
constexpr int kUsedUp = 1, kShort = 2;
constexpr int kDemons[] = {10008, 10009, 10010, 10013};

struct Points {
    static constexpr char kSavedAs[] = "doublePoints";
    std::string day;
    int claimed = 0, held = 0, days = 0;
    SAVED_FIELDS(day, claimed, held, days)
};

// With today's share, which is stored only when the points change.
Points currentPoints(const Role& role) {
    Points points = role.state<Points>();
    if (points.day == today()) return points;
    points.day = today();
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

void askForMore(Player& player) {
    player.script("s2c_doubleExpPointsTips", Value::table({{"type", pointsOf(player).held > 0 ? kUsedUp : kShort}}));
}

void onMovePoints(Player& player, const Value& request) {
    Points& points = pointsOf(player);
    const bool freezes = request["op"].toInt() == 1;
    if (!freezes && points.claimed >= kMostClaimed) return player.notice("已达到领取上限！");
    if (!freezes && points.held == 0) return askForMore(player);
    const int moved = freezes ? -points.claimed : std::min({points.held, kPointsAClaim, kMostClaimed - points.claimed});
    points.claimed += moved;
    points.held -= moved;
    sendPoints(player);
}

bool takePills(Player& player, const ItemUse& use) {
    Points& points = pointsOf(player);
    if (use.count > (kMostHeld - points.held) / kPointsAPill) return player.notice("双倍点数已达上限"), false;
    points.held += use.count * kPointsAPill;
    sendPoints(player);
    return true;
}

void payDouble(Player& player, int64_t exp) {
    Points& points = pointsOf(player);
    if (points.claimed == 0) return;
    points.claimed -= std::min(points.claimed, kPointsAFight);
    grant(player, {.exp = exp});
    player.notice(valueToString("消耗双倍点数，额外获得", exp, "经验"));
    sendPoints(player);
    if (points.claimed == 0) askForMore(player);
}

}  // namespace

void huntDemon(Player& player) {
    if (!requireActivity(player, kActivity)) return;
    if (timesLeft(player.role, kActivity) <= 0) return player.notice("今日的妖魔已经除尽");
    std::vector demons(3, monster(kDemons[Random::between(0, int(std::size(kDemons)) - 1)], player.role.level));
    for (battle::Fighter& demon : demons) demon.petId = 0;
    Goods spoils = spoilsOf(demons);
    spoils.exp = expConf::barOf(player.role.level) * 3 / 100;
    const auto ended = [exp = spoils.exp](Player& hunter, const FightOutcome& outcome) {
        if (!outcome.wonBy(hunter.role.charid) || timesLeft(hunter.role, kActivity) <= 0) return;
        countActivity(hunter, kActivity);
        payDouble(hunter, exp);
    };
    std::vector hunters{afterFight(player, ended)};
    for (Player* follower : followersOf(player)) hunters.push_back(afterFight(*follower, ended));
    startFight(player.server,
               {.sides = {partyOf(player), demons}, .reward = spoils, .ended = [hunters](const FightOutcome& outcome) {
                    for (const auto& count : hunters) count(outcome);
                }});
}

void registerDemonHunt(Server& server) {
    offerActivity(server, kActivity);
    server.onScript("c2s_getDoubleExpPoints", [](Player& player, const Value&) { sendPoints(player); });
    server.onScript("c2s_lockDoubleExpPoints", onMovePoints);
    server.playerReady.connect(sendPoints);
    server.service<CalendarEvents>().dayTurned.connect(sendPoints);
    onItemUse(
        server, [](const ItemRow& row) { return row.id == kPill; }, takePills);
}

}  // namespace vuro::server
