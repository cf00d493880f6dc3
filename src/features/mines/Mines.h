#pragma once

#include <map>
#include <optional>

#include "base/Signal.h"
#include "base/Value.h"

// The player's mines, which are sent exploring and then yield bound gold. The server owns all of their state.
namespace vuro::Mines {

inline constexpr int mMineNumber = 8;
inline constexpr int kAll = -1;  // in place of a mine
inline constexpr int kIncomeItem = 10075;

enum class State { Locked, Idle, Exploring, Finished };

struct Mine {
    int mineId = 0;
    State mineState = State::Locked;
    int64_t digEndTime = 0;  // server time; 0: none

    bool waitsForPlayer() const { return mineState == State::Idle || mineState == State::Finished; }
    int64_t secondsLeft() const;  // of exploring; it runs a little behind the server, who is then surely done
    bool isCollectable() const;   // finished, if only by the clock
};

struct Data {
    std::optional<int> minelevel, mineexp, todayexp;
    std::map<int, Mine> mineData;  // by index, from 1
};

inline Signal<> changed;

const Data& mMineData();
Mine mine(int index);  // a locked one where there is no record
bool checkRedCircle();
int64_t getValidMoney(int id = kAll);

void askState();
void start(int index);
void startAll();
void collect(int id);

void recvData(const Value& state);
void recvUpdateData(const Value& changes);
void Reset();

void openSample();  // a few mines in all states, for testers

}  // namespace vuro::Mines
