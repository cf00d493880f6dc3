#include "base/Json.h"
#include "config/combat/PetsConf.h"
#include "config/combat/StatusConf.h"
#include "config/combat/fight/FightCtrlConf.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/commands/Targets.h"
#include "features/battle/commands/TeamOrders.h"
#include "features/battle/fight/Replay.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "features/battle/peerless/PeerlessGuides.h"
#include "features/battle/peerless/PeerlessTargets.h"
#include "features/battle/popups/PopUps.h"
#include "features/guide/PetGuideList.h"
#include "features/home/Home.h"
#include "model/baby/BabyData.h"
#include "network/Protocol.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace wire;
using testing::ElementsAre;
using testing::IsEmpty;

class CommandPanel : public ScriptedFight {
protected:
    explicit CommandPanel(Size frame = {1280, 720}) : ScriptedFight({.draw = true, .frame = frame}) {
        game.server.replaceFrame(C2S_SELWSSKILLS, [](server::Player&, const Value&) {});
    }

    void offerSlots(int cmdlist, std::initializer_list<Value> skills = {}) {
        const Value slot = Value::table({{"type", 1}, {"cmdlist", cmdlist}, {"value", Value::list(skills)}});
        send(S2C_FIGHT_SLOTS, Value::table({{"key", Value::list({slot})}}));
    }
    static Value skill(int id, int cd = 0) { return Value::table({{"id", id}, {"cd", cd}, {"level", 1}}); }
    void energy(int value, int delta = 0) {
        send(S2C_WS_CHANGE, Value::table({{"side", MY_SIDE}, {"value", value}, {"delta", delta}}));
    }
    void offerPeerless(std::string_view friendsState) {
        fighter(kMe).wushuang = 10102, fighter(kPet).wushuang = 10202, fighter(kFriend).wushuang = 10602;
        const auto entry = [](int index, std::string_view state) {
            return Value::table({{"index", index}, {"state", state}});
        };
        send(S2C_WS_OFFER, Value::table({{"key", Value::list({entry(kMe, "OK"), entry(kPet, "OK"),
                                                              entry(kFriend, friendsState), entry(99, "OK")})}}));
    }
    void openWithFormations() {
        const auto formation = [](int side, int id) { return Value::table({{"1", side}, {"2", id}, {"3", 3}}); };
        send(S2C_FIGHT_BEGIN, Value::table({{g_BF_MR, 12}}));
        send(S2C_FIGHT_FIGHTERS,
             lineUp().set(g_ADDF_ZF, Value::list({formation(MY_SIDE, 1), formation(OTHER_SIDE, 2)})));
        send(S2C_FIGHT_BOUT, Value::table({{"bout", 10}}));
    }
    void hold(Vec2 point) { game.drag(point, point, 30); }
    static Vec2 chestOf(int index) { return fighter(index).GetXY() + Vec2{0, 55}; }
    static std::vector<int> marked() {
        std::vector<int> indexes;
        for (const TFighter* one : TFighter::all()) {
            if (one->Sprite->find(FighterMarks::kTargetTag)) indexes.push_back(one->sevindex);
        }
        return indexes;
    }
    std::vector<Value> commands() { return deliver(), game.server.received(C2S_FIGHTCMD); }
};

TEST_F(CommandPanel, RefusesWhatTheRoundDoesNotAllow) {
    open();
    offerSlots(E_FCMD_SPELL, {skill(1001, 2)});
    game.tap("cmd2");
    EXPECT_TRUE(game.isTold("无法使用该操作"));
    game.tap("cmd3");
    EXPECT_TRUE(game.isTold("没有可以捕捉的对手"));
    game.tap("cmd4");
    game.tap("skill1001");
    EXPECT_TRUE(game.isTold("冷却2回合，无法使用"));
    EXPECT_THAT(commands(), IsEmpty());

    send(S2C_FIGHT_END);
    open();
    EXPECT_FALSE(game.sees("cmd4")) << "the last fight's commands";
}

