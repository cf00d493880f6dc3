/*
 * Checks what fighters show, and the state they end in, when damage records, statuses, moves and
 * whole attacks are played on them. ShowDmg, ShowHurt and the moves first fill a step or a queue
 * and return times in seconds; the tests then play it, let game time pass and look at numbers,
 * poses, positions and health. Records carry the resulting health rather than a difference to
 * apply, so the last one counted decides. Placing an index again starts that fighter afresh.
 */
#include <ranges>

#include "FighterField.h"
#include "config/combat/StatusConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ProgressBar.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/HurtSequences.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/chat/ChatLines.h"
#include "ui/text/TxtImage.h"
#include "world/object/Object3D.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Fighters = FighterField;

constexpr int kPoison = 10010, kSwift = 10020, kSilenced = 10040, kDizzy = 10070, kBell = 10090;

// Walks the tree depth first, so the texts come out in child order. A hidden node hides its whole
// subtree from the result, as it does on screen.
void collectNumbers(const Node& node, std::vector<std::string>& numbers) {
    if (!node.isVisible()) return;
    if (const auto* digits = dynamic_cast<const TxtImage*>(&node)) numbers.push_back(digits->txt);
    for (const Node* child : node.children()) collectNumbers(*child, numbers);
}

std::vector<std::string> numbersShown() {
    std::vector<std::string> numbers;
    collectNumbers(*combat().Layer, numbers);
    return numbers;
}

// Picks a row by what it does, so tests need no fixed id. Throwing when nothing fits makes the
// test fail instead of passing without having checked anything.
const StatusRow& statusWith(bool (*trait)(const StatusRow&)) {
    for (const StatusRow& row : StatusConf::data()) {
        if (trait(row)) return row;
    }
    throw std::runtime_error("no such status");
}

float barOf(const TFighter& fighter, std::string_view name) {
    return fighter.bars.hpTopBar->find<ProgressBar>(name)->percent();
}

TEST_F(Fighters, ARoleComesDressedWithItsBarsAndBadge) {
    FighterRecord record = recordOf(kHero, 0, 3);
    record.hp = 1, record.sp = 0, record.scaling = 200;
    TCombat::AddFighterLayer(record);
    const TFighter& hero = at(kHero);
    EXPECT_EQ(barOf(hero, "hp"), 10) << "he lives, and a narrower strip is not seen";
    // Both bars have a floor: 1 of 1000 health would be 0.1 percent but shows as 10, and 0 of 100
    // shows as 1.
    EXPECT_EQ(barOf(hero, "mp"), 1);
    // The bar sits on top of the body, so a scaling of 200 doubles its height above the feet.
    EXPECT_FLOAT_EQ(hero.bars.hpTopBar->position().y, 2 * hero.body.row()->height * hero.body.row()->scale);
    EXPECT_EQ(hero.bars.hpTopBar->find<ImageView>("icon")->path(), "godui/pet/petType2.png");
    for (const int part : {OBJECTBODY_WEAPON, OBJECTBODY_HAIR})
        EXPECT_GT(hero.body.getObject()->body3D()->shownPartId(part), 0) << part;
    EXPECT_FALSE(at(kWolf).bars.hpTopBar->find("mp")->isVisible());
}

TEST_F(Fighters, ACrowdFightsWhileItsBodiesAreStillLoading) {
    // Indices 20 to 33 get bodies 1 to 14, so 31 has body 12. They all fall on the other side,
    // since their index is above 11.
    for (int loc = 0; loc < 14; ++loc) place(20 + loc, loc, 1 + loc);
    const auto part = [](int index, int slot) { return at(index).body.getObject()->body3D()->shownPartId(slot); };
    // This is a precondition: were the body already loaded, the records below would not meet a
    // fighter that is still loading.
    ASSERT_EQ(part(31, OBJECTBODY_BODY), 0);
    show(31, {hp(-1, 999)});
    show(32, {{.dead = true, .antifly = true}});
    show(33, {{.changeShape = 206}});
    game.wait(1);
    // Each body must end as its record left it: 31 keeps its own, 32 lies dead, and 33 has changed
    // shape to 206, which is shown as part 1000206.
    EXPECT_EQ(std::tuple(part(31, OBJECTBODY_BODY), part(32, OBJECTBODY_BODY), part(33, OBJECTBODY_BODY)),
              std::tuple(1000012, 1001086, 1000206));
    EXPECT_TRUE(part(31, OBJECTBODY_WEAPON) > 0 && part(31, OBJECTBODY_HAIR) > 0);
    EXPECT_EQ(at(31).body.getObject()->m_iActionId, EAction_COMBATIDLE);
}

