/*
 * Leads a player through the guides as a newcomer meets them: a task starts a guide, the guide
 * highlights one control after another, and touching the highlighted place moves it on. The
 * fixture enters the world and offers the touch on the highlight and the check that no mask is
 * left; the drawn variants also take a picture of each step at several screen sizes. Several tests
 * disturb a guide by closing windows, asking questions or cutting the link, and then expect the
 * screen to be free or the step to go on. Finished guides are read from the server's record, not
 * from the client.
 */
#include "features/guide/Guide.h"

#include "config/combat/PetsConf.h"
#include "core/func/UserSettings.h"
#include "features/guide/GuideChecks.h"
#include "features/guide/GuideData.h"
#include "features/guide/GuideMarks.h"
#include "features/guide/Highlight.h"
#include "features/guide/PetGuideList.h"
#include "features/guide/TipBubble.h"
#include "features/guide/TouchLayer.h"
#include "features/home/Home.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "model/pets/PetInfoData.h"
#include "model/skills/JobSkills.h"
#include "network/NetSend.h"
#include "server/Goods.h"
#include "server/features/Session.h"
#include "support/OnlineGame.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// In the server's record the guides of these tasks are 3, 4 and 18, in this order.
constexpr int kPetTask = 2011, kSkillTask = 2019, kSecondSkillTask = 20075;

class Tutorial : public testing::Test {
protected:
    explicit Tutorial(Game::Options options = {}, int level = 35) : game(std::move(options)) {
        // Set before the world is entered, because the player starts with this level.
        game.server.options.startLevel = level;
        game.enterWorld();
        game.wait(1);
    }

    // Touches the middle of the hole in the mask. Without a hole the assertion fails the test
    // before the empty optional is read.
    void tapHighlight() {
        ASSERT_TRUE(Guide::touchRules().guideRect);
        game.touch(Guide::touchRules().guideRect->center());
        game.wait(0.5);
    }
    // Takes the pet out of the fight, so that the pet guide has something to teach.
    void restPet() {
        PetInfoData::requestFight(0);
        game.frames(3);
    }
    // Empty when no step is shown, so it can be compared without a check for null.
    std::string_view control() const { return Guide::shownStep() ? Guide::shownStep()->control : ""; }
    // All three have to be gone: the area held by the mask, the force that blocks other touches,
    // and the skip button.
    bool screenIsFree() const { return !Guide::touchRules().cRect && !Guide::state().mForce && !game.sees("btnSkip"); }
    const std::set<int>& finished() { return game.server.player().role.state<server::Unlocks>().finishedGuides; }

    OnlineGame game;
};

class DrawnTutorial : public Tutorial {
protected:
    explicit DrawnTutorial(Size frame = {1280, 720}, int level = 35)
        : Tutorial({.draw = true, .frame = frame}, level) {}

    // The controls must be the complete rest of the guide, since after the last touch the screen
    // has to be free. The pictures are numbered from 1.
    void follow(std::string_view name, std::vector<std::string_view> controls) {
        for (int step = 0; const std::string_view expected : controls) {
            ASSERT_EQ(control(), expected);
            game.wait(0.2);
            game.shot(valueToString("guide/", name, ++step));
            // Not every step has a skip button, but one that is there must not reach past the
            // lower edge of the screen.
            if (const Node* skip = Hands::findOnScreen("btnSkip")) EXPECT_GE(skip->worldBox().y, 0);
            tapHighlight();
        }
        EXPECT_TRUE(screenIsFree());
    }
};

struct SmallTutorial : DrawnTutorial {
    SmallTutorial() : DrawnTutorial({960, 640}) {}
};
struct WideNewcomer : DrawnTutorial {
    WideNewcomer() : DrawnTutorial({2340, 1080}, 1) {}
};

TEST_F(DrawnTutorial, APetIsSentIntoTheFight) {
    restPet();
    Guide::CheckTaskGuide(kPetTask);
    // The last step closes the window, so both the pet in the fight and the closed window belong
    // to the result.
    follow("pet", {"PanelPet", "PanelGuide1", "fightBtn", "btnClose"});
    EXPECT_GT(PetInfoData::getInstance().g_PET_FIGHT_OID(), 0);
    EXPECT_FALSE(UIManager::isShow("SummonBeastUI"));
    EXPECT_THAT(finished(), ElementsAre(3));
}