TEST_F(CommandPanel, AFightWhoseFoesHaveFallenCannotBeGivenUpAnyMore) {
    open();
    const auto giveUp = [&] {
        game.tap("run");
        game.tap("btn_sure");
        deliver();
        return game.server.received(C2S_QUIT_FIGHT).size();
    };
    for (const int foe : {kFoe, kSecondFoe, kThirdFoe}) fighter(foe).life.SetDeadInfo();
    EXPECT_EQ(giveUp(), 0);
    fighter(kFoe).life.Reborn();
    fighter(kFoe).life.expectDeath(false);
    game.wait(0.5);
    EXPECT_EQ(giveUp(), 1) << "the last blow hasn't landed yet";
}

TEST_F(CommandPanel, ARestartedCountdownCountsOnceAndThenClosesThePicker) {
    openWithFormations();
    offerSlots(E_FCMD_SPELL, {skill(1001)});
    for (int again = 0; again < 2; ++again) send(S2C_FIGHT_WAIT, Value::table({{"t", 4}}));
    game.tap("cmd4");
    game.wait(2.5);
    EXPECT_TRUE(game.sees("skill1001"));
    game.wait(2);
    EXPECT_FALSE(game.sees("skill1001"));
    EXPECT_EQ(combatUI().Layer->find<ImageView>("imgCount")->path(), "godui/base/digits/fightred/2.png");
}

TEST_F(CommandPanel, ADoubleTapBesideThePickerOrdersNothing) {
    open();
    offerSlots(E_FCMD_ATTACK | E_FCMD_SPELL, {skill(1001)});
    const Vec2 foe = chestOf(kFoe);
    for (const int restFrames : {1, 4}) {
        game.tap("cmd4");
        ASSERT_TRUE(game.waitFor("skill1001"));
        game.wait(0.6);
        game.drag(foe, foe, restFrames), game.wait(0.15), game.drag(foe, foe, restFrames);
        EXPECT_FALSE(game.sees("skill1001"));
        EXPECT_THAT(commands(), IsEmpty()) << restFrames;
    }
    game.touch(foe);
    EXPECT_EQ(commands().at(0)["p1"].toInt(), kFoe);
}

TEST_F(CommandPanel, TheRememberedSkillFollowsItsGradesAndOutlastsALogin) {
    open();
    RememberedSkills::remember(OBJECT_HUMAN, 1001);
    offerSlots(0, {skill(1021)});
    EXPECT_EQ(RememberedSkills::getPlayerLastSk(), 1021);
    RememberedSkills::Reset();
    EXPECT_EQ(RememberedSkills::getPlayerLastSk(), std::nullopt);
    offerSlots(0, {skill(1001)});
    EXPECT_EQ(RememberedSkills::getPlayerLastSk(), 1001);
}

TEST_F(CommandPanel, TargetRulesGoBySideLineKindAndLife) {
    open();
    fighter(kFriend).life.deadcheck = true;
    fighter(kThirdFoe).setPlace(1);
    const std::pair<TCombatUI::TargetRule, std::vector<int>> cases[] = {
        {{.side = 1}, {kFoe, kSecondFoe, kThirdFoe}},
        {{.side = 1, .range = 1}, {kFoe, kSecondFoe}},
        {{.side = 1, .range = 2}, {kThirdFoe}},
        {{.side = 1, .range = 3}, {kSecondFoe, kThirdFoe}},
        {{.side = 2}, {kMe, kPet}},
        {{.side = 2, .kind = 9}, {kFriend}},
        {{.side = 2, .kind = 14, .ignoreDeath = true}, {kFriend}},
        {{.kind = 11}, {kPet}},
        {{.kind = 15}, {}},
        {{.life = -1}, {}}};
    for (int row = 0; const auto& [rule, targets] : cases)
        EXPECT_EQ(TCombatUI::GetTargetByIndex(kMe, rule), targets) << ++row;
}

TEST_F(CommandPanel, TheGaugePlaysItsChangesInTurnAndSettlesOnWhatWasReported) {
    open();
    EXPECT_FALSE(game.sees("mews")) << "nobody can use any";
    energy(8);
    energy(12, 4);
    energy(7, -5);
    EXPECT_TRUE(game.waitUntil([&] { return game.textOf("mews__count") == "10/10"; }, 1));
    EXPECT_TRUE(game.seesText("己方无双值"));
    game.wait(0.2);
    game.shot("peerless_gauge_full");
    game.wait(1);
    EXPECT_EQ(game.textOf("mews__count"), "7/10");
    energy(9, 2);
    send(S2C_FIGHT_BOUT, Value::table({{"bout", 2}}));
    energy(10, 1);
    game.wait(1);
    EXPECT_EQ(game.textOf("mews__count"), "10/10");
}