TEST_F(Fighters, MarksComeAndGoEachByItself) {
    TFighter& wolf = at(kWolf);
    const auto shows = [&](Node::Tag tag) { return wolf.Sprite->find(tag) != nullptr; };
    wolf.marks.SetCommand("集火");
    wolf.marks.showJiHuoSelect();
    wolf.marks.showSelect();
    wolf.marks.setTarget(2);
    EXPECT_TRUE(wolf.marks.showBtnSelect());
    // Passing true takes the mark away again. The mark set by showSelect gets no such call and
    // must be gone by itself after 1.1 seconds.
    wolf.marks.showJiHuoSelect(true);
    game.wait(1.1);
    EXPECT_FALSE(shows(FighterMarks::kSelectTag) || shows(FighterMarks::kJiHuoTag));
    EXPECT_TRUE(shows(FighterMarks::kCommandTag) && shows(FighterMarks::kTargetTag) && game.seesText("集火"));
    wolf.marks.SetCommand("");
    // Without a number the target mark is removed, as opposed to the 2 given above.
    wolf.marks.setTarget();
    wolf.marks.showBtnSelect(true);
    EXPECT_FALSE(shows(FighterMarks::kCommandTag) || shows(FighterMarks::kTargetTag) ||
                 shows(FighterMarks::kChooserTag));
}

TEST_F(Fighters, SpeechStaysOnScreenAndOnlyAFightersOwnGoesToTheChat) {
    place(kWolf, 4, 202);
    TFighter& wolf = at(kWolf);
    // Speech given with a BubbleChoice stays out of the chat history, while the one below, passed
    // without it, adds one line there.
    wolf.marks.setTalkInfo("玩家说的", BubbleChoice{});
    EXPECT_THAT(ChatLines::getInstance().history(curChatChannel), IsEmpty());
    wolf.marks.setTalkInfo("此山是我开，此树是我栽，要想从此过，留下买路财", {}, 2);
    EXPECT_EQ(ChatLines::getInstance().history(curChatChannel).size(), 1);
    // A fighter has one speech at a time, so the second has replaced the first.
    EXPECT_FALSE(game.seesText("玩家说的"));
    // The long text must not push the bubble past the left edge of the screen.
    EXPECT_GE(wolf.marks.speechBox().x, 0);
    // The last argument above was the time to stay, 2 seconds, so the bubble has gone by now.
    game.wait(2.1);
    EXPECT_FALSE(wolf.Sprite->child(FighterMarks::kTalkTag));
}

TEST_F(Fighters, SpeechLeavesTheFaceFreeOfWhoStandsBesideTheSpeaker) {
    place(kWolf, 2, 202);
    place(kBoar, 3, 201);
    const auto hides = [](int speaker, int other) {
        at(speaker).marks.setTalkInfo("此山是我开，此树是我栽！");
        // Y grows upwards, so the top of the head is the slot's position plus the body's height.
        // The box tested is 40 wide, centred on that point, and reaches 40 down from it.
        const Vec2 crown = at(other).GetDefalutXY() + Vec2(0, at(other).body.getObjectHeight());
        return at(speaker).marks.speechBox().intersects({crown - Vec2(20, 40), Size(40, 40)});
    };
    EXPECT_FALSE(hides(kWolf, kBoar) || hides(kBoar, kWolf));
}

TEST_F(Fighters, SpeechLeavesTheFaceFreeOfOneWhoFillsTheField) {
    FighterRecord record = recordOf(kWolf, 1, 1000124);
    record.scaling = 200;
    TCombat::AddFighterLayer(record);
    TFighter& giant = at(kWolf);
    giant.marks.setTalkInfo("这笔账，改日再算！");
    const Rect words = giant.Sprite->child(FighterMarks::kTalkTag)->children().front()->worldBox();
    const float height = giant.body.getObjectHeight();
    // The face is taken as the upper half of the body and two fifths of its height in width. For a
    // height of 100 that is 20 to either side of the middle, from 50 up to 100.
    const Rect face(giant.GetDefalutXY() + Vec2(-height / 5, height / 2), {height * 2 / 5, height / 2});
    EXPECT_FALSE(words.intersects(face));
    // Moving the words far away would also spare the face. They must start less than a fifth of
    // the height beyond its right edge, which is 20 for a height of 100.
    EXPECT_LT(words.x, face.right() + height / 5) << "and yet it is his";
}

TEST_F(Fighters, WaitsAddUpWithoutLosingFrames) {
    ActionQueue& queue = at(kHero).actList;
    int played = 0;
    for (int i = 0; i < 20; ++i) {
        ActionStep step;
        // The queue is the hero's, but each action is bound to another fighter. The sixth belongs
        // to the boar, which is removed before playing, so that one is dropped while the rest go
        // on.
        step.add(at(i == 5 ? kBoar : kWolf), [&](TFighter&) { ++played; });
        queue.append(step);
        // The first two waits are zero, so steps 0, 1 and 2 play within the PlayAction call
        // itself, and the first real wait comes after step 2.
        queue.DelayAction(i < 2 ? 0 : 0.05);
    }
    Actor::Remove(kBoar);
    EXPECT_TRUE(queue.PlayAction());
    EXPECT_EQ(played, 3);
    // Step 19 is due after 17 waits of 0.05, at 0.85 seconds, and 26 frames make 0.867. Were each
    // wait rounded up to two whole frames, it would take 34. The count is 19 because the boar's
    // step never ran.
    game.frames(26);
    EXPECT_EQ(played, 19);
    // The wait after the last step ends at 0.9 seconds, which is frame 27, and until then the
    // queue counts as busy.
    game.frames(1);
    EXPECT_FALSE(queue.isBusy());
}

