#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/constants/Objects.h"
#include "server/Attributes.h"

namespace vuro::server::battle {

inline constexpr int kMeleeAttack = 100, kRangedAttack = 101;
inline constexpr int kLasting = 99;  // the rounds of a status that stays for the whole fight

enum class Kind {
    Role = OBJECT_HUMAN,
    Monster = OBJECT_MONSTER,
    Pet = OBJECT_SUMMONER,
    General = g_FIGHTEROBJECT_HELPER,
    Baby = 8
};

enum class State {
    Standing,
    Lying,     // dead, and can be revived
    FlownOff,  // dead
    Left,      // fled, caught or sent home
    Benched,   // a pet that waits to be called
};

// What passive skills give, each in per cent: a chance, or a share.
enum class Trait {
    Chase,
    Counter,
    Cripple,
    Finisher,
    Glee,
    Hidden,
    Pierce,
    Pounce,
    Rebirth,
    Recast,
    Recoil,
    Sneak,
    SpellPierce,
    SpellRecoil,
    Stagger,
    Taunt,
    Thrift,
    Venom,
};

struct Skill {
    int id = 0;
    int level = 1;
    int readyIn = 0;  // the first round after its cool-down
};

struct Status {
    int id = 0;
    int addedIn = 0, rounds = 0;  // it ends when round `addedIn + rounds` begins
    int amount = 0;               // per cent
    int giver = 0;
    int stacks = 1;
};

struct Fighter {
    Kind kind = Kind::Monster;
    std::string name;
    int level = 1;
    int body = 0;  // of the baby: its sex
    Attributes attributes;
    std::vector<Skill> skills;  // of every kind; without a normal attack it has the melee one
    int job = 0;
    int scale = 100, hue = 0;
    int lives = 1;  // of an ordinary fighter: poison and fire take their share of one
    Value looks;
    int64_t owner = 0;  // the character id; a player commands the own role and its pet or baby
    int64_t oid = 0;    // of a pet or star general
    int monsterId = 0;
    bool boss = false;
    bool hidesLife = false;
    int trueBody = 0;  // that a frenzy brings out
    int petId = 0;     // what it becomes when caught; 0: it can't be
    int petRoom = 0;   // how many more pets a role can keep
    std::string warCry;
    int talkGroup = 0;  // of the battle talk lines, when it leads
    int loc = -1;       // from 0; the battle chooses unless it is given
    State state = State::Standing;

    // The battle's own.
    int index = 0;  // from 1
    int side = 0;   // 0 challenges, 1 is challenged
    int team = 0;   // the index of its owner's role
    int summoner = 0;
    int64_t caughtBy = 0;
    bool hasEntered = false, defends = false, furious = false, lurks = false;
    std::vector<Status> statuses;
    std::map<Trait, int> traits;
    int64_t dealt = 0, taken = 0, healed = 0;

    int64_t life() const { return attributes[Attr::HP]; }
    int64_t maxLife() const { return attributes[Attr::MHP]; }
    int64_t mana() const { return attributes[Attr::JN]; }
    int64_t maxMana() const { return attributes[Attr::MJN]; }
    int lifePercent() const { return static_cast<int>(life() * 100 / maxLife()); }

    bool stands() const { return state == State::Standing; }
    bool isDead() const { return state == State::Lying || state == State::FlownOff; }
    bool isCompanion() const { return kind == Kind::Pet || kind == Kind::Baby; }
    int trait(Trait which) const { return traits.contains(which) ? traits.at(which) : 0; }

    const Skill* skill(int id) const;
    const Skill& normalAttack() const;
    const Skill* peerlessSkill() const;
    const Status* status(int id) const;
};

}  // namespace vuro::server::battle
