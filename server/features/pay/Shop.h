#pragma once

#include <functional>
#include <map>
#include <string>

// What the web back-end sells for money. Gold and the cards are its own; a feature adds its goods when it registers:
//
//     sellForMoney(server, {.id = 401, .group = PaidGoods::GrowthFund, .price = 98, .name = "成长基金",
//                           .left = [](const Role& role) { return ownsFund(role) ? 0 : 1; }, .deliver = openFund});
namespace vuro::server {

class Player;
class Server;
struct Role;

struct PaidGoods {
    enum Group { Recharge, DailyLimited, MonthCard, YearCard, GrowthFund };

    int id = 0;
    Group group = Recharge;
    int price = 0;           // yuan; each counts as ten gold recharged
    int gold = 0, gift = 0;  // both go into the purse
    std::string name, desc, pic;
    int shownItem = 0;

    // How many the role may still buy; unset: any number. At 0 no order is made, and one that was paid all the same
    // brings its price in gold.
    std::function<int(const Role&)> left;
    // What it brings beside gold. Runs once for each paid order, when the role is in the world, and may not refuse:
    // items that find no room go by mail.
    std::function<void(Player&)> deliver;

    bool isSoldOutFor(const Role& role) const { return left && left(role) <= 0; }
    std::string productId() const { return "goods." + std::to_string(id); }  // in the store
};

// A service of the server.
struct Shop {
    std::map<int, PaidGoods> goods;
};

void sellForMoney(Server& server, PaidGoods goods);

}  // namespace vuro::server
