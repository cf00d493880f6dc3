#pragma once

#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The older menu of rewards beside the hub, and the two daily rewards that only its windows pay. Its kinds are the
// hub's first six types.
namespace vuro::AwardMenu {

struct Entry {
    int kind = 0;
    bool red = false;
    bool operator==(const Entry&) const = default;
};

const std::vector<Entry>& listData();
bool checkAwardTypeByIdx(int kind);

// Until its window has been opened the menu takes no entry, and so doesn't light the award button.
void setOpened();                       // also lists what came before
void addAwardType(int kind, bool red);  // a listed entry stays as it is
void delAwardType(int kind);
void updateAwardTypeRed(int kind, bool red);

struct DailyRewards {
    bool monthCardDue = false, vipDue = false;
    int64_t monthCardEnd = 0;  // server time

    int64_t leftDay() const;  // of the month card; a part of a day counts as one
};
const DailyRewards& daily();
inline Signal<> dailyChanged;

void s2c_pay_month_daily(const Value& record);
void s2c_vip_daily_rwd(const Value& record);
void followHub();  // the kinds that the hub lists too
void reset();

}  // namespace vuro::AwardMenu