TEST_F(Fighters, ARushEndsAtArmsLengthAndTheBlowLeadsHome) {
    TFighter& hero = at(kHero);
    // The offset is 90 long: the squares of 77.94 and 45 add up to about 8100. That is the reach
    // at which an attacker stops.
    const Vec2 goal = at(kWolf).GetXY() + Vec2(77.94f, -45);
    const RushTimes way = hero.moves.Rush2Target(&at(kWolf));
    // Rushing covers 2000 units a second. The times are known as soon as the move is queued,
    // before the hero has left his slot.
    EXPECT_NEAR(way.rush, (goal - hero.GetXY()).length() / 2000, 1e-4);
    const AttackTimes blow = hero.moves.Attack_1(SkillsConf::getSkillById(100), hero.GetDefalutXY());
    EXPECT_TRUE(blow.hit > 0 && blow.hit < blow.total);
    hero.actList.PlayAction();
    // Queue times add up, so rush plus hit is the moment the blow lands, with the hero at the goal
    // and still in his attack pose.
    game.wait(way.rush + blow.hit);
    EXPECT_LT((hero.GetXY() - goal).length(), 0.01);
    EXPECT_EQ(hero.body.getObject()->m_iActionId, EAction_ATTACK);
    // The rest of the blow and the way back follow; three frames are allowed for steps that begin
    // on the next frame.
    game.wait(blow.rest + way.back + 3 * kFrame);
    EXPECT_TRUE(isHome(kHero) && !hero.moves.moveflag);
    EXPECT_EQ(hero.body.getObject()->m_iActionId, EAction_COMBATIDLE);
}

TEST_F(Fighters, WhoStrikesTheSameTargetAgainDoesNotRunOnTheSpot) {
    TFighter& hero = at(kHero);
    const RushTimes way = hero.moves.Rush2Target(&at(kWolf));
    ActionStep blow;
    // The blow is stood in for by the idle pose, so that a second run would show as a change of
    // pose.
    blow.add(hero, [](TFighter& one) { one.body.IdleNow(); });
    hero.actList.append(std::move(blow));
    hero.moves.Rush2Target(&at(kWolf));
    hero.actList.PlayAction();
    game.wait(way.rush / 2);
    EXPECT_EQ(hero.body.getObject()->m_iActionId, EAction_RUSH);
    // One and a half rush times have passed. A second rush of the same length would still be
    // running now, but the hero is already at the target and stays idle.
    game.wait(way.rush);
    EXPECT_EQ(hero.body.getObject()->m_iActionId, EAction_COMBATIDLE);
}

TEST_F(Fighters, RecordsCountOnceAndInTheServersOrderHoweverTheirStepsPlay) {
    ActionStep first, second, lost;
    ShowDmg(first, at(kWolf), DamageList{hp(-100, 900), gains(kPoison)});
    ShowDmg(second, at(kWolf), DamageList{hp(-200, 700)});
    ShowDmg(lost, at(kWolf), DamageList{hp(-300, 400)});
    // ShowDmg has taken the records in, but health does not change until a step plays.
    EXPECT_EQ(at(kWolf).curhp, 1000);
    second.play();
    first.play();
    // The later step played first, and the earlier one must not put health back to 900, which
    // would give 90 percent.
    EXPECT_EQ(barOf(at(kWolf), "hp"), 70);
    // The third step is never played. Settling counts its record all the same, so health reaches
    // 400, and the poison from the first list is still there just once.
    TFighter::settleAll();
    EXPECT_EQ(at(kWolf).curhp, 400);
    EXPECT_EQ(at(kWolf).statuses.status.size(), 1);
}

TEST_F(Fighters, DamageOutlivesAnAttackerThatLeavesOrStartsAnew) {
    for (const int attacker : {kHero, kPet}) {
        // The wait keeps the blow pending, so that the attacker is gone or busy with something new
        // before it lands.
        at(attacker).actList.DelayAction(0.5);
        // The attacker's index doubles as the remaining health, 1 and then 2, so the second pass
        // cannot succeed on the result of the first.
        ShowHurt(at(attacker), SkillsConf::getSkillById(100), at(kWolf), {{kWolf, {hp(-1, attacker)}}}, 0);
        at(attacker).actList.PlayAction();
        attacker == kHero ? TCombat::RemoveFighter(attacker) : at(attacker).beginAction();
        game.wait(0.6);
        EXPECT_EQ(at(kWolf).curhp, attacker);
    }
}

