#pragma once

#include <map>
#include <optional>

#include "engine/scene/Node.h"
#include "features/battle/fight/PendingCommand.h"
#include "features/battle/records/FightResultItem.h"
#include "features/battle/records/FighterRecord.h"

namespace vuro {

// The fight on screen. All of it starts anew with each fight; a resynchronisation keeps `begin`, the special kind and
// `m_bSPEEDUP`.
struct CombatState {
    // Null while no fight shows. The playback rate is the time scale of these layers, so whatever stands on them
    // counts its seconds at rate 1.
    Ref<Node> Layer;       // fighters, their effects and numbers
    Ref<Node> bgLayer;     // in it, behind the fighters
    Ref<Node> uiLayer;     // above it
    Ref<Node> skilllayer;  // in that: the names and pictures of skills

    BattleBegin begin;
    int bout = 0;
    int64_t mTeamId = 0;
    std::optional<int> MeIndex, MePos, PetIndex;
    bool MeReadyOK = false;
    bool bMarry = false;
    int m_iSpecialCombatType = 0;
    bool videoPlay = false;
    std::optional<int> test;  // the teaching fight that runs
    double Rate = 1;          // 0.5 plays twice as fast; set by TCombat::setRate

    std::map<int, FighterRecord> newFighter;  // until a result summons them
    std::vector<int> removeObjs;              // who have left for good, until the next round is announced
    int mResultRebornState = 0;               // in a run of rebirths: 1 its first step, 2 a middle one, 3 the last
    double mRebornMaxTime = 0;
    std::optional<int> pindex;             // of the last result accepted
    std::optional<RoundResult> nowResult;  // plays after the resynchronisation that it caused

    Ref<Node> FightMaskLayer;  // while the peerless camera runs
    int peerlessAttacker = 0;

    std::vector<int> TouchList;  // the fighters under the present touch
    Vec2 touchPos;
    bool moretouch = false;  // it has become a long press

    // The command panel's to write.
    PendingCommand choice;
    bool m_bSPEEDUP = false;
    bool selStarFight = false;
    Vec2 mews, otherws;  // where the peerless gauges have their centres

    bool isLive() const { return !videoPlay && !test; }  // the server runs it, and is answered
};

CombatState& combat();

// By the button, for the role's fights to come. Until then each begins with what its message asks for.
std::optional<bool> chosenSpeedUp();
void chooseSpeedUp(bool on);

}  // namespace vuro
