#include "server/features/pay/Vip.h"

#include "config/shop/VipConf.h"
#include "config/shop/VipLvConf.h"
#include "server/Player.h"

namespace vuro::server {

namespace {

struct Vip {
    int64_t points = 0;
    SAVED_AS("vipPoints", points)
};

}  // namespace

int64_t vipPoints(const Role& role) {
    return std::max<int64_t>(role.state<Vip>().points, VipLvConf::rechargeNeeded(role.vip));
}

void addVipPoints(Player& player, int64_t gold) {
    Role& role = player.role;
    const int64_t points = role.state<Vip>().points = vipPoints(role) + gold;
    while (role.vip < VipConf::max && points >= VipLvConf::rechargeNeeded(role.vip + 1)) ++role.vip;
}

bool refuseToSell(Player& player, int vipColumn, int boughtToday) {
    return refuse(player, VipConf::objectionToBuying(vipColumn, player.role.vip, boughtToday));
}

}  // namespace vuro::server
