/*
 * Builds reward lists from two layouts of Value lists and from config gifts. In the Value lists a
 * missing count becomes 1.
 */
#include "model/rewards/RewardItem.h"

#include "config/combat/JobConf.h"
#include "config/items/ItemsConf.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

RewardItems readRewardItems(const Value& list) {
    RewardItems items;
    // The braces follow RewardItem's order, where count stands before bind, so 3 is read before 2.
    for (const Value& item : list.items())
        items.push_back({item[1].toInt(), item[3].toInt64(1), item[2].toInt(), item[4].maybeInt()});
    return items;
}

RewardItems readRecordItems(const Value& list) {
    RewardItems items;
    for (const Value& item : list.items()) {
        // "1005" wins when both keys are there.
        const Value& frame = item.has("1005") ? item["1005"] : item["100000"];
        items.push_back({item["1000"].toInt(), item["1012"].toInt64(1), item["1004"].toInt(), frame.maybeInt()});
    }
    return items;
}

RewardItems ownGiftItems(const GiftItems& gift) {
    const int jobClass = jobClassOf(OwnPlayer::getInstance().getSelfJob());
    RewardItems items;
    for (const GiftItem& item : gift) {
        // Items that ItemsConf doesn't know are left out, so the result can be shorter than the
        // gift, or empty.
        if (item.isFor(jobClass) && ItemsConf::getItemsDataByItemId(item.id))
            items.push_back({.id = item.id, .count = item.count, .frame = item.frame});
    }
    return items;
}

}  // namespace vuro