TEST_F(Fighters, NumbersFollowEachOtherAndSomeChangesShowNone) {
    // Three numbers have two gaps between them, 0.24 seconds in all, and the last one then stays
    // for 0.68.
    EXPECT_NEAR(show(kWolf, {hp(-1, 999), hp(-2, 997), hp(3, 1000)}), 0.24 + 0.68, 1e-9);
    EXPECT_THAT(numbersShown(), ElementsAre("1"));
    game.wait(0.3);
    // They appear one after another and without signs, so a loss of 2 and a gain of 3 read alike
    // as plain digits.
    EXPECT_THAT(numbersShown(), ElementsAre("1", "2", "3"));
    game.wait(0.7);
    EXPECT_THAT(numbersShown(), IsEmpty());

    // With the round at 0, none of the following changes puts up a number, yet each must still
    // reach the fighter's state.
    combat().bout = 0;
    show(kHero, {{.power = 0, .curSp = 40, .maxSp = 100}});
    show(kWolf, {hp(-5, 500, DamageKey::FANZHENG)});
    show(kBoar, {{.rp = true, .newMaxHp = 80}, {.power = 80, .curHp = 80, .maxHp = 80, .key = DamageKey::SRESHP}});
    EXPECT_THAT(numbersShown(), IsEmpty());
    EXPECT_EQ(std::tuple(at(kHero).cursp, at(kWolf).curhp, at(kBoar).curhp), std::tuple(40, 500, 80));

    // Negating the lowest int64 overflows, so the second cost is tried at that extreme. The first
    // must still be taken, 40 less 15, and a cost is shown with its minus sign.
    ShowCosts(at(kHero), 15, std::numeric_limits<int64_t>::min());
    at(kHero).actList.PlayAction();
    EXPECT_EQ(at(kHero).cursp, 25);
    EXPECT_THAT(numbersShown(), testing::Contains("-15"));
}

TEST_F(Fighters, OnlyRealBlowsMakeAFighterFlinch) {
    DamageRecord poisoned = hp(-1, 9, DamageKey::SDMGHP);
    poisoned.causeStatus = kPoison;
    // A loss makes the fighter flinch, but a gain does not, nor does a loss keyed gedang or
    // SDMGHP. The last case has the SDMGHP key as well, and there the causing status brings the
    // flinch back.
    const std::pair<DamageRecord, bool> cases[] = {{hp(-1, 9), true},
                                                   {hp(1, 9), false},
                                                   {hp(-1, 9, DamageKey::gedang), false},
                                                   {hp(-1, 9, DamageKey::SDMGHP), false},
                                                   {poisoned, true}};
    for (int number = 0; const auto& [record, flinches] : cases) {
        const double seconds = show(kWolf, {record});
        EXPECT_EQ(at(kWolf).body.getObject()->m_iActionId == EAction_UNDERATTCK, flinches) << number++;
        // The time returned by show must cover the flinch too, since the pose has to be idle again
        // exactly when it is over.
        game.wait(seconds);
        EXPECT_FALSE(at(kWolf).moves.hurtStatus);
        EXPECT_EQ(at(kWolf).body.getObject()->m_iActionId, EAction_COMBATIDLE);
    }
}

TEST_F(Fighters, ASkillWithHurtBackRowsMakesEveryHitFlinchInTurn) {
    const double flinch = at(kWolf).body.actionTime(EAction_UNDERATTCK);
    const DamageList twoHits = {hp(-1, 9), hp(-2, 7)};
    // Skill 1000 plays one flinch per hit, so two hits take at least two flinches. The tiny
    // allowance is for rounding in the sum.
    EXPECT_GE(show(kWolf, twoHits, {&SkillsConf::getSkillById(1000)}), 2 * flinch - 1e-6);
    show(kBoar, twoHits, {&SkillsConf::getSkillById(100)});
    // At 1.7 flinches the wolf is in its second one, while the boar, struck with skill 100, has
    // finished its one.
    game.wait(1.7 * flinch);
    EXPECT_TRUE(at(kWolf).moves.hurtStatus && !at(kBoar).moves.hurtStatus);
    game.wait(flinch);
    EXPECT_FALSE(at(kWolf).moves.hurtStatus);
}

TEST_F(Fighters, AFlownRecordShowsOnceOnArrivalOrAtOnceWithoutASource) {
    DamageRecord flown = hp(-7, 900);
    flown.causeStatus = statusWith([](const StatusRow& row) { return row.powerflyid > 0; }).id;
    show(kBoar, {gains(kPoison), hp(-3, 907), flown}, {.source = &at(kWolf)});
    // The flown record is not counted until it arrives, so health stops at the 907 of the record
    // before it.
    EXPECT_EQ(at(kBoar).curhp, 907);
    game.wait(0.3);
    EXPECT_THAT(numbersShown(), ElementsAre("3", "7"));
    EXPECT_EQ(at(kBoar).curhp, 900);
    // The list was split around the flight, and the poison in its first part must not be gained a
    // second time on arrival.
    EXPECT_EQ(at(kBoar).statuses.status.size(), 1);
    // With no source there is nowhere to fly from, so the record counts within the call.
    show(kPet, {flown});
    EXPECT_EQ(at(kPet).curhp, 900);
}

TEST_F(Fighters, AStatusLendsItsBodyAcrossDeathUntilItIsRemoved) {
    const StatusRow& shape = statusWith([](const StatusRow& row) { return row.bodyid.entry(1) > 0; });
    const FighterBody& body = at(kHero).body;
    // Death shows another body in between, and the rebirth must bring back the lent one, not the
    // fighter's own.
    show(kHero, {gains(shape.id), {.dead = true, .antifly = true}, {.reborn = true}});
    game.wait(1.2);
    // Ids are compared without the millions, because the same body can be written as 206 or as
    // 1000206.
    EXPECT_EQ(body.nType % 1000000, shape.bodyid[0] % 1000000);
    show(kHero, {loses(shape.id)});
    EXPECT_EQ(body.nType, body.defbody);
}

