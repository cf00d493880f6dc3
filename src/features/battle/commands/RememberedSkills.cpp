#include "features/battle/commands/RememberedSkills.h"

#include "config/world/BodyIds.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "features/battle/commands/CommandState.h"
#include "world/player/ObjectManager.h"

namespace vuro::RememberedSkills {

namespace {

using Skill = std::optional<int64_t>;

constexpr int kGrades = 5, kGradeStep = 10, kDefaultFromLevel = 10;

Skill player_skillid, pet_skillid;

std::string settingKey() { return valueToString("psk_", MyInfo.charid, "_", MyInfo.serverid); }

Skill ifListed(int kind, Skill skill) { return skill > 0 && TCombatUI::CheckHasSkill(kind, *skill) ? skill : Skill(); }

Skill listedGrade(int kind, Skill skill) {
    for (int grade = 0; skill && skill < INT32_MAX && grade < kGrades; ++grade) {
        if (const Skill listed = ifListed(kind, *skill + grade * kGradeStep)) return listed;
    }
    return std::nullopt;
}

}  // namespace

void remember(int kind, int64_t skillId) {
    (kind == OBJECT_HUMAN ? player_skillid : pet_skillid) = skillId;
    if (kind == OBJECT_HUMAN) setUserString(settingKey(), std::to_string(skillId));
}

Skill getPlayerLastSk() {
    player_skillid = listedGrade(OBJECT_HUMAN, player_skillid);
    if (!player_skillid) player_skillid = ifListed(OBJECT_HUMAN, Value(getUserString(settingKey())).maybeInt64());
    if (!player_skillid && ObjectManager::myLevel() >= kDefaultFromLevel)
        player_skillid = ifListed(OBJECT_HUMAN, getDefSkillByBody(ObjectManager::myBody()));
    return player_skillid;
}

Skill getPetLastSk() { return pet_skillid = listedGrade(OBJECT_SUMMONER, pet_skillid); }

Skill lastOf(int kind) { return kind == OBJECT_HUMAN ? getPlayerLastSk() : getPetLastSk(); }

void clearPetLastSk() { pet_skillid.reset(); }

void Reset() { player_skillid = pet_skillid = std::nullopt; }

Skill getDefSkillByBody(int64_t body) {
    constexpr int64_t kByJobClass[] = {1001, 2201, 6001, 4001, 5201, 3001, 70001};
    const int role = roleNumber(body);
    return role > 0 ? Skill(kByJobClass[(role - 1) / 2]) : std::nullopt;
}

}  // namespace vuro::RememberedSkills
