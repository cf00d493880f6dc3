#include "features/gifts/weekly/WeeklyPicks.h"

#include <algorithm>

#include "base/Find.h"
#include "base/Log.h"
#include "config/rewards/RewardConf.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/links/Links.h"
#include "model/rewards/RewardHub.h"
#include "ui/page/UIManager.h"

namespace vuro::WeeklyPicks {

namespace {

using namespace RewardType;
using HomeShortcuts::indexRate;

enum Action { Carnival4 = 1, Mines, Fund, YearCard, Carnival5, Carnival6, Recharge, Tower, Road };

constexpr int kOn = 1, kLastSortId = 9999;
constexpr int kRoadGroup = 51;
constexpr std::string_view kLinkPrefix = "goTo_";

std::vector<WeeklyPick> weekly, mAloneData;

void closeHub() { UIManager::closeUI("RewardUI"); }

void followLink(std::string_view key) {
    closeHub();
    FuncKey::goTo(key);
}

void tapShortcut(int64_t tag) {
    closeHub();
    HomeShortcuts::HomeBtnChickCall(tag, tag);
}

void switchTo(int type) {
    if (!RewardHub::onSwitchToSubPage(type)) cclogex(valueToString("onTouchWeeklyAndAlone: invalid target ", type));
}

void onTouchShowBika() {
    const auto group = HomeShortcuts::mBtnData().find(HomeShortcuts::kPermanentRechargeGroup);
    if (group == HomeShortcuts::mBtnData().end() || group->second.empty() || group->second.front().id != 2)
        return switchTo(lcjlIndex);
    closeHub();
    UIManager::showUI("YjlcTwoRewardUI");
}

void run(int action) {
    switch (action) {
        case Carnival4: return followLink("ui_KFHDBaseUI_4");
        case Mines: return tapShortcut(mBtnIndexMine * indexRate);
        case Fund: return switchTo(czjjIndex);
        case YearCard: return switchTo(nktqIndex);
        case Carnival5: return followLink("ui_KFHDBaseUI_5");
        case Carnival6: return followLink("ui_KFHDBaseUI_6");
        case Recharge: return onTouchShowBika();
        case Tower: return tapShortcut(HomeShortcuts::kTowerGroup * indexRate + 1);
        case Road: return tapShortcut(kRoadGroup * indexRate + 1);
        default: return;
    }
}

struct Record {
    int sortId;
    std::optional<int> weight;
    WeeklyPick pick;
};

// Those that are switched on and have a page, in the server's order.
std::vector<Record> readRecords(const Value& list) {
    std::vector<Record> records;
    for (const auto& [key, record] : list.entries()) {
        const int showType = record["3"].toInt();
        if (record["4"].toInt() != kOn || !RewardConf::getDataByIndex(showType)) continue;
        const Value& curdata = record["5"];
        records.push_back({record["1"].toInt(kLastSortId),
                           curdata["weight"].maybeInt(),
                           {showType, record["2"].toInt(-1), curdata["target"].toInt(), curdata["callFunc"].toText()}});
    }
    std::ranges::stable_sort(records, {}, &Record::sortId);
    return records;
}

}  // namespace

const std::vector<WeeklyPick>& mWeeklyData() { return weekly; }

const WeeklyPick* aloneOf(int type) { return findEntry(mAloneData, type, &WeeklyPick::showType); }

void onTouchWeeklyAndAlone(WeeklyPick pick) {
    if (!RewardHub::shownEntry()) return;
    cclogex(valueToString("onTouchWeeklyAndAlone:", pick.target, ":", pick.rewardType, ":", pick.callFunc));
    if (pick.callFunc.size() > kLinkPrefix.size() && pick.callFunc.starts_with(kLinkPrefix))
        return followLink(pick.callFunc.substr(kLinkPrefix.size()));
    if (pick.target == 0) run(pick.rewardType);
    if (pick.target > 0) switchTo(pick.target);
}

void recvWeeklyData(const Value& data) {
    reset();
    std::vector<Record> records = readRecords(data["2"]);
    for (const Record& record : records) {
        const int type = record.pick.showType;
        if (type >= mBtnIndexAlone1 && type <= mBtnIndexAloneMax) mAloneData.push_back(record.pick);
    }
    std::ranges::stable_sort(records, {}, [](const Record& each) { return std::pair(!each.weight, each.weight); });
    for (const Record& record : records) {
        if (record.pick.showType == mBtnIndexWeekly) weekly.push_back(record.pick);
    }

    for (int type = mBtnIndexWeekly; type <= mBtnIndexAloneMax; ++type) {
        const bool shows = type == mBtnIndexWeekly ? !weekly.empty() : aloneOf(type) != nullptr;
        shows ? RewardHub::keepEntry({type, type}, false) : RewardHub::dropEntry({type, type});
    }
}

void reset() {
    weekly.clear();
    mAloneData.clear();
}

}  // namespace vuro::WeeklyPicks