TEST_F(CommandPanel, ThePeerlessChoiceKeepsItsOrderWithinTheEnergy) {
    open();
    energy(7);
    offerPeerless("CD");
    game.tap("icon1004");
    EXPECT_TRUE(game.isTold("技能冷却中"));
    offerPeerless("OK");
    hold(Hands::findOnScreen("icon1002")->worldBox().center());
    EXPECT_TRUE(game.seesText("消耗3"));
    game.shot("peerless_tip");
    game.touch({500, 300});
    for (const char* icon : {"icon1002", "icon1007", "icon1004"}) game.tap(icon);
    EXPECT_TRUE(game.isTold("无双不足，无法使用"));
    game.wait(0.3);
    game.tap("icon2002");
    game.tap("icon1004");
    game.wait(0.3);
    EXPECT_THAT(marked(), ElementsAre(kMe, kPet, kFriend));
    game.shot("peerless_choice");
    game.tap("shapebg__fight");
    deliver();
    EXPECT_EQ(toJson(game.server.received(C2S_SELWSSKILLS).at(0)), R"({"id":[2,3]})");
    EXPECT_THAT(marked(), IsEmpty());

    send(S2C_WS_SKILLS, Value::table({{"index", Value::list({kMe, kPet})}}));
    EXPECT_TRUE(game.sees("icon2002") && game.sees("icon2007") && !game.sees("icon2004"));
    playRound({hit(kMe, kFoe, 900, Value::table({{g_ATK_CMD, 3}}))});
    EXPECT_TRUE(game.sees("icon2007") && !game.sees("icon2002")) << "who has used it leaves the column";
    send(S2C_FIGHT_BOUT, Value::table({{"bout", 2}}));
    EXPECT_FALSE(game.sees("icon2007"));
}

TEST_F(CommandPanel, TheRoundsTimeGoesOnWhileTheClientSleeps) {
    open();
    energy(7);
    send(S2C_FIGHT_WAIT, Value::table({{"t", 30}}));
    Clock::advance(25);
    offerPeerless("OK");  // late, as after a reconnect
    game.tap("icon1002");
    game.wait(4);
    EXPECT_EQ(toJson(game.server.received(C2S_SELWSSKILLS).at(0)), R"({"id":[1]})");

    offerSlots(E_FCMD_SPELL, {skill(1001)});
    send(S2C_FIGHT_WAIT, Value::table({{"t", 30}}));
    game.tap("cmd4");
    EXPECT_TRUE(game.sees("skill1001"));
    Clock::advance(30);
    game.wait(1.1);
    EXPECT_FALSE(game.sees("skill1001"));
}

TEST_F(CommandPanel, AComradeWhoSpendsTheEnergyTakesBackTheLastChoice) {
    open();
    energy(7);
    offerPeerless("OK");
    for (const char* icon : {"icon1002", "icon1007"}) game.tap(icon);
    energy(4, -3);
    EXPECT_TRUE(game.isTold("无双不足，无法使用"));
    EXPECT_EQ(game.textOf("mews__count"), "4/10");
    game.tap("shapebg__fight");
    deliver();
    EXPECT_EQ(toJson(game.server.received(C2S_SELWSSKILLS).at(0)), R"({"id":[1]})");
}

TEST_F(CommandPanel, TheOverlayTakesOneFingerAndLeavesTheFieldItsOwn) {
    open();
    energy(7);
    offerSlots(E_FCMD_ATTACK);
    offerPeerless("OK");
    const Node &first = *Hands::findOnScreen("icon1002"), &second = *Hands::findOnScreen("icon1007");
    const auto touch = [&](int finger, InputEvent::Kind kind, const Node& icon) {
        Director::inject({.kind = kind, .point = icon.worldBox().center(), .finger = finger});
        game.frames(2);
    };
    touch(1, InputEvent::Kind::TouchBegan, first);
    touch(2, InputEvent::Kind::TouchBegan, second);
    touch(2, InputEvent::Kind::TouchEnded, second);
    touch(1, InputEvent::Kind::TouchEnded, first);
    game.wait(0.5);
    EXPECT_EQ(first.scale().x, 1);
    EXPECT_THAT(Nodouble::overlay().Selects, ElementsAre(2));

    game.touch(chestOf(kFoe));
    EXPECT_THAT(commands(), IsEmpty()) << "the buttons are covered";
    hold(chestOf(kFoe));
    EXPECT_EQ(game.textOf("txtHp"), "生命值:1000/1000");
}

