#pragma once

#include <string>
#include <vector>

#include "base/Geometry.h"
#include "base/Signal.h"
#include "features/battle/records/BattleMessages.h"
#include "features/battle/records/FighterRecord.h"

namespace vuro {

struct FighterTipStatus {
    int64_t id = 0;
    int mc = 1;                   // stacks
    int round = 0, maxround = 0;  // fewest and most rounds left among its records
    int cnt = 1;                  // records
    bool noqs = false;            // can't be dispelled
};

struct FighterTipInfo {
    int index = 0, side = 0;
    std::string name;
    int64_t hp = -1, maxhp = -1, sp = -1, maxsp = -1;  // -1 when hidden
    std::vector<FighterTipStatus> status;
};

struct TouchedFighter {
    std::string name;
    int index = 0;
};

// What the fight tells the command interface. Each is named after the operation that answers it.
struct CombatEvents {
    // The scene stands and `combat().begin` is known; `resync`: it is the same fight, built again. Not raised for a
    // teaching fight. The panel belongs on the fight layer, beside the scene's layers and their time scale.
    Signal<bool /*resync*/> ShowUI;
    Signal<> Close;           // the scene is about to go; also before a resynchronisation
    Signal<> fightersListed;  // the peerless overlay forgets its icons
    Signal<const std::vector<Formation>&> SetZhenFaInfo;

    Signal<int /*round*/, bool /*restart*/> SetBoutValue;
    Signal<> HideZhenTips;
    Signal<const CommandSlots&> SetOpenSlot;
    Signal<int /*seconds*/> ShowCenterTimes, ShowTimes;
    Signal<> ClearTimes, HideWaitFightTips, CloseOptUI;
    Signal<const std::vector<int64_t>& /*petOids*/> SetCalledPet;
    Signal<const AutoFightState&> SetAutoFight;
    Signal<const GaugeChange&> SetWSValue;
    Signal<int /*state*/> WSState;
    Signal<> clearPetLastSk;

    Signal<int /*side*/, int64_t /*nameid*/> ShowSkillName;
    Signal<int /*fighter*/, int64_t /*nameid*/> ShowAtkSkillName;
    Signal<int /*fighter*/> peerlessUsed;

    // Touches on the field. The overlap menu stands at `place`, above a catcher whose click calls
    // TCombat::DelTipsInfo; its buttons call TCombat::chooseTouched.
    Signal<const std::vector<TouchedFighter>&, Vec2 /*place*/> ShowFightBtn;
    Signal<const FighterTipInfo&> ShowFightTips;
    Signal<int /*fighter*/> SelectPlayer;
    Signal<> DelTipsInfo, DelZhenTipsInfo;
    Signal<> ResetFightJiHuo;  // the assist command went out: the prompt goes too
};

CombatEvents& combatEvents();

}  // namespace vuro