TEST_F(SmallTutorial, ASkillIsRaisedThoughTheButtonsWereFoldedAway) {
    // The row with the skill button is folded away, and the guide must bring it back before it can
    // point there.
    game.tap("btnFoldRow");
    game.wait(0.5);
    Guide::CheckTaskGuide(kSkillTask);
    follow("skill", {"btnSkill", "firstSkill", "btnUp", "btnClose", "btnAllLevelUp", "btnClose"});
    EXPECT_THAT(game.server.receivedScripts("c2s_skill_up"), testing::SizeIs(2)) << "one skill, then all";
    EXPECT_FALSE(UIManager::isShow("SkillsUI"));
    EXPECT_THAT(finished(), ElementsAre(4));
}

TEST_F(DrawnTutorial, AWaitingGuideIsLedInByItsLinkAndFallsBackUnheeded) {
    Guide::CheckTaskGuide(kSecondSkillTask);
    game.frames(3);
    // This guide does not start with its task; it waits until the player follows the link.
    EXPECT_EQ(control(), "");
    EXPECT_THAT(finished(), IsEmpty());
    FuncKey::goTo("guide_reset", "", kSecondSkillTask);
    EXPECT_EQ(control(), "btnSkill");
    // Left untouched for a little over five seconds, the guide withdraws. It is not finished by
    // that, and the link starts it from its first step again.
    game.wait(5.2);
    EXPECT_EQ(Guide::GetOldGuideByIdStep(), nullptr);
    FuncKey::goTo("guide_reset", "", kSecondSkillTask);
    follow("allSkills", {"btnSkill", "btnAllLevelUp", "btnClose"});
    EXPECT_THAT(finished(), ElementsAre(18));
}

TEST_F(WideNewcomer, GearIsPutOnAlsoAfterItsOfferWasDeclined) {
    server::trade(game.server.player(), {}, server::Goods::item(101100));
    ASSERT_TRUE(game.waitFor("opBtn"));
    // The offer is declined before the task begins, so the guide has no window to point into and
    // must not mask the screen.
    game.tap("PanelItem__btnClose");
    Guide::CheckTaskGuide(2005);
    EXPECT_TRUE(screenIsFree());
    FuncKey::goTo("guide_QuickUseUI", "", 2005);
    // A touch beside the button must not end the step, for the next line still expects opBtn.
    game.touch({600, 400});
    game.wait(0.5);
    follow("wear", {"opBtn"});
    EXPECT_EQ(BackpackData::getCountByItemId(101100), 0);
    EXPECT_THAT(finished(), ElementsAre(2));
}

TEST_F(Tutorial, AForcedStepHoldsBackOtherTouchesButNotTheSkipButtonOrAQuestion) {
    Guide::CheckTaskGuide(kSkillTask);
    // The touch falls outside the hole, so the backpack stays closed and the step stays the same.
    game.tap("btnBackpack");
    game.wait(0.5);
    EXPECT_FALSE(UIManager::isShow("BackpackUI"));
    EXPECT_EQ(control(), "btnSkill");

    TipsLayer::Instance().showExitUI();
    EXPECT_FALSE(game.sees("btnSkip")) << "it would cover the way out";
    game.tap("btnContinue");

    bool answered = false;
    // The question lies above the mask and must be answerable although the step is forced; the
    // step is still in force afterwards.
    TipsLayer::Instance().showWarning("问", [&] { answered = true; });
    game.tap("btn_sure");
    game.wait(0.5);
    EXPECT_TRUE(answered);
    EXPECT_TRUE(Guide::state().mForce);

    // Skipping counts as finishing, and the buttons react again.
    game.tap("btnSkip");
    game.frames(3);
    EXPECT_TRUE(screenIsFree());
    EXPECT_THAT(finished(), ElementsAre(4));
    game.tap("btnBackpack");
    EXPECT_TRUE(UIManager::isShow("BackpackUI"));
}

