#include "server/features/gifts/Gifts.h"

#include "server/Server.h"
#include "server/features/events/Events.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

// The client knows the way of the first ones, and has a picture for all.
enum Action { Mines = 2, Fund, YearCard, Recharge = 7, Calendar = 10, Exchange };
constexpr int kWeeklyPage = 60, kRechargePage = 61, kExchangePage = 15;
constexpr int kMinesLevel = 16;

// Only what leads somewhere for this role.
void sendWeeklyPicks(Player& player) {
    Value picks = Value::list();
    int place = 0;
    const auto add = [&](Action action, int page, bool on, Value way = Value::table()) {
        way.set("weight", ++place);
        picks.append(Value::table({{"1", place}, {"2", action}, {"3", page}, {"4", int(on)}, {"5", way}}));
    };
    add(Fund, kWeeklyPage, player.role.level >= kGrowthFundLevel && !ownsGrowthFund(player.role));
    add(YearCard, kWeeklyPage, true);
    add(Recharge, kWeeklyPage, true);
    add(Mines, kWeeklyPage, player.role.level >= kMinesLevel);
    const bool hasEvents = events::takesPart(player);
    add(Calendar, kWeeklyPage, hasEvents, Value::table({{"callFunc", "goTo_ui_ActivityUI"}}));
    add(Exchange, kWeeklyPage, hasEvents, Value::table({{"target", kExchangePage}}));
    add(Recharge, kRechargePage, true);
    player.script("HDTJ_S2C_1", Value::table({{"2", picks}}));
}

}  // namespace

void registerWeeklyPicks(Server& server) { publish(server, sendWeeklyPicks); }

}  // namespace vuro::server
