#pragma once

#include <string>
#include <variant>
#include <vector>

#include "server/features/battle/rules/Fighter.h"

// What happened in a round, in the order in which it is shown. Fighters are named by their index.
namespace vuro::server::battle {

// One thing that happens to one fighter.
struct Change {
    enum class What {
        Life,
        Mana,
        MaxLife,
        Gains,
        Loses,
        Falls,
        FliesOff,
        Reborn,
        Dodges,
        Parries,
        Absorbs,
        Immune,
        BreaksFree,
        SealMisses,
        CurseMisses,
        DispelMisses,
        Summons,
        HasNoRoom,
        Dismisses,
        Swaps,
        Transforms,
        Says,
        ShowsSkill,
        Appears,
    };
    enum class Tag { None, Critical, Drained, Lingering, Blocked, Restored, Furious, Recoil };

    What what;
    int64_t amount = 0, now = 0, most = 0;
    Tag tag = Tag::None;
    int cause = 0;   // a status
    int covers = 0;  // whom the blow was meant for
    int id = 0;      // of the skill shown, or the new body
    int scale = 0, hue = 0;
    Status status;
    std::vector<int> fighters, locs;
    std::string text;  // what is said, or the new name
};

struct Hurt {
    int fighter;
    std::vector<Change> changes;
};

struct Attack {
    enum class Manner { Plain = 0, Named = 1, Peerless = 3, Counter = 100, Chase = 102, Pounce = 103 };

    Manner manner = Manner::Plain;
    int skill = 0, attacker = 0;
    std::vector<int> targets;  // the main one first
    std::vector<int> followers;
    bool oneByOne = false;
    int64_t lifePaid = 0, manaPaid = 0;
    int item = 0;
};

struct CallUp {
    int leaves = 0, joins = 0;
};

struct AtOnce {};     // its changes take no time
struct Lingering {};  // they are given time

struct StatusActs {
    int fighter, status;
    bool takesTime = true;
};

struct Escape {
    int fighter;
    bool succeeds;
};

struct Talk {
    int fighter;
    std::string text;
};

struct ItemFails {
    enum class Why { Missing = 1, LevelTooLow, TargetLives, TargetDead };
    int fighter;
    Why why;
};

struct Hindrance {
    enum class Why { NoMana = 100, NoLife, NoOffering, Sealed = 1000, TargetChanged = 2000 };
    int fighter;
    Why why;
};

struct Catch {
    enum class Result { Caught, Forbidden, CannotCarry, LevelTooLow, NoRoom, BadLuck };
    int fighter, target;
    Result result;
};

struct Step {
    using Deed = std::variant<Attack, CallUp, AtOnce, Lingering, StatusActs, Escape, Talk, ItemFails, Hindrance, Catch>;

    Deed deed;
    std::vector<Hurt> hurts;
};

struct RoundLog {
    std::vector<Step> steps;
    std::vector<Fighter> joiners;  // as they were when they entered the field
};

}  // namespace vuro::server::battle