TEST_F(Tutorial, AQuestionIsAnsweredBeforeTheNextStepAndANoRepeatsTheStep) {
    // Money enough to raise all the skills, which is what the question below is about.
    for (const int coin : {g_COINS_MONEY, g_COINS_SP})
        server::grant(game.server.player(), server::Goods::coin(coin, 300'000));
    Guide::CheckTaskGuide(kSecondSkillTask);
    FuncKey::goTo("guide_reset", "", kSecondSkillTask);
    tapHighlight();
    // The first round answers no and must come back to btnAllLevelUp, as the assertion at the
    // start of the second round checks. The second answers yes and goes on to btnClose.
    for (const char* answer : {"btn_cancel", "btn_sure"}) {
        ASSERT_EQ(control(), "btnAllLevelUp");
        tapHighlight();
        game.wait(2);
        EXPECT_FALSE(game.sees("btnSkip")) << "it would cover the question";
        game.tap(answer);
        game.wait(1);
    }
    EXPECT_EQ(control(), "btnClose");
    EXPECT_FALSE(JobSkills::CheckCanLevelUp());
}

TEST_F(Tutorial, AStepWaitsForTheHomeScreenAndItsMaskGoesWithItsWindow) {
    // The backpack covers the home screen, so the step waits and masks nothing until it is closed.
    UIManager::showUI("BackpackUI");
    Guide::CheckTaskGuide(kSkillTask);
    EXPECT_TRUE(screenIsFree());
    game.tap("btnClose");
    game.wait(0.5);
    tapHighlight();
    ASSERT_EQ(control(), "firstSkill");
    // The window is closed by code and not by touch, and the mask over it has to go as well.
    UIManager::closeUI("SkillsUI");
    game.wait(0.5);
    EXPECT_TRUE(screenIsFree());
}

TEST_F(Tutorial, NobodyIsOrderedOutOfAWindowThatHeOpensLater) {
    restPet();
    Guide::CheckTaskGuide(kPetTask);
    // Three touches bring the guide as far as its last step, btnClose, where it is broken off.
    for (const char* next : {"PanelGuide1", "fightBtn", "btnClose"}) {
        tapHighlight();
        ASSERT_EQ(control(), next);
    }
    BasePage::CloseAll();
    game.wait(0.5);
    // Asked before and after the window opens, the guide must not resume at btnClose and send the
    // player out of a window he has opened himself.
    for (int choice = 0; choice < 3; ++choice) {
        Guide::ShowTaskGuide(true);
        UIManager::showUI("SummonBeastUI");
        game.frames(3);
        Guide::ShowTaskGuide(true);
        EXPECT_TRUE(screenIsFree());
        BasePage::CloseAll();
    }
}

TEST_F(Tutorial, AVerdictIsReadBeforeAForcedStepGoesOn) {
    Guide::CheckTaskGuide(kSkillTask);
    ASSERT_TRUE(Guide::state().mForce);
    // The verdict appears over a forced step, and its button must work through the mask; the step
    // then goes on as before.
    GetPageInst("ChallengeWin")->showSample();
    game.tap("btnOk");
    EXPECT_FALSE(UIManager::isShow("ChallengeWin"));
    tapHighlight();
    EXPECT_EQ(control(), "firstSkill");
}

TEST_F(Tutorial, ACutLinkLeavesAWayOn) {
    Guide::CheckTaskGuide(kSkillTask);
    tapHighlight();
    game.server.cut();
    game.wait(15);
    // At most five touches, so that a guide that is stuck without the server fails the test and
    // does not loop for ever.
    for (int step = 0; step < 5 && Guide::touchRules().guideRect; ++step) tapHighlight();
    EXPECT_TRUE(screenIsFree());
}

TEST_F(Tutorial, NoHoleStaysBehindWhenTheNextStepCannotBeChosen) {
    Guide::CheckTaskGuide(kSkillTask);
    // While this flag is set the next step cannot be chosen. The old hole must then go too, or it
    // would stay as a mask that leads nowhere.
    TipsLayer::Instance().showOpenBtnFlag = true;
    tapHighlight();
    EXPECT_TRUE(screenIsFree());
}

TEST_F(Tutorial, TheLowerGuideGoesFirstAndOneLeftHalfwayCountsAsFinished) {
    restPet();
    // The skill guide, 4, begins first, but the pet guide, 3, takes its place because its number
    // is lower. Guide 4 is then recorded as finished, while 3 is not.
    Guide::CheckTaskGuide(kSkillTask);
    Guide::CheckTaskGuide(kPetTask);
    EXPECT_EQ(control(), "PanelPet");
    game.tap("btnPet");  // the other button for the same
    game.wait(0.5);
    EXPECT_THAT(finished(), ElementsAre(4));
}

TEST_F(Tutorial, ABoundGuideEndsWithItsTaskAndALinkThatShowsNothingSaysItsText) {
    Guide::CheckTaskGuide(20057);
    // The text after guide_ names no window, so it is shown to the player as a message.
    FuncKey::goTo("guide_请先去找铁匠", "", 20057);
    game.wait(0.3);
    EXPECT_TRUE(game.seesText("请先去找铁匠"));
    EXPECT_FALSE(Guide::CheckGuideFunc(6));
    Guide::CheckTaskGuide(2008);
    EXPECT_EQ(Guide::state().fightlist.at(2008).size(), 2);
    // Ending the tasks must empty both lists, or hints would go on for tasks that no longer exist.
    for (const int task : {20057, 2008}) Guide::DelTaskGuide(task);
    EXPECT_THAT(Guide::state().guidelist, IsEmpty());
    EXPECT_THAT(Guide::state().fightlist, IsEmpty());

    Guide::CheckTaskGuide(16010);
    EXPECT_EQ(Guide::fightHints(false, 1).size(), 1) << "each of these fights shows it";
    EXPECT_EQ(Guide::fightHints(true, 1).size(), 1);
}

TEST_F(Tutorial, ARelogInDropsTheMaskAndTheServerKeepsOnlyRealGuides) {
    // Of these only 17 is a guide; the server must leave the other two out of its record.
    for (const int id : {17, 999, -1}) NetSendScript("c2s_guidelevel_add", Value::table({{"id", id}}));
    game.frames(3);
    EXPECT_THAT(finished(), ElementsAre(17));
    GuideData::setNewbieProcess(17, 2);
    game.frames(3);
    EXPECT_THAT(game.server.receivedScripts("setNewbieProcess"),
                ElementsAre(Value::table({{"gid", 17}, {"process", 2}})));
    Guide::CheckTaskGuide(kSkillTask);
    GameScene::Instance().clearToReLogin();
    EXPECT_TRUE(screenIsFree());
    EXPECT_THAT(Guide::state().guidelist, IsEmpty());
    // The new login has cleared the client's lists, so the 17 found below comes from the server.
    NetSendScript("c2s_guidelevel_get");
    game.frames(3);
    EXPECT_THAT(Guide::state().levellist, ElementsAre(17));
}

TEST(GuideMarks, ASmallFramePulsesAroundItsLeastSizeAndABubbleTakesTheFingerAlong) {
    Game game;
    Node& layer = *game.scene().add(make());
    const Node& frame = *Guide::GetEffect(layer, {40, 30}, 4).find("frame");
    // A set keeps each width once and in order. Over 30 frames the width moves in steps of 2
    // around 80, although the marked place is only 40 wide.
    std::set<float> widths;
    for (int i = 0; i < 30; ++i) game.frames(), widths.insert(frame.width());
    EXPECT_THAT(widths, ElementsAre(76, 78, 80, 82, 84));

    ShowNodouble::ShowGuideTips(&layer, "甲", {});
    // The second tip has to remove the first one and also the finger, which was added to the layer
    // separately.
    layer.add(Guide::GetFingerEffect(), 0, ShowNodouble::fingertag);
    ShowNodouble::ShowGuideTips(&layer, "乙", {}, 1, ShowNodouble::Arrow::LowerLeft);
    EXPECT_EQ(layer.child(ShowNodouble::fingertag), nullptr);
    EXPECT_FALSE(game.seesText("甲"));
    EXPECT_TRUE(game.seesText("乙"));
}

TEST(PetGuideList, APetIsIntroducedAsOftenAsItWasUnlocked) {
    Game game;
    // The first text cannot be read and the second holds only the leading 0, so neither introduces
    // a pet.
    for (const char* stored : {"{{{", "do local ret={[1]=0} return ret end"}) {
        setUserString("petguide", stored);
        EXPECT_FALSE(Guide::CheckPetGuide(1000203));
    }
    // Looks for the first pet below 1000 that is marked for an introduction; the assertion after
    // the loop fails if there is none.
    int petId = 100;
    while (petId < 1000 && PetsConf::isGuide(petId) != 1) ++petId;
    ASSERT_LT(petId, 1000);
    const int body = PetsConf::getPetsDataByPetId(petId)->body;
    // The 0 in the middle is not stored, while the same pet is stored twice. After the leading 0
    // the entries are therefore 2 and 3.
    for (const int unlocked : {petId, 0, petId}) Guide::AddPetGuide(unlocked);
    EXPECT_EQ(getUserString("petguide"),
              valueToString("do local ret={[1]=0,[2]=", petId, ",[3]=", petId, "} return ret end"));
    // Each successful check uses up one entry, so the two stored unlocks answer twice and the
    // third check finds nothing.
    for (const bool waits : {true, true, false}) EXPECT_EQ(Guide::CheckPetGuide(body), waits);
}

TEST(GuideTables, EveryGuideHasStepsAndEveryMaskASkipButton) {
    for (const GuideRow& guide : GuideConf::data()) EXPECT_GT(GuidestepConf::getMaxStep(guide.id), 0) << guide.guideid;
    for (const GuidestepRow& step : GuidestepConf::data())
        EXPECT_FALSE(step.constraint == step.kForced && step.msg.empty()) << step.id << "_" << step.step;
}

}  // namespace
}  // namespace vuro