TEST_F(CommandPanel, EachOfAMatesFightersHasACornerOfItsOwn) {
    open(Value::table({{g_BF_TEAM, 1}}));
    struct Case {
        std::vector<int> places, expected, generals = {};  // who have no peerless skill
    };
    for (const auto& [places, expected, generals] :
         {Case{{2, 8}, {6, 4}}, Case{{5, 11}, {1, 4}}, Case{{11, 13}, {1, 4}}, Case{{3, 5, 14}, {1, 4, 6}},
          Case{{2, 8}, {6, 4}, {1, 3, 4, 7}}}) {
        Value fighters = Value::list(), offered = Value::list();
        const auto add = [&](int place) {
            const int index = static_cast<int>(fighters.length()) + 1;
            fighters.append(wire::fighter(index, place - 1, "弟子", g_OBJECT_PET, 102).set(g_FI_TEAMID, kOwnTeam));
            return index;
        };
        for (const int place : places) offered.append(Value::table({{"index", add(place)}, {"state", "OK"}}));
        for (const int place : generals) add(place);
        send(S2C_FIGHT_FIGHTERS, Value::table({{g_ADDF_TEAMID, kOwnTeam}, {g_ADDF_LIST, fighters}}));
        send(S2C_WS_OFFER, Value::table({{"key", offered}}));
        std::vector<int> shapes;
        for (const int place : places) shapes.push_back(Nodouble::TeamIndexChange(place, kOwnTeam));
        EXPECT_EQ(shapes, expected);
    }
}

TEST_F(CommandPanel, PeerlessTargetsAreFixedOrGoRound) {
    open();
    offerPeerless("OK");
    const std::pair<int, std::vector<int>> cases[] = {{10, {kFoe, kSecondFoe, kThirdFoe}},
                                                      {8, {kFoe}},
                                                      {17, {kFoe}},
                                                      {36, {kPet, kFriend}},
                                                      {20, {kFoe, kSecondFoe}}};
    for (const auto& [rule, targets] : cases) {
        NodoubleGetTarget(rule, 2, "目标");
        EXPECT_EQ(marked(), targets) << rule;
    }
    game.wait(0.6);
    EXPECT_THAT(marked(), ElementsAre(kFoe, kThirdFoe));

    fighter(kSecondFoe).life.deadcheck = true;
    NodoubleGetTarget(20, 2, "目标");
    game.wait(0.6);
    EXPECT_THAT(marked(), ElementsAre(kFoe, kThirdFoe)) << "a grave is no target";

    constexpr int kOneEnemy = 19;
    script("S99", Value::table({{"index", kThirdFoe}}));
    NodoubleGetTarget(kOneEnemy, 2, "目标");
    game.wait(0.6);
    EXPECT_THAT(marked(), ElementsAre(kThirdFoe)) << "whom 助战 has marked";
}

TEST_F(CommandPanel, ALongPressShowsStatusesAndSendsAnOwnOrderWithoutItsQuotes) {
    open();
    const StatusRow& status = *std::ranges::find_if(StatusConf::data(), [](auto& row) { return row.tipsicon > 0; });
    fighter(kFoe).statuses.status.emplace_back().status = status.id;
    hold(chestOf(kFoe));
    EXPECT_EQ(game.textOf("txtHp"), "生命值:1000/1000");
    EXPECT_TRUE(game.seesText(status.name) && game.seesText("永久被动"));
    game.tap("FightStatusTips__btnShow");
    script("S102", Value::table({{"0", Value::list({"先\"打\\他"})}}));
    game.shot("status_panel");
    game.tap(valueToString("order", FightCtrlConf::getCountByType(0) + 1));
    const Value order = commands().at(0);
    EXPECT_EQ(order["command"].toText(), "先打他");
    EXPECT_EQ(order["p1"].toInt(), kFoe);
    EXPECT_FALSE(game.sees("txtHp"));
}

