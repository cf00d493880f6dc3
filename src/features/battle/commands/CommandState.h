#pragma once

#include <map>
#include <optional>
#include <set>
#include <string_view>

#include "base/Signal.h"
#include "core/constants/Objects.h"
#include "features/battle/records/BattleMessages.h"
#include "features/battle/records/FighterRecord.h"

namespace vuro {

class TFighter;

// The command interface of a fight. The folder `commands` holds its state and rules, `panel` its widgets.
// A `kind` is OBJECT_HUMAN for the role and OBJECT_SUMMONER for the companion, which is the pet or the baby.
namespace TCombatUI {

inline constexpr int64_t kAutoDefend = -2, kAutoNothing = -1;  // auto actions besides skills; 0 is the normal attack

enum class PanelContent { Nothing, RoleButtons, PetButtons, RoleCancel, PetCancel, Waiting, Auto, Spectator, Replay };

struct SkillRequest {
    std::vector<SlotSkill> entries;  // the ids E_ATTACK and E_DEFENCE stand for those commands
    int mtype = 0;                   // the kind
    std::optional<int64_t> currentAuto;
    std::string_view prompt;
};

struct CommandState {
    std::map<int, CommandSlot> OpenSlot;  // by kind
    std::set<int64_t> calledPet;
    int64_t itemOfRole = 0;  // of which he uses one in this round
    bool mBabyFight = false;
    bool hasOfferedBaby = false;  // in a round of this fight
    PanelContent content = PanelContent::Nothing;

    bool autoFight = false;
    bool autoFightFlag = false;  // the lock on the corner's auto button is open
    std::optional<int64_t> skill_id, pet_skill_id;

    std::map<int, Formation> ZhenData;  // by side
    int state = 0;                      // of the peerless skills, as last reported
};

CommandState& commands();

// What the rules ask of the widgets.
struct CommandEvents {
    Signal<> contentChanged, slotsOpened;
    Signal<std::string_view> SetSelTips;
    Signal<const SkillRequest&> skillWanted;
    Signal<> itemWanted, petWanted;
    Signal<> helperModeLeft;
};

CommandEvents& commandEvents();

void show(PanelContent content);

// The round's slots.
const CommandSlot* slotOf(int kind);
bool allows(int kind, int code);
std::vector<SlotSkill> castableSkills(int kind);
int64_t normalAttackOf(int kind);
int64_t getSkillFirst(int kind);  // 0 without one
bool CheckHasSkill(int kind, int64_t skillId);
bool CheckPetHasSkill();
int GetCDBySkillId(int kind, int64_t skillId);
std::optional<int> GetLevelBySkillId(int kind, int64_t skillId);

std::optional<int> indexOf(int kind);  // the server's
const TFighter* fighterOf(int kind);
bool takesCommands();      // no watched fight, and no replay
bool isRestrictedFight();  // a wedding, or a special fight in which only skills count

// The formation grid.
int changeZhanPos(int slot);  // its place from the front, or 0
TFighter* GetActorByIndex(int side, int slot);
TFighter* GetActorByInitIndex(int side, int initialSlot);

}  // namespace TCombatUI

}  // namespace vuro
