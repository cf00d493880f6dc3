#include "features/mines/Mines.h"

#include <algorithm>

#include "core/func/Times.h"
#include "network/NetSend.h"

namespace vuro::Mines {

namespace {

constexpr int kStart = 2, kCollect = 3, kAsk = 4;
constexpr int64_t kLagSeconds = 2;

Data held;

void send(int code, std::optional<int> dongId = {}) {
    NetSendScript("SQKD_C2S_1", Value::table({{"code", code}}).set("dong_id", dongId));
}

void merge(Mine& mine, const Value& record) {
    mine.mineId = record["1"].toInt(mine.mineId);
    if (const auto state = record["2"].maybeInt())
        mine.mineState = *state >= 0 && *state <= int(State::Finished) ? State(*state) : State::Locked;
    mine.digEndTime = record["3"].toInt64(mine.digEndTime);
}

}  // namespace

int64_t Mine::secondsLeft() const {
    const int64_t now = Func::getCurServerTime() - kLagSeconds;
    return mineState == State::Exploring ? std::max(digEndTime, now) - now : 0;
}

bool Mine::isCollectable() const {
    return mineState == State::Finished || (mineState == State::Exploring && secondsLeft() == 0);
}

const Data& mMineData() { return held; }

Mine mine(int index) { return held.mineData.contains(index) ? held.mineData.at(index) : Mine{}; }

bool checkRedCircle() {
    return std::ranges::any_of(held.mineData, [](const auto& entry) { return entry.second.waitsForPlayer(); });
}

int64_t getValidMoney(int id) {
    const auto yields = [id](const auto& entry) {
        return entry.second.mineState == State::Finished && (id == kAll || entry.second.mineId == id);
    };
    return std::ranges::count_if(held.mineData, yields) * held.minelevel.value_or(0);
}

void askState() { send(kAsk); }

void start(int index) {
    send(kStart, index);
    askState();
}

void startAll() {
    bool any = false;
    for (const auto& [index, mine] : held.mineData) {
        if (mine.mineState != State::Idle) continue;
        send(kStart, index);
        any = true;
    }
    if (any) askState();
}

void collect(int id) {
    if (id != kAll) send(kCollect, id);
    for (const auto& [index, mine] : held.mineData) {
        if (id == kAll && mine.mineState == State::Finished) send(kCollect, mine.mineId);
    }
    askState();
}

void recvData(const Value& state) {
    held = {};
    recvUpdateData(state);
}

void recvUpdateData(const Value& changes) {
    if (changes.has("1")) held.minelevel = changes["1"].maybeInt();
    if (changes.has("2")) held.mineexp = changes["2"].maybeInt();
    if (changes.has("5")) held.todayexp = changes["5"].maybeInt();
    for (const auto& [key, record] : changes["3"].entries()) {
        if (const int index = key.toInt(); index >= 1 && index <= mMineNumber) merge(held.mineData[index], record);
    }
    changed();
}

void Reset() { held = {}; }

void openSample() {
    Value mines = Value::table();
    for (int index = 1; const State state : {State::Finished, State::Exploring, State::Idle, State::Exploring}) {
        mines.set(index, Value::table({{"1", index}, {"2", state}, {"3", Func::getCurServerTime() + 70 * index}}));
        ++index;
    }
    recvData(Value::table({{"1", 4}, {"2", 620}, {"5", 40}, {"3", mines}}));
}

}  // namespace vuro::Mines
