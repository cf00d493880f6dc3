#include "features/gifts/festival/FestivalGifts.h"

#include <algorithm>

#include "model/rewards/RewardHub.h"
#include "network/NetSend.h"

namespace vuro::FestivalGifts {

namespace {

using Gift = FestivalGiftRecord;

constexpr HubKey kEntry{RewardType::mFestivalGiftIndex, RewardType::mFestivalGiftIndex};
constexpr size_t kMostShown = 3;

std::vector<Gift> shown;

}  // namespace

const std::vector<Gift>& mListData() { return shown; }

bool isGiftValid() { return std::ranges::any_of(shown, &Gift::isClaimable); }

void claim(int activityId) { NetSendScript("JRZF_C2S_1", Value::table({{"code", 1}, {"activity_id", activityId}})); }

void recvData(const Value& records) {
    shown.clear();
    for (const auto& [key, record] : records.entries()) {
        if (record.isTable())
            shown.push_back({record["1"].toInt(), record["2"].toInt(), record["3"].toInt64(), record["4"].toInt64()});
    }
    std::ranges::stable_sort(shown, {}, [](const Gift& gift) { return std::pair(!gift.isClaimable(), gift.begtime); });
    shown.resize(std::min(shown.size(), kMostShown));
    std::erase_if(shown, [](const Gift& gift) { return !gift.isClaimable() && gift.status != Gift::kWaiting; });
    shown.empty() ? RewardHub::dropEntry(kEntry) : RewardHub::keepEntry(kEntry, isGiftValid(), "节日祝福");
}

void reset() { shown.clear(); }

}  // namespace vuro::FestivalGifts
