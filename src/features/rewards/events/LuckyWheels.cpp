#include "features/rewards/events/LuckyWheels.h"

#include <map>

#include "base/Find.h"
#include "model/items/BackpackData.h"
#include "model/rewards/RewardHub.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

using RewardType::lotteryIndex;

constexpr int kItemMoney = 50;

std::map<int64_t, LuckyWheel> dzpAlldata;

void endWheel(HubKey key) {
    if (RewardHub::shownEntry() == key) tell("幸运转盘活动已结束");
    dzpAlldata.erase(key.dataId);
    RewardHub::dropEntry(key);
}

}  // namespace

LuckyWheel LuckyWheel::from(const Value& record) {
    return {.dzpId = record["22"].toInt64(),
            .open = record["18"].toInt(1) != 0,
            .title = record["23"].toText(),
            .desc = record["19"].toText(),
            .aboutTxt = record["24"].toText(),
            .moneyType = record["7"].toInt(),
            .needItemId = record["16"].toInt(),
            .lotteryCost = record["8"].toInt64(),
            .startTime = record["14"].toInt64(),
            .endTime = record["15"].toInt64(),
            .lotteryListData = record["13"]};
}

bool LuckyWheel::isItem() const { return moneyType == kItemMoney; }

bool LuckyWheel::isHasRed() const { return isItem() && BackpackData::getCountByItemId(needItemId) > 0; }

const LuckyWheel* LuckyWheels::find(int64_t id) { return findValue(dzpAlldata, id); }

void LuckyWheels::store(const LuckyWheel& wheel) {
    const HubKey key{lotteryIndex, wheel.dzpId};
    if (wheel.dzpId == 0) return;
    if (!wheel.open) return endWheel(key);
    dzpAlldata[wheel.dzpId] = wheel;
    if (wheel.isItem()) RewardHub::setItemDraw(wheel.dzpId);
    RewardHub::keepEntry(key, wheel.isItem() ? wheel.isHasRed() : RewardHub::getFirstLoginFlag(key, wheel.endTime),
                         wheel.title);
}

void LuckyWheels::updateItemReds() {
    for (const auto& [id, wheel] : dzpAlldata) {
        if (wheel.isItem()) RewardHub::updateAwardTypeRed(lotteryIndex, wheel.isHasRed(), id);
    }
}

void LuckyWheels::reset() { dzpAlldata.clear(); }

}  // namespace vuro
