// The treasure chests: free draws after a wait, and others for silver or gold.
#include "base/Random.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/shop/ChestConf.h"
#include "config/shop/VipConf.h"
#include "server/Collections.h"
#include "server/Draw.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {
namespace {

using ChestConf::kGold, ChestConf::kSilver;

constexpr int kTimesWhenPaid[] = {1, 20, 5};  // what a free draw brings, by box
constexpr int kOpenLevel = FunOpenTipsConf::levelOf(g_OpenFunBB), kRareOneIn = 10;

constexpr ItemAmount kCommon[] = {{301, 5}, {302, 3}, {106, 1}, {609, 1}, {3011, 1}, {5100, 1}, {8000, 1}, {4004, 1}};
constexpr ItemAmount kFine[] = {{303, 2}, {106, 5}, {103, 2}, {104, 1}, {609, 3}, {3002, 1}, {8000, 2}, {5100, 2}};
constexpr ItemAmount kRare[] = {{605, 1}, {3013, 1}, {3003, 1}, {5101, 1}, {104, 2}};

struct FreeDraws {
    std::map<int, int64_t> nextAt;  // by box
    std::string day;
    int silverTaken = 0;  // on that day
    SAVED_AS("chests", nextAt, day, silverTaken)

    int64_t waitFor(int box) {
        return hasCome(nextAt[box], ChestConf::getConig(box)->times) ? 0 : nextAt[box] - wallSeconds();
    }
};

FreeDraws& freeDrawsOf(Role& role) {
    FreeDraws& draws = role.state<FreeDraws>();
    if (isNewDay(draws.day)) draws.silverTaken = 0;
    return draws;
}

// The week's item, and then the day's.
std::vector<ItemAmount> hotItems() {
    const auto day = size_t(dayNumber());
    std::vector<ItemAmount> items{kRare[day / 7 % std::size(kRare)]};
    for (size_t i = 0; i < 3; ++i) items.push_back(kFine[(day + i) % std::size(kFine)]);
    return items;
}

// The last of several draws is always a lucky one.
ItemAmount prizeOf(int box, bool lucky) {
    if (box == ChestConf::kJade) return lucky ? hotItems().front() : anyOf(hotItems());
    lucky = lucky || Random::between(1, kRareOneIn) == 1;
    if (box == kSilver) return lucky ? anyOf(kFine) : anyOf(kCommon);
    return lucky ? anyOf(kRare) : anyOf(kFine);
}

void sendTimes(Player& player) {
    FreeDraws& draws = freeDrawsOf(player.role);
    player.script("updateChestTimes", Value::table({{"silver", draws.waitFor(kSilver)},
                                                    {"gold", draws.waitFor(kGold)},
                                                    {"silvercount", draws.silverTaken}}));
}

void sendHotItems(Player& player, const Value&) {
    const std::vector<ItemAmount> hot = hotItems();
    const Value ofTheDay = listOf(std::span(hot).subspan(1), &ItemAmount::id);
    player.script("updateChestHotItems", Value::table({{"weekhot", hot.front().id}, {"dayhot", ofTheDay}}));
}

void draw(Player& player, const ChestConf::Row& row, bool many) {
    if (row.vip && VipConf::getBox(player.role.vip) == 0) return player.notice("VIP达到11级才开放灵玉宝箱的哦");
    if (player.role.level < kOpenLevel) return player.notice("功能尚未开启！");
    FreeDraws& draws = freeDrawsOf(player.role);
    const bool free = !many && draws.waitFor(row.box) == 0 && (row.maxcnt == 0 || draws.silverTaken < row.maxcnt);

    Goods prizes;
    Value told = Value::list();
    for (int left = many ? row.many : 1; left > 0; --left) {
        ItemAmount prize = prizeOf(row.box, many && left == 1);
        if (!free) prize.count *= kTimesWhenPaid[row.box - 1];
        prizes.items.push_back(prize);
        told.append(Value::list({prize.id, 0, prize.count}));
    }
    if (!trade(player, free ? Goods() : Goods::coin(row.coin, many ? row.tengold : row.onegold), prizes)) return;
    if (free) draws.nextAt[row.box] = wallSeconds() + row.times;
    if (free && row.box == kSilver) ++draws.silverTaken;
    player.script("updateChestItem", Value::table({{"itemidlist", told}}));
    sendTimes(player);
}

void onDraw(Player& player, const Value& request) {
    const int type = request["type"].toInt();
    for (const ChestConf::Row& row : ChestConf::config) {
        if (type == row.oneType || type == row.tenType) return draw(player, row, type == row.tenType);
    }
    player.notice("没有这种宝箱");
}

}  // namespace

void registerChests(Server& server) {
    mustBeOfUse(kCommon);
    mustBeOfUse(kFine);
    mustBeOfUse(kRare);
    server.onScript("treasure_getLeftTime", [](Player& player, const Value&) { sendTimes(player); });
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) {
        if (player.role.level >= kOpenLevel) sendTimes(player);
    });
    server.levelRose.connect([](Player& player, int before) {
        if (before < kOpenLevel && player.role.level >= kOpenLevel) sendTimes(player);
    });
    server.onQuery("treasure_getHotItems", sendHotItems);
    server.onScript("treasure_drawBox", onDraw);
}

}  // namespace vuro::server
