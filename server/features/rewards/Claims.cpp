#include "server/features/rewards/Claims.h"

#include "base/Clock.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"

namespace vuro::server {

namespace {

struct Claims {
    struct Count {
        std::string period;
        int times = 0;
        SAVED_FIELDS(period, times)
    };

    std::map<std::string, Count> byName;
    SAVED_AS("claims", byName)
};

}  // namespace

void publish(Server& server, std::function<void(Player&)> sendRecord, std::string fn) {
    server.publish(
        [sendRecord = std::move(sendRecord)](Player& player) {
            if (player.server.service<HubRecords>().announced) sendRecord(player);
        },
        std::move(fn));
}

bool isOfferedFrom(const Player& player, int level) {
    return player.role.level >= level || !player.server.service<HubRecords>().paced;
}

EventMonth eventMonth() {
    const std::tm now = Clock::localTime(Clock::wall());
    const auto firstOf = [&](int month) {
        std::tm day{.tm_mday = 1, .tm_mon = month, .tm_year = now.tm_year, .tm_isdst = -1};
        return int64_t(std::mktime(&day));
    };
    return {Clock::formatLocalTime("%Y-%m", Clock::wall()), firstOf(now.tm_mon), firstOf(now.tm_mon + 1)};
}

int timesClaimed(const Role& role, const Claim& claim) {
    const auto [period, times] = valueAt(role.state<Claims>().byName, claim.name);
    return period == claim.period ? times : 0;
}

bool payClaim(Player& player, const Claim& claim, const Goods& reward, const Goods& price) {
    const int before = timesClaimed(player.role, claim);
    if (before >= claim.limit) return player.notice("已经领取过了"), false;
    const Goods goods = withCurrenciesAsCoins(reward);
    if (!trade(player, price, goods)) return false;
    player.role.state<Claims>().byName[claim.name] = {claim.period, before + claim.times};
    for (const auto& [kind, amount] : goods.coins) {  // the client names items by itself
        if (amount > 0) player.notice(valueToString("获得", amount, coinName(kind)));
    }
    return true;
}

void mailMissed(Player& player, std::string_view title, const std::vector<Earned>& earned) {
    Goods missed;
    for (const auto& [claim, items] : earned) {
        if (isClaimed(player.role, claim)) continue;
        payClaim(player, claim, {});
        missed = missed + Goods{.items = items};
    }
    if (!missed.isEmpty())
        sendMail(player.server, player.role,
                 {std::string(title), valueToString("你有“", title, "”的礼包忘了领取，随信附上。"), missed});
}

Value rewardItems(const std::vector<ItemAmount>& items) {
    return listOf(items, [](const ItemAmount& item) { return Value::list({item.id, int(item.bound), item.count}); });
}

Value recordItems(const std::vector<ItemAmount>& items) {
    return listOf(items, [](const ItemAmount& item) {
        return Value::table({{"1000", item.id}, {"1004", int(item.bound)}, {"1012", item.count}});
    });
}

}  // namespace vuro::server
