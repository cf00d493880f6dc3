#pragma once

#include <string>

#include "model/rewards/RewardHub.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

// A gift for each day on which a returning or recalled player logs in.
class LoginDays {
public:
    static constexpr int no_get_statue = 0, can_get_statue = 1, get_statue = 2;

    struct Day {
        int day = 0;
        RewardItems itemList;
        int statue = no_get_statue;
        std::string desc;
    };

    LoginDays(int type, std::string claimRequest) : type_(type), claimRequest_(std::move(claimRequest)) {}

    void setRecord(const Value& record);
    void reset();

    const std::vector<Day>& listData() const { return days_; }  // the claimed ones last
    std::string_view claim(int day) const;                      // why not; empty when it is sent

    Signal<> changed;

private:
    const int type_;
    const std::string claimRequest_;
    Value act_;  // the event's id, as it came
    std::string title_;
    std::vector<Day> days_;
};

LoginDays& loginDays(int type);

}  // namespace vuro
