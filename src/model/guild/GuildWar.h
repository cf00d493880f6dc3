#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The running match of the guild war. Times are server seconds.
namespace vuro::GuildWar {

struct FactionFightMainRecord {
    int64_t faction_Score = 0, Score = 0;
    std::optional<int64_t> start, end;
};

struct FactionFightBuffEntry {
    int id = 0;  // a skill
    int64_t expiry = 0;
};

struct BuffGroup {
    int id = 0, count = 0;
    int64_t expiry = 0;  // the earliest; 0: none
};

struct Neutral {
    bool marked = false;
    int64_t backAt = 0;
};

// Health is in per cent.
struct FactionFightCamp {
    std::optional<std::string> guildName;
    std::array<std::optional<int>, 3> guards, generals;  // by lane
    std::optional<int> commander;
    std::optional<Neutral> neutral;  // the dragon-tiger on the left, the lion-demon on the right
    std::vector<FactionFightBuffEntry> pushedBuffs, buffs;

    std::vector<BuffGroup> buffGroups() const;
};
using FactionFightSituation = std::array<FactionFightCamp, 2>;  // left and right

struct FactionFightGoal {
    std::string_view title, desc;  // in chat markup
    int x = 0, y = 0;
    std::optional<int> npcid;
};

struct Events {
    Signal<> mainChanged, campsChanged, goalsChanged;
};
Events& events();

const FactionFightMainRecord& mainRecord();
const FactionFightSituation& camps();
const std::vector<FactionFightGoal>& GetTaskData();

void SetMainData(const Value& record);
void SetFightData(const Value& situation);
void SetBuffData(const Value& push);
void SetTaskData(const Value& positions);
void ReSet();  // the goals stay
void Reset();

}  // namespace vuro::GuildWar
