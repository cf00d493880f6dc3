/*
 * Feeds scripted round results to the client and checks how long they take to play, what they show
 * and what state they leave behind. A test opens a fight, builds items with the wire helpers and
 * either plays a round to its end with playRound, which returns the seconds taken, or starts one
 * and looks in while it runs. The helpers and the tests that build a message by hand share the
 * rounds counter, so a hand-made round has to advance it. QuickFight adds fights in which several
 * attacks may start together.
 */
#include "base/Clock.h"
#include "config/combat/StatusConf.h"
#include "core/constants/DrawOrder.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/fight/QuickFight.h"
#include "features/battle/scene/TCombat.h"
#include "network/Protocol.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

using namespace wire;
using testing::ElementsAre;

constexpr double kSlack = 0.12;  // each step ends with a frame

class FightPlayback : public ScriptedFight {
protected:
    static Value statusDamage(const Value& entry) {
        return Value::table({{"status", 1}, {"hurt", Value::list({entry})}});
    }
    // Carries antifly besides dead. The time scale test builds its death without it, and there
    // waits until the fighter is deaddelete.
    static Value death() { return hpChange(-kFullHp, 0).set("dead", 1).set("antifly", 1); }
};

TEST_F(FightPlayback, EachKindSaysItsWordsAndTakesItsTime) {
    open();
    const auto notice = [](int index, int code) { return item("notice", {{"id", index}, {"code", code}}); };
    const auto caught = [](int code) { return item("catch", {{"id", kMe}, {"target_id", kFoe}, {"code", code}}); };
    // The order matters, as all cases run in one fight: the first catch with code 0 removes kFoe,
    // so the second finds no target and must take no time. An empty text skips the text check, and
    // missing seconds skip the timing.
    const struct {
        Value item;
        std::string text;
        std::optional<double> seconds;
    } cases[] = {
        {item("escape", {{"id", kMe}, {"succ", 0}}), "程远山逃跑失败", 0.2},
        {item("talk", {{"id", kFoe}, {"msg", "留下买路财"}}), "留下买路财", 0},
        {item("item", {{"id", kPet}, {"code", 3}}), "目标没有死亡", 1},
        {notice(kMe, 100), "程远山的技能值不足，改为使用普通攻击", 1},
        {notice(kPet, 1000), "小妖封印中，行动失败", 1},
        {notice(kFoe, 101), "", 1},
        {notice(kMe, 7), "", 0},
        {caught(6), "[山贼]不允许捕捉", 0.5},
        {caught(4), "携带召唤兽已满，捕捉[山贼]失败"},
        {caught(0), "成功捕捉[山贼]"},
        {caught(0), "", 0},
        {item("escape", {{"id", kThirdFoe}, {"succ", 1}}), "树精逃跑成功", 1},
        {statusDamage(hurtOf(kPet, {hpChange(50, 900)})), "", 0.88},
    };
    for (const auto& [played, text, seconds] : cases) {
        SCOPED_TRACE(rounds);
        const double taken = playRound({played});
        if (seconds) EXPECT_NEAR(taken, *seconds, kSlack);
        EXPECT_TRUE(text.empty() || game.waitUntil([&, text = text] { return game.seesText(text); }, 1)) << text;
        // Until kFoe is caught, each item must leave it standing at its own place, even a failed
        // catch.
        if (!fighter(kFoe).life.deaddelete) EXPECT_EQ(fighter(kFoe).GetXY(), fighter(kFoe).GetDefalutXY());
        game.wait(2);
        EXPECT_FALSE(game.seesText("生命值不足"));
    }
    EXPECT_TRUE(fighter(kFoe).life.deaddelete && fighter(kThirdFoe).life.deaddelete);
    EXPECT_EQ(fighter(kMe).GetXY(), fighter(kMe).GetDefalutXY());
}

TEST_F(FightPlayback, ACalledPetTakesThePlaceOfTheOld) {
    open();
    int forgotten = 0;
    const auto listener = combatEvents().clearPetLastSk.subscribe([&] { ++forgotten; });
    // The new pet is announced with delay 1 and takes over only with the callup item below;
    // newcomers who are needed at once are sent with 0.
    send(S2C_FIGHT_JOIN,
         Value::table({{g_ADDF_DELAY, 1}, {g_ADDF_LIST, Value::list({wire::fighter(5, 6, "新宠", g_OBJECT_PET)})}}));
    EXPECT_NEAR(playRound({item("callup", {{"oldpetid", kPet}, {"newpetid", 5}})}), 1, kSlack);
    // The old pet is only flagged here and can still be looked up; the next bout message drops it.
    EXPECT_TRUE(fighter(kPet).life.deaddelete);
    EXPECT_EQ(combat().PetIndex, 5);
    EXPECT_EQ(forgotten, 1);
    send(S2C_FIGHT_BOUT, Value::table({{"bout", 2}}));
    EXPECT_FALSE(TFighter::Get(kPet)) << "who won't be back is forgotten with the next round";
}

