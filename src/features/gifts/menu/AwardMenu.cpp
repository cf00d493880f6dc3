#include "features/gifts/menu/AwardMenu.h"

#include <algorithm>

#include "core/func/Times.h"
#include "model/rewards/RewardHub.h"

namespace vuro::AwardMenu {

namespace {

using namespace RewardType;

struct State {
    std::vector<Entry> entries{{mrqdIndex}};
    DailyRewards daily;
} state;
bool opened = false;

void checkAwardBtnRedCircle() { RewardHub::setMenuRed(std::ranges::any_of(state.entries, &Entry::red)); }

void keepDailyRewards() {
    for (const auto& [kind, due] : {std::pair(vipjlIndex, state.daily.vipDue), {ykjlIndex, state.daily.monthCardDue}})
        due ? addAwardType(kind, true) : delAwardType(kind);
}

}  // namespace

const std::vector<Entry>& listData() { return state.entries; }

bool checkAwardTypeByIdx(int kind) { return std::ranges::count(state.entries, kind, &Entry::kind) > 0; }

void setOpened() {
    opened = true;
    keepDailyRewards();
    followHub();
}

void addAwardType(int kind, bool red) {
    if (!opened || checkAwardTypeByIdx(kind)) return;
    state.entries.push_back({kind, red});
    checkAwardBtnRedCircle();
}

void delAwardType(int kind) {
    if (std::erase_if(state.entries, [kind](const Entry& entry) { return entry.kind == kind; }) > 0)
        checkAwardBtnRedCircle();
}

void updateAwardTypeRed(int kind, bool red) {
    const auto entry = std::ranges::find(state.entries, kind, &Entry::kind);
    if (entry == state.entries.end() || entry->red == red) return;
    entry->red = red;
    checkAwardBtnRedCircle();
}

int64_t DailyRewards::leftDay() const { return Func::daysUntil(monthCardEnd); }

const DailyRewards& daily() { return state.daily; }

void s2c_pay_month_daily(const Value& record) {
    state.daily.monthCardDue = record["status"].toInt() == 1;
    state.daily.monthCardEnd = record["expire"].toInt64();
    keepDailyRewards();
    dailyChanged();
}

void s2c_vip_daily_rwd(const Value& record) {
    state.daily.vipDue = record["status"].toInt() == 1;
    keepDailyRewards();
    dailyChanged();
}

void followHub() {
    for (const int kind : {sclbIndex, qtlbIndex, djlbIndex}) {
        const HubEntry* entry = RewardHub::findEntry(kind);
        if (!entry) {
            delAwardType(kind);
            continue;
        }
        const bool red = entry->red;
        addAwardType(kind, red);
        updateAwardTypeRed(kind, red);
    }
}

void reset() {
    state = {};
    checkAwardBtnRedCircle();
}

}  // namespace vuro::AwardMenu
