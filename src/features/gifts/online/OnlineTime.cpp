#include "features/gifts/online/OnlineTime.h"

#include <algorithm>

#include "base/Clock.h"
#include "core/func/Times.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/activities/Activities.h"
#include "model/rewards/RewardHub.h"
#include "network/NetSend.h"
#include "ui/kit/RedCircle.h"

namespace vuro::OnlineTime {

namespace {

constexpr int kType = RewardType::mBtnIndexOnline;  // also the entry's id, and the shortcut's group and icon
constexpr HubKey kEntry{kType, kType};
constexpr int kFestival = 1603;
constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;

struct State {
    int64_t onlinetime = 0, maxTime = 0;
    std::map<int, OnlineReward> rewards;
    std::optional<int64_t> mRecvSvrDataTime;
} mRewardsInfo;

int64_t secondsSinceMidnight() {
    const std::tm now = Clock::localTime(double(Func::getCurServerTime()));
    return now.tm_hour * kHour + now.tm_min * kMinute + now.tm_sec;
}

bool isOn() { return Activities::jrData().contains(kFestival); }

void keepHomeButton() {
    if (!isOn() || (isKnown() && isOnlineDone())) {
        HomeShortcuts::delHomeBtnData(kType, kType, true);
    } else if (!HomeShortcuts::isHomeBtnDataExist(kType, kType)) {
        HomeShortcuts::setHomeBtnData(kType, {.btnType = kType});
        HomeShortcuts::ShowHomeBtnData();
    }
    updateHomeBtnRedCircle();
}

}  // namespace

bool isKnown() { return mRewardsInfo.mRecvSvrDataTime.has_value(); }

const std::map<int, OnlineReward>& rewards() { return mRewardsInfo.rewards; }

int64_t secondsOnline() {
    if (!isKnown()) return 0;
    const int64_t counted = mRewardsInfo.onlinetime + int64_t(Clock::wall()) - *mRewardsInfo.mRecvSvrDataTime;
    return std::clamp<int64_t>(counted, 0, secondsSinceMidnight());
}

bool getRedCircleState() {
    return std::ranges::any_of(rewards(), [](const auto& slot) { return slot.second.state == ClaimState::Claimable; });
}

bool isOnlineDone() {
    for (int slot = 1; rewards().contains(slot); ++slot) {
        if (rewards().at(slot).state != ClaimState::Claimed) return false;
    }
    return true;
}

BarPlace placeOnBar(int64_t seconds) {
    if (seconds <= 0) return {};
    const auto share = [seconds](int64_t from, int64_t to) {
        return from < to ? std::clamp(double(seconds - from) / double(to - from), 0.0, 1.0) : 0;
    };
    for (const auto& [slot, reward] : rewards()) {
        if (seconds <= std::max(reward.begTime, reward.endTime)) return {slot, share(reward.begTime, reward.endTime)};
    }
    return {mMaxItemNum + 1, share(mRewardsInfo.maxTime, kDay)};
}

std::string timeLeftText(int64_t seconds) {
    constexpr std::pair<int64_t, const char*> kUnits[] = {{kDay, "天"}, {kHour, "小时"}, {kMinute, "分钟"}};
    const auto text = [](int64_t number, const char* unit) {
        return valueToString("<color=0xD8281CFF>", number, "</color>", unit);
    };
    for (const auto& [length, unit] : kUnits) {
        if (seconds > length) return text(seconds / length, unit);
    }
    return text(std::max<int64_t>(seconds, 0), "秒");
}

void askData() { NetSendScript("OR_C2S_1", Value::table({{"code", 1}})); }

void claim(int slot) { NetSendScript("OR_C2S_1", Value::table({{"code", 2}, {"id", slot}})); }

void recvData(const Value& record) {
    mRewardsInfo = {.onlinetime = record["1"].toInt(), .mRecvSvrDataTime = int64_t(Clock::wall())};
    int64_t before = 0;
    for (int slot = 1; slot <= mMaxItemNum; ++slot) {
        const Value& reward = record["2"][slot];
        if (!reward.isTable()) continue;
        const int64_t threshold = reward["1"].toInt() * kMinute;
        const int status = reward["3"].toInt();
        mRewardsInfo.rewards[slot] = {std::exchange(before, threshold),
                                      threshold,
                                      {reward["2"].toInt(), reward["4"].toInt64()},
                                      status == 1 || status == 2 ? ClaimState(status) : ClaimState::NotReached};
        mRewardsInfo.maxTime = std::max(mRewardsInfo.maxTime, threshold);
    }
    RewardHub::updateAwardTypeRed(kEntry.type, getRedCircleState(), kEntry.dataId);
    RewardHub::updateRewardUI(kEntry);
    keepHomeButton();
}

void followFestivalList() {
    if (isOn()) {
        RewardHub::addAwardType(kEntry.type, getRedCircleState(), kEntry.dataId, "在线奖励");
    } else {
        RewardHub::dropEntry(kEntry);
    }
    keepHomeButton();
}

void updateHomeBtnRedCircle() { Func::SetRedCircle(HomeShortcuts::unit(kType), getRedCircleState()); }

void reset() { mRewardsInfo = {}; }

}  // namespace vuro::OnlineTime