TEST_F(FightPlayback, ARunOfRebirthsWaitsOnlyOnce) {
    open();
    playRound({attack(kFoe, kMe, {hurtOf(kMe, {death()}), hurtOf(kPet, {death()}), hurtOf(kFriend, {death()})})});
    game.wait(2);
    const auto rebirth = [](int index) {
        return statusDamage(hurtOf(index, {Value::table({{"reborn", 1}}), hpChange(300, 300)}));
    };
    // A single status damage takes 0.88 seconds, as measured in the first test. In a run of
    // rebirths only the last takes that long and those before it 0.1 each, so the sum is 1.08
    // rather than 2.64.
    EXPECT_NEAR(playRound({rebirth(kMe), rebirth(kPet), rebirth(kFriend)}), 0.1 + 0.1 + 0.88, 2 * kSlack);
    for (const int index : {kMe, kPet, kFriend})
        EXPECT_TRUE(!fighter(index).life.dead && fighter(index).curhp == 300) << index;
}

TEST_F(FightPlayback, WhatIsMissingIsSkippedAndTheRestTakesEffect) {
    open();
    constexpr int kNobody = 99;
    // Neither the bearer nor the status exists, yet the hurt of kFriend in the same item has to
    // count.
    const Value unknownStatus = Value::table({{"status_hurt", Value::table({{"id", kNobody}, {"status_id", 123456}})},
                                              {"hurt", Value::list({hurtOf(kFriend, {hpChange(-1, 400)})})}});
    // Each item lacks something: a target, an attacker, a known skill, a follower or even the
    // shape of an item. The parts that can be resolved still apply, so kFoe ends at 100 and kMe
    // pays 30 of 100 points, leaving 70.
    const double seconds = playRound({
        attack(kMe, kNobody, {hurtOf(kNobody, {death()}), hurtOf(kFoe, {hpChange(-1, 100)})},
               Value::table({{g_ATK_SP, 30}})),
        attack(kNobody, kSecondFoe, {hurtOf(kSecondFoe, {hpChange(-1, 200)})}),
        hit(kPet, kThirdFoe, 300,
            Value::table({{g_ATK_SK, 987654}, {g_ATK_IID, 987654}, {g_ATK_TIDS, Value::list({kNobody})}})),
        unknownStatus,
        statusDamage(hurtOf(kNobody, {death()})),
        item("catch", {{"id", kMe}, {"target_id", kNobody}, {"code", 0}}),
        item("callup", {{"oldpetid", kNobody}, {"newpetid", kNobody}}),
        Value("no item"),
    });
    // An absent fighter must not hold up the round until some long wait runs out.
    EXPECT_LT(seconds, 8);
    EXPECT_THAT((std::array{fighter(kFoe).curhp, fighter(kSecondFoe).curhp, fighter(kThirdFoe).curhp,
                            fighter(kFriend).curhp, fighter(kMe).cursp}),
                ElementsAre(100, 200, 300, 400, 70));
}

TEST_F(FightPlayback, AStatusResultIsConfirmedAtOnceAndItsLateNumberSpoilsNoNewerOne) {
    open();
    // Takes the row with the greatest showeffectid, so the test depends on no fixed status id.
    const auto poison = std::ranges::max_element(StatusConf::data(), {}, &StatusRow::showeffectid);
    const Value late = Value::table({{"status_hurt", Value::table({{"id", kFoe}, {"status_id", poison->id}})},
                                     {"hurt", Value::list({hurtOf(kFoe, {hpChange(-100, 900)})})}});
    // Sent directly instead of through playRound, so that confirmed() can be read before another
    // frame runs: 41 has to be there at once.
    send(S2C_FIGHT_STATUS, Value::table({{g_BS_PINDEX, ++rounds}, {"DrawdoneID", 41}, {"hurt", Value::list({late})}}));
    EXPECT_THAT(confirmed(), ElementsAre(41));
    playRound({Value::table({{"hurt", Value::list({hurtOf(kFoe, {hpChange(-100, 800)})})}})});
    game.wait(3);
    // The older result says 900 and may show its number late, but it must not overwrite the 800 of
    // the newer round.
    EXPECT_EQ(fighter(kFoe).curhp, 800);
}