TEST_F(CommandPanel, AnOwnOrderWithAForbiddenCharacterIsNotSaved) {
    UIManager::showUI("FightControl");
    game.type("edit0_1", "先\"打");
    game.tap("btnSave");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("指令含有非法字符"); }));
    EXPECT_TRUE(TeamOrders::mData(0).empty());

    GetPageInst("FightControl")->GetChild("edit0_1")->setText("先打");
    game.tap("btnSave");
    EXPECT_THAT(TeamOrders::mData(0), testing::ElementsAre("先打"));
}

TEST_F(CommandPanel, TheSkillsForAutomaticFightsCloseWithTheFight) {
    open();
    UIManager::callUIFunction("SkillsUI", "showUIByCombat");
    ASSERT_TRUE(game.sees("btnClear"));
    send(S2C_FIGHT_END);
    EXPECT_TRUE(game.waitUntil([&] { return !UIManager::isShow("AutoSkillConfigUI"); }));
}

TEST_F(CommandPanel, OverlappingFightersAreToldApartByAChooser) {
    open();
    offerSlots(E_FCMD_ATTACK);
    fighter(kSecondFoe).SetXY(fighter(kFoe).GetXY() + Vec2(8, 4));
    game.touch(chestOf(kFoe));
    game.shot("fighter_chooser");
    game.tap("choose12");
    EXPECT_EQ(commands().at(0)["p1"].toInt(), kSecondFoe);

    TCombatUI::showPopUp({640, 360})
        .CreateTips({.name = "山贼", .status = {{.id = StatusConf::data()[0].id, .round = 2, .maxround = 4}}});
    EXPECT_TRUE(game.seesText("生命值: ?/?") && game.seesText("持续2~4回合"));
    game.shot("fighter_tip");
}

TEST_F(CommandPanel, TheBarCopiesTheHomeButtonsWithTheirDotsAndTexts) {
    auto& countdown = *Home::getChild("btnBackpack")->add(make<Label>("00:05", 20, kWhite), 0, std::string("left"));
    open();
    Func::checkActivityUIRedCircle(true);
    EXPECT_TRUE(Hands::findOnScreen("btnShow")->child(Func::kRedCircleTag));
    game.tap("btnShow");
    game.wait(0.4);
    Func::AddRedCircle(Home::getChild("btnBackpack"));
    countdown.setText("00:04");
    game.wait(1.1);
    EXPECT_EQ(game.textOf("fightExtBar__btnBackpack__left"), "00:04");
    EXPECT_FALSE(game.sees("btnSwitchShow")) << "there are no more buttons";
    EXPECT_TRUE(Hands::findOnScreen("fightExtBar__btnBackpack")->child(Func::kRedCircleTag));
    EXPECT_FALSE(game.sees("btnPvp"));
    game.shot("fight_bar");
    game.touch({1000, 500});
    game.wait(0.4);
    EXPECT_FALSE(game.sees("btnBackpack"));
    game.tap("btnShow");
    game.wait(0.4);
    game.tap("btnBackpack");
    EXPECT_TRUE(UIManager::isShow("BackpackUI"));
    game.wait(0.4);
    EXPECT_FALSE(game.sees("fightExtBar"));
}

TEST_F(CommandPanel, AReplayIsSpedUpAndLeftWithoutAWordToTheServer) {
    const auto call = [](std::string_view fn, const Value& data) { return Value::table({{"fn", fn}, {"data", data}}); };
    videoPlay(Value::table({{"video", Value::list({call("S103", Value::table()), call("S107", lineUp())})}}));
    game.tap("rate");
    EXPECT_EQ(combat().Rate, 0.5);
    EXPECT_FALSE(game.sees("run") || game.sees("btnStarFight")) << "it can't be given up or led";
    game.server.requests.clear();
    game.tap("btnLeaveReplay");
    EXPECT_FALSE(Fights::isShown());
    EXPECT_THAT(commands(), IsEmpty());
}

TEST_F(CommandPanel, ANewPetIsIntroducedOnceAndTheCountDownSubmits) {
    open();
    energy(3);
    fighter(kPet).body.oldbody = PetsConf::getBodyid(101);
    Guide::AddPetGuide(101);
    offerPeerless("CTR");
    EXPECT_TRUE(game.sees("skDesc") && !game.sees("shapebg"));
    game.shot("peerless_introduction");
    game.touch({300, 300});
    EXPECT_TRUE(game.sees("shapebg") && !game.sees("skDesc"));
    offerPeerless("CTR");
    EXPECT_FALSE(game.sees("skDesc"));
    Nodouble::ShowFightGuide(102);
    Nodouble::addTimer();
    game.wait(6.5);
    game.shot("peerless_count_down");
    EXPECT_THAT(game.server.received(C2S_SELWSSKILLS), IsEmpty());
    game.wait(1);
    EXPECT_EQ(game.server.received(C2S_SELWSSKILLS).size(), 1);
}

