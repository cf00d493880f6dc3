/*
 * Sends touches, drags and button taps into a running scripted fight and checks what they lead to.
 * The fixture opens the fight, runs three frames and listens to three combat events, whose
 * callbacks append to picked, tips and menu. A test usually sets an awaited command with await,
 * touches a fighter and compares those records. They aren't emptied within a test, so each
 * expectation covers every touch made so far.
 */
#include "config/combat/SkillsConf.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/scene/Picking.h"
#include "network/Protocol.h"

namespace vuro {
namespace {

using namespace wire;
using testing::ElementsAre;
using testing::IsEmpty;

class FightPicking : public ScriptedFight {
protected:
    FightPicking() {
        open();
        game.frames(3);
    }

    static Vec2 chestOf(int index) { return fighter(index).GetXY() + Vec2{0, 55}; }
    // Aims a command and marks kFoe alone as a target, so that a touch on kFriend is refused.
    static void await(const PendingCommand::Content& command) {
        combat().choice.aim(command);
        combat().choice.mark({kFoe});
    }
    // A drag whose start and end are the same point: the finger stays put, which makes it a long
    // press.
    void hold(Vec2 point) { game.drag(point, point, 30); }

    std::vector<int> picked, menu;
    std::vector<FighterTipInfo> tips;
    Vec2 menuPlace;
    // Declared last because the callbacks write into the members above, which are thus built
    // before the listeners and destroyed after them.
    const Subscription listeners[3] = {
        combatEvents().SelectPlayer.subscribe([this](int index) { picked.push_back(index); }),
        combatEvents().ShowFightTips.subscribe([this](const FighterTipInfo& info) { tips.push_back(info); }),
        combatEvents().ShowFightBtn.subscribe([this](const std::vector<TouchedFighter>& fighters, Vec2 place) {
            for (const TouchedFighter& touched : fighters) menu.push_back(touched.index);
            menuPlace = place;
        })};
};

TEST_F(FightPicking, ATapPicksOnlyAnAwaitedAndMarkedFighter) {
    // No command is awaited yet, so even the later valid target must not be picked by this touch.
    game.touch(chestOf(kFoe));
    const std::pair<PendingCommand::Content, const char*> refusals[] = {
        {{.listType = 7}, "该目标不能被捕捉"},
        {{.ItemId = 6148}, "鞭炮不可对年兽头领以外的怪物使用"},
        {{}, "不能选择该目标"}};
    for (const auto& [choice, text] : refusals) {
        await(choice);
        game.touch(chestOf(kFriend));
        EXPECT_TRUE(game.waitUntil([&, text = text] { return game.seesText(text); }, 2)) << text;
    }
    game.touch({640, 560});
    EXPECT_THAT(picked, IsEmpty());

    // The end of the drag decides: the finger goes down on kFriend, who is unmarked, and comes up
    // beside kFoe, who is picked.
    game.drag(chestOf(kFriend), fighter(kFoe).GetXY() + Vec2{14, 1}, 4);
    EXPECT_THAT(picked, ElementsAre(kFoe));
}

TEST_F(FightPicking, AWeddingFightAimsOnlySkills) {
    script("S61", Value::table({{"41", 1}}));
    // Under this script a touch with SkillId 100 ends the aiming without a pick, whereas 1001
    // below goes through.
    await({.SkillId = 100});
    game.touch(chestOf(kFoe));
    EXPECT_FALSE(combat().choice.isAiming());
    EXPECT_THAT(picked, IsEmpty());
    await({.SkillId = 1001});
    game.touch(chestOf(kFoe));
    EXPECT_THAT(picked, ElementsAre(kFoe));
}

TEST_F(FightPicking, ALongPressListsTheStatusesOnce) {
    const auto status = [](int id, int added, int rounds) {
        return Value::table(
            {{g_DMG_ID, kFoe}, {g_DMG_STATUS, id}, {g_DMG_ADD, 1}, {g_DMG_AR, added}, {g_DMG_DRT, rounds}});
    };
    send(S2C_FIGHT_RESTART, Value::table({{"bout", 4}}));
    // Status 7 comes twice and must become one row. At bout 4 the first has 3 + 2 - 4 = 1 round
    // left and the second 4 + 3 - 4 = 3, hence round 1, maxround 3 and cnt 2. Status 8 keeps its
    // 99 instead of being counted down.
    send(S2C_FIGHT_ALLSTATUS,
         Value::table({{"allstatus", Value::list({status(7, 3, 2), status(8, 1, 99), status(7, 4, 3)})}}));
    await({});
    hold(chestOf(kFoe));
    EXPECT_THAT(picked, IsEmpty());
    ASSERT_EQ(tips.size(), 1u);
    EXPECT_EQ(std::tuple(tips[0].name, tips[0].hp, tips[0].side), std::tuple("山贼", kFullHp, OTHER_SIDE));
    ASSERT_EQ(tips[0].status.size(), 2u);
    EXPECT_EQ(std::tuple(tips[0].status[0].round, tips[0].status[0].maxround, tips[0].status[0].cnt),
              std::tuple(1, 3, 2));
    EXPECT_EQ(tips[0].status[1].round, 99);

    fighter(kFoe).hide_hp = true;
    EXPECT_EQ(TCombat::tipInfoOf(fighter(kFoe)).maxsp, -1);
}

TEST_F(FightPicking, OverlappingFightersGoThroughAMenu) {
    // The newcomer covers the same touch point as kFoe, so the touch has to ask through the menu
    // instead of picking.
    send(S2C_FIGHT_JOIN, Value::table({{g_ADDF_DELAY, 0}, {g_ADDF_LIST, Value::list({wire::fighter(21, 1, "影子")})}}));
    await({});
    game.touch(chestOf(kFoe));
    EXPECT_THAT(menu, ElementsAre(kFoe, 21));
    EXPECT_NEAR(menuPlace.x, chestOf(kFoe).x + 160, 1);
    TCombat::chooseTouched(kFoe);
    EXPECT_THAT(picked, ElementsAre(kFoe));

    // chooseTouched follows the gesture that opened the menu: after a tap it picks the fighter,
    // after a long press it shows the tips.
    hold(chestOf(kFoe));
    TCombat::chooseTouched(21);
    EXPECT_EQ(tips.at(0).index, 21);
}

TEST_F(FightPicking, TheStarGeneralIsSentToTheNextFighterTapped) {
    game.tap("btnStarFight");
    game.touch(chestOf(kFriend));
    // The first touch used up the order, so this one must send nothing; ElementsAre below allows a
    // single command.
    game.touch(chestOf(kFoe));
    game.frames(2);
    EXPECT_THAT(game.server.received(C2S_FIGHTCMD),
                ElementsAre(Value::table(
                    {{"fighter_index", kMe}, {"cmd_code", 100}, {"p1", kFriend}, {"p2", -1}, {"p3", -1}})));

    game.tap("btnStarFight");
    EXPECT_TRUE(game.sees("imgFightTips"));
    open(Value::table({{g_BF_VIEW, 1}}));
    EXPECT_FALSE(game.sees("btnStarFight") || game.sees("imgFightTips")) << "a watcher leads nobody";
}

TEST_F(FightPicking, OrdersMarksAndChatStandOverTheirFighters) {
    const auto marked = [](int index) {
        const Node* star = fighter(index).Sprite->find(FighterMarks::kJiHuoTag);
        return star && star->isOnScreen();
    };
    script("S100", Value::table({{"11", "集火"}, {"99", "封印"}}));
    script("S100");
    EXPECT_TRUE(game.seesText("集火"));
    script("S101");
    EXPECT_FALSE(game.seesText("集火"));

    script("S99", Value::table({{"index", kFoe}}));
    script("S99", Value::table({{"index", kPet}}));
    // Without an index the script leaves the star where it is, on kPet, to whom it moved from
    // kFoe.
    script("S99");
    EXPECT_TRUE(marked(kPet) && !marked(kFoe));
    fighter(kPet).life.SetDeadAntifly();
    EXPECT_FALSE(marked(kPet)) << "a grave bears no star";

    Fights::showChat(0, "没有人", {});
    Fights::showChat(500 + kFriend, "先打狼妖", {});
    game.frames();
    EXPECT_TRUE(game.seesText("先打狼妖") && !game.seesText("没有人"));
}

TEST_F(FightPicking, ASkillNeedsItsPointsAndInADuelItsItem) {
    const SkillRow skill{.addtionDesc = "<fun>10,5</fun>", .itemId = 987654};
    EXPECT_FALSE(TCombat::isSpellCanUse(20, skill, 19));
    EXPECT_TRUE(TCombat::isSpellCanUse(20, skill, 20));
    EXPECT_TRUE(TCombat::isSpellCanUse({}, skill, 0));
    // The same skill with the same 20 points was usable before; in this kind of fight its itemId
    // counts as well.
    open(Value::table({{g_BF_FIGHTEXTTYPE, g_FIGHT_TYPE_PVP}, {g_BF_FIGHTTYPE, g_FIGHT_SUBTYPE_QIECHUO}}));
    EXPECT_FALSE(TCombat::isSpellCanUse(20, skill, 20));
}

}  // namespace
}  // namespace vuro
