#include "features/teaching/peerless/ShowNodouble.h"

#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/panel/CommandPanel.h"
#include "features/battle/panel/TCombatUI.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "features/teaching/Staging.h"
#include "features/teaching/peerless/Lesson.h"
#include "features/teaching/peerless/LessonCast.h"
#include "features/teaching/peerless/LessonMarks.h"
#include "world/tasks/TaskTalks.h"

namespace vuro::ShowNodouble {

namespace {

constexpr int kPlayer = 1, kSecondsToChoose = 25;  // nothing happens at their end

void startViewer() {
    AddTestFighter();
    Staging::showPanel();
    TCombatUI::SetAutoFightLock(true);
}

const Script& script() {
    static const Script viewer{startViewer};
    switch (lesson().scenario) {
        case kOpening: return kOpeningScript;
        case kDuel: return kDuelScript;
        case kFullLesson: return kFullScript;
        default: return viewer;
    }
}

}  // namespace

Lesson& lesson() {
    static Lesson running;
    return running;
}

void setGauge(int value, int delta, std::string key) {
    combatEvents().SetWSValue({MY_SIDE, value, delta, std::move(key)});
}

void offer(const std::vector<int>& ready, const std::vector<int>& cooling) {
    PeerlessOffer choosable;
    for (const int index : ready) choosable[index] = {"OK"};
    choosable[kPlayer].cost = kStrikeCost;  // his skill is an ordinary one elsewhere
    for (const int index : cooling) choosable[index] = {"CD", 1};
    Nodouble::ShowUI(choosable);
    combatEvents().ShowCenterTimes(kSecondsToChoose);
}

void play(std::vector<FightStep> round) {
    const int left = Nodouble::getLeftWsValue(), spent = TCombatUI::gauge().remevalue - left;
    clearMarks();
    Nodouble::Close();
    TCombatUI::ClearTimes();
    if (spent > 0) setGauge(left, -spent);
    Staging::playRound(std::move(round));
}

void endAndReport() {
    EndFightNow();
    StoryTaskData::sendTeachFight();
}

void testFight(int scenario) {
    if (scenario < kOpening || scenario > kViewer) return;
    TCombat::Show({.teachingFight = scenario});
    lesson() = {.scenario = scenario};
    if (scenario != kViewer) {
        HpBook book = AddFighter(scenario);
        lesson().ResultShow = Init(scenario, Staging::ownJobClass(), book);
    }
    script().start();
}

bool isRunning() { return lesson().scenario != 0; }

void forget() { lesson() = {}; }

void RoundEnd() { script().RoundEnd(); }

bool CheckTestFight(int iconTag) { return script().takesIcon(iconTag); }

bool CheckTestFightBtn() {
    if (!isRunning()) return true;
    script().fightPressed();
    return false;
}

void ClickNextStep() { script().ClickNextStep(); }

}  // namespace vuro::ShowNodouble