TEST_F(CommandPanel, AChoiceIsSentBeforeTheRoundsTimeIsOver) {
    open();
    energy(7);
    offerPeerless("OK");
    send(S2C_FIGHT_WAIT, Value::table({{"t", 17}}));
    game.tap("icon1002");
    game.wait(8.5);
    EXPECT_THAT(game.server.received(C2S_SELWSSKILLS), IsEmpty());
    game.wait(1);
    EXPECT_EQ(toJson(game.server.received(C2S_SELWSSKILLS).at(0)), R"({"id":[1]})");
}

TEST_F(CommandPanel, TheBabyIsOfferedFirstWhenTheRoundAllowsIt) {
    BabyData::SetData(Value::table({{"1", "小宝"}, {"2", 1}, {"3", 7}}));
    open();
    offerSlots(E_FCMD_CALLUPBABY);
    game.tap("cmd6");
    game.tap("pet20004");
    EXPECT_EQ(commands().at(0)["cmd_code"].toInt(), E_CALLUPBABY);

    BabyData::SetData(Value::table({{g_BABY_KEY_SETFIGHT, 1}}));
    offerSlots(E_FCMD_ATTACK);
    game.tap("cmd6");
    EXPECT_TRUE(game.isTold("无法使用该操作")) << "the baby is out";
    open();
    offerSlots(E_FCMD_ATTACK);
    game.tap("cmd6");
    EXPECT_TRUE(game.isTold("阵营战、竞技场只按阵容出战，宝贝不上场"));
    game.shot("baby_stays_at_home");
}

TEST_F(CommandPanel, AQuickFightOffersItsSwitchAndShowsTheCardsThatTheServerSends) {
    Value begin = Value::table({{g_BF_ID, 9}, {g_BF_FIGHTTYPE, g_FIGHT_SUBTYPE_QUICK_FIGHT}, {g_BF_FIGHTSPEEDUP, 3}});
    open(begin);
    EXPECT_EQ(game.textOf("txtSpeedUp"), "正常表演");
    game.tap("btnSpeedUp");
    EXPECT_FALSE(combat().m_bSPEEDUP);
    open(begin.set(g_BF_ID, 10));  // the next fight
    EXPECT_EQ(game.textOf("txtSpeedUp"), "加速表演");
    const Value card = Value::table({{"name", "武松"}, {"body", 102}}), cards = Value::list({card, card, card});
    script("s2c_TDFightCast", Value::table({{"left", cards}, {"lpos", 1}, {"right", cards}, {"rpos", 0}}));
    const std::vector<Node*> row = combat().skilllayer->child(8881)->children();
    EXPECT_TRUE(row.at(0)->find("lock")->isVisible() && row.at(1)->find("cansel")->isVisible());
    EXPECT_FALSE(row.at(2)->find("lock")->isVisible() || row.at(2)->find("cansel")->isVisible());
    game.shot("fighter_cards");
}

TEST_F(CommandPanel, EachRoleReadsTheFirstHintsOnce) {
    const auto isHinted = [&](int64_t charid) {
        MyInfo.charid = charid;
        open(Value::table({{g_BF_ID, 9}, {g_BF_FIGHTTYPE, g_FIGHT_SUBTYPE_QUICK_FIGHT}, {g_BF_FIGHTSPEEDUP, 1}}));
        offerSlots(0xFFF);
        send(S2C_FIGHT_BOUT, Value::table({{"bout", 1}}));
        game.wait(0.5);
        return game.seesText("现在是常速，点这里就能加速");
    };
    EXPECT_TRUE(isHinted(1));
    EXPECT_FALSE(isHinted(1));
    EXPECT_TRUE(isHinted(2));
    setUserString("fightHint_btnSpeedUp", "1");  // as older versions noted it for all roles
    EXPECT_FALSE(isHinted(3));
}

