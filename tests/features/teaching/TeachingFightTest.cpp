/*
 * Plays the teaching fight and the hints of later fights as a new player would, and checks what
 * the guide points at and when. Each test enters with a job and level, starts a fight, and then
 * calls act again and again, which dismisses a line of speech or touches the marked place. The
 * hint seen at each such touch is collected in hints, so a test can compare the whole course of a
 * lesson with a list. Other tests leave the path on purpose, by closing windows, cutting the link
 * or letting the time run out, and check that the guide recovers or goes away.
 */
#include "core/state/RoleFlags.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/guide/Guide.h"
#include "features/guide/GuideMarks.h"
#include "features/guide/Highlight.h"
#include "network/Protocol.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/tasks/Plans.h"
#include "support/OnlineGame.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A newcomer, who dismisses every line and taps wherever the finger points.
class Pupil : public testing::Test {
protected:
    explicit Pupil(Game::Options options = {}) : game(std::move(options)) {}

    void enter(int job = 1, int level = 1) {
        // The level and the job have to be set before enterWorld, since the role comes into being
        // on the way in.
        game.server.options.startLevel = level;
        game.server.roleCreated.connect([job](server::Role& role) { role.job = job; });
        game.enterWorld();
    }
    void startTeachingFight(int id = 4) {
        // The server starts the lesson by a script message, so the client goes through its normal
        // handler.
        game.server.player().script("s2cShowUiFn", Value::table({{"uikey", "TeachingFight"}, {"id", id}}));
        game.wait(0.3);
    }
    std::string hint() const {
        // The order matters for texts that contain one another: \"选择技能\" is a part of \"请选择技能\"
        // and therefore comes last, after the longer one has had its chance. The answer is empty
        // when no message box is up or it shows none of these texts.
        for (const char* text : {"请点击技能", "请选择目标", "点击最近使用技能", "点击普通攻击", "请选择技能",
                                 "请选择召唤兽技能", "请选择自动", "选择技能"}) {
            const Node* box = Guide::messageBox();
            if (box && game.seesText(text)) return text;
        }
        return "";
    }
    // Does one thing per call: a speech goes first, and the mark is touched only when no speech is
    // open. With neither there, the call does nothing, so callers can repeat it while they wait.
    void act() {
        if (game.sees("speech")) return game.tap("speech");
        const Node* mark = Guide::GetOldGuideByIdStep();
        if (!mark) return;
        // Noted before the touch, which may already bring up the next hint.
        hints.push_back(hint());
        game.touch(mark->toWorld({}));
    }
    // Calls look before each act, so it sees the screen that the act is about to change. The limit
    // of 150 turns keeps a fight that never closes from hanging the test; the ASSERT then reports
    // it.
    void playToTheEnd(const std::function<void()>& look = [] {}) {
        for (int turn = 0; turn < 150 && Fights::isShown(); ++turn) {
            look();
            act();
            game.wait(0.5);
        }
        ASSERT_FALSE(Fights::isShown());
    }

    OnlineGame game;
    std::vector<std::string> hints;
};

class WatchedPupil : public Pupil {
protected:
    explicit WatchedPupil(Size frame = {1280, 720}) : Pupil({.draw = true, .frame = frame}) {}
};

struct NarrowPupil : WatchedPupil {
    NarrowPupil() : WatchedPupil({1024, 768}) {}
};

