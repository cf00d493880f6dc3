#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "server/Goods.h"

// What the pages of the reward hub share: a record that every client is told, and claims that are paid once.
//
//     publish(server, sendGifts);
//     server.onScript("get_gift", [](Player& player, const Value&) {
//         payClaim(player, {"gift", today()}, Goods::item(301, 5));
//     });
namespace vuro::server {

class Server;

// A service of the server.
struct HubRecords {
    bool announced = true;  // false: none comes unasked, and the home screen has no shortcuts to the hub
    bool paced = true;      // false: a role of any level gets every offer
};

// Offers with a shortcut on the home screen come one after the other, so that a newcomer's screen stays clear.
inline constexpr int kSevenDaysLevel = 10, kRechargeShortcutsLevel = 30;
bool isOfferedFrom(const Player& player, int level);

// As Server::publish does.
void publish(Server& server, std::function<void(Player&)> sendRecord, std::string fn = {});

// The sample events begin anew with every month.
struct EventMonth {
    std::string name;
    int64_t start = 0, end = 0;
};
EventMonth eventMonth();

struct Claim {
    std::string name;
    std::string period;  // such as today(): with another, the count starts anew
    int limit = 1;
    int times = 1;  // that one payment counts for
};

int timesClaimed(const Role& role, const Claim& claim);
inline bool isClaimed(const Role& role, const Claim& claim) { return timesClaimed(role, claim) >= claim.limit; }

// False when it is used up or the trade fails; the player then sees why, and keeps the claim.
// Items that stand for a currency go into the purse.
bool payClaim(Player& player, const Claim& claim, const Goods& reward, const Goods& price = {});

// What an earlier day, week or month has earned and nobody has fetched comes by mail.
struct Earned {
    Claim claim;
    std::vector<ItemAmount> items;
};
void mailMissed(Player& player, std::string_view title, const std::vector<Earned>& earned);

// The two forms in which rewards travel: [id, bound, count], and {"1000" id, "1004" bound, "1012" count}.
Value rewardItems(const std::vector<ItemAmount>& items);
Value recordItems(const std::vector<ItemAmount>& items);

}  // namespace vuro::server
