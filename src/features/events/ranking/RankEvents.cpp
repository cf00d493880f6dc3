/*
 * Turns the server's ranking records and replies into typed data. setList stores the events, their
 * hub entries and a shared home shortcut. setRankInfo stores nothing: it parses a reply and hands
 * it to the listeners of replied, which must keep what they need.
 */
#include "features/events/ranking/RankEvents.h"

#include <algorithm>

#include "features/shortcuts/HomeShortcuts.h"
#include "model/rewards/RewardHub.h"

namespace vuro {

namespace {

constexpr int kShortcutGroup = 8, kShortcutIcon = 8;

RankRewardTier readTier(const Value& tier) {
    const std::span<const Value> listed = tier["3"]["2"].items();
    std::vector<Value> items(listed.begin(), listed.end());
    // The sort works on a copy, as the source is a read-only view, and is stable, so items with
    // equal keys keep the server's order.
    std::ranges::stable_sort(items, {}, [](const Value& item) { return item["5"].toInt64(); });
    Value sorted = Value::list();
    for (const Value& item : items) sorted.append(item);

    const int64_t first = tier["1"].toInt64(), last = tier["2"].toInt64();
    // A band of one position is written as a single number: 3 and 3 give "3", 4 and 10 give
    // "4~10".
    return {first == last ? valueToString(first) : valueToString(first, "~", last), readRewardItems(sorted)};
}

RankEventRecord readRecord(const Value& record) {
    RankEventRecord read{.category = record["1"], .end = record["3"].maybeInt64(), .description = record["9"].toText()};
    // Sets up the vector before the loop writes through it. An empty table thus gives an empty
    // tier list, which differs from no tiers at all.
    if (record["6"].isTable()) read.tiers.emplace();
    for (const Value& tier : record["6"].items()) read.tiers->push_back(readTier(tier));
    return read;
}

RankRow readRow(const Value& row) {
    // The values are matched to RankRow by position, so the order here must follow the order of
    // its fields.
    return {row["5"].maybeInt(), row["2"].toText(), row["4"].toText(),
            row["3"].maybeInt(), row["7"].toInt(),  row["10"]};
}

}  // namespace

int RankEventRecord::categoryIndex() const {
    const int number = category.toInt();
    return number >= 1 && number <= kCategories ? number : 1;
}

// Entries stay until the next login, also those that a later list lacks.
void RankEvents::setList(const Value& records) {
    bool any = false;
    for (const Value& record : records.items()) {
        const int64_t id = record["7"].toInt64();
        if (id == 0) continue;
        allData[id] = readRecord(record);
        RewardHub::keepEntry({RewardType::phhdIndex, id}, false, record["8"].toText());
        any = true;
    }
    // The shortcut follows the latest list alone: a list without a valid id removes it, although
    // earlier events stay in allData.
    HomeShortcuts::clearGroup(kShortcutGroup);
    if (any) HomeShortcuts::setHomeBtnData(kShortcutGroup, {.btnType = kShortcutIcon});
    HomeShortcuts::ShowHomeBtnData();
}

void RankEvents::setRankInfo(const Value& reply) {
    if (!reply.has("type") || !reply.has("top") || !reply.has("data")) return;
    // Positions count from 1, so a smaller top is raised to 1.
    RankReply read{.type = reply["type"].toInt(), .top = std::max(reply["top"].toInt(), 1)};
    for (const Value& row : reply["data"].items()) read.data.push_back(readRow(row));
    if (reply.has("own")) read.own = readRow(reply["own"]);
    replied(read);
}

RankEvents& rankEvents() {
    static RankEvents events;
    return events;
}

}  // namespace vuro