TEST_F(Fighters, ADodgeSwaysAwayAndBackUnlessTheBlowHasLanded) {
    show(kWolf, {{.dodge = true}});
    // The boar's list has the loss before the dodge, so the blow has already landed and the boar
    // stays on its slot.
    show(kBoar, {hp(-1, 9), {.dodge = true}});
    game.wait(0.3);
    // At 0.3 seconds the wolf is at the far end of its sway, within one unit of 42 to the left and
    // 35 up.
    EXPECT_LT((at(kWolf).GetXY() - at(kWolf).GetDefalutXY() - Vec2(-42, 35)).length(), 1);
    EXPECT_TRUE(isHome(kBoar));
    game.wait(0.4);
    EXPECT_TRUE(isHome(kWolf));
}

TEST_F(Fighters, WordsTakeTurnsAndSides) {
    // Words are added to the end of the layer, so those past this count are the new ones, in the
    // order they were asked for.
    const size_t before = combat().Layer->childCount();
    for (const char* key : {"dodge", "no such word", "offset", "chase", "pounce"}) ShowStatusFont(at(kWolf), key);
    game.wait(0.25);
    std::vector<std::pair<float, bool>> words;
    for (const Node* node : combat().Layer->children() | std::views::drop(before))
        words.emplace_back(node->position().x - at(kWolf).GetXY().x, node->scale().x > 0.5f);
    // Four words for five keys, as the unknown one is skipped without using up a place. The sides
    // go middle, right, left and middle again; at 0.25 seconds the first two have grown past half
    // size and the later two have not.
    EXPECT_THAT(words,
                ElementsAre(std::pair(0, true), std::pair(60, true), std::pair(-60, false), std::pair(0, false)));
    game.wait(1.7);
    EXPECT_EQ(combat().Layer->childCount(), before);
}

TEST_F(Fighters, TheWeightiestStatusHasTheSeatUntilItEnds) {
    const TFighter& wolf = at(kWolf);
    // Gives the status in the seat, or 0 when the aura node is gone, because statusid alone does
    // not tell whether anything is displayed.
    const auto shown = [&] {
        return wolf.auraSprite.child(FighterStatuses::statusTag) ? wolf.statuses.statusid[0] : 0;
    };
    show(kWolf, {gains(kPoison),
                 {.status = kDizzy, .add = true, .duration = 2, .addedRound = 5},
                 gains(kSilenced),
                 gains(kSilenced),
                 {.status = 987654, .add = true, .duration = 1, .addedRound = 1}});
    // Dizziness was added in round 5 for two rounds, so it still holds in round 6 and has ended in
    // round 7, when silence takes the seat.
    const std::pair<int, int> rounds[] = {{6, kDizzy}, {7, kSilenced}};
    for (const auto& [round, status] : rounds) {
        combat().bout = round;
        at(kWolf).statuses.RoundCheckStatus();
        EXPECT_EQ(shown(), status);
    }
    // Silence was gained twice, so one removal leaves it in place and the second hands over to
    // poison. Removing dizziness, which has already run out, changes nothing.
    const std::pair<int, int> removals[] = {
        {kSilenced, kSilenced}, {kSilenced, kPoison}, {kDizzy, kPoison}, {kPoison, 0}};
    for (const auto& [removed, status] : removals) {
        show(kWolf, {loses(removed)});
        EXPECT_EQ(shown(), status);
    }
    // The others have each been removed, so the one left is 987654, which never came into the
    // seat.
    EXPECT_EQ(wolf.statuses.status.size(), 1);
}

TEST_F(Fighters, TheWordAndTheCloneOfAStatusEndWithIt) {
    const TFighter& hero = at(kHero);
    const size_t before = hero.Sprite->childCount();
    show(kHero, {{.status = kBell, .add = true, .fenshen = 2}});
    // This record has no add, yet it does not end the clone; the removal further down does.
    show(kHero, {{.status = kBell, .fenshen = 1}});
    game.wait(2);
    EXPECT_EQ(hero.Sprite->childCount(), before + 1);
    EXPECT_TRUE(hero.Sprite->find(FighterClones::fenshengtag));
    show(kHero, {loses(kBell)});
    // Equal child counts prove that no other node of the status stays behind, which looking for
    // the clone's tag alone would not.
    EXPECT_EQ(hero.Sprite->childCount(), before);
    EXPECT_FALSE(hero.Sprite->find(FighterClones::fenshengtag));
}

