/*
 * Holds the state of the running match: the scores and times, the two camps and the goals on the
 * map. Each setter translates one kind of server table into these records and raises the matching
 * signal, after which windows read them through the getters. A full camp record replaces both
 * camps, while a buff push exchanges only one camp's pushed buffs. Grouping buffs for display
 * happens on request in buffGroups and leaves the stored lists alone.
 */
#include "model/guild/GuildWar.h"

#include <algorithm>
#include <cmath>

#include "core/func/Times.h"

namespace vuro::GuildWar {

namespace {

// Besides being keys of the camp record, these give the index into the situation: camp - kLeftCamp
// is 0 or 1, so the two must stay adjacent.
constexpr int kLeftCamp = 30, kRightCamp = 31;
constexpr int kStackingBuff = 30156, kMostStacks = 4;

struct GoalText {
    std::string_view key, title, desc;
};
constexpr GoalText kGoals[] = {
    {"42", "目标-取得比赛胜利", "前往敌方营地摧毁#green统帅</color>，赢下比赛"},
    {"43", "目标-抢夺龙虎", "抢夺#green龙虎</color>为己方人员提供爆发性伤害加成BUFF"},
    {"44", "目标-抢夺狮妖", "抢夺#green狮妖</color>为己方人员提供伤害加成BUFF"},
};

FactionFightMainRecord scores;
FactionFightSituation situation;
std::vector<FactionFightGoal> goals;

// Differences of such times can't overflow.
int64_t timeOf(const Value& seconds) { return std::max<int64_t>(seconds.toInt64(), 0); }

// Anything but a table means that nothing is known of the unit, which differs from 0%. A maximum
// that is missing or not positive counts as 1, which avoids a division by zero. Rounding up keeps
// a barely living unit visible: 1 of 500 is 0.2 and gives 1.
std::optional<int> percentOf(const Value& unit) {
    if (!unit.isTable()) return std::nullopt;
    const double most = unit["54"].toNumber() > 0 ? unit["54"].toNumber() : 1;
    return Value(std::clamp(std::ceil(unit["50"].toNumber(1) * 100 / most), 0., 100.)).toInt();
}

// Adds to the list without clearing it, because campFrom fills buffs from two fields in turn.
void appendBuffs(std::vector<FactionFightBuffEntry>& buffs, const Value& list) {
    for (const Value& entry : list.items()) buffs.push_back({entry["150"].toInt(), timeOf(entry["152"])});
}

FactionFightCamp campFrom(const Value& record, std::string_view neutralKey) {
    FactionFightCamp camp{.commander = percentOf(record["42"])};
    if (record.has("12")) camp.guildName = record["12"].toText();
    for (int lane = 0; lane < std::ssize(camp.guards); ++lane) {
        // Lanes count from 0 here and from 1 in the record.
        camp.guards[lane] = percentOf(record["40"][lane + 1]);
        camp.generals[lane] = percentOf(record["41"][lane + 1]);
    }
    if (const Value& state = record[neutralKey]; state.isTable())
        camp.neutral = Neutral{state["52"].toInt() == 1, timeOf(state["53"])};
    // Kept apart from the other buffs so that SetBuffData can replace these alone.
    appendBuffs(camp.pushedBuffs, record["1001"]);
    appendBuffs(camp.buffs, record["20"]);
    appendBuffs(camp.buffs, record["21"]);
    return camp;
}

}  // namespace

std::vector<BuffGroup> FactionFightCamp::buffGroups() const {
    std::vector<BuffGroup> groups;
    for (const auto* list : {&pushedBuffs, &buffs}) {
        // Groups stand in order of first appearance, pushed buffs first. Three entries of one id
        // that expire at 50, 40 and 60 become a count of 3 with expiry 40.
        for (const auto& [id, expiry] : *list) {
            const auto found = std::ranges::find(groups, id, &BuffGroup::id);
            BuffGroup& group = found == groups.end() ? groups.emplace_back(BuffGroup{id, 0, expiry}) : *found;
            // Six entries of the stacking buff show as 4; the entries beyond that still take part
            // in the expiry.
            if (id != kStackingBuff || group.count < kMostStacks) ++group.count;
            group.expiry = std::min(group.expiry, expiry);
        }
    }
    return groups;
}

Events& events() {
    static Events all;
    return all;
}

const FactionFightMainRecord& mainRecord() { return scores; }
const FactionFightSituation& camps() { return situation; }
const std::vector<FactionFightGoal>& GetTaskData() { return goals; }

void SetMainData(const Value& record) {
    if (!record.isTable()) return;
    // A field that the record lacks keeps its held value, so partial records can follow a full
    // one.
    scores.faction_Score = record["faction_Score"].toInt64(scores.faction_Score);
    scores.Score = record["Score"].toInt64(scores.Score);
    if (record.has("start")) scores.start = timeOf(record["start"]);
    if (record.has("end")) scores.end = timeOf(record["end"]);
    // A match with a start but no end gets the present server time as its end, which stays until a
    // record brings another.
    if (scores.start && !scores.end) scores.end = Func::getCurServerTime();
    events().mainChanged();
}

void SetFightData(const Value& record) {
    situation = {campFrom(record[kLeftCamp], "43"), campFrom(record[kRightCamp], "44")};
    events().campsChanged();
}

void SetBuffData(const Value& push) {
    const int camp = push["camp"].toInt();
    // An empty buff list or another camp number leaves the held buffs as they are; the signal is
    // raised all the same.
    if (push["buff"].length() > 0 && (camp == kLeftCamp || camp == kRightCamp)) {
        auto& pushed = situation[camp - kLeftCamp].pushedBuffs;
        pushed.clear();
        appendBuffs(pushed, push["buff"]);
    }
    events().campsChanged();
}

void SetTaskData(const Value& positions) {
    goals.clear();
    // Goals follow the order of kGoals, whatever the order of the positions, and one without a
    // position is left out. The texts are views of constants, so copies of a goal stay valid.
    for (const auto& [key, title, desc] : kGoals) {
        const Value& place = positions[key];
        if (place.isTable()) goals.push_back({title, desc, place[1].toInt(), place[2].toInt(), place[3].maybeInt()});
    }
    events().goalsChanged();
}

void ReSet() {
    // Raises no signal, and neither does Reset.
    scores = {};
    situation = {};
}

void Reset() {
    ReSet();
    goals.clear();
}

}  // namespace vuro::GuildWar