TEST_F(WatchedPupil, IsLedThroughTheTeachingFight) {
    enter();
    startTeachingFight();
    EXPECT_FALSE(TFighter::Get(2)->Sprite->isVisible());
    // The number is raised before use, so the first picture is fight11.
    int picture = 10, heard = 0;
    playToTheEnd([&] {
        game.shot(valueToString("teaching/fight", ++picture));
        EXPECT_FALSE(game.seesText("逃跑成功")) << "her own last words are enough";
        const Node* skill = combat().skilllayer->find("skillName");
        for (const TFighter* speaker : TFighter::all()) {
            const Rect words = speaker->marks.speechBox();
            // A speech bubble must not cover the name of the skill being used. Without a skill
            // name on screen there is nothing to compare, but the bubbles still count towards
            // heard, which proves that the check had something to look at.
            EXPECT_FALSE(skill && words.intersects(skill->worldBox())) << speaker->Name;
            heard += !words.empty();
        }
    });
    EXPECT_GT(heard, 0);
    // The whole list is compared, so an extra, missing or swapped touch fails as well as a wrong
    // text.
    EXPECT_THAT(hints, ElementsAre("请点击技能", "选择技能", "请选择目标", "点击最近使用技能", "请选择目标"));
    EXPECT_THAT(game.server.received(C2S_FIGHTCMD), IsEmpty());
    EXPECT_TRUE(game.sees("PanelHead"));
    // The first run has set the role's flag, so the same message must now have no effect.
    startTeachingFight();
    EXPECT_FALSE(Fights::isShown()) << "it is played once";
}

class PupilOfJob : public Pupil, public testing::WithParamInterface<int> {};

TEST_P(PupilOfJob, ReachesTheEnd) {
    enter(GetParam());
    ASSERT_EQ(ObjectManager::myJob(), GetParam());
    startTeachingFight();
    playToTheEnd();
    EXPECT_TRUE(roleFlags().g_mTeachFight);
}
INSTANTIATE_TEST_SUITE_P(, PupilOfJob, testing::Values(4, 5, 8, 9, 12, 13));

TEST_F(Pupil, WhoStraysIsLedBack) {
    enter();
    startTeachingFight();
    // The fight opens with talk, which is closed until the guide sets its first mark.
    while (!Guide::GetOldGuideByIdStep()) {
        UIManager::closeUI("NpcTalkUI");
        game.wait(0.5);
    }
    // Two ways to stray while the skill button is hinted: another command, and a touch near
    // fighter 31. The hint must stay at the first step.
    game.tap(valueToString("cmd", E_ESCAPE));
    game.touch(TFighter::Get(31)->GetXY() + Vec2(0, 40));
    game.wait(0.5);
    EXPECT_EQ(hint(), "请点击技能");

    // Following the hint opens the skill window. Closing that by hand must lead back to the first
    // step, not leave a hint for a window that is gone.
    act();
    game.wait(0.5);
    UIManager::closeUI("FightSkillUI");
    game.wait(0.5);
    EXPECT_EQ(hint(), "请点击技能");
    // Two steps further a target is to be chosen, and cancelling there must also go back to the
    // beginning.
    for (int i = 0; i < 2; ++i) act(), game.wait(0.5);
    game.tap("btnCancelCommand");
    game.wait(0.5);
    EXPECT_EQ(hint(), "请点击技能");
    playToTheEnd();
}

TEST_F(Pupil, WhoseLinkIsCutGetsBackToTheMap) {
    enter();
    startTeachingFight();
    // Far enough into the lesson that the cut comes in the middle of it. The fight must still play
    // to its end without the server, and afterwards the map's own buttons have to work.
    for (int i = 0; i < 12; ++i) act(), game.wait(0.5);
    game.server.cut();
    playToTheEnd();
    game.wait(10);
    EXPECT_EQ(Guide::messageBox(), nullptr);
    game.tap("btnBackpack");
    EXPECT_TRUE(UIManager::isShow("BackpackUI") && game.sees("PanelHead"));
}

TEST_F(Pupil, WhoLeavesKeepsNothingOfItAndAFightWithoutACastIsNotStaged) {
    enter();
    for (const int id : {1, 2, 3, -7}) {
        startTeachingFight(id);
        EXPECT_FALSE(Fights::isShown()) << id;
    }
    startTeachingFight();
    // Makes sure that a speech is open at the moment of leaving; otherwise the check that none
    // remains would prove nothing.
    ASSERT_TRUE(game.sees("speech"));
    Fights::leave();
    game.wait(3);
    // The flag must stay unset too: a lesson that was left does not count as played.
    EXPECT_FALSE(game.sees("speech") || roleFlags().g_mTeachFight);
    EXPECT_TRUE(game.sees("PanelHead"));
}

