// Signing in: a reward a day, and five more for the days counted in a month.
#include "base/Clock.h"
#include "config/rewards/SignRewardsConf.h"
#include "server/Server.h"
#include "server/features/activities/Calendar.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"
#include "server/features/rewards/Rewards.h"

namespace vuro::server {
namespace {

struct Target {
    int need;
    ItemAmount item;
};
constexpr Target kTargets[] = {{2, {10075, 50}}, {7, {106, 5}}, {14, {609, 10}}, {21, {605, 1}}, {28, {5101, 3}}};

double now() { return Clock::wall() - SignRewardsConf::kDayTurnsAt; }
std::string signDay() { return Clock::formatLocalTime("%F", now()); }
std::string signMonth() { return Clock::formatLocalTime("%Y-%m", now()); }

std::span<const SignRewardsConf::Row> monthRows() {
    return SignRewardsConf::getMonthData(Clock::localTime(now()).tm_mon + 1);
}

// Each sign-in is one claim of the month's rewards.
Claim monthClaim() { return {"sign", signMonth(), int(monthRows().size())}; }
Claim targetClaim(int index, std::string month = signMonth()) {
    return {valueToString("signTarget", index), std::move(month)};
}
int signDaysOf(const Role& role) { return timesClaimed(role, monthClaim()); }

struct SignIn {
    std::string lastDay;
    SAVED_AS("signIn", lastDay)
};

void mailMissedTargets(Player& player) {
    const std::string month = player.role.state<SignIn>().lastDay.substr(0, signMonth().size());
    if (month == signMonth()) return;
    const int days = timesClaimed(player.role, {"sign", month});
    std::vector<Earned> earned;
    for (int index = 1; const Target& target : kTargets) {
        if (days >= target.need) earned.push_back({targetClaim(index, month), {target.item}});
        ++index;
    }
    mailMissed(player, "每日签到", earned);
}

bool isSigned(const Role& role) { return role.state<SignIn>().lastDay == signDay() || isClaimed(role, monthClaim()); }

void sendSignInfo(Player& player) {
    const int days = signDaysOf(player.role);
    Value targets = Value::table();
    for (int index = 1; const Target& target : kTargets) {
        const int state = isClaimed(player.role, targetClaim(index)) ? 2 : days >= target.need ? 1 : 0;
        targets.set(valueToString(index++),
                    Value::table({{"1", target.need}, {"2", rewardItems({target.item})}, {"3", state}}));
    }
    player.script("S38", Value::table({{"1", days}, {"2", int(isSigned(player.role))}, {"3", targets}}));
}

void sign(Player& player, const Value&) {
    if (isSigned(player.role)) return player.notice("今天已经签到过了");
    mailMissedTargets(player);  // the month begins at six, hours after its first day
    const SignRewardsConf::Row& row = monthRows()[signDaysOf(player.role)];
    const int times = row.vip > 0 && player.role.vip >= row.vip ? 2 : 1;
    if (!payClaim(player, monthClaim(), {.items = {{row.itemid, row.count * times}, wordOfSignIn(row.day)}})) return;
    player.role.state<SignIn>().lastDay = signDay();
    player.script("S15", Value::table({{"signDays", row.day}}));
}

void claimTarget(Player& player, const Value& request) {
    const int index = request["index"].toInt();
    if (index < 1 || index > std::ssize(kTargets) || signDaysOf(player.role) < kTargets[index - 1].need)
        return player.notice("还没达到领取条件");
    payClaim(player, targetClaim(index), {.items = {kTargets[index - 1].item}});
}

}  // namespace

void registerSignIn(Server& server) {
    for (const Target& target : kTargets) mustBeOfUse(target.item);
    publish(server, sendSignInfo, "dailySignInfo");
    server.service<CalendarEvents>().dayTurned.connect(mailMissedTargets);
    server.onScript("dailySignDoSign", sign);
    server.onScript("dailySignMuBiao", claimTarget);
}

}  // namespace vuro::server
