#pragma once

#include <cstdint>
#include <memory>
#include <optional>

namespace vuro {

// Whoever teaches in fights: features/teaching. A fight and its command interface tell each step here, and ask what the
// lesson in a teaching fight allows. The answers here are those of a fight in which nobody teaches.
class FightTeacher {
public:
    virtual ~FightTeacher() = default;

    // Pointers. A `kind` is OBJECT_HUMAN or OBJECT_SUMMONER.
    virtual void CheckCmdBtn(int /*kind*/) {}                           // its command buttons show
    virtual void ClearCmdGuide() {}                                     // a command has begun
    virtual void SetGuideFight(int /*kind*/, bool /*targetChosen*/) {}  // it needs a target
    virtual void DeleteFightGuide() {}                                  // it no longer does
    virtual void ClearSkillGuide() {}                                   // another pointer takes the buttons' place

    // The role's commands in a teaching fight.
    static constexpr int kLastSkillButton = 1001;                            // among the command codes
    virtual bool takesButton(int /*code*/) { return true; }                  // false: the lesson has answered it
    virtual std::optional<int64_t> taughtSkill(int /*kind*/) { return {}; }  // to be pointed at in the picker
    virtual void skillPicked() {}                                            // the picker has closed
    virtual bool takesTarget() { return true; }
    virtual bool playsCommand() { return false; }    // true: it plays the round; nobody else needs the command
    virtual bool takesAutoButton() { return true; }  // the corner's; false: the lesson has answered it
    virtual bool waitsForever() { return false; }

    virtual void testFight(int /*test*/) {}  // on the open battle scene
    virtual void RoundEnd() {}

    // A lesson of the peerless skills answers false to have the overlay ignore a tap.
    virtual bool CheckTestFight(int /*iconTag*/) { return true; }
    virtual bool CheckTestFightBtn() { return true; }
    virtual void ClickNextStep() {}
};

inline auto fightTeacher = std::make_unique<FightTeacher>();

}  // namespace vuro
