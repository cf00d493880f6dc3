#pragma once

#include <span>
#include <string_view>

#include "config/combat/baby/BabyRules.h"
#include "config/items/ItemRecord.h"

// What the player asks for the baby companion. The answer is an update of BabyData, or a notice.
namespace vuro::BabyRequests {

void rename(std::string_view name);
void setFight(bool fights);
void feed(int count);
void train(int itemId, int count);
void changeSpecialty();
void make();

void learn(int course);
void setPlan(std::span<const int> courses);
void forgetSubjectOf(int course);

void spendPoints(const BabyPoints& points);
void setAutoPlan(const BabyPoints& shares);  // all 0: none
void washPoints();

void raiseTamingSkill(int skillId);
void chooseCombatSkill(int skillId);
void giveUpCombatSkill();
void raiseCombatSkill(int skillId);
void learnFromCard(int itemId);
void raiseToSuperSkill(int skillId);  // an advanced one

// Books are named by their id and bind flag.
void mergeBooks(const ItemRecord& first, const ItemRecord& second);
void mergeAllBooks(const ItemRecord& kind);

}  // namespace vuro::BabyRequests