TEST_F(Fighters, AStatusBeforeTheAttackIsGainedOnceAndAlsoWithoutAnAttack) {
    const HurtList hurt = {{kWolf, {hp(-1, 9)}}, {kHero, {gains(kSwift)}}};
    // The hero's own gain is taken out of the hurt list and shown ahead of the attack, for which
    // the attack waits half a second.
    EXPECT_EQ(CheckStatusBeforeAttack(at(kHero), hurt), 0.5);
    ShowHurt(at(kHero), SkillsConf::getSkillById(1002), at(kWolf), hurt, 0);
    at(kHero).actList.PlayAction();
    // The status is there as soon as the queue starts, while the blow is still to come and the
    // wolf is unhurt.
    EXPECT_EQ(std::pair(at(kHero).statuses.status.size(), at(kWolf).curhp), std::pair(size_t{1}, int64_t{1000}));
    show(kPet, {gains(kSwift)});
    game.wait(0.6);
    // By now the attack has gone through the same hurt list, and the hero must not have gained the
    // status twice.
    for (const int index : {kHero, kPet}) EXPECT_EQ(at(index).statuses.status.size(), 1);
}

TEST_F(Fighters, TheDeadFlyOffOrLieOnTheirSlotAndRiseAsTheyWere) {
    show(kHero, {gains(kPoison), hp(-1000, 0), {.dead = true, .antifly = true}});
    show(kWolf, {hp(-1000, 0), {.dead = true}});
    // Between the record and the end of the flight the wolf is no longer alive but not yet dead;
    // deadcheck is set at once, dead later.
    EXPECT_TRUE(at(kWolf).life.deadcheck && !at(kWolf).life.isAlive() && !at(kWolf).life.dead);
    game.wait(2);
    EXPECT_TRUE(at(kWolf).life.deaddelete && !at(kWolf).Sprite->isVisible());
    const TFighter& hero = at(kHero);
    // With antifly the body stays on its slot and is not deleted. It changes to the lying body and
    // loses its bars.
    EXPECT_TRUE(hero.life.dead && hero.life.deadcheck && !hero.life.deaddelete && isHome(kHero));
    EXPECT_EQ(hero.body.getObject()->body3D()->shownPartId(OBJECTBODY_BODY), 1001086);
    EXPECT_FALSE(hero.bars.hpTopBar->isVisible());

    // Rebirth has to work from both ends, the body lying on the field and the one that was hidden
    // and marked deleted.
    for (const int index : {kHero, kWolf}) {
        show(index, {{.reborn = true}, hp(300, 300)});
        const TFighter& risen = at(index);
        EXPECT_TRUE(risen.life.isAlive() && !risen.life.dead && isHome(index) && risen.bars.hpTopBar->isOnScreen());
        EXPECT_EQ(risen.body.nType, risen.body.defbody);
    }
    EXPECT_GT(hero.body.getObject()->body3D()->shownPartId(OBJECTBODY_WEAPON), 0);
    // The poison was gained before the death, and its aura is on screen again after the rebirth.
    EXPECT_TRUE(hero.auraSprite.child(FighterStatuses::statusTag)->isOnScreen());
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("战士1复活了"); }));
}

TEST_F(Fighters, DeathsAndRebirthsInAnyHasteEndAsTheLastOneSays) {
    for (const bool antifly : {false, true}) {
        // The gaps are frames, from none up to 35, a little over a second, so each change can cut
        // into the one before it at a different stage.
        for (const int gap : {0, 5, 20, 28, 35}) {
            for (const int changes : {2, 3, 4}) {
                SCOPED_TRACE(valueToString(antifly, " ", gap, " ", changes));
                place(kWolf, 1, 202);
                for (int change = 0; change < changes; ++change) {
                    // Even changes kill and odd ones revive, so two or four changes end alive and
                    // three end dead.
                    show(kWolf, change % 2 ? DamageList{{.reborn = true}, hp(1, 1)}
                                           : DamageList{hp(-1, 0), {.dead = true, .antifly = antifly}});
                    game.frames(gap);
                }
                game.wait(2);
                const TFighter& wolf = at(kWolf);
                const bool alive = changes % 2 == 0;
                EXPECT_EQ(wolf.life.dead, !alive);
                // A dead wolf is visible just when antifly kept it from flying off.
                EXPECT_EQ(wolf.Sprite->isVisible(), alive || antifly);
                EXPECT_EQ(wolf.body.isLyingDown(), !alive && antifly);
                EXPECT_FALSE(wolf.life.willdead || wolf.life.reborn);
                // One that flew off has left its slot for good, so there deaddelete stands in for
                // being home.
                EXPECT_TRUE(isHome(kWolf) || wolf.life.deaddelete);
            }
        }
    }
}

TEST_F(Fighters, ALentBodyIsBareAndGivesWayToTheOwnWhichARecordMayChange) {
    FighterBody& body = at(kHero).body;
    const auto part = [&](int slot) { return body.getObject()->body3D()->shownPartId(slot); };
    body.CreateNewFightBody(std::array{214, 120});
    // The pair is body and colour: part 1000214 with cl 120. The weapon is 0, as a lent body
    // carries none of the fighter's equipment.
    EXPECT_EQ(std::tuple(part(OBJECTBODY_BODY), part(OBJECTBODY_WEAPON), body.cl), std::tuple(1000214, 0, 120));
    game.wait(1);
    EXPECT_TRUE(at(kHero).roleSprite.isVisible());
    // Setting the next body drops the loan, and with it the colour and the bare hands.
    body.setNextBody();
    EXPECT_TRUE(part(OBJECTBODY_BODY) == 1000001 && part(OBJECTBODY_WEAPON) > 0 && body.cl == 0);

    show(kHero, {{.newHp = 50, .newMaxHp = 200, .changeShape = 206, .scaling = 150, .cl = 200, .name = "虎王"}});
    // This time the record has changed the fighter's own body, so the same call keeps 206. Health
    // of 50 out of 200 gives the 25 percent.
    body.setNextBody();
    EXPECT_EQ(std::tuple(part(OBJECTBODY_BODY), body.colorhue, barOf(at(kHero), "hp")), std::tuple(1000206, 200, 25));
    EXPECT_FLOAT_EQ(at(kHero).bars.hpY, 1.5f * body.row()->height * body.row()->scale);
    EXPECT_TRUE(game.seesText("虎王"));
}

