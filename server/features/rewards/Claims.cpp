#include "server/features/rewards/Claims.h"

#include "base/Clock.h"
#include "server/GoldFlow.h"
#include "server/Server.h"
#include "server/features/Numbers.h"

namespace vuro::server {

namespace {

struct Claims {
    struct Count {
        std::string period;
        int times = 0;
        SAVED_FIELDS(period, times)
    };

    static constexpr char kSavedAs[] = "claims";
    std::map<std::string, Count> byName;
    SAVED_FIELDS(byName)
};

// Records go out at the next tick, when every feature has counted what happened.
class Publisher {
public:
    explicit Publisher(Server& server) : server_(server) {
        server.playerReady.connect([this](Player& player) { markStale(player); });
        server.levelRose.connect([this](Player& player, int) { markStale(player); });
        GoldFlow& gold = server.service<GoldFlow>();
        gold.recharged.connect([this](Player& player, int64_t) { markStale(player); });
        gold.spent.connect([this](Player& player, int64_t) { markStale(player); });
        server.ticked.connect([this] { tick(); });
    }

    Signal<Player&> sending;

private:
    void markStale(const Player& player) { stale_.insert(player.role.charid); }

    // Days turn at full hours.
    void tick() {
        const auto quarterHour = int64_t(Clock::wall()) / 900;
        const bool dayMayHaveTurned = std::exchange(quarterHour_, quarterHour) != quarterHour;
        if (stale_.empty() && !dayMayHaveTurned) return;
        const std::set<int64_t> stale = std::exchange(stale_, {});
        if (!server_.service<HubRecords>().announced) return;
        for (Player* player : server_.world.players()) {
            if (stale.contains(player->role.charid) || (dayMayHaveTurned && player->started)) sending(*player);
        }
    }

    Server& server_;
    std::set<int64_t> stale_;
    int64_t quarterHour_ = 0;
};

}  // namespace

void publish(Server& server, std::function<void(Player&)> sendRecord) {
    server.service<Publisher>().sending.connect(std::move(sendRecord));
}

bool isOfferedFrom(const Player& player, int level) {
    return player.role.level >= level || !player.server.service<HubRecords>().paced;
}

int timesClaimed(const Role& role, const Claim& claim) {
    const auto& counts = role.state<Claims>().byName;
    const auto found = counts.find(claim.name);
    return found != counts.end() && found->second.period == claim.period ? found->second.times : 0;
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

Value rewardItems(const std::vector<ItemAmount>& items) {
    Value list = Value::list();
    for (const ItemAmount& item : items) list.append(Value::list({item.id, int(item.bound), item.count}));
    return list;
}

Value recordItems(const std::vector<ItemAmount>& items) {
    Value list = Value::list();
    for (const ItemAmount& item : items)
        list.append(Value::table({{"1000", item.id}, {"1004", int(item.bound)}, {"1012", item.count}}));
    return list;
}

}  // namespace vuro::server
