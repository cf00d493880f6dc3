#include "features/rewards/events/LoginEvents.h"

#include <map>

#include "base/Find.h"
#include "features/rewards/events/FinishTimes.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/rewards/RewardHub.h"

namespace vuro {

namespace {

constexpr int kGroup = 3, kIcon = 4;

std::map<int64_t, LoginEvent> xsdlAllData;

void dropButtonOf(int64_t id) {
    const auto group = HomeShortcuts::mBtnData().find(kGroup);
    if (group == HomeShortcuts::mBtnData().end()) return;
    const std::vector<HomeShortcutButton> buttons = group->second;
    HomeShortcuts::clearGroup(kGroup);
    for (const HomeShortcutButton& button : buttons) {
        if (button.id != id) HomeShortcuts::setHomeBtnData(kGroup, button);
    }
}

}  // namespace

LoginEvent LoginEvent::from(const Value& record) {
    const bool reached = record["20"].toInt() == 1, taken = record["21"].toInt() == 1;
    return {.id = record["2"].toInt64(),
            .end = record["5"].toInt64(),
            .open = record["1"].toInt() == 1,
            .name = record["3"].toText(),
            .description = record["9"].toText(),
            .npcPicture = record["7"].toInt(1),
            .items = readRewardItems(record["8"]),
            .state = !reached ? ClaimState::NotReached
                     : taken  ? ClaimState::Claimed
                              : ClaimState::Claimable};
}

const LoginEvent* LoginEvents::find(int64_t id) { return findValue(xsdlAllData, id); }

void LoginEvents::store(const LoginEvent& event) {
    if (event.id == 0) return;
    xsdlAllData[event.id] = event;
    const HubKey key{RewardType::xsdlIndex, event.id};
    const bool claimable = event.state == ClaimState::Claimable;
    event.open ? RewardHub::keepEntry(key, claimable, event.name) : RewardHub::dropEntry(key);

    dropButtonOf(event.id);
    if (event.open && claimable) HomeShortcuts::setHomeBtnData(kGroup, {kIcon, event.end, true, event.id});
    HomeShortcuts::ShowHomeBtnData();

    if (event.id < 0 || event.id >= HomeShortcuts::indexRate) return;  // the timers' keys have no room for it
    const int64_t timer = key.type * HomeShortcuts::indexRate + event.id;
    FinishTimes::delFinishTime(timer);
    if (event.open && event.end > 0) FinishTimes::addFinishTime(timer, event.end);
}

void LoginEvents::end(int64_t id) {
    RewardHub::dropEntry({RewardType::xsdlIndex, id});
    dropButtonOf(id);
    HomeShortcuts::ShowHomeBtnData();
}

void LoginEvents::reset() { xsdlAllData.clear(); }

}  // namespace vuro
