#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <utility>

namespace vuro {

namespace TCombatUI {

// What a chosen target or a picker's choice completes.
enum SelectionMode {
    kRoleSkill = 1,
    kPetSkill,
    kRoleAuto,
    kPetAuto,
    kRoleAttack,
    kPetAttack,
    kCatch,
    kRoleItem = 9,
    kPetItem,
};

}  // namespace TCombatUI

// The command that is being given. While it aims, a tap on a marked fighter completes it.
class PendingCommand {
public:
    struct Content {
        int listType = 0;  // a SelectionMode
        std::optional<int64_t> SkillId, ItemId;
        int64_t ItemOid = 0;
    };

    void aim(const Content& content) { content_ = content, SelectIndex_ = true, targetflag_.clear(); }
    void mark(std::set<int> fighters) { targetflag_ = std::move(fighters); }
    void stopAiming() { SelectIndex_ = false; }
    void setCovered(bool covered) { covered_ = covered; }  // the panel is, so no tap on the field completes it

    // A picker opens; until it brings a choice, the attack that was aimed before can still be completed.
    void choose(int listType) { content_.listType = listType; }
    void returnToAttack();  // it has closed without one

    bool isAiming() const { return SelectIndex_ && !covered_; }
    bool canAimAt(int fighter) const { return targetflag_.contains(fighter); }
    const Content* operator->() const { return &content_; }
    int kind() const;       // OBJECT_HUMAN or OBJECT_SUMMONER
    bool hasSkill() const;  // besides the normal attack

private:
    Content content_;
    bool SelectIndex_ = false, covered_ = false;
    std::set<int> targetflag_;
};

}  // namespace vuro
