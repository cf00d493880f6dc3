// Pairs of collected words are exchanged for prizes.
#include <algorithm>

#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"
#include "server/features/rewards/Rewards.h"

namespace vuro::server {
namespace {

constexpr int kEventId = 1201;
constexpr int kWords[] = {18101, 18102, 18103, 18104};

struct Exchange {
    int index, prize, allowed;
    int first, second;
};
constexpr Exchange kExchanges[] = {{1, 609, 5, kWords[0], kWords[1]},
                                   {2, 3002, 3, kWords[2], kWords[3]},
                                   {3, 5101, 2, kWords[1], kWords[3]},
                                   {4, 605, 1, kWords[0], kWords[2]}};

// Activities that yield a word when they are first done on a day.
struct Source {
    int activity, word;
};
constexpr Source kSources[] = {{1001, kWords[0]}, {1014, kWords[1]}, {1017, kWords[2]}, {2003, kWords[3]}};

Claim claimOf(const Source& source) { return {valueToString("wordOf", source.activity), today()}; }
Claim claimOf(const Exchange& row) { return {valueToString("words", row.index), eventMonth().name, row.allowed}; }

void sendEvent(Player& player) {
    Value rows = Value::table(), done = Value::table();
    for (const Exchange& row : kExchanges) {
        const std::string key = valueToString(row.index);
        const Value words = Value::list({row.first, row.second});
        rows.set(key, Value::table({{"20", row.index}, {"21", row.prize}, {"23", row.allowed}, {"24", words}}));
        done.set(key, timesClaimed(player.role, claimOf(row)));
    }
    Value sources = Value::table();
    for (const Source& source : kSources) sources.set(valueToString(source.activity), source.word);
    player.script("S35", Value::table({{"1", 1},
                                       {"2", kEventId},
                                       {"3", "集字活动"},
                                       {"4", eventMonth().end},
                                       {"5", eventMonth().end},
                                       {"6", sources},
                                       {"7", rows},
                                       {"8", "集齐“封”“神”“传”“奇”中的两张字帖，便可兑换一份奖励。"},
                                       {"9", "每天首次完成以下活动，或者签到，都可得一张字帖"},
                                       {"11", done}}));
}

void exchange(Player& player, const Value& request) {
    const Exchange* row = std::ranges::find(kExchanges, request["p1"].toInt(), &Exchange::index);
    if (row == std::end(kExchanges) || request["p2"].toInt() != kEventId) return player.notice("无法领取");
    if (isClaimed(player.role, claimOf(*row))) return player.notice("兑换次数已经达到上限");
    payClaim(player, claimOf(*row), Goods::item(row->prize), Goods::item(row->first) + Goods::item(row->second));
}

void findWord(Player& player, int activity, Goods& found) {
    const Source* source = std::ranges::find(kSources, activity, &Source::activity);
    if (source == std::end(kSources) || !player.server.service<HubRecords>().announced) return;
    if (isClaimed(player.role, claimOf(*source))) return;
    payClaim(player, claimOf(*source), {});
    found = found + deliver(player.server, player.role, {"集字活动", "你得到了一张字帖。", Goods::item(source->word)});
}

}  // namespace

ItemAmount wordOfSignIn(int day) { return {kWords[(day + 1) % std::size(kWords)]}; }

void registerWordEvent(Server& server) {
    for (const Exchange& row : kExchanges) mustBeOfUse(ItemAmount{row.prize});
    publish(server, sendEvent);
    server.onScript("CEA_C2S_MSG_1", exchange);
    server.service<CalendarEvents>().counted.connect(findWord);
}

}  // namespace vuro::server
