// The week's rankings, among the roles of one server and some stand-ins.

#include <algorithm>
#include <set>
#include <utility>

#include "base/Clock.h"
#include "config/combat/JobConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/events/Events.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server::events {

namespace {

constexpr int kPageSize = 8, kListed = 100;

struct Band {
    int first, last;
    std::vector<ItemAmount> items;
};

enum Category { Level = 1, Power = 4, ExchangeTime = 6 };

struct Board {
    int eventId;
    int category;
    const char *title, *rule;
    std::vector<Band> bands;
};

// clang-format off
const Board kBoards[] = {
    {2201, Power, "战力排行", "每周日24点按战力排定座次，发放奖励",
     {{1, 1, {{3002, 10}, {5101, 3}, {303, 5}}}, {2, 2, {{3002, 6}, {5101, 2}, {303, 3}}}, {3, 3, {{3002, 3}, {5101, 1}, {303, 2}}},
      {4, 10, {{609, 10}, {5100, 2}}}, {11, 50, {{609, 5}}}}},
    {2202, Level, "等级排行", "每周日24点按等级排定座次，发放奖励",
     {{1, 1, {{609, 20}, {613, 5}}}, {2, 2, {{609, 15}, {613, 3}}}, {3, 3, {{609, 10}, {613, 2}}}, {4, 10, {{609, 6}}},
      {11, 50, {{609, 3}}}}},
    {2203, ExchangeTime, "兑换排行", "每周最早用积分兑换珍品的侠士，另有奖励",
     {{1, 1, {{103, 5}, {5100, 5}}}, {2, 2, {{103, 3}, {5100, 3}}}, {3, 3, {{103, 2}, {5100, 2}}}, {4, 10, {{103, 1}}}}},
};
// clang-format on

constexpr const char* kStandIns[] = {"剑啸九天", "云中子",   "醉卧昆仑", "青丘白",   "一蓑烟雨", "北海钓客", "落霞仙",
                                     "铁面判官", "踏雪寻梅", "南山樵夫", "紫电青霜", "月下独酌", "小桃夭",   "沧浪客",
                                     "听风阁主", "渭水闲人", "赤松游",   "半盏清茶", "牧云童子", "初入江湖"};
constexpr int kBestStandInLevel = 72, kStandInLevelStep = 3;
constexpr int kStandInGear = 2;  // their power beside that of their level alone: days of forging and training

struct Win {
    int eventId = 0, position = 0;
    SAVED_FIELDS(eventId, position)
};

struct Week {
    int64_t endsAt = 0;
    std::map<int64_t, int64_t> exchangedAt;    // each role's first time
    std::map<int64_t, std::vector<Win>> owed;  // what a role has won and not been paid for
    SAVED_AS("rankingWeek", endsAt, exchangedAt, owed)
};

struct Entrant {
    int64_t charid = 0;  // 0: a stand-in
    std::string name, guild;
    int body = 0;
    int64_t value = 0;
};

int64_t valueOf(Server& server, const Role& role, int category) {
    switch (category) {
        case Level: return role.level;
        case Power: return attributesOf(server, role).degree();
        case ExchangeTime: return valueAt(server.state<Week>().exchangedAt, role.charid);
    }
    return 0;
}

std::vector<Entrant> standings(Server& server, int serverid, int category) {
    std::vector<Entrant> all;
    for (const Role* role : server.accounts.roles()) {
        const int64_t value = valueOf(server, *role, category);
        if (role->serverid != serverid || role->level < TimedEvents::kFromLevel || value == 0) continue;
        const Guild* guild = guildOf(server, *role);
        all.push_back({role->charid, role->name, guild ? guild->name : "", role->body(), value});
    }
    for (int index = 0; category != ExchangeTime && index < std::ssize(kStandIns); ++index) {
        const Role standIn{.job = playedJob(index), .level = kBestStandInLevel - kStandInLevelStep * index};
        all.push_back(
            {0, kStandIns[index], std::string(standInGuild(index)), standIn.body(),
             category == Level ? standIn.level : kStandInGear * attributesAt(standIn.level, standIn.job).degree()});
    }
    std::ranges::stable_sort(all, {}, [category](const Entrant& entrant) {
        return category == ExchangeTime ? entrant.value : -entrant.value;
    });
    if (all.size() > kListed) all.resize(kListed);
    return all;
}

const Band* bandOf(const Win& win) {
    const Board* board = findEntry(kBoards, win.eventId, &Board::eventId);
    return board ? firstWhere(board->bands, [&](const Band& one) { return win.position <= one.last; }) : nullptr;
}

void closeWeekIfOver(Server& server) {
    Week& week = server.state<Week>();
    week.endsAt = std::min(week.endsAt, endOfWeek());  // the clock may have been ahead
    if (Clock::wall() < double(week.endsAt) || !server.service<TimedEvents>().running) return;
    if (std::exchange(week.endsAt, endOfWeek()) == 0) return;
    std::set<int> servers;
    for (const Role* role : server.accounts.roles()) servers.insert(role->serverid);
    for (const int serverid : servers) {
        for (const Board& board : kBoards) {
            Win win{board.eventId};
            for (const Entrant& entrant : standings(server, serverid, board.category)) {
                ++win.position;
                if (bandOf(win) && entrant.charid != 0) week.owed[entrant.charid].push_back(win);
            }
        }
    }
    week.exchangedAt.clear();
}

void payPrizes(Player& player) {
    closeWeekIfOver(player.server);
    const auto owed = player.server.state<Week>().owed.extract(player.role.charid);
    for (const Win& win : owed ? owed.mapped() : std::vector<Win>()) {
        const Band* band = bandOf(win);
        if (!band) continue;
        const char* title = std::ranges::find(kBoards, win.eventId, &Board::eventId)->title;
        const std::string news = valueToString("你在", title, "中获得第", win.position, "名");
        player.notice(news);
        deliver(player.server, player.role, {title, news + "，奖励随信附上。", {.items = band->items}});
    }
}

Value recordOf(const Board& board) {
    const Value tiers = listOf(board.bands, [](const Band& band) {
        const Value bundle = Value::table({{"2", rewardItems(band.items)}});
        return Value::table({{"1", band.first}, {"2", band.last}, {"3", bundle}});
    });
    return Value::table({{"1", board.category},
                         {"3", endOfWeek()},
                         {"6", tiers},
                         {"7", board.eventId},
                         {"8", board.title},
                         {"9", board.rule}});
}

void sendEvents(Player& player) { player.script("S140", listOf(kBoards, recordOf)); }

void onPageAsked(Player& player, const Value& request) {
    const auto* board = std::ranges::find(kBoards, request["activity_type"].toInt(), &Board::category);
    const int page = request["page"].toInt();
    if (request["code"].toInt() != 1 || board == std::end(kBoards)) return;
    if (page < 1 || page > kListed / kPageSize + 1) return;

    const int top = (page - 1) * kPageSize + 1;
    Value rows = Value::list();
    Value own = Value::table({{"5", 0}, {"10", valueOf(player.server, player.role, board->category)}});
    int position = 0;
    for (const Entrant& entrant : standings(player.server, player.role.serverid, board->category)) {
        if (entrant.charid == player.role.charid) own.set("5", position + 1);
        if (++position < top || position >= top + kPageSize) continue;
        rows.append(Value::table(
            {{"2", entrant.name}, {"3", entrant.body}, {"4", entrant.guild}, {"5", position}, {"10", entrant.value}}));
    }
    player.script("S141", Value::table({{"type", board->category}, {"top", top}, {"data", rows}, {"own", own}}));
}

}  // namespace

void noteExchange(Player& player) {
    closeWeekIfOver(player.server);
    player.server.state<Week>().exchangedAt.try_emplace(player.role.charid, wallSeconds());
}

void registerRanking(Server& server) {
    for (const Board& board : kBoards) {
        for (const Band& band : board.bands) mustBeOfUse(band.items);
    }
    announce(server, sendEvents);
    server.service<CalendarEvents>().dayTurned.connect(payPrizes);
    onRequest(server, "L_C2S_M_44", onPageAsked);
}

}  // namespace vuro::server::events
