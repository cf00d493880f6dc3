#pragma once

#include <optional>

#include "base/Signal.h"
#include "base/Value.h"

// How far the player has come in the guild's cultivation and life skills.
namespace vuro::GuildSkills {

struct Progress {
    int lvl = 0;
    std::optional<int64_t> exp, upExp;  // unknown until the server has told them
    int level = 0;                      // that the server may demand of the player
};

struct Events {
    Signal<> changed;
    Signal<int> cultivationRaised;  // the skill's id; after `changed`
};
Events& events();

Progress cultivation(int skillId);
Progress lifeSkill(int skillId);
int GetMaxLevel(int cultivationId);  // that the player's and the guild's level allow

// Whether a cultivation skill suits the job, is below that level and can be paid for.
bool checkUpgradeRedCircle(int skillId);
bool getRedCircleFlag();  // for any of them

// What the server says: lists are keyed by skill id, an update is one record.
void setCultivation(const Value& list);
void updateCultivation(const Value& record);
void setLifeSkills(const Value& list);
void updateLifeSkill(const Value& record);
void Reset();

}  // namespace vuro::GuildSkills