TEST_F(CommandPanel, OutlivesNonsenseInEveryField) {
    open();
    for (const Value& odd :
         {Value(INT64_MAX), Value(INT32_MIN), Value(1), Value("<img="), Value::list({1, 1, 1, 1, 1, 1, 1, -5})}) {
        Value fields = Value::table();
        for (const char* name : {"1", "2", "3", "t", "id", "cd", "type", "cmdlist", "index", "state", "count", "value",
                                 "delta", "name", "body", "lpos", "bout"})
            fields.set(name, odd);
        Value message =
            Value::table({{"side", MY_SIDE}, {"key", Value::list({fields})}, {"left", Value::list({fields})}});
        for (const auto& [name, value] : fields.entries()) message.set(name, value);
        for (const MessageCode code :
             {S2C_FIGHT_SLOTS, S2C_WS_CHANGE, S2C_WS_OFFER, S2C_WS_SKILLS, S2C_FIGHT_WAIT, S2C_FIGHT_AUTO})
            send(code, message);
        for (const char* fn : {"s2c_TDFightCast", "S102"}) script(fn, message);
    }
    send(S2C_FIGHT_END);
    EXPECT_FALSE(game.sees("CombatUI"));
}

class CommandPanelOn : public testing::WithParamInterface<Size>, public CommandPanel {
protected:
    CommandPanelOn() : CommandPanel(GetParam()) {}
};

TEST_P(CommandPanelOn, AnyScreenKeepsItsPartsApart) {
    const auto shot = [&](std::string_view name) { game.shot(valueToString(name, "_", int(GetParam().width))); };
    openWithFormations();
    RememberedSkills::remember(OBJECT_HUMAN, 1001);
    offerSlots(0xFFF & ~E_FCMD_CALLUP & ~E_FCMD_CALLUPBABY, {skill(1001), skill(1002, 2)});
    send(S2C_FIGHT_WAIT, Value::table({{"t", 30}}));
    energy(6);
    game.wait(0.5);
    game.tap("btnZhen7");
    EXPECT_TRUE(game.seesText("3级鱼鳞阵"));
    shot("panel");
    std::vector<Rect> boxes;
    for (const char* name : {"mews", "cmd8", "lastSkill", "run", "chatStrip", "btnStarFight", "btnZhen3"}) {
        const Rect box = Hands::findOnScreen(name)->worldBox();
        for (const Rect& other : boxes) EXPECT_FALSE(box.intersects(other)) << name;
        boxes.push_back(box);
    }
    game.touch({300, 300});
    offerPeerless("LACK");
    game.tap("icon1002");
    game.wait(0.3);
    shot("overlay");
}

TEST_P(CommandPanelOn, AFirstHintAndTheLineThatAsksForATargetStandApart) {
    constexpr Node::Tag kBubble = 9001;
    send(S2C_FIGHT_BEGIN, Value::table({{g_BF_FIGHTTYPE, g_FIGHT_SUBTYPE_QUICK_FIGHT}, {g_BF_FIGHTSPEEDUP, 1}}));
    Value party = lineUp(), fighters = party[g_ADDF_LIST];
    fighters.append(wire::fighter(4, 2, "姬昌", g_FIGHTEROBJECT_HELPER, 4));
    send(S2C_FIGHT_FIGHTERS, party.set(g_ADDF_LIST, fighters));
    for (int bout = 0; const char* hint : {"点助战再选对手", "现在是常速"}) {
        send(S2C_FIGHT_BOUT, Value::table({{"bout", ++bout}}));
        offerSlots(0xFFF);
        game.wait(0.5);
        game.tap("cmd1");
        game.shot(valueToString("hint", bout, "_", int(GetParam().width)));
        ASSERT_TRUE(game.seesText("选择【普通攻击】目标") && game.seesText(hint)) << hint;
        const Rect asked = Hands::findOnScreen("seltips")->worldBox().grown(-3);  // the writing itself
        for (const Node* part : combatUI().Layer->child(kBubble)->children())
            EXPECT_FALSE(part->worldBox().intersects(asked)) << hint;
    }
}

INSTANTIATE_TEST_SUITE_P(, CommandPanelOn, testing::Values(Size{1280, 720}, Size{2340, 1080}, Size{1024, 768}));

}  // namespace
}  // namespace vuro