TEST_F(FightPlayback, TwoPeerlessCamerasShareOneMaskAndLeaveNothingBehind) {
    open();
    const Value peerless = Value::table({{g_ATK_CMD, 3}});
    // Collects the fighters drawn above order maxOrder + 100, the order at which no child of the
    // layer may remain once the round is over.
    const auto lifted = [] {
        std::vector<int> indexes;
        for (const TFighter* one : TFighter::all()) {
            if (one->Sprite->order() > maxOrder + 100) indexes.push_back(one->sevindex);
        }
        return indexes;
    };
    Value round = roundOf(++rounds, {});
    // Both hits share step 1 and so play at the same time, which makes their cameras overlap.
    round.set("1", Value::list({hit(kMe, kFoe, 900, peerless), hit(kFriend, kSecondFoe, 900, peerless)}));
    send(S2C_FIGHT_RESULT, round);
    game.wait(0.25);
    // The second camera has taken over: only its attacker and target are raised, and those of the
    // first are back below the mask.
    EXPECT_THAT(lifted(), ElementsAre(kFriend, kSecondFoe));
    EXPECT_FLOAT_EQ(fighter(kFriend).roleSprite.scale().x, 1.3f);
    finishRound();
    game.wait(2);
    EXPECT_THAT(lifted(), testing::IsEmpty());
    for (const Node* child : combat().Layer->children()) EXPECT_NE(child->order(), maxOrder + 100);
    // kMe is checked too, because its camera was cut short by the other and still has to restore
    // the scale.
    for (const int index : {kMe, kFriend}) EXPECT_FLOAT_EQ(fighter(index).roleSprite.scale().x, 1);
}

TEST_F(FightPlayback, TheRateIsOneTimeScaleForWaitsMovesAndDeaths) {
    // Opens a new fight for each measurement, since kFoe is gone after the previous one. The
    // delayed hit, the attacker's move and the death all fall within the measured time.
    const auto secondsUntilGone = [&](double rate) {
        open();
        TCombat::setRate(rate);
        startRound({hit(kPet, kFoe, 900, Value::table({{"t", 1}})),
                    attack(kMe, kFoe, {hurtOf(kFoe, {hpChange(-900, 0).set("dead", 1)})})});
        const double start = Clock::monotonic();
        EXPECT_TRUE(game.waitUntil([] { return fighter(kFoe).life.deaddelete; }));
        return Clock::monotonic() - start;
    };
    const double slow = secondsUntilGone(1);
    // The rate multiplies durations, so 0.5 halves the time instead of doubling it.
    EXPECT_NEAR(secondsUntilGone(0.5), slow / 2, 2 * kSlack);
}

TEST_F(FightPlayback, AShakeOnTopOfAnotherEndsWhereTheSceneStood) {
    TCombat::shakeScreen();
    game.frames(2);
    // Makes sure the second shake starts from a displaced scene; if it took that position for the
    // resting one, the scene would end up off the origin.
    EXPECT_NE(GameScene::Instance().position(), Vec2());
    TCombat::shakeScreen();
    game.wait(0.5);
    EXPECT_NEAR(GameScene::Instance().position().length(), 0, 0.01);
}

TEST_F(FightPlayback, SkippingStopsEverythingAndLosesNoRecord) {
    open();
    startRound({hit(kMe, kFoe, 900, Value::table({{g_ATK_CMD, 3}}))});
    // Long enough for the attack to be under way, so the skip has to undo a move and a mask as
    // well as apply the record.
    game.wait(0.35);
    fightResults().runAllResultNoAction();
    game.wait(3);
    EXPECT_EQ(fighter(kMe).GetXY(), fighter(kMe).GetDefalutXY());
    EXPECT_EQ(fighter(kFoe).curhp, 900);
    EXPECT_FALSE(combat().FightMaskLayer);
    // Skipping applies the result, here 900 life, without confirming the round.
    EXPECT_THAT(confirmed(), testing::IsEmpty());
}

TEST_F(FightPlayback, MonstersSayTheirLinesWhenTheirTimeHasCome) {
    open(Value::table({{g_BF_MONIDX, 553}}));
    EXPECT_TRUE(game.seesText("站位好像太靠前了"));
    open();
    EXPECT_FALSE(fighter(kFoe).Sprite->child(FighterMarks::kTalkTag));

    open(Value::table({{g_BF_MONIDX, 555}}));
    send(S2C_FIGHT_JOIN, Value::table({{g_ADDF_DELAY, 0}, {g_ADDF_LIST, Value::list({wire::fighter(21, 0, "首领")})}}));
    // The two values lie on either side of the limit: at 501 the line must stay unsaid, at 500 it
    // must be heard. The bout message after the round gives the monsters their occasion to speak.
    for (const int hp : {501, 500}) {
        playRound({hit(kMe, kFoe, hp)});
        send(S2C_FIGHT_BOUT, Value::table({{"bout", 7}}));
        game.frames(2);
        EXPECT_EQ(game.seesText("欲火焚身"), hp == 500);
    }
}

