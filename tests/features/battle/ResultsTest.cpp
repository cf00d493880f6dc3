/*
 * Sends fight results to the client as server scripts and checks what the player then sees:
 * verdict, advice, prizes, and the questions and effects that wait behind the result page. The
 * later cases look into the data holders instead, which keep fighters' output, camp health and the
 * trial's entries. The cases share the scripted game of the fixture, and within one case the state
 * builds up from script to script, so their order matters.
 */
#include "base/Json.h"
#include "features/battle/ScriptedFight.h"
#include "features/battle/results/CampData.h"
#include "features/battle/results/DemonData.h"
#include "features/battle/results/FightData.h"
#include "model/baby/BabyData.h"
#include "model/pets/PetInfoData.h"
#include "network/Protocol.h"
#include "server/features/items/Items.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

Value json(std::string_view text) { return parseJson(text).value(); }

using FightResults = ScriptedFight;

// A status counts as a win as the number 1 or the text "1", and demon_result sends a bare 2 for
// its win. Rows with an empty verdict expect no verdict on the screen.
TEST_F(FightResults, EachResultShowsItsVerdictOrNone) {
    const struct {
        const char *message, *payload, *verdict;
    } cases[] = {
        {"s2cPKRankingResult", R"({"status": 1})", ""},
        {"s2cPKRankingResult", R"({"status": 0})", "比武失败"},
        {"s2cMissionResult", R"({"status": "1"})", "闯关胜利"},
        {"s2cDungeonResult", "{}", "副本挑战失败"},
        {"s2cHellInsresult", R"({"status": 1})", ""},
        {"S14", R"({"status": 1})", ""},
        {"S14", R"({"status": 2})", "战斗失败"},
        {"demon_result", "2", "心魔挑战胜利"},
    };
    for (const auto& [message, payload, verdict] : cases) {
        script(message, json(payload));
        EXPECT_EQ(game.sees("txtVerdict") ? game.textOf("txtVerdict") : "", verdict) << message << payload;
        // Nothing closes the page between the rows, so a new result has to take the place of the
        // last one instead of piling up on it.
        EXPECT_LE(BasePage::openPages().size(), 1u);
    }
    // The last row left its page open, which is why there is a button to tap here.
    game.tap("btnOk");
    EXPECT_FALSE(game.sees("txtVerdict"));
}

TEST_F(FightResults, ALossNamesWhatHelpsMost) {
    constexpr int kStaff = 102100, kSword = 101200, kSoul = 503;
    // What is granted stays in the bag for the later calls, so the order staff, soul, sword is
    // part of the test: the last call finds both the sword and the soul, and the sword's line must
    // come first.
    const auto adviceWith = [&](int itemId) {
        server::grant(game.server.player(), server::Goods::item(itemId));
        script("S14", json(R"({"status": 0})"));
        return game.textOf("txtAdvice");
    };
    EXPECT_THAT(adviceWith(kStaff), testing::StartsWith("亲手选招")) << "the staff is another class's";
    EXPECT_THAT(adviceWith(kSoul), testing::StartsWith("背包里的姬昌星魂还没使用，请出星将再战。\n亲手选招"));
    EXPECT_THAT(adviceWith(kSword), testing::StartsWith("背包里的铁剑还没穿上，换好装备再战。\n背包里的姬昌星魂"));
}

TEST_F(FightResults, AWinShowsWhatItBrought) {
    script("s2cMissionResult", json(R"({"status": 1, "exp": 120, "money": 30, "rewards": [{"1": 301, "3": 7}]})"));
    EXPECT_TRUE(game.seesText("经验 +120") && game.seesText("银两 +30"));
    EXPECT_EQ(Hands::findOnScreen("rewards")->childCount(), 1u);

    // The pet is found by its id 101, not its oid 9001, and -1 stands for the baby stored under
    // "1". The number 987654 matches no pet given here and adds no name, so four numbers give
    // three names.
    PetInfoData::getInstance().addPetInfo(json(R"({"oid": 9001, "id": 101, "name": "阿狸"})"));
    BabyData::SetData(json(R"({"1": "团团"})"));
    script("s2c_get_team_lineup", json(R"({"lineup": [0, 101, 987654, -1]})"));
    EXPECT_EQ(game.textOf("txtLineUp"), "出战：" + ObjectManager::myName() + "、阿狸、团团");

    // The consoling line follows `lost`, not the status, which is 1 in both results. The second
    // result also shows that the line does not linger from the first.
    script("s2cDungeonResult", json(R"({"status": 1, "verdict": "联赛惜败", "lost": 1})"));
    EXPECT_TRUE(game.seesText("胜败乃兵家常事，少侠不必气馁。"));
    script("s2cDungeonResult", json(R"({"status": 1, "verdict": "联赛胜利"})"));
    EXPECT_FALSE(game.seesText("胜败乃兵家常事，少侠不必气馁。"));
}

