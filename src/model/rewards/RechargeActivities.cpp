/*
 * Turns the record of a recharge or spending event into a RechargeActivity with its tiers, and
 * finds stored events by their hub entry. A tier's state is derived from its two flags whenever it
 * is asked for. Claiming sends the event's id and the tier's index and changes nothing locally.
 */
#include "model/rewards/RechargeActivities.h"

#include <algorithm>

#include "network/NetSend.h"

namespace vuro {

namespace {

Value withoutServerItems(const Value& items) {
    Value shown = Value::list();
    for (const Value& item : items.items()) {
        // The key's presence is enough to drop an item, whatever its value.
        if (!item.has("server")) shown.append(item);
    }
    return shown;
}

}  // namespace

RechargeActivity RechargeActivity::from(const Value& record) {
    RechargeActivity activity{.id = record["1"].toInt64(),
                              .kind = record["2"].toInt(),
                              .start = record["10"].toInt64(),
                              .end = record["11"].toInt64(),
                              .progress = record["20"].toInt64(),
                              .bonusCount = record["21"].toInt64(),
                              .name = record["201"].toText(),
                              .rules = record["202"].toText(),
                              .ofCarnival = record["203"]["kaiFuHuoDongType"].toInt() == 1};
    // Left unset without the key, so a missing title differs from an empty one.
    if (record.has("200")) activity.title = record["200"].toText();
    for (const Value& tier : record["100"].items()) {
        // A tier that names no amount needs 0 in the single and daily kinds and 1 in the others.
        // The bonus kind alone has its items filtered.
        activity.tiers.push_back(
            {.need = tier["1"].toInt64(activity.kind == Single || activity.kind == Daily ? 0 : 1),
             .items = readRecordItems(activity.kind == Bonus ? withoutServerItems(tier["2"]) : tier["2"]),
             .taken = tier["3"].toInt() != 0,
             .reached = tier["4"].toInt() != 0,
             .offersRecharge = tier["5"].toInt() != 0});
    }
    return activity;
}

bool RechargeActivity::hasClaimable() const {
    // CheckRecharge looks at taken first, so a tier both reached and taken doesn't count.
    return std::ranges::count(tiers, ClaimState::Claimable, CheckRecharge) > 0;
}

void RechargeActivity::claim(size_t tierIndex) const {
    NetSendScript("lpm_c2s_msg_2", Value::table({{"1", id}, {"2", tierIndex}}));
}

const RechargeActivity* RechargeActivities::find(HubKey key) const {
    const auto found = byEntry.find({key.type, key.dataId});
    // The pointer leads into the map and holds until that event is erased; adding others doesn't
    // move it.
    return found == byEntry.end() ? nullptr : &found->second;
}

RechargeActivities& rechargeActivities() {
    static RechargeActivities activities;
    return activities;
}

}  // namespace vuro
