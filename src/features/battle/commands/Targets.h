#pragma once

#include <optional>
#include <vector>

// Whom a command may aim at. It only guides the player: the server judges. Fighters are named by server index.
namespace vuro::TCombatUI {

struct TargetRule {
    int side = 0, range = 0, kind = 0;
    int life = 0;  // above 0 the fallen count too; for one kind of monster, its id
    bool ignoreDeath = false;

    // Nothing for a row without targets.
    static std::optional<TargetRule> ofSkill(int64_t skillId);
    static std::optional<TargetRule> ofItem(int64_t itemId);

    bool isAutomatic() const;                             // it leaves no choice
    std::optional<int> automaticTarget(int actor) const;  // nothing when that fighter is missing
};

std::vector<int> GetTargetByIndex(int actor, const TargetRule& rule);
void GetCatchTarget();  // marks them
void SetTargetFlag(const std::vector<int>& targets,
                   bool silent = false);  // silent: they can be tapped, without markers
void ResetTargetFlag();
void stopAiming();  // taps on fighters give nothing more

}  // namespace vuro::TCombatUI
