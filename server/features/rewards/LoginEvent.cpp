// A gift for all who log in during the month, from a level on.
#include "server/Server.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

constexpr int kEventId = 1101, kLevel = 15;
constexpr char kName[] = "限时登录";
constexpr char kDescription[] =
    "少侠别来无恙！\n本月之内登录游戏，等级达到15级，便可领取小仙备下的一份薄礼。礼中的字帖，还能在集字活动里兑换好物"
    "。";

const std::vector<ItemAmount> kGift{{10075, 50}, {10000, 50'000}, {103, 3}, {18101, 1}, {18102, 1}};

Claim claim(std::string month = eventMonth().name) { return {"loginEvent", std::move(month)}; }

struct LoginMonth {
    std::string name;  // of the last in which he could fetch the gift
    SAVED_AS("loginMonth", name)
};

void noteMonth(Player& player) {
    if (player.role.level < kLevel) return;
    const std::string now = eventMonth().name, last = std::exchange(player.role.state<LoginMonth>().name, now);
    if (!last.empty() && last != now) mailMissed(player, kName, {{claim(last), kGift}});
}

void sendEvent(Player& player) {
    noteMonth(player);
    player.script("S34", Value::table({{"1", 1},
                                       {"2", kEventId},
                                       {"3", kName},
                                       {"5", eventMonth().end},
                                       {"7", 1},
                                       {"8", rewardItems(kGift)},
                                       {"9", kDescription},
                                       {"20", int(player.role.level >= kLevel)},
                                       {"21", int(isClaimed(player.role, claim()))}}));
}

void claimGift(Player& player, const Value& request) {
    if (request["p1"].toInt() != kEventId || player.role.level < kLevel) return player.notice("还没达到领取条件");
    noteMonth(player);
    payClaim(player, claim(), {.items = kGift});
}

}  // namespace

void registerLoginEvent(Server& server) {
    mustBeOfUse(kGift);
    publish(server, sendEvent);
    server.onScript("CLA_C2S_MSG_1", claimGift);
}

}  // namespace vuro::server
