#include "features/events/login/LoginDays.h"

#include <algorithm>

#include "network/NetSend.h"

namespace vuro {

namespace {

LoginDays::Day readDay(int day, const Value& record) {
    LoginDays::Day read{.day = day, .statue = record["2"].toInt(), .desc = record["3"].toText()};
    for (const Value& item : record["1"].items())
        read.itemList.push_back({.id = item[1].toInt(), .count = item[2].toInt64(1), .frame = item[3].maybeInt()});
    return read;
}

}  // namespace

// After the last claim the entry goes, but its page stays on the screen.
void LoginDays::setRecord(const Value& record) {
    act_ = record["act"];
    if (record.has("name")) title_ = record["name"].toText();
    days_.clear();
    for (const auto& [key, day] : record.entries()) {
        if (key.maybeInt() && day.isTable()) days_.push_back(readDay(key.toInt(), day));
    }
    std::ranges::sort(days_, {}, [](const Day& day) { return std::pair(day.statue == get_statue, day.day); });

    if (std::ranges::count(days_, get_statue, &Day::statue) == std::ssize(days_)) {
        RewardHub::delAwardType(type_);
    } else {
        const bool red = std::ranges::count(days_, can_get_statue, &Day::statue) > 0;
        RewardHub::addAwardType(type_, red, 0, title_);
        RewardHub::updateAwardTypeRed(type_, red);
    }
    changed();
}

void LoginDays::reset() {
    act_ = {};
    title_.clear();
    days_.clear();
}

std::string_view LoginDays::claim(int day) const {
    const auto found = std::ranges::find(days_, day, &Day::day);
    if (found == days_.end()) return "还没达到领取条件";
    if (found->statue == get_statue) return "已经领取过了";
    if (found->statue == no_get_statue) return "无法领取";
    NetSendScript(claimRequest_, Value::table({{"1", act_}, {"2", day}}));
    return {};
}

LoginDays& loginDays(int type) {
    static LoginDays returning(RewardType::hgdlIndex, "hgsd_get_rwd"), recalled(RewardType::zhdlIndex, "zhsd_get_rwd");
    return type == RewardType::hgdlIndex ? returning : recalled;
}

}  // namespace vuro
