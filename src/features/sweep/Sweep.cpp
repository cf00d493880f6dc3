/*
 * Turns the server's progress records into a sorted list of activities and sends the ids picked
 * from it back in one message. readProgress builds the map by sweep id and entriesOf joins it with
 * the config rows. An id that the map lacks stays unknown, which differs from a known count of
 * zero.
 */
#include "features/sweep/Sweep.h"

#include <algorithm>
#include <tuple>

#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"

namespace vuro::Sweep {

namespace {

std::string choiceKey() { return valueToString(MyInfo.charid, "BpBossGjData"); }

auto orderOf(const Entry& entry) {
    // False sorts before true, so unfinished entries with runs left lead, those with unknown or no
    // runs follow, and finished ones come last. Level and then sweep id break ties.
    return std::tuple(entry.isComplete(), !entry.runs || entry.runs->allowed <= 0,
                      ActivityConf::getDataById(entry.row.id)->level, entry.row.sid);
}

}  // namespace

Progress readProgress(const Value& records) {
    // The general group starts at 0 of 0, which can't be ticked. Were it absent, its runs would be
    // unknown, and unknown runs can be ticked.
    Progress progress{{SweepConf::kFirstGeneral, {}}};
    for (const auto& [key, record] : records.entries()) {
        const int sid = key.toInt();
        const Runs runs{record["100"].toInt(), record["101"].toInt()};
        if (sid < SweepConf::kFirstGeneral || sid > SweepConf::kLastGeneral) {
            if (record.isTable()) progress[sid] = runs;
            continue;
        }
        // General activities share one entry: 3 of 5 and 2 of 5 add up to 5 of 10. Negative counts
        // add nothing.
        Runs& sum = progress[SweepConf::kFirstGeneral];
        sum.done += std::max<int64_t>(runs.done, 0);
        sum.allowed += std::max<int64_t>(runs.allowed, 0);
    }
    return progress;
}

std::vector<Entry> entriesOf(const Progress& progress) {
    std::vector<Entry> entries;
    for (const SweepConf::Row& row : SweepConf::kRows) {
        if (!Activities::checkActivityOpenById(row.id) || (row.needsGuild() && Guild::GetFactionId() == 0)) continue;
        const auto runs = progress.find(row.sid);
        entries.push_back({row, runs == progress.end() ? std::nullopt : std::optional(runs->second)});
    }
    std::ranges::sort(entries, {}, orderOf);
    return entries;
}

// An answer other than "1" counts as not agreed.
bool defFactionBossGaoJi() { return getUserString(choiceKey()) == "1"; }
void setFactionBossGaoJi(bool agreed) { setUserString(choiceKey(), agreed ? "1" : "0"); }

void sweep(const std::vector<int>& sweepIds) {
    Value ids = Value::list();
    for (const int sid : sweepIds) ids.append(sid);
    NetSendScriptByArray("SDM_C2S_2", Value::table({{"ids", ids}}));
}

}  // namespace vuro::Sweep
