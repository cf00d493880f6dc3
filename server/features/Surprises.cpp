// Items whose yield isn't fixed: chosen gifts, treasure maps, and herbs for the apothecary.
#include "base/Random.h"
#include "config/items/ChosenGifts.h"
#include "config/items/ItemUses.h"
#include "config/world/maps/MapInfoConf.h"
#include "server/Draw.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Outings.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {
namespace {

constexpr int kPlainMap = 5100, kHerb = 3011;
constexpr int kMapsForGreatOne = 10, kDigsAHoardIsWorth = 13;  // the guards hide something too
constexpr int kDigsToAGuard = 4, kGuard = 10012, kGuardHardiness = 4;
constexpr int kHoardMaps[] = {1002, 1005, 1011};
constexpr int kHoardReach = 14, kFarthestHoard = 50;  // cells

const std::map<int, std::vector<ItemAmount>> kChoices{
    {1, {{303, 2}, {301, 10}, {302, 10}}},
    {2, {{605, 1, true}, {609, 3, true}}},
    {3, {{106, 10}, {103, 3}}},
};
constexpr ItemAmount kBuried[] = {{301, 5}, {302, 1}, {106, 2}, {609, 1}, {3011, 1}};
constexpr ItemAmount kRemedies[] = {{90001, 2}, {90002, 2}, {90003, 1}, {90004, 1}};

const ItemRecord* giftNamedIn(const Player& player, const Value& request) {
    const ItemRecord* gift = itemOf(player.role, request["item_oid"].toInt64());
    if (gift && isChosenGift(*ItemsConf::getItemsDataByItemId(gift->id))) return gift;
    player.notice("背包里没有这件礼盒");
    return nullptr;
}

void onChoices(Player& player, const Value& request) {
    if (!giftNamedIn(player, request)) return;
    Value options = Value::table();
    for (const auto& [id, items] : kChoices) {
        Value rewards = Value::list();
        for (const ItemAmount& item : items) {
            rewards.append(
                Value::list({item.id, int{item.bound}, item.count, ItemsConf::getItemsDataByItemId(item.id)->quality}));
        }
        options.set(std::to_string(id), Value::table({{"1", rewards}, {"2", 0}}));
    }
    player.script("L_S2C_M_7_1", options);
}

void onClaim(Player& player, const Value& request) {
    const ItemRecord* gift = giftNamedIn(player, request);
    if (!gift) return;
    const auto choice = kChoices.find(request["rand_id"].toInt());
    const int count = request["count"].toInt(1);
    if (choice == kChoices.end()) return player.notice("请选择一种奖励");
    if (count < 1 || count > gift->count) return player.notice("数量有误");
    Goods reward{.items = choice->second};
    for (ItemAmount& item : reward.items) item.count *= count;
    if (const int64_t oid = gift->oid; grant(player, reward)) takeItem(player, oid, count);
}

struct Digging {
    int digs = 0;                // with plain maps
    std::optional<Place> hoard;  // that the great map in use points to
    SAVED_AS("digging", digs, hoard)
};

Goods treasure(int digs) {
    Goods found;
    for (; digs > 0; --digs) {
        found = found + Goods::coin(g_COINS_MONEY, Random::between(15'000, 21'000));
        found.items.push_back(anyOf(kBuried));
    }
    found.items = summedUp(found.items);
    return found;
}

bool grantTreasure(Player& player, int digs) {
    const Goods found = treasure(digs);
    if (!grant(player, found)) return false;
    player.notice("挖到了" + inWords(found));
    return true;
}

Place hideHoard() {
    const int mapId = anyOf(kHoardMaps);
    const Place entrance = entranceOf(mapId).value_or(kStartPlace);
    const auto away = [] { return Random::between(-kFarthestHoard, kFarthestHoard); };
    return reachablePlaceNear({entrance.mapId, {entrance.cell.x + away(), entrance.cell.y + away()}})
        .value_or(entrance);
}

// Read where the hoard isn't, the map leads there.
bool digForHoard(Player& player, int map) {
    std::optional<Place>& hoard = player.role.state<Digging>().hoard;
    if (!hoard) hoard = hideHoard();
    const Place& here = player.role.place;
    if (here.mapId == hoard->mapId && areNear(here.cell, hoard->cell, kHoardReach)) {
        const bool dugUp = grantTreasure(player, kDigsAHoardIsWorth);
        if (dugUp) hoard.reset();
        return dugUp;
    }
    const auto maps = player.role.state<Belongings>().where(
        [=](const ItemRecord& item) { return item.id == map && item.pos == g_ITEM_POSITION_POCKET; });
    player.notice(valueToString("图上画的是", MapInfoConf::getMapInfoDataById(hoard->mapId)->name));
    player.script(
        "S2",
        Value::table({{"oid", maps.front().oid}, {"mapid", hoard->mapId}, {"x", hoard->cell.x}, {"y", hoard->cell.y}}));
    return false;
}

// Only the digger fights it, whose map it costs.
bool wakeGuard(Player& player) {
    player.script("s2cWBjiguan", Value::table({{"text", "不好，惊动了守宝的妖怪！"}}));
    battle::Fighter guard = monster(kGuard, player.role.level);
    guard.name = "守宝妖";
    strengthen(guard, 100, 100 * kGuardHardiness);
    const auto ended = [](Player& digger, const FightOutcome& outcome) {
        const int64_t charid = digger.role.charid;
        outcome.wonBy(charid) ? showVerdict(digger, "守宝妖交出了宝物", outcome.gainsOf(charid))
                              : digger.report("s2c_WB_xt_lost", Value::table({{"status", 0}}));
    };
    return startFight(player.server, {.sides = {partyOf(player.server, player.role), {guard}},
                                      .rewards = {{player.role.charid, treasure(2)}},
                                      .sendsResult = false,
                                      .ended = afterFight(player, ended)}) != nullptr;
}

bool dig(Player& player, const ItemUse& use) {
    if (use.count != 1) return player.notice("藏宝图要一张一张地挖"), false;
    if (isHoardMap(use.row.id)) return digForHoard(player, use.row.id);
    if (++player.role.state<Digging>().digs % kDigsToAGuard == 0) return wakeGuard(player);
    if (!grantTreasure(player, 1)) return --player.role.state<Digging>().digs, false;
    const auto left = countOf(player.role, use.row.id) - 1;
    if (left == kMapsForGreatOne) {
        player.script("s2c_WB_exchange", Value::table({{"count", kMapsForGreatOne}}));
    } else if (left > 0) {
        player.script("s2cWBnext");
    }
    return true;
}

void onMapExchange(Player& player, const Value&) {
    trade(player, Goods::item(kPlainMap, kMapsForGreatOne), Goods::item(kGreatMap));
}

void onBrew(Player& player, const Value& request) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(request["p1"].toInt());
    if (!row || row->type != kAlchemyGoods) return player.notice("这件物品不能炼药");
    trade(player, Goods::item(row->id), {.items = {anyOf(kRemedies)}});
}

}  // namespace

void haveBrewed(Player& player) {
    const auto herbs = player.role.state<Belongings>().where(
        [](const ItemRecord& item) { return item.type == kAlchemyGoods && item.pos == g_ITEM_POSITION_POCKET; });
    if (herbs.empty()) return player.script("L_S2C_M_3_1", Value::table({{"1", kHerb}}));
    player.script("s2cShowUiFn", Value::table({{"uikey", "JB_LianYao"}}));
}

void registerSurprises(Server& server) {
    mustBeOfUse(kBuried);
    mustBeOfUse(kRemedies);
    for (const auto& [id, items] : kChoices) mustBeOfUse(items);
    server.onScript("L_C2S_M_62", onChoices);
    server.onScript("L_C2S_M_61", onClaim);
    server.onScript("JB_FB_C2S_2", onBrew);
    server.onScript("c2s_WB_exchange", onMapExchange);
    onItemUse(
        server, [](const ItemRow& row) { return row.type == g_ITEM_TYPE_TREASUREMAP || isHoardMap(row.id); }, dig);
}

}  // namespace vuro::server
