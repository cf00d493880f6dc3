/*
 * Keeps the last reported cool-down, state and count of each dungeon in one shared map and sends
 * the requests that go with them. A list from the server passes through s2cUpdataDungeonList,
 * which fills the map and then runs the step left in State::callback. The getters read that map
 * and give nothing for a dungeon that hasn't been reported.
 */
#include "model/tasks/FbEnterData.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "network/NetSend.h"

namespace vuro::FbEnterData {

State& state() {
    static State held;
    return held;
}

void sendTreasureDungeonList() { NetSendScript("sendTreasureDungeonList"); }
void sendPurgatoryDungeonList() { NetSendScript("sendPurgatoryDungeonList"); }

void enterDungeonFight(int dungeon, int tier) {
    NetSendScript("enterDungeonFight", Value::table({{"dungeonID", dungeon}, {"levelID", tier}}));
}

void s2cUpdataDungeonList(const Value& dungeons) {
    const auto now = static_cast<int64_t>(Clock::wall());
    for (const auto& [id, told] : dungeons.entries()) {
        if (!id.maybeInt() || !told.isTable()) continue;
        // The seconds that are left become an end on the local clock, so nothing has to count
        // down: 30 told at 1000 is held as 1030. A negative rest counts as 0.
        state().data[id.toInt()] = {now + std::max(told["cd"].toInt(), 0), told["st"].toInt(), told["n"].toInt()};
    }
    // The slot is emptied before the step runs, so a step may set the callback for the list after
    // this one.
    if (const auto step = std::exchange(state().callback, nullptr)) step();
}

const Entry* getDataById(int dungeon) {
    const auto found = state().data.find(dungeon);
    return found == state().data.end() ? nullptr : &found->second;
}

std::optional<int64_t> getCdByFbId(int dungeon) {
    const Entry* entry = getDataById(dungeon);
    return entry ? std::optional(entry->cd) : std::nullopt;
}

std::optional<int> getCountByFbId(int dungeon) {
    const Entry* entry = getDataById(dungeon);
    return entry ? std::optional(entry->count) : std::nullopt;
}

std::optional<int> getStateByFbId(int dungeon) {
    for (const auto& [id, held] : state().data) cclogex("Dungeon ", id, ": ", held.cd, " ", held.st, " ", held.count);
    const Entry* entry = getDataById(dungeon);
    return entry ? std::optional(entry->st) : std::nullopt;
}

void setCd(int dungeon, int64_t time) {
    // operator[] alone would create an entry for an unreported dungeon, and the getters would then
    // answer 0 instead of nothing.
    if (getDataById(dungeon)) state().data[dungeon].cd = time;
}

}  // namespace vuro::FbEnterData
