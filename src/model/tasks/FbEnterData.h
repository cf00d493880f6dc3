#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>

#include "base/Value.h"

// The treasure and purgatory dungeons of FbEnterConf, as the server has reported them.
namespace vuro::FbEnterData {

inline constexpr int kTreasure = 1, kPurgatory = 2;

struct Entry {
    int64_t cd = 0;  // the end of the cool-down, in seconds of the local clock
    int st = 0, count = 0;
};

struct State {
    std::map<int, Entry> data;
    int selectFbId = 0, selectMissionId = 0;  // in the entry window
    std::function<void()> callback;           // runs once, after the next list
};
State& state();

void sendTreasureDungeonList();
void sendPurgatoryDungeonList();
void enterDungeonFight(int dungeon, int tier);
void s2cUpdataDungeonList(const Value& dungeons);

const Entry* getDataById(int dungeon);
std::optional<int64_t> getCdByFbId(int dungeon);
std::optional<int> getCountByFbId(int dungeon);
std::optional<int> getStateByFbId(int dungeon);
void setCd(int dungeon, int64_t time);

}  // namespace vuro::FbEnterData

namespace vuro::FbMissionData {

struct Entry {
    int count = 0;
};
constexpr std::optional<Entry> getDataById(int id) { return id == 1 ? std::optional(Entry{8}) : std::nullopt; }

}  // namespace vuro::FbMissionData
