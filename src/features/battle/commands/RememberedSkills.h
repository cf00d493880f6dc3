#pragma once

#include <cstdint>
#include <optional>

// The skills that the player chose last. The role's is also kept in a user setting.
namespace vuro::RememberedSkills {

void remember(int kind, int64_t skillId);

// The one that the round's slot lists, which may be a higher grade of it.
std::optional<int64_t> getPlayerLastSk();
std::optional<int64_t> getPetLastSk();
std::optional<int64_t> lastOf(int kind);

void clearPetLastSk();
void Reset();  // the setting stays

std::optional<int64_t> getDefSkillByBody(int64_t body);

}  // namespace vuro::RememberedSkills
