#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The boss that the guild fights together, and who has hurt it most.
namespace vuro::GuildBoss {

// A field is unset until a message has carried it.
struct State {
    std::optional<int> id, level;
    std::optional<int> boss;  // which of the day's two, from 0
    std::optional<int64_t> hp, maxhp;
    std::optional<int> canfight, fightcnt, fightmaxcnt;

    std::optional<int64_t> fightsLeft() const;
    bool isDead() const { return hp && *hp <= 0; }
};

struct Damage {
    int64_t charid = 0;
    std::string name;
    int job = 0, jobForm = 0, level = 0;
    int64_t dealt = 0;
};

struct Ranking {
    std::vector<Damage> data;
    std::optional<Damage> selfData;
    int myIndex = 0;  // from 1; 0: not listed
};

struct Events {
    Signal<> stateChanged, rankingChanged;
};
Events& events();

const State& state();
const Ranking& ranking();
bool IsCanFight();

void SetData(const Value& fields);
void setRanking(const Value& rows);  // the own row, then the others
void forgetState();
void Reset();

}  // namespace vuro::GuildBoss
