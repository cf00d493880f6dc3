// The festivals of fixed date. The gift of each waits for a month, or until the next begins.
#include "base/Clock.h"
#include "server/Server.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

enum Status { Claimable = 1, Waiting };

struct Festival {
    int id, month, day;
};

constexpr Festival kFestivals[] = {{100015, 1, 1},  {100002, 3, 14}, {100003, 4, 5},   {100004, 5, 1},
                                   {100018, 6, 1},  {100019, 6, 7},  {100008, 7, 1},   {100009, 8, 1},
                                   {100011, 9, 10}, {100012, 10, 1}, {100013, 10, 31}, {100014, 12, 25}};
constexpr int64_t kLongest = 30 * 24 * 3600;
constexpr size_t kCount = std::size(kFestivals), kListed = 3;

const std::vector<ItemAmount> kGift{{10075, 88}, {3002, 3, true}};

// Places past the table's end are next year's.
int64_t startOf(size_t place) {
    const Festival& festival = kFestivals[place % kCount];
    std::tm day{.tm_mday = festival.day,
                .tm_mon = festival.month - 1,
                .tm_year = Clock::localTime(Clock::wall()).tm_year + int(place / kCount),
                .tm_isdst = -1};
    return std::mktime(&day);
}

int64_t endOf(size_t place) { return std::min(startOf(place + 1), startOf(place) + kLongest) - 1; }

// Or the next one.
size_t runningPlace() {
    size_t place = 0;
    while (double(endOf(place)) < Clock::wall()) ++place;
    return place;
}

bool isOn(size_t place) { return double(startOf(place)) <= Clock::wall(); }

Claim runningClaim() { return {"festival", valueToString(startOf(runningPlace()))}; }

void sendGifts(Player& player) {
    const size_t running = runningPlace(), first = running + isClaimed(player.role, runningClaim());
    Value gifts = Value::list();
    for (size_t place = first; place < first + kListed; ++place) {
        gifts.append(Value::table({{"1", kFestivals[place % kCount].id},
                                   {"2", place == running && isOn(place) ? Claimable : Waiting},
                                   {"3", startOf(place)},
                                   {"4", endOf(place)}}));
    }
    player.script("JRZF_S2C_1", gifts);
}

void claimGift(Player& player, const Value& request) {
    const size_t running = runningPlace();
    if (request["code"].toInt() != 1 || !isOn(running) ||
        request["activity_id"].toInt() != kFestivals[running % kCount].id)
        return player.notice("还没到领取时间");
    if (payClaim(player, runningClaim(), {.items = kGift})) player.script("JRZF_S2C_2", Value::table());
}

}  // namespace

void registerFestivalGifts(Server& server) {
    mustBeOfUse(kGift);
    publish(server, sendGifts);
    server.onScript("JRZF_C2S_1", claimGift);
}

}  // namespace vuro::server