class QuickFight : public FightPlayback {
protected:
    void openQuick(int type = g_FIGHT_SUBTYPE_QUICK_FIGHT) {
        open(Value::table({{g_BF_FIGHTTYPE, type}, {g_BF_FIGHTSPEEDUP, 2}}));
    }
    // Who starts in the same frame as the first.
    std::vector<int> firstBatchOf(const std::vector<Value>& items) {
        startRound(items);
        const auto busy = [](const TFighter* one) { return one->actList.isBusy(); };
        // Stops at the first frame in which anyone is busy. Whoever is busy then started together;
        // those who come later are not counted.
        EXPECT_TRUE(game.waitUntil([&] { return std::ranges::any_of(TFighter::all(), busy); }));
        std::vector<int> attackers;
        for (const TFighter* one : TFighter::all()) {
            if (busy(one)) attackers.push_back(one->sevindex);
        }
        // The round must be over before the next call, or its attackers would be counted there
        // too.
        finishRound();
        game.wait(1);
        return attackers;
    }
};

TEST_F(QuickFight, IndependentAttacksPlayTogether) {
    openQuick();
    const Value first = hit(kMe, kFoe, 900), second = hit(kPet, kSecondFoe, 900), third = hit(kFriend, kThirdFoe, 900);
    EXPECT_THAT(firstBatchOf({first, second, third}), ElementsAre(kMe, kPet, kFriend));
    // The third hit would strike kFoe, already the target of the first, so it ends the batch. The
    // last one is independent but must not overtake it.
    EXPECT_THAT(firstBatchOf({first, second, hit(kFoe, kFriend, 900), third}), ElementsAre(kMe, kPet));
    // An item that isn't an attack also ends the batch, though kPet's hit behind it conflicts with
    // nothing.
    EXPECT_THAT(firstBatchOf({first, item("talk", {{"id", kMe}, {"msg", "哈"}}), second}), ElementsAre(kMe));
    EXPECT_THAT(firstBatchOf({first, hit(kPet, kFoe, 950, Value::table({{g_ATK_IID, 1}}))}), ElementsAre(kMe));
    EXPECT_THAT(firstBatchOf({first, attack(kPet, kFoe, {hurtOf(kFoe, {death()})})}), ElementsAre(kMe));

    openQuick(g_FIGHT_SUBTYPE_QIECHUO);
    // Even with the flag set by hand, this type of fight plays one attack after another.
    combat().m_bSPEEDUP = true;
    EXPECT_THAT(firstBatchOf({first, second}), ElementsAre(kMe));
}

TEST_F(QuickFight, AStepInConflictWithItselfPlaysOnceAndTheLaterRecordWins) {
    openQuick();
    // The first hit is delayed by 0.5 and may land after the second. kThirdFoe must still end at
    // 800, the value of the later record, and not at 900.
    Value round =
        roundOf(++rounds, {hit(kFriend, kThirdFoe, 900, Value::table({{"t", 0.5}})), hit(kPet, kThirdFoe, 800)});
    const Value cost = Value::table({{g_ATK_SP, 10}});
    // kMe attacks twice within one step, which can't be played side by side. Both records must
    // still count exactly once: 100 - 10 - 10 leaves 80 points, and both targets are at 900.
    round.set("3", Value::list({hit(kMe, kFoe, 900, cost), hit(kMe, kSecondFoe, 900, cost)}));
    send(S2C_FIGHT_RESULT, round);
    finishRound();
    EXPECT_THAT(
        (std::array{fighter(kFoe).curhp, fighter(kSecondFoe).curhp, fighter(kThirdFoe).curhp, fighter(kMe).cursp}),
        ElementsAre(900, 900, 800, 80));
    EXPECT_THAT(confirmed(), ElementsAre(1));
}

TEST(QuickFightStagger, GrowsWithTheFirstFourSteps) {
    // The delay rises by ever smaller amounts and stays at 0.6 from the fourth step on.
    for (const auto& [joined, seconds] : {std::pair{0, 0.0}, {1, 0.3}, {2, 0.45}, {4, 0.6}, {5, 0.6}})
        EXPECT_DOUBLE_EQ(QuickFightBatch::stagger(joined, 5), seconds) << joined;
    // A batch of one has nobody to be staggered against.
    EXPECT_EQ(QuickFightBatch::stagger(1, 1), 0);
}

}  // namespace
}  // namespace vuro
