// The week's ranking by fighting power, among the roles of one server and some stand-ins.

#include <algorithm>
#include <set>
#include <utility>

#include "base/Clock.h"
#include "server/Server.h"
#include "server/features/events/Events.h"
#include "server/features/guild/Guilds.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server::events {

namespace {

constexpr int kEventId = 2201, kPowerCategory = 4;
constexpr int kPageSize = 8, kListed = 100;

struct Band {
    int first, last;
    std::vector<ItemAmount> items;
};

const Band kBands[] = {{1, 1, {{643, 10}, {5101, 3}, {303, 5}}},
                       {2, 2, {{643, 6}, {5101, 2}, {303, 3}}},
                       {3, 3, {{643, 3}, {5101, 1}, {303, 2}}},
                       {4, 10, {{641, 10}, {5100, 2}}},
                       {11, 50, {{641, 5}}}};

constexpr const char* kStandIns[] = {"剑啸九天", "云中子",   "醉卧昆仑", "青丘白",   "一蓑烟雨", "北海钓客", "落霞仙",
                                     "铁面判官", "踏雪寻梅", "南山樵夫", "紫电青霜", "月下独酌", "小桃夭",   "沧浪客",
                                     "听风阁主", "渭水闲人", "赤松游",   "半盏清茶", "牧云童子", "初入江湖"};
constexpr const char* kStandInGuilds[] = {"昆仑剑阁", "西岐义军", "桃源居"};
constexpr int kBestStandInLevel = 72, kStandInLevelStep = 3, kJobs = 6;

struct Prizes {
    static constexpr char kSavedAs[] = "rankingPrizes";

    int64_t endsAt = 0;
    std::map<int64_t, std::vector<int>> owed;  // the positions that a role has won and not been paid for
    SAVED_FIELDS(endsAt, owed)
};

struct Entrant {
    int64_t charid = 0;  // 0: a stand-in
    std::string name, guild;
    int body = 0;
    int64_t power = 0;
};

std::vector<Entrant> standings(Server& server, int serverid) {
    std::vector<Entrant> all;
    for (const Role* role : server.accounts.roles()) {
        if (role->serverid != serverid || role->level < TimedEvents::kFromLevel) continue;
        const Guild* guild = guildOf(server, *role);
        all.push_back(
            {role->charid, role->name, guild ? guild->name : "", role->body(), attributesOf(server, *role).degree()});
    }
    for (int index = 0; index < std::ssize(kStandIns); ++index) {
        const Role standIn{.job = 1 + index % kJobs, .level = kBestStandInLevel - kStandInLevelStep * index};
        all.push_back({0, kStandIns[index], kStandInGuilds[index % std::ssize(kStandInGuilds)], standIn.body(),
                       attributesAt(standIn.level, standIn.job).degree()});
    }
    std::ranges::stable_sort(all, std::greater(), &Entrant::power);
    if (all.size() > kListed) all.resize(kListed);
    return all;
}

const Band* bandOf(int position) {
    const auto band = std::ranges::find_if(kBands, [=](const Band& one) { return position <= one.last; });
    return band == std::end(kBands) ? nullptr : &*band;
}

// What finds no room in the bag waits for the next time.
void payPrizes(Player& player) {
    auto& owed = player.server.state<Prizes>().owed;
    const auto own = owed.find(player.role.charid);
    if (own == owed.end()) return;
    std::erase_if(own->second, [&](int position) {
        const Band* band = bandOf(position);
        if (band && !grant(player, {.items = band->items})) return false;
        if (band) player.notice(valueToString("你在战力排行中获得第", position, "名，奖励已放入背包"));
        return true;
    });
    if (own->second.empty()) owed.erase(own);
}

void closeWeekIfOver(Server& server) {
    Prizes& prizes = server.state<Prizes>();
    if (Clock::wall() < double(prizes.endsAt) || !server.service<TimedEvents>().running) return;
    if (std::exchange(prizes.endsAt, endOfWeek()) == 0) return;
    std::set<int> servers;
    for (const Role* role : server.accounts.roles()) servers.insert(role->serverid);
    for (const int serverid : servers) {
        int position = 0;
        for (const Entrant& entrant : standings(server, serverid)) {
            if (bandOf(++position) && entrant.charid != 0) prizes.owed[entrant.charid].push_back(position);
        }
    }
}

void sendEvent(Player& player) {
    closeWeekIfOver(player.server);
    payPrizes(player);
    Value tiers = Value::list();
    for (const Band& band : kBands) {
        const Value bundle = Value::table({{"2", rewardItems(band.items)}});
        tiers.append(Value::table({{"1", band.first}, {"2", band.last}, {"3", bundle}}));
    }
    player.script("S140", Value::list({Value::table({{"1", kPowerCategory},
                                                     {"3", endOfWeek()},
                                                     {"6", tiers},
                                                     {"7", kEventId},
                                                     {"8", "战力排行"},
                                                     {"9", "每周日24点按战力排定座次，发放奖励"}})}));
}

void onPageAsked(Player& player, const Value& request) {
    const int page = request["page"].toInt();
    if (request["code"].toInt() != 1 || request["activity_type"].toInt() != kPowerCategory) return;
    if (page < 1 || page > kListed / kPageSize + 1) return;

    const int top = (page - 1) * kPageSize + 1;
    Value rows = Value::list();
    Value own = Value::table({{"5", 0}, {"10", attributesOf(player.server, player.role).degree()}});
    int position = 0;
    for (const Entrant& entrant : standings(player.server, player.role.serverid)) {
        if (entrant.charid == player.role.charid) own.set("5", position + 1);
        if (++position < top || position >= top + kPageSize) continue;
        rows.append(Value::table(
            {{"2", entrant.name}, {"3", entrant.body}, {"4", entrant.guild}, {"5", position}, {"10", entrant.power}}));
    }
    player.script("S141", Value::table({{"type", kPowerCategory}, {"top", top}, {"data", rows}, {"own", own}}));
}

}  // namespace

void registerRanking(Server& server) {
    announce(server, sendEvent);
    onRequest(server, "L_C2S_M_44", onPageAsked);
}

}  // namespace vuro::server::events