TEST_F(Fighters, ASwapMovesPlaceAndSlot) {
    show(kHero, {{.changeLoc = true, .fighters = {kWolf, 99, kBoar}, .locs = {2, 1, 500}}});
    // Record places count from 0 and slots from 1, with the other side starting at 31: place 2
    // becomes loc 3, slot 33. Fighter 99 does not exist and is passed over, and place 500 is out
    // of range, so the boar keeps slot 34.
    EXPECT_EQ(std::tuple(at(kWolf).index, at(kWolf).loc, at(kBoar).index), std::tuple(33, 3, 34));
    game.wait(0.7);
    EXPECT_EQ(at(kWolf).GetXY(), TCombat::GetXYByPos(33));
    EXPECT_EQ(at(kWolf).Sprite->scale().x, 1);
}

TEST_F(Fighters, ADashEndsBesideTheTargetAndACloneStandsWhereItsFighterDoes) {
    FighterMoves& hero = at(kHero).moves;
    hero.AtackSeq(0, at(kWolf));
    // A dash of no duration queues nothing, so there is nothing to play.
    EXPECT_FALSE(at(kHero).actList.PlayAction());
    hero.AtackSeq(0.4, at(kWolf));
    at(kHero).actList.PlayAction();
    game.wait(0.5);
    EXPECT_EQ(at(kHero).GetXY(), at(kWolf).GetXY() + Vec2(120, -40));
    hero.AttackRush();
    game.wait(2);
    // The attack pose is held even after two seconds, until HurtStatusCB releases the fighter to
    // idle.
    EXPECT_EQ(at(kHero).body.getObject()->m_iActionId, EAction_ATTACK);
    HurtStatusCB(*at(kHero).Sprite);
    EXPECT_EQ(at(kHero).body.getObject()->m_iActionId, EAction_COMBATIDLE);
    const Ref<BaseObject> clone = at(kHero).clones.CreateFenShen();
    EXPECT_EQ(std::pair(clone->position(), clone->tag()), std::pair(at(kHero).GetXY(), Node::Tag{9007}));
}

TEST_F(Fighters, AGaugeChangeWaitsForItsStep) {
    std::vector<int> values;
    const auto listener = combatEvents().SetWSValue.subscribe([&](auto& change) { values.push_back(change.value); });
    ActionStep step;
    SetWSValue(step, at(kHero), {.side = MY_SIDE, .value = 4, .delta = 1});
    // Filling the step must not raise the event, or the gauge would run ahead of the blow that
    // changes it.
    EXPECT_TRUE(values.empty());
    at(kHero).actList.append(step);
    at(kHero).actList.PlayAction();
    EXPECT_THAT(values, ElementsAre(4));
}

TEST_F(Fighters, EffectListsAreReadBySideAndSex) {
    place(kPet, 0, 2);
    place(kBoar, 0, 1);
    const std::array two{1, 2};
    const std::array four{1, 2, 3, 4};
    // Two entries are mine and theirs. Four are split by sex first: body 2 reads the first pair
    // and body 1 the second, so the hero gets 3 and the boar 4. The wolf is a monster and has no
    // sex, so it gets 0.
    EXPECT_THAT((std::array{GetEffectId(at(kHero), two), GetEffectId(at(kWolf), two), GetEffectId(at(kPet), four),
                            GetEffectId(at(kHero), four), GetEffectId(at(kBoar), four), GetEffectId(at(kWolf), four)}),
                ElementsAre(1, 2, 1, 3, 4, 0));
}

