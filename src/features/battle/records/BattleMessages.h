#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// What stays the same for a whole fight, also across a resynchronisation.
struct BattleBegin {
    int64_t id = 0;
    int group = 0;  // of the monsters' talk lines; 0 for none
    bool mTeam = false;
    std::optional<int> maxRound;
    int mView = 0;  // above 0: the player only watches
    std::optional<int> mFightType, mFightExtType, mFightJiHuo;
    int mMaxCount = 5;          // steps in one batch of a quick fight
    int mFightSpeedUpFlag = 0;  // 2 and 3: switched on; 0 and 2: without its button

    bool View() const { return mView > 0; }
};

struct AutoFightState {
    bool on = false;
    std::optional<int64_t> skillId, petSkillId;
};

struct SlotSkill {
    int64_t id = 0;
    int cd = 0;  // rounds of cool-down left
    std::optional<int> level;
};

struct CommandSlot {
    int type = 0;  // OBJECT_HUMAN or OBJECT_SUMMONER, as which the baby companion is filed
    int index = 0;
    int cmdlist = 0;  // E_FCMD_… bits
    std::vector<SlotSkill> value;
    bool read = false;  // the server holds this round's command already
};
using CommandSlots = std::vector<CommandSlot>;

struct GaugeChange {
    int side = 0;
    int value = 0, delta = 0;
    std::string key;
};

BattleBegin readBattleBegin(const Value& message);
AutoFightState readAutoFightState(const Value& message);
CommandSlots readCommandSlots(const Value& message);
GaugeChange readGaugeChange(const Value& message);
std::vector<int64_t> readIds(const Value& list);

// The entries whose keys are numbers or spell them, in rising order: the steps of a round, the calls of a replay.
std::vector<Value> numberedEntries(const Value& table);

}  // namespace vuro
