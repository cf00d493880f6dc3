/*
 * Turns the server's records about activities into typed ones. Activity states go into a map by
 * id, and notices are matched with the text and seconds of their configured row. A festival has no
 * such row, so its record is read into a FestivalActivity, and row() then gives it the same form
 * as a configured activity.
 */
#include "model/activities/ActivityRecords.h"

#include "base/PlainName.h"
#include "core/constants/Activities.h"

namespace vuro {

namespace {

constexpr size_t kMostRewards = 40;  // a player could see no more

// Splits at "<>" and skips parts that aren't numbers: "101<>x<>205" gives 101 and 205. The limit
// counts the ids kept, not the parts read. The last part has no separator after it, and the empty
// rest ends the loop.
ActivityRow::Rewards readRewards(std::string_view joined) {
    ActivityRow::Rewards ids;
    while (!joined.empty() && ids.size() < kMostRewards) {
        const size_t end = joined.find("<>");
        if (const auto id = Value(joined.substr(0, end)).maybeInt()) ids.push_back(*id);
        joined = end == joined.npos ? "" : joined.substr(end + 2);
    }
    return ids;
}

// It becomes part of a path.
std::string pictureName(const Value& field, std::string otherwise = {}) {
    std::string name = field.toText();
    // A name that fails the check is replaced whole, not trimmed: by an empty one for the icon, by
    // "1" for the reward type.
    return isPlainName(name, "_-") ? name : otherwise;
}

}  // namespace

// The type and completeFlag keep their defaults here; Activities' store fills them in according to
// the list.
ActivityState ActivityState::from(const Value& record) {
    return {.count = record["count"].toInt(),
            .ln = record["ln"].toInt(),
            .status = record["status"].toInt(),
            .evEnd = record["evEnd"].maybeInt64()};
}

ActivityStates readActivityStates(const Value& list) {
    ActivityStates states;
    for (const auto& [key, record] : list.entries()) {
        // An entry is left out if its key isn't a number or its value isn't a table; the others
        // are still read.
        if (const auto id = key.maybeInt(); id && record.isTable()) states[*id] = ActivityState::from(record);
    }
    return states;
}

ActivityNotice ActivityNotice::from(const Value& record) {
    return {.eventid = record["1"].toInt(), .key = record["2"].toInt(), .status = record["3"].toInt()};
}

ActivityReminder ActivityReminder::of(const ActivityRow& row, int key) {
    switch (key) {
        case ActivityNotice::kEarly: return {row.tipsDesc1, row.tipsTime1};
        case ActivityNotice::kSoon: return {row.tipsDesc2, row.tipsTime2};
        case ActivityNotice::kStarted: return {row.tipsDesc3, row.tipsTime3};
        // An ended notice comes here too: zero seconds, hence no reminder.
        default: return {};
    }
}

FestivalActivity FestivalActivity::from(const Value& record) {
    const std::string time = record["16"].toText();
    // A record without "9" is worded as level 1, and one with an empty "16" as open all day.
    return {.link = record["2"].toText(),
            .name = record["4"].toText(),
            .icon = pictureName(record["8"]),
            .levelText = valueToString(record.has("9") ? record["9"] : Value(1), "级"),
            .description = record["10"].toText(),
            .timeText = time.empty() ? "全天开启" : time,
            .rewardTypeIcon = pictureName(record["20"], "1"),
            .teamForm = record["11"].toInt(),
            .weight = record["17"].toInt(),
            .state = record["18"].toInt(),
            .startTime = record["19"].toInt64(),
            .rewards = readRewards(record["15"].toText())};
}

// The level is fixed at 1; the server's wording of it goes to djxsTxt only. Team form 0 reads as
// alone or in a team, teamType_zuDui as team, anything else as alone.
ActivityRow FestivalActivity::row(int id) const {
    return {.id = id,
            .name = name,
            .type = ActivityRow::kFestival,
            .level = 1,
            .weight = weight,
            .index = id,
            .rwxsTxt = teamForm == 0                ? "单人/组队"
                       : teamForm == teamType_zuDui ? "组队"
                                                    : "单人",
            .openDesc = timeText,
            .hdsjTxt = timeText,
            .djxsTxt = levelText,
            .descContent = description,
            .icon = icon,
            .rewardTypeIcon = rewardTypeIcon,
            .dumpUrl = link,
            .reward = rewards};
}

}  // namespace vuro
