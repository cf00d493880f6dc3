#include "server/features/gifts/Gifts.h"

#include "server/Server.h"
#include "server/features/gifts/GrowthFund.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

enum Action { Mines = 2, Fund, YearCard, Recharge = 7 };
constexpr int kWeeklyPage = 60, kRechargePage = 61;
constexpr int kMinesLevel = 16;

// Only what leads somewhere for this role.
void sendWeeklyPicks(Player& player) {
    Value picks = Value::list();
    int place = 0;
    const auto add = [&](Action action, int page, bool on) {
        ++place;
        picks.append(Value::table(
            {{"1", place}, {"2", action}, {"3", page}, {"4", int(on)}, {"5", Value::table({{"weight", place}})}}));
    };
    add(Fund, kWeeklyPage, player.role.level >= kGrowthFundLevel && !ownsGrowthFund(player.role));
    add(YearCard, kWeeklyPage, true);
    add(Recharge, kWeeklyPage, true);
    add(Mines, kWeeklyPage, player.role.level >= kMinesLevel);
    add(Recharge, kRechargePage, true);
    player.script("HDTJ_S2C_1", Value::table({{"2", picks}}));
}

}  // namespace

void registerGifts(Server& server) {
    registerGrowthFund(server);
    registerGiftCodes(server);
    registerDailyGifts(server);
    registerLimitedGoods(server);
    registerOnlineGifts(server);
    registerFestivalGifts(server);
    publish(server, sendWeeklyPicks);
}

}  // namespace vuro::server
