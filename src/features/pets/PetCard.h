#pragma once

#include <vector>

#include "model/pets/PetRecord.h"
#include "model/skills/ObjSkillData.h"

namespace vuro {

class Node;

// Fills a copy of the layout "PetCard". The figure keeps moving, and the skills stay scrolled, while they are the same.
namespace PetCard {

void showPet(Node& card, const PetRecord& pet, const std::vector<SkillRecord>& skills);
void showBaby(Node& card, const Value& baby);  // under the baby's wire keys

std::vector<SkillRecord> ownedSkills(int64_t oid);

// For testers, who open a window without a server.
Value sampleRecord();

}  // namespace PetCard

}  // namespace vuro