TEST_F(FightResults, QuestionsAndRecordsComeWhenThePrizesHaveBeenSeen) {
    const Value question = json(R"({"text": "是否继续？", "ret_fn": "c2s_confirm", "cb": 1})");
    const Value win = json(R"({"status": 1})");
    script("Confirm_Ui", question);
    ASSERT_TRUE(game.sees("btn_sure"));
    // Two wins in a row make sure that the waiting question stays hidden when one result follows
    // another.
    for (int wins = 0; wins < 2; ++wins) {
        script("s2cDungeonResult", win);
        EXPECT_FALSE(game.sees("btn_sure"));
    }
    // A question with a time limit cannot wait, so it appears over the result. Cancelling it sends
    // the first of the two c2s_confirm counted at the end.
    script("Confirm_Ui", json(R"({"text": "是否迎战？", "ret_fn": "c2s_confirm", "cb": 2, "time": 9})"));
    EXPECT_TRUE(game.seesText("是否迎战？")) << "its time runs already";
    script("s2cDungeonResult", win);
    game.tap("btn_cancel");
    game.server.player().send(S2C_PKRANKING_HIGHEST, json(R"({"coin": 20, "hst": 120, "rank": 100})"));
    game.wait(0.5);
    EXPECT_FALSE(game.sees("diamondTxt"));
    // Closing the result releases both the record and the first question, whose answer is the
    // second c2s_confirm.
    game.tap("btnOk");
    game.wait(0.5);
    EXPECT_EQ(game.textOf("diamondTxt"), "20");
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil([&] { return game.server.receivedScripts("c2s_confirm").size() == 2; }));
}

TEST_F(FightResults, ANewLevelShinesWhenThePrizesHaveBeenSeen) {
    const Node& effects = *TipsLayer::Instance().child("tipsEffectLayer");
    // Both conditions are needed: a hidden layer may still hold its effects, and a visible one may
    // be empty.
    const auto shines = [&] { return effects.isOnScreen() && effects.childCount() > 0; };
    TipsLayer::Instance().showMyLevelUp();
    game.frames(3);
    EXPECT_TRUE(shines());
    script("s2cMissionResult", json(R"({"status": 1, "rewards": [{"1": 301, "3": 7}]})"));
    // Five seconds is longer than the effect lasts at the end of this case, where it is gone 3.8
    // seconds after the tap. So it must have been held back, not just have run out behind the
    // page.
    game.wait(5);
    EXPECT_FALSE(shines());
    game.tap("btnOk");
    game.wait(0.8);
    EXPECT_TRUE(shines());
    game.wait(3);
    EXPECT_FALSE(shines());
}

TEST_F(FightResults, OutputJoinsTheListedFightersAndOutlastsTheFight) {
    open();
    send(S2C_FIGHT_END);
    // The output arrives after the end of the fight and is joined by index: 11 is in the line-up
    // and gains `dealt` beside its side, while 99 is not and must not create an entry.
    script("s2c_fight_output", json(R"([{"2": 11, "16": 7, "dealt": 40}, {"2": 99, "dealt": 1}])"));
    const auto& fighters = FightData::getInstance().getFightResult();
    EXPECT_EQ(fighters.at(wire::kFoe)["dealt"], 40);
    EXPECT_EQ(fighters.at(wire::kFoe)[g_FI_SIDE], OTHER_SIDE);
    EXPECT_FALSE(fighters.contains(99));
}

TEST_F(FightResults, CampHealthIsAShareOfTheMaximum) {
    CampData& camp = CampData::getInstance();
    // Before any data has come the share is 0, yet the pet does not count as dead.
    EXPECT_EQ(camp.getPetHpPercentByPetId(1), 0);
    EXPECT_FALSE(camp.isPetDead(1));
    // -1 means full health, 500 is capped at 100, and pet 5, which the data does not list, counts
    // as unhurt.
    camp.setPetHpData(json(R"({"1": -1, "2": 0, "3": 25, "4": 500})"));
    for (const auto& [oid, percent] : {std::pair{1, 100}, {2, 0}, {3, 25}, {4, 100}, {5, 100}})
        EXPECT_EQ(camp.getPetHpPercentByPetId(oid), percent) << oid;
    EXPECT_TRUE(camp.isPetDead(2) && !camp.isPetDead(5));
}

TEST_F(FightResults, TheTrialAsksOnceForAnEntryAndKeepsTheWounds) {
    // Entry 3 gets its own request back as data and others get an empty table, which the client
    // must treat as no data.
    game.server.replaceScript("xinmo_getEntryInfo", [](server::Player& player, const Value& asked) {
        player.script("demon_FightInfo", asked["entryid"] == 3 ? asked : Value::table());
    });
    DemonData& trial = DemonData::getInstance();
    int answered = 0;
    // The second request for 3 is answered from what the first one brought, so three calls make
    // two requests. Entry 4 has no data and its callback is not called, hence two answers.
    for (const int entry : {3, 3, 4}) {
        trial.getFightInfoByEntry(entry, [&] { ++answered; });
        deliver();
    }
    EXPECT_EQ(answered, 2);
    EXPECT_EQ(game.server.receivedScripts("xinmo_getEntryInfo").size(), 2u);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("没有数据"); }, 1));

    script("demon_DeadList",
           json(R"({"fighterinfo": {"HP": {"7": {"hp": 0, "maxhp": 9}, "8": {"hp": 5, "maxhp": 20}}}})"));
    // Zero health is death, 5 of 20 gives 0.25, and a pet that is not listed has its full share of
    // 1.
    EXPECT_TRUE(trial.isInDeadList(7) && !trial.isInDeadList(8));
    EXPECT_EQ(trial.getPetHP(8), 0.25);
    EXPECT_EQ(trial.getPetHP(9), 1);
}

}  // namespace
}  // namespace vuro