TEST_F(Fighters, EveryFormOfAttackPlaysAllItsEntriesInItsTimeAndLeavesNothingBehind) {
    // A copy of the row, so that the changed effects do not leak into the shared skill table.
    SkillRow skill = SkillsConf::getSkillById(101);
    skill.effect1 = skill.effect3 = {104};
    skill.effect3_1 = {987654};
    // The boar takes this blow in the wolf's place, and so has to walk to the wolf and back.
    DamageRecord covers = hp(-10, 970);
    covers.protects = kWolf;
    // Several entries for one target, a target that does not exist, blows thrown back and health
    // sucked in: each form has to get through all of it.
    const HurtList hurt = {{kWolf, {hp(-10, 990)}},
                           {99, {hp(-1, 1)}},
                           {kHero, {hp(-10, 990, DamageKey::FANZHENG)}},
                           {kBoar, {covers}},
                           {kWolf, {hp(-10, 980), gains(kPoison)}},
                           {kHero, {hp(-10, 980, DamageKey::FANZHENG)}},
                           {kHero, {hp(5, 985, DamageKey::SUCK)}}};
    const std::function<double()> forms[] = {
        [&] { return ShowHurt(at(kHero), skill, at(kWolf), hurt, 0); },
        [&] { return ShowOneHurt(at(kHero), skill, at(kWolf), hurt, {}).total; },
        [&] { return ShowOneHurt(at(kHero), skill, at(kWolf), hurt, {.rushes = false}).total; },
        [&] { return ShowMultiHurt(at(kHero), skill, hurt); }};
    for (int number = 0; const auto& form : forms) {
        SCOPED_TRACE(number++);
        // Everyone is placed anew, since the health, statuses and positions of the previous form
        // would otherwise hide an entry that was left out.
        place(kHero, 1, 1), place(kWolf, 1, 202), place(kBoar, 3, 201);
        const size_t before = combat().Layer->childCount();
        const double seconds = form();
        at(kHero).actList.PlayAction();
        game.wait(seconds + 0.2);  // a protector's ways are not counted
        // The final values are those of the last record for each fighter: the hero goes 990, 980,
        // 985.
        EXPECT_EQ(std::tuple(at(kHero).curhp, at(kWolf).curhp, at(kBoar).curhp), std::tuple(985, 980, 970));
        EXPECT_EQ(at(kWolf).statuses.status.size(), 1);
        game.wait(1);
        EXPECT_TRUE(isHome(kHero) && isHome(kWolf) && isHome(kBoar));
        // Numbers, words and effects are children of the layer, so an equal count shows that all
        // of them have gone.
        EXPECT_EQ(combat().Layer->childCount(), before);
    }
}

TEST_F(Fighters, AProtectorLeavesOnlyWhenItHasTakenTheBlow) {
    FighterMoves& wolf = at(kWolf).moves;
    // The queue is the wolf's, but the mover is the pet. It is put in front of the hero at half
    // the usual reach, 45 instead of 90.
    wolf.Rush2Target(&at(kHero), {.instant = true, .mover = &at(kPet), .reachFactor = 0.5f});
    ShowHurt(at(kWolf), SkillsConf::getSkillById(100), at(kPet), {{kPet, {hp(-1, 9)}}}, 0);
    wolf.RushBack(at(kPet).GetDefalutXY(), at(kHero).GetXY(), {.mover = &at(kPet)});
    at(kWolf).actList.PlayAction();
    game.wait(0.4);
    EXPECT_NEAR((at(kPet).GetXY() - at(kHero).GetXY()).length(), 45, 0.01);
    // The way back was queued behind the blow, so the pet is still in place at 0.4 seconds and
    // home by 0.8.
    game.wait(0.4);
    EXPECT_TRUE(isHome(kPet) && !at(kPet).moves.powerMe);
}

TEST_F(Fighters, AnAttackerWaitsForTheCounterAndThenBothGoHome) {
    const SkillRow& skill = SkillsConf::getSkillById(100);
    const SequenceTimes first =
        ShowOneHurt(at(kHero), skill, at(kWolf), {{kWolf, {hp(-1, 9)}}}, {.bNextFightBack = true});
    // With a counter to follow, no time is planned for the way home, and the hero stays where he
    // struck.
    EXPECT_EQ(first.back, 0);
    at(kHero).actList.PlayAction();
    game.wait(first.total);
    const Vec2 struckAt = at(kHero).GetXY();
    const SequenceTimes counter = ShowOneHurt(at(kWolf), skill, at(kHero), {{kHero, {hp(-1, 9)}}}, {});
    at(kWolf).actList.PlayAction();
    ASSERT_TRUE(game.waitUntil([&] { return at(kHero).curhp == 9; }));
    EXPECT_EQ(at(kHero).GetXY(), struckAt);
    // The hero has not moved when the counter lands, and the wolf is within the usual reach of 90,
    // with a little to spare.
    EXPECT_LT((at(kWolf).GetXY() - struckAt).length(), 100);
    game.wait(counter.back + kPopSeconds);
    // The counter's sequence brings both home, including the hero, whose own attack left him out
    // on the field.
    EXPECT_TRUE(isHome(kHero) && isHome(kWolf));
}

TEST_F(Fighters, NothingRunsOnAfterTheSceneHasGone) {
    ShowOneHurt(at(kHero), SkillsConf::getSkillById(100), at(kWolf), {{kWolf, {hp(-1, 9)}}}, {});
    at(kHero).actList.PlayAction();
    show(kBoar, {hp(-1000, 0), {.dead = true}, {.reborn = true}});
    // Three frames leave the rush, the death and the rebirth all under way when the scene is
    // removed.
    game.frames(3);
    TCombat::removeScene();
    TCombat::buildScene();
    // The new fighters have the old indices, so anything still pending would find a target and
    // show up in their health.
    place(kWolf, 1, 202), place(kBoar, 3, 201);
    game.wait(2);
    EXPECT_EQ(at(kWolf).curhp, 1000);
    EXPECT_FALSE(game.seesText("复活了"));
}

}  // namespace
}  // namespace vuro
