/*
 * Keeps the two cards from the server's record and works out which one is in force. The flags and
 * days are computed from the end times at each call, so a card runs out without a new record. A
 * running year card goes before the month card.
 */
#include "model/rewards/MYCardData.h"

#include "core/func/Times.h"

namespace vuro {

namespace {

int64_t daysBetween(int64_t from, int64_t to) {
    constexpr int64_t kDay = 86400;
    // A started day counts in full: 86400 seconds give 1, 86401 give 2.
    return to > from ? (to - from - 1) / kDay + 1 : 0;
}

RewardItems readGift(const Value& list) {
    RewardItems items = readRewardItems(list);
    // Both lists have the same order and length, so the index fits both. A "count" key replaces
    // the count already read, which otherwise stays.
    for (size_t i = 0; i < items.size(); ++i) items[i].count = list.items()[i]["count"].toInt64(items[i].count);
    return items;
}

}  // namespace

void MYCardData::set(const Value& record) {
    const auto taken = [&](std::string_view key) { return record[key].toInt() != 0; };
    month = {record["1"].toInt64(), taken("3"), taken("4"), readGift(record["7"]), readGift(record["8"])};
    year = {record["2"].toInt64(), taken("5"), taken("6"), readGift(record["9"]), readGift(record["10"])};
    changed();
}

MyCardInfo MYCardData::GetMyCardInfo() const {
    const int64_t now = Func::getCurServerTime();
    MyCardInfo info;
    if (year.end > now) {
        info = {MyCardInfo::Runs, Func::daysUntil(year.end)};
        // Frozen days are what is left after the year card: a month card ending three days later
        // shows 3, one ending earlier shows 0.
        if (month.end > 0) info.monthFlag = MyCardInfo::Frozen, info.monthDays = daysBetween(year.end, month.end);
    } else if (month.end > now) {
        info = {.monthFlag = MyCardInfo::Runs, .monthDays = Func::daysUntil(month.end)};
    }
    return info;
}

const MYCardData::Card* MYCardData::runningCard() const {
    const MyCardInfo info = GetMyCardInfo();
    // A frozen month card is never returned, as the year card is then the running one. Null means
    // that neither runs.
    return info.yearFlag == MyCardInfo::Runs ? &year : info.monthFlag == MyCardInfo::Runs ? &month : nullptr;
}

std::pair<bool, bool> MYCardData::CheckGetFlag() const {
    const Card* card = runningCard();
    return {card && card->dailyTaken, card && card->weeklyTaken};
}

MYCardData& myCardData() {
    static MYCardData cards;
    return cards;
}

}  // namespace vuro
