// The inner-demon trial: fifteen stages a day, for as long as the role has challenges left.

#include "config/combat/ExpConf.h"
#include "core/constants/Activities.h"
#include "core/constants/Battle.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Contests.h"

namespace vuro::server {

namespace {

constexpr int kLeastLevel = 35, kChallengesADay = 2, kStagesAChallenge = 5;
constexpr int kPhantom = 10012, kMoneyAStageAndLevel = 100;
constexpr std::string_view kPassions[] = {"贪念", "嗔念", "痴念", "慢念", "疑念"};

struct Trial {
    std::string day;
    int stage = 1, challenges = kChallengesADay;
    SAVED_AS("innerDemons", day, stage, challenges)

    bool hasExpired() const { return day != today(); }
    std::string demon() const { return valueToString(kPassions[size_t(stage - 1) % std::size(kPassions)], "心魔"); }
};

bool isInside(const Player& player) { return player.watching && player.role.place.mapId == kInnerDemonMap; }

void sendInfo(Player& player) {
    if (!isInside(player) || isFighting(player)) return;
    const Trial& trial = player.role.state<Trial>();
    player.script("s2c_xm_info", Value::table({{"expire", trial.hasExpired() ? 1 : 0},
                                               {"pass", trial.stage},
                                               {"nid", kInnerDemonNpc},
                                               {"nn", trial.demon()},
                                               {"ft", trial.challenges}}));
}

void leave(Player& player) {
    if (isInside(player) && !refuseWhileFighting(player)) player.server.world.transfer(player, exitOf(kInnerDemonMap));
}

// It wears the role's own shape.
std::vector<battle::Fighter> demonsOf(const Role& role, const Trial& trial) {
    const int level = role.level * (98 + 5 * trial.stage / 2) / 100;
    std::vector demons(size_t(2 + trial.stage / 4), monster(kPhantom, level));
    for (battle::Fighter& demon : demons) demon.petId = 0;
    disguise(demons.front(), trial.demon(), role.body());
    return demons;
}

void countFight(Player& player, const FightOutcome& outcome) {
    Trial& trial = player.role.state<Trial>();
    const bool won = outcome.wonBy(player.role.charid);
    Value result;
    if (won) {
        result = describe(outcome.gainsOf(player.role.charid))
                     .set("verdict", trial.stage == Activities::kInnerDemons
                                         ? "战胜了今日所有的心魔"
                                         : valueToString("心魔幻境第", trial.stage, "关胜利"));
        trial.challenges += trial.stage < Activities::kInnerDemons && trial.stage % kStagesAChallenge == 0 ? 2 : 1;
        ++trial.stage;
    }
    player.report("s2c_xm_fight_result", result.set("status", won ? 1 : 0));
    if (trial.challenges > 0) return;
    player.notice("今日的挑战次数已经用完");
    leave(player);
}

}  // namespace

void enterTrial(Player& player) {
    if (player.role.level < kLeastLevel) return player.notice(valueToString(kLeastLevel, "级才能进入心魔幻境"));
    const Trial& trial = ofToday(player.role.state<Trial>());
    if (trial.challenges <= 0) return player.notice("今日的挑战次数已经用完");
    if (!refuseWhileFighting(player)) player.server.world.transfer(player, entranceOf(kInnerDemonMap).value());
}

void fightInnerDemon(Player& player) {
    Trial& trial = player.role.state<Trial>();
    if (trial.hasExpired()) return player.notice("副本已重置，请重新进入");
    if (trial.stage > Activities::kInnerDemons) return player.notice("你已战胜了今日所有的心魔");
    if (trial.challenges <= 0) return player.notice("今日的挑战次数已经用完");
    if (refuseWhileFighting(player)) return;
    --trial.challenges;  // a win gives it back; leaving the game doesn't
    const int level = player.role.level;
    const Goods reward = Goods::coin(g_COINS_MONEY, kMoneyAStageAndLevel * trial.stage * level) +
                         Goods{.exp = expConf::barOf(level) * trial.stage / 300};
    startFight(player.server, {.sides = {partyOf(player.server, player.role), demonsOf(player.role, trial)},
                               .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                               .speedUp = 1,
                               .rewards = {{player.role.charid, reward}},
                               .sendsResult = false,
                               .ended = afterFight(player, countFight)});
}

void registerInnerDemons(Server& server) {
    server.onScript("c2s_xm_leave", [](Player& player, const Value&) { leave(player); });
    server.publish(sendInfo);
}

}  // namespace vuro::server
