/*
 * Feeds hand-written JSON to the readers of round results, fighter lists and damage records, and
 * compares the structs that come back. No fight runs in these cases, so they pin down the parsing
 * alone. The last case turns to the actors, whose shared list it fills, reorders and clears again.
 */
#include "base/Json.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/records/FightResultItem.h"

namespace vuro {
namespace {

using testing::ElementsAre;

Value json(std::string_view text) { return parseJson(text).value(); }

TEST(BattleRecords, StepsAreSortedByNumberAndGapsClose) {
    // Keys in numeric order are 9, 10, 4000000000, which as text would sort 10, 4000000000, 9; the
    // last also exceeds a signed 32-bit int. The unknown item is dropped, so step.at(0) under 9 is
    // already the talk.
    const RoundResult round = readRoundResult(json(R"({"a": 5, "c": 2, "state": 1,
        "4000000000": [{"talk": {"id": 3, "msg": ""}}], "10": [{"talk": {"id": 2, "msg": ""}}],
        "9": [{"unknown": 1}, {"talk": {"id": 1, "msg": ""}}]})"));
    std::vector<int> speakers;
    for (const FightStep& step : round.steps) speakers.push_back(std::get<result::Talk>(step.at(0)).id);
    EXPECT_THAT(speakers, ElementsAre(1, 2, 3));
    EXPECT_EQ(round.DrawdoneID, 5);
}

TEST(BattleRecords, AnItemIsTheFirstKindWhoseFieldsItHas) {
    const std::pair<const char*, FightResultItem> cases[] = {
        {R"({"atk": {}, "hurt": [], "status": 1, "escape": {}})", result::Attack{}},
        {R"({"callup": {"newpetid": 4}, "hurt": []})", result::CallUp{}},
        {R"({"status": 0, "status_hurt": {}, "hurt": []})", result::StatusDamage{}},
        {R"({"status_hurt": {}, "hurt": []})", result::StatusEffectDamage{}},
        {R"({"hurt": [], "catch": {}})", result::PlainDamage{}},
        {R"({"atk": {}, "escape": {}})", result::Escape{}},
    };
    // Only the variant's alternative is compared, so the empty records on the right serve as mere
    // tags for the kind.
    for (const auto& [text, kind] : cases) {
        const RoundResult round = readRoundResult(Value::table({{1, Value::list({json(text)})}}));
        EXPECT_EQ(round.steps.at(0).at(0).index(), kind.index()) << text;
    }
}

TEST(BattleRecords, AListWithoutItsKeyIsTheListAndTheBabyIsAPet) {
    // The third entry yields no fighter. The second has a maximum of 0, which leaves it without
    // any hp although HP is 5.
    const FighterList list = readFighterList(json(R"([{"2": 1, "5": 8, "13": 0, "3": 15, "16": 7},
        {"2": 2, "5": 8, "13": 1, "16": 3, "HP": 5, "MHP": 0}, {"4": "no index"}])"));
    ASSERT_EQ(list.fighters.size(), 2u);
    EXPECT_EQ(list.fighters[0].type, g_OBJECT_PET);
    EXPECT_EQ(list.fighters[0].raisedBody(), 1020005);
    EXPECT_EQ(list.fighters[1].raisedBody(), 1020004);
    EXPECT_EQ(list.fighters[0].slot(), 16);
    EXPECT_EQ(list.fighters[1].slot(), 31);
    EXPECT_FALSE(list.fighters[1].hp);
}

TEST(BattleRecords, FlagsCountByPresenceAndAFontIsNoPath) {
    // A value of 0 still sets dead and add, while notback is read by its value. A font name with
    // path parts is emptied, and a plain one is kept.
    const DamageRecord record =
        readDamageRecord(json(R"({"dead": 0, "16": 0, "notback": 0, "11": "../../skin/close"})"));
    EXPECT_TRUE(record.dead && record.add);
    EXPECT_FALSE(record.notback);
    EXPECT_EQ(record.immune, "");
    EXPECT_EQ(readDamageRecord(json(R"({"11": "immune_2"})")).immune, "immune_2");
}

TEST(BattleActors, ASecondActorReplacesTheFirstAndTheLowerOneDrawsInFront) {
    const Game game;
    const auto place = [&](int id, Vec2 point) -> Actor& {
        Actor& actor = Actor::New(id);
        EXPECT_EQ(actor.GetXY(), Vec2(480, 320));
        actor.Create("skin/close.png");
        game.scene().add(actor.Sprite);
        actor.SetXY(point);
        return actor;
    };
    // The reference keeps the first sprite alive, so that its lost parent can still be checked
    // after the next actor 1 has replaced it.
    const Ref<Node> first = place(1, {100, 100}).Sprite;
    Actor &low = place(1, {100, 100}), &high = place(2, {100, 200});
    EXPECT_FALSE(first->parent());
    EXPECT_GT(low.Sprite->order(), high.Sprite->order());

    // At 50 it is now below the other's 100, and after the tick the drawing order must have turned
    // round.
    high.Sprite->setY(50);
    Actor::Tick();
    EXPECT_LT(low.Sprite->order(), high.Sprite->order());

    // Taking over a used id pushes out its holder, so `low` must not be touched from here on.
    high.SetActorId(1);
    EXPECT_THAT(Actor::actorList(), ElementsAre(&high));
    EXPECT_EQ(Actor::New().actorId, 100001);
    Actor::Clear();
    EXPECT_FALSE(Actor::Get(1));
}

}  // namespace
}  // namespace vuro
