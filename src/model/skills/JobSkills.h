#pragma once

#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "config/combat/skills/SkillRaise.h"

// The skills of the own job's tree, and raising them.
namespace vuro::JobSkills {

enum class Obstacle { None, NotLearnt, TopLevel, RoleLevel, Points, Money };  // the later, the sooner it is gone

int levelOf(int skillId);  // 0: not learnt
std::optional<SkillRaise> nextRaise(int skillId);
Obstacle obstacleTo(int skillId);

SkillRaise priceOfAll();  // what requestRaiseAll would take now; no points: nothing can be raised
bool CheckCanLevelUp();   // any skill can be raised now
bool CheckFirstSkill();   // the tree's first can

void requestRaise(int skillId);
inline void requestRaiseAll() { requestRaise(0); }

inline Value skillPlans;  // for automatic fights, as the server sent them

// An automatic fight uses these in turn, as far as they help. Without any, it uses the action chosen in the fight.
const std::vector<int>& autoSkills();
void setAutoSkills(const Value& ids);
void requestAutoSkills(const std::vector<int>& ids);  // holds at once; the server's answer may correct it
void forgetAutoSkills();
inline Signal<> autoSkillsChanged;

}  // namespace vuro::JobSkills
