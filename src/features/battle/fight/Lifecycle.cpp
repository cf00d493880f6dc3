/*
 * Opens, rebuilds, advances and closes fights. Show and rebuild prepare a fresh CombatState and
 * give it to buildWith, which closes the fight that shows, installs the state and builds the
 * scene. An ordinary end waits for the queue: endFightAfterPlayback appends an EndFight item, and
 * a timer ends the fight if the playback takes too long. EndFightNow also gives the map back,
 * which Close alone doesn't.
 */
#include "features/battle/fight/Lifecycle.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "config/combat/fight/TestFighterConf.h"
#include "core/KMTimer.h"
#include "core/constants/Objects.h"
#include "core/state/FightState.h"
#include "core/state/RoleFlags.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fight/FightTalking.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fight/MapSide.h"
#include "features/battle/fight/QuickFight.h"
#include "features/battle/fight/Replay.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/Picking.h"
#include "features/battle/scene/TCombat.h"
#include "features/battle/windows/FightBtnUI.h"
#include "features/guide/Guide.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"
#include "world/Memory.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr std::string_view kEndGuard = "delay_endFight";
constexpr double kEndGuardSeconds = 3;
constexpr int kReportedWatchMode = 2, kLeaveWatchedFight = 13;

// Takes the state by value because Close wipes combat(): whatever should survive must have been
// copied before this call. The scene is built only after the new state is in place.
void buildWith(CombatState state) {
    TCombat::Close();
    combat() = std::move(state);
    TCombat::buildScene();
    TCombat::listenToTouches();
    if (FightBtnUI& bar = FightBtnUI::getInstance(); !bar.IsShow()) bar.Show(&sceneLayer(Layer::WinLayer));
}

// The server may name the special kind before the fight begins.
CombatState withSpecialKind() {
    CombatState state;
    state.bMarry = combat().bMarry;
    state.m_iSpecialCombatType = combat().m_iSpecialCombatType;
    return state;
}

void SetReady(const std::vector<int64_t>& autoTeams) {
    for (TFighter* fighter : TFighter::all()) {
        // Teams listed in autoTeams keep their timers; only the other human fighters on the
        // player's side lose them.
        if (fighter->nDir == MY_SIDE && fighter->body.nObjectType == g_OBJECT_HUMAN &&
            std::ranges::count(autoTeams, fighter->teamId) == 0)
            fighter->bars.hideTimer(true);
    }
}

}  // namespace

void TCombat::Show(const Opening& opening) {
    // A live or teaching fight makes the rest of a recording pointless, while a replayed one is
    // opened by that very recording.
    if (!opening.replay) dropReplay();
    CombatState state = withSpecialKind();
    state.begin = opening.begin;
    state.videoPlay = opening.replay;
    state.test = opening.teachingFight;
    if (opening.replay) state.Rate = combat().Rate;
    const int speedUp = opening.begin.mFightSpeedUpFlag;
    // Flag 0 rules speed-up out and 2 forces it. Otherwise the stored choice decides, and without
    // one 3 starts with it on and 1 with it off.
    state.m_bSPEEDUP = speedUp == 2 || (speedUp != 0 && chosenSpeedUp().value_or(speedUp == 3));
    Fights::events().began();
    leaveMapForFight();
    ++fightState().mCombatIndex;
    buildWith(std::move(state));
    // CheckFightQuick reads combat(), so this has to wait until buildWith has installed the new
    // state.
    combat().m_bSPEEDUP &= CheckFightQuick();
    Guide::skipCurGuide();
    if (!opening.teachingFight) combatEvents().ShowUI(false);
}

void TCombat::rebuild() {
    // A reference to the state that buildWith is about to wipe, so all fields are copied out of it
    // first.
    const CombatState& old = combat();
    if (!old.Layer) return Show({});
    CombatState state = withSpecialKind();
    state.begin = old.begin;
    state.videoPlay = old.videoPlay;
    state.m_bSPEEDUP = old.m_bSPEEDUP;
    state.newFighter = old.newFighter;
    state.nowResult = old.nowResult;
    buildWith(std::move(state));
    combatEvents().ShowUI(true);
}

void TCombat::Close() {
    // Otherwise the guard of this fight could fire later and end the next one.
    KMTimer::killTimer(kEndGuard);
    if (combat().Layer) combatEvents().Close();
    fightResults().clear();
    removeScene();
    combat() = {};
}

void TCombat::setBeginBout(int bout) {
    CheckMemAndClear({}, false, true);
    TFighter::settleAll();
    combat().MeReadyOK = false;
    // Set before talkAtRoundStart, whose round trigger compares its parameter with it.
    combat().bout = bout;
    combatEvents().SetBoutValue(bout, false);
    talkAtRoundStart();
    combatEvents().HideZhenTips();
    for (TFighter* fighter : TFighter::all()) {
        fighter->statuses.RoundCheckStatus();
        FighterMoves& moves = fighter->moves;
        if (moves.moveflag || moves.hurtStatus || moves.powerMe) moves.standAtHome();
    }
}

void TCombat::waittime(const result::WaitTime& wait) {
    const int64_t waited = static_cast<int64_t>(Clock::wall()) - wait.ts;
    // Takes off the time the message has spent on its way and in the queue. With t = 30, a message
    // 4 s old shows 26, one 40 s old shows 1, and a clock behind the server's can't show more than
    // 30.
    combatEvents().ShowCenterTimes(static_cast<int>(std::clamp<int64_t>(wait.t - waited, 1, wait.t)));
    if (wait.autoTeams) SetReady(*wait.autoTeams);
}

void endFightAfterPlayback() {
    // Close kills this timer, so it fires only if the EndFight item hasn't been reached in time.
    KMTimer::delayCall(kEndGuard, kEndGuardSeconds, EndFightNow);
    fightResults().append({result::EndFight{}});
    fightResults().ParseResut();
}

bool reportLeaving() {
    if (combat().begin.mView != kReportedWatchMode) return false;
    NetSendScript("L_C2S_M_40", Value::table({{"code", kLeaveWatchedFight}}));
    return true;
}

void EndFightNow() {
    // Read before Close removes the scene, so that listeners hear of an end only if a fight was
    // showing. reportLeaving likewise needs the state that Close wipes.
    const bool shown = Fights::isShown();
    reportLeaving();
    dropReplay();
    TCombat::Close();
    returnToMap();
    if (std::exchange(g_LSZBVideo, false)) callUIFunction("KuaFuLSZBUI", "ShowByFight");
    callUIFunction("XycmTipsUI", "checkGotoHouse");
    if (shown) Fights::events().ended();
}

void breakOffFight() {
    TCombat::setRate(TCombat::DefaultRate);
    // With another mode than the reported one, reportLeaving in EndFightNow sends nothing.
    combat().begin.mView = 0;
    combat().videoPlay = false;
    EndFightNow();
}

void showTeachingFight(std::optional<int> id) {
    cclogex("showTeachingFight==========================id:", id);
    const int fight = id.value_or(1);
    // A fight that is flagged as taught, or has no fighters configured, isn't shown; the task is
    // reported at once instead.
    if (roleFlags().g_mTeachFight || testFighterConf::getFighter(fight, 0).empty()) {
        StoryTaskData::sendTeachFight();
        return;
    }
    TCombat::Show({.teachingFight = fight});
    fightTeacher->testFight(fight);
    JournalHttp::fakeFightId = fight;
    JournalHttp::movieFakeFightLog(Value::table({{"movie_type", "fake-fight"}, {"movie_id", fight}, {"caozuo", 0}}));
}

}  // namespace vuro
