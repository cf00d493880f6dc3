// The gifts for the first seven days on which a role plays, and for every tenth level.
#include "config/items/ItemsConf.h"
#include "config/rewards/LevelGiftsConf.h"
#include "config/rewards/SevenDaysGiftsConf.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

constexpr int kStarGeneralDay = 2;

struct PlayedDays {
    int count = 0;
    std::string last;
    SAVED_AS("playedDays", count, last)
};

int playedDaysOf(Role& role) {
    PlayedDays& days = role.state<PlayedDays>();
    if (isNewDay(days.last)) ++days.count;
    return days.count;
}

// Gear is as good as its frame promises.
Goods giftFor(const Role& role, const GiftItems& gift) {
    Goods goods;
    for (const GiftItem& item : gift) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
        if (item.isFor((role.job + 1) / 2))
            goods.items.push_back({item.id, item.count, true, row && row->isEquipment() ? item.frame : 0});
    }
    return goods;
}

Claim dayClaim(int day) { return {valueToString("sevenDays", day)}; }
Claim levelClaim(int level) { return {valueToString("levelGift", level)}; }

void sendSevenDays(Player& player) {
    const int played = playedDaysOf(player.role);
    if (!isOfferedFrom(player, kSevenDaysLevel)) return;
    Value days = Value::table();
    for (const SevenDaysGiftsConf::Row& row : SevenDaysGiftsConf::getData()) {
        const bool claimed = isClaimed(player.role, dayClaim(row.day));
        days.set(valueToString(row.day), Value::table({{"canget", int(row.day <= played)}, {"award", int(claimed)}}));
    }
    player.script("SDA_player_data", days);

    const int state = isClaimed(player.role, dayClaim(kStarGeneralDay)) ? 2 : played >= kStarGeneralDay ? 1 : 0;
    player.script("L_S2C_M_12_1", Value::table({{"4", state}, {"1", nextMidnight()}}));
}

void claimDay(Player& player, const Value& request) {
    const auto* row = Table::numbered(SevenDaysGiftsConf::getData(), request["p1"].toInt());
    if (!row || row->day > playedDaysOf(player.role)) return player.notice("还没达到领取条件");
    payClaim(player, dayClaim(row->day), giftFor(player.role, row->items));
}

void sendLevelGifts(Player& player) {
    Value levels = Value::table();
    for (const LevelGiftsConf::Row& row : LevelGiftsConf::getDataTb())
        levels.set(valueToString(row.key),
                   isClaimed(player.role, levelClaim(row.key)) ? 2 : player.role.level >= row.key);
    player.script("s2c_lvlawd_info", levels);
}

void claimLevel(Player& player, const Value& request) {
    const LevelGiftsConf::Row* row = LevelGiftsConf::getDataByKey(request["level"].toInt());
    if (!row || player.role.level < row->key) return player.notice("还没达到领取条件");
    payClaim(player, levelClaim(row->key), giftFor(player.role, row->items));
}

}  // namespace

void registerNewcomerGifts(Server& server) {
    publish(server, sendSevenDays);
    publish(server, sendLevelGifts);
    server.onScript("SDA_get_award", claimDay);
    server.onScript("lvlawd_get_award", claimLevel);
}

}  // namespace vuro::server
