/*
 * Runs a scripted teaching fight on the normal battle screen. Each bout goes from talk to an open
 * command slot, then to a round from the tables, and RoundEnd leads on to the next talk or the
 * end. The takes functions judge the player's input against the bout's lesson, and the guide
 * functions point at what to press. The health of the fighters is shared by all rounds through one
 * book.
 */
#include "features/teaching/ShowCombat.h"

#include "config/combat/fight/TestFightInfoConf.h"
#include "core/audio/AudioMananger.h"
#include "core/constants/Objects.h"
#include "core/state/RoleFlags.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/popups/PopUps.h"
#include "features/battle/scene/TCombat.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/teaching/BoutScript.h"
#include "features/teaching/FightPointers.h"
#include "features/teaching/Staging.h"
#include "ui/notice/Tell.h"
#include "world/player/ObjectManager.h"
#include "world/tasks/TaskTalks.h"

namespace vuro::ShowCombat {

namespace {

constexpr int kPlayer = 1, kTarget = 31;
constexpr int kAllButCatch = 65527;
constexpr int kTestWithAutoBout = 2, kTestThatAutoEnds = 4, kJobClassThatAttacks = 7;
constexpr int kChime = 30034;
constexpr double kArrivalSeconds = 2;

// Carries health from one round to the next; testFight empties it before a new fight.
HpBook FighterInfo;

void chime() { AudioMananger::getInstance().playEffect(kChime); }

void AddFighter(int test, int bout) {
    for (const TestFighterRow* row : testFighterConf::getFighter(test, bout)) {
        FighterInfo.enter(row->index, row->HP, row->MHP);
        TCombat::AddFighterLayer(BoutScript::recordOf(*row), true);
    }
}

void ShowBoutInfo(int bout) {
    CommandSlot slot{.type = OBJECT_HUMAN, .index = kPlayer, .cmdlist = kAllButCatch};
    // Offers the remembered skill for the player's body, if there is one, as the slot's preset.
    if (const auto skill = RememberedSkills::getDefSkillByBody(ObjectManager::myBody())) slot.value = {{*skill}};
    combat().MeIndex = kPlayer;
    Staging::beginBout(bout);
    fightResults().append({result::OpenSlot{{slot}}});
    fightResults().ParseResut();
}

void callIn(const TestFightInfoRow& line, std::function<void()> then) {
    // With nobody to call in, the talk goes on at once. Otherwise it waits 0.1 seconds for the
    // flash and 2 more for the arrival.
    if (line.talkshowindex.empty()) return then();
    Staging::flash(0.1);
    Staging::after(0.1, [&line, then] {
        for (const int index : line.talkshowindex) {
            if (TFighter* fighter = TFighter::Get(index)) fighter->marks.ShowAddFightEffect();
        }
        Staging::after(kArrivalSeconds, then);
    });
}

void ShowTalk(int test, int bout, size_t spoken = 0) {
    const auto lines = testFightInfoConf::getTalk(test, bout);
    // Once all lines are spoken, the next bout opens. Until then, the step after each line calls
    // this function again with spoken one higher.
    if (spoken == lines.size()) return ShowBoutInfo(combat().bout + 1);
    // Refers to the table's row and not to the local vector, because the delayed steps use it
    // after this function has returned. The row must stay in place until then.
    const TestFightInfoRow& line = *lines[spoken];
    Staging::speak({std::string(line.talkinfo), std::string(line.talkname), line.talkbody.entry(1), line.soundId},
                   [=, &line] { callIn(line, [=] { ShowTalk(test, bout, spoken + 1); }); });
}

void end() {
    RememberedSkills::Reset();
    EndFightNow();
    roleFlags().g_mTeachFight = true;
    roleFlags().g_mTeachFightId = ObjectManager::myCharid();
    StoryTaskData::sendTeachFight();
}

struct Lesson {
    int button = 0;
    std::string_view message, refusal;  // at the button, and at any other
};

Lesson lessonOf(int bout) {
    if (bout == 1) return {E_SPELL, "请点击技能", "选择技能"};
    // Bout 1 teaches a skill and bout 3 the automatic fight. Bout 2 depends on the class: a plain
    // attack for one, the last used skill for the others.
    if (bout > 2) return {E_AUTO, "点击自动战斗", "选择自动"};
    if (Staging::ownJobClass() == kJobClassThatAttacks) return {E_ATTACK, "点击普通攻击", "请选择普通攻击"};
    return {FightTeacher::kLastSkillButton, "点击最近使用技能", "选择最近使用技能"};
}

}  // namespace

void testFight(int test) {
    FighterInfo = {};
    // The book must be filled before the first round, since hits on a fighter it doesn't know
    // change no health.
    AddFighter(test, 0);
    Staging::showPanel();
    Home::ShowPanelHead(false);
    Staging::after(0.02, [test] { ShowTalk(test, 0); });
}

void SelectPlayer() {
    // Does nothing outside a teaching fight or while CheckResult refuses.
    if (!combat().test || !fightResults().CheckResult()) return;
    combat().choice.stopAiming();
    TCombatUI::show(TCombatUI::PanelContent::Nothing);
    Guide::RemoveEffect();
    // The round depends on the test, bout and class, not on the skill or target that the player
    // picked.
    Staging::playRound(BoutScript::roundOf(*combat().test, combat().bout, Staging::ownJobClass(), FighterInfo));
}

void RoundEnd() {
    const int test = *combat().test, bout = combat().bout;
    // Test 2 has three bouts and the others two. After bout 2, test 2 goes on to the talk of bout
    // 3, while another test ends a second later.
    bout < (test == kTestWithAutoBout ? 3 : 2) ? ShowTalk(test, bout + 1) : Staging::after(1, end);
}

bool takesButton(int code) {
    const Lesson lesson = lessonOf(combat().bout);
    if (code != lesson.button) return tell(lesson.refusal), false;
    if (code != E_AUTO) return true;
    // The automatic button is dealt with here: the round starts and automatic fighting is switched
    // on. The result is false so that the caller doesn't handle the press again.
    SelectPlayer();
    TCombatUI::SetAutoFight({.on = true, .skillId = TCombatUI::getSkillFirst(OBJECT_HUMAN)});
    return false;
}

bool takesTarget() {
    // A plain attack has no skill to check, so it is let through in the bout that teaches it.
    const bool attacks = combat().bout == 2 && Staging::ownJobClass() == kJobClassThatAttacks;
    return attacks || combat().choice.hasSkill();
}

// One class plays its skill without a target.
void skillPicked() {
    if (combat().choice.hasSkill() && Staging::ownJobClass() == kJobClassThatAttacks) SelectPlayer();
}

bool takesAutoButton() {
    const Rect corner = combatUI().fightbtn->boundingBox();
    combat().test == kTestThatAutoEnds
        ? EndFightNow()
        : TCombatUI::ShowTips("现在无法使用自动", {corner.x - 30, corner.top() + 30}, 1.5);
    // The press is used up in both cases, by ending the fight or by showing the tip.
    return false;
}

void SetSkillGuide() {
    const Lesson lesson = lessonOf(combat().bout);
    Node* button = FightPointers::commandButton(lesson.button);
    // Without the button on the panel there is neither a mark nor a sound.
    if (!button) return;
    FightPointers::pointAtButton(*button, lesson.message);
    if (lesson.button != E_AUTO) chime();
}

void SetGuideFight() {
    // From bout 3 on the fight is automatic, so there is no target to point at.
    if (combat().bout > 2 || !combat().choice.isAiming()) return;
    FightPointers::pointAtFighter(kTarget, GuidestepRow::kLeft, "请选择目标");
    chime();
}

}  // namespace vuro::ShowCombat
