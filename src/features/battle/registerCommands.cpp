// The command interface: its windows, and what it does on the fight's events.

#include "core/Features.h"
#include "features/battle/Fights.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CommandPanel.h"
#include "features/battle/panel/FirstHints.h"
#include "features/battle/panel/RoundBanner.h"
#include "features/battle/panel/SkillNames.h"
#include "features/battle/panel/TCombatUI.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessColumn.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "features/battle/popups/PopUps.h"
#include "features/battle/windows/FightBtnUI.h"
#include "features/battle/windows/FightControl.h"
#include "features/battle/windows/FightItemUI.h"
#include "features/battle/windows/FightPetUI.h"
#include "features/battle/windows/FightSkillUI.h"
#include "features/battle/windows/FightStatusTips.h"
#include "features/home/Home.h"
#include "ui/page/HomeSignals.h"

namespace vuro {

namespace {

using namespace TCombatUI;

void openLayer(bool resync) {
    // A resync keeps the commands already being given. Any other opening starts from blank ones,
    // and does so before the layer is shown.
    if (!resync) commands() = {};
    ShowUI();
    SetViewCacelBtn(combat().begin.View());
    // Quitting is offered only to one who fights: with View() true the cancel button shows
    // instead, and a replay that is no View() has neither.
    SetQuit(!combat().begin.View() && !combat().videoPlay);
    SetAutoFightLock(takesCommands());
    setSpeedUp();
    Home::showStarFightBtn(takesCommands());
}

// Takes back the star fight button too, which openLayer may have shown on the home side, outside
// this layer.
void closeLayer() {
    Close();
    Home::showStarFightBtn(false);
}

// Binds what the fight reports about its rounds to the command interface. Handlers whose
// parameters match are connected directly; the lambdas adapt arguments or add a second step.
void followRounds(CombatEvents& fight) {
    fight.ShowUI.connect(openLayer);
    fight.Close.connect(closeLayer);
    // Positions noted for the previous list of fighters must not be used for the new one.
    fight.fightersListed.connect([] { Nodouble::overlay().PetIconPos.clear(); });
    fight.SetZhenFaInfo.connect(SetZhenFaInfo);
    fight.SetBoutValue.connect(SetBoutValue);
    // A second listener on the same signal: every new bout value also gives the hints a chance to
    // move on. It needs neither argument.
    fight.SetBoutValue.connect([](int, bool) { explainNext(); });
    fight.HideZhenTips.connect(HideZhenTips);
    fight.SetOpenSlot.connect(SetOpenSlot);
    fight.ShowCenterTimes.connect(ShowCenterTimes);
    fight.ShowTimes.connect(ShowTimes);
    // Clearing the countdown also ends the giving of commands, so the two cannot drift apart.
    fight.ClearTimes.connect([] {
        ClearTimes();
        endCommands();
    });
    fight.HideWaitFightTips.connect(HideWaitFightTips);
    fight.CloseOptUI.connect([] { CloseOptUI(); });
    fight.SetCalledPet.connect(SetCalledPet);
    // Turning auto fight on closes the peerless overlay before the state is shown; turning it off
    // leaves the overlay alone.
    fight.SetAutoFight.connect([](const AutoFightState& state) {
        if (state.on) Nodouble::Close();
        SetAutoFight(state);
    });
    // The gauge takes the change first, so that followEnergy runs after it.
    fight.SetWSValue.connect([](const GaugeChange& change) {
        SetWSValue(change);
        Nodouble::followEnergy();
    });
    // Kept in commands(), so it is lost with the rest on a fresh opening and at the end of a
    // fight.
    fight.WSState.connect([](int state) { commands().state = state; });
    fight.clearPetLastSk.connect(RememberedSkills::clearPetLastSk);
    fight.ShowSkillName.connect(ShowSkillName);
    fight.ShowAtkSkillName.connect(ShowAtkSkillName);
    // The signal carries a fighter's index, but SelectMoveOut wants a place, hence the lookup. An
    // unknown index and fighters of the other side are passed over.
    fight.peerlessUsed.connect([](int index) {
        const TFighter* fighter = TFighter::Get(index);
        if (fighter && fighter->nDir == MY_SIDE) Nodouble::SelectMoveOut(fighter->loc);
    });
}

void followTouches(CombatEvents& fight) {
    fight.ShowFightBtn.connect(ShowFightBtn);
    // Shown before it is filled, as with the skill window below; keep that order.
    fight.ShowFightTips.connect([](const FighterTipInfo& info) {
        FightStatusTips::getInstance().Show();
        FightStatusTips::getInstance().InitInfo(info);
    });
    fight.SelectPlayer.connect(SelectPlayer);
    fight.DelTipsInfo.connect(DelTipsInfo);
    fight.DelZhenTipsInfo.connect(DelZhenTipsInfo);
    // Besides the mark itself, this empties the selection hint and closes the tips.
    fight.ResetFightJiHuo.connect([] {
        ResetFightJiHuo();
        SetSelTips("");
        CloseTips(true);  // which may have told how
    });
}

void followCommands(CommandEvents& flow) {
    // One change redraws both the panel and the column, so whoever alters the commands only has to
    // emit contentChanged.
    flow.contentChanged.connect(drawPanel);
    flow.contentChanged.connect(arrangeColumn);
    flow.slotsOpened.connect(HideWaitFightTips);
    flow.SetSelTips.connect(SetSelTips);
    flow.skillWanted.connect([](const SkillRequest& request) {
        FightSkillUI::getInstance().Show();
        FightSkillUI::getInstance().InitData(request);
    });
    flow.itemWanted.connect([] { FightItemUI::getInstance().Show(); });
    flow.petWanted.connect([] { FightPetUI::getInstance().Show(); });
    flow.helperModeLeft.connect(showHelperIdle);
}

// Passes the home page's marks and shortcuts on to the fight's buttons, so that they follow
// changes made outside the fight.
void followHome() {
    homeSignals.activityMarked.connect([](bool red) { FightBtnUI::getInstance().SetRedData("btnActivity", red); });
    homeSignals.shortcutsChanged.connect([] { FightBtnUI::getInstance().updateUIBtn(true); });
}

}  // namespace

void registerCommands(Features& features) {
    features.window<FightSkillUI>("FightSkillUI");
    features.window<FightItemUI>("FightItemUI");
    features.window<FightPetUI>("FightPetUI");
    features.window<FightStatusTips>("FightStatusTips");
    features.window<FightControl>("FightControl");
    features.window<FightBtnUI>("FightBtnUI");
    features.frame("wushuangOffer", [](const NetMessage& frame) { Nodouble::ShowUI(readPeerlessOffer(frame.msg)); });
    // The overlay closes whether or not the frame has an index; without one, wushuangskills is not
    // called.
    features.frame("wushuangskills", [](const NetMessage& frame) {
        if (frame.msg.has("index")) wushuangskills(readIds(frame.msg["index"]));
        Nodouble::Close();
    });
    features.script("S102", TeamOrders::SetData);
    features.script("s2c_TDFightCast", AddPetFightIcons);
    features.script("s2c_TDNextFightInfo", s2c_TDNextFightInfo);
    // The connections are made once at start and not per fight; connecting again for each fight
    // would run every handler several times.
    features.start([] {
        followRounds(combatEvents());
        followTouches(combatEvents());
        followCommands(commandEvents());
        followHome();
        // Together with the reset in openLayer this keeps the commands of one fight out of the
        // next.
        Fights::events().ended.connect([] { commands() = {}; });
    });
    // The end of a fight empties only commands(); remembered skills have their own reset here.
    features.reset(ResetStage::Battle, RememberedSkills::Reset);
}

}  // namespace vuro