TEST_F(Pupil, WhoseJobLacksTheHintedSkillIsShownHisFirst) {
    constexpr int kArcher = 5;
    enter(kArcher);
    // The task's guide is set before the fight starts, so that it is there when the commands open.
    Guide::CheckTaskGuide(17508);
    server::fightMonsters(game.server.player(), {10001, 10001});
    ASSERT_TRUE(game.waitUntil([] { return Guide::GetOldGuideByIdStep() != nullptr; }));
    act();
    ASSERT_TRUE(game.waitFor("skill6001"));
    game.wait(0.5);
    ASSERT_NE(Guide::GetOldGuideByIdStep(), nullptr);
    act();
    game.wait(0.5);
    // The second touch chose the skill, so the list must have closed.
    EXPECT_FALSE(game.sees("PanelList"));
}

TEST_F(Pupil, IsShownNoTargetWhenTheTimeForCommandsIsUp) {
    const auto seesTarget = [] {
        // A target counts as shown when the guide highlights the aura of one of the fighters.
        return std::ranges::any_of(TFighter::all(), [](auto* one) { return Guide::isHighlighted(&one->auraSprite); });
    };
    enter();
    Guide::CheckTaskGuide(2008);
    server::fightMonsters(game.server.player(), {10001, 10001, 10001});
    for (int turn = 0; turn < 30 && !seesTarget(); ++turn) {
        act();
        game.wait(0.5);
    }
    ASSERT_TRUE(seesTarget());
    // Nobody acts during this wait, so the time for commands runs out with the target still
    // marked.
    game.wait(31);
    EXPECT_FALSE(seesTarget());
}

TEST_F(WatchedPupil, IsShownInALaterFightTooWhomToStrikeFirst) {
    constexpr int kWizard = 17508;
    enter(1, 12);
    // The two earlier guides are started and removed, which leaves only what they have taught. The
    // wizard's guide is then tried on a player who has been through them.
    for (const int taught : {2008, 16010}) Guide::CheckTaskGuide(taught), Guide::DelTaskGuide(taught);
    Guide::CheckTaskGuide(kWizard);
    const auto party = server::partyOf(game.server.player());  // with star generals: the foes are more
    const auto foes = server::tasks::foesOf(*server::tasks::planOf(kWizard), party);
    // With so few foes as two, a mark on the last of them would say little about the choice.
    ASSERT_GT(foes.size(), 2);
    server::startFight(game.server, {.sides = {party, foes}});
    const auto marked = [] {
        const auto all = TFighter::all();
        const auto found = std::ranges::find_if(all, [](auto* one) { return Guide::isHighlighted(&one->auraSprite); });
        return found == all.end() ? std::string() : (*found)->Name;
    };
    for (int turn = 0; turn < 30 && marked().empty(); ++turn) act(), game.wait(0.5);
    game.shot("teaching/later");
    EXPECT_EQ(hints, std::vector<std::string>({"请选择技能", "请选择技能"}));
    // The mark must be on the last foe of the plan, known here by its name.
    EXPECT_EQ(marked(), foes.back().name);
}

TEST_F(NarrowPupil, IsShownSkillTargetAndAutoInTheFightOfATask) {
    enter();
    Guide::CheckTaskGuide(2008);
    server::fightMonsters(game.server.player(), {10001, 10001, 10001});
    int picture = 0;
    for (int turn = 0; turn < 60 && hints.size() < 4; ++turn) {
        game.wait(0.5);
        if (Guide::GetOldGuideByIdStep()) game.shot(valueToString("teaching/hint", ++picture));
        act();
    }
    // The third touch is on a mark without one of the texts that hint knows, hence the empty
    // entry.
    EXPECT_THAT(hints, ElementsAre("请选择技能", "请选择技能", "", "请选择自动"));
    game.wait(0.5);
    EXPECT_EQ(Guide::messageBox(), nullptr);
}

}  // namespace
}  // namespace vuro
